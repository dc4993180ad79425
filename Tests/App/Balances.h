/*
 * Compares a player's balances in two steps, labels against the model and the model against the
 * server, and describes each mismatch in a line of text. An empty result means that all agree, so
 * a test can expect "" and print the rest as its failure message. Both need a player model to be
 * set.
 */
#pragma once

#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {

// Each balance whose labels show something else than the player's model has, in a line of its own.
inline std::string LabelsThatDiffer() {
  std::string differences;
  for (const auto& [currency, owned] : Models().playerModel->CurrenciesModel) {
    if (currency == VSLCurrency::xp) continue;
    const auto differs = [&](const std::string& shown) {
      differences += Format("\n{0}: {1} shown, {2} in the model", currency, shown, owned);
    };
    // The registry is checked apart from the labels, since either can lag behind the model.
    if (const auto shown = VSLCurrenciesUpdateRegistry::Instance()->Shown(currency); shown != owned) differs(std::to_string(shown));
    for (const auto* bar : World::FindAll<VSLBaseTopBarView>()) {
      if (!bar->SubView(currency)) continue;
      const auto& text = bar->SubView(currency)->GetNode().FindDescendant("_currencyAmountText")->Get<Text>()->text;
      const auto sign = currency == VSLCurrency::chips ? TextHelper::Prefix() : TextHelper::Prefix("");
      // A label may be written in either form that CurrencyString offers; only one that matches
      // neither is reported.
      if (text != TextHelper::CurrencyString(owned, false, sign) && text != TextHelper::CurrencyString(owned, true, sign)) differs(text);
    }
  }
  return differences;
}

// The same for the model and the server.
inline std::string BalancesThatDiffer(Testing::PracticeServer& server) {
  std::string differences;
  const auto players = server.Ask("/practice/chips").at("players").as_object();
  const auto* own = players.if_contains(Models().PlayerId());
  // Without this line, an unknown player would pass as one whose balances agree.
  if (!own) return "\nThe server doesn't know this player";
  for (const auto& [number, amount] : own->at("currencies").as_object()) {
    const auto currency = static_cast<VSLCurrency>(std::stoi(std::string(number)));
    const auto onServer = amount.to_number<std::int64_t>(), owned = VSLCurrenciesService::Instance()->Balance(currency);
    if (onServer != owned) differences += Format("\n{0}: {1} in the model, {2} on the server", currency, owned, onServer);
  }
  return differences;
}

}  // namespace Vostrel
