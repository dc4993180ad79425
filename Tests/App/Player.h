/*
 * Gives each test a fresh player with known balances, and a top bar and a screen on demand. The
 * constructor replaces the shared player model and resets the static parts of the top bar, so that
 * no test starts with another's player or bars.
 */
#pragma once

#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {

// A player who is logged in, with a top bar above his screen.
class PlayerTest : public TemplatesTest {
 protected:
  PlayerTest() {
    Models().playerModel = std::make_shared<PlayerModel>();
    Player().playerLevel = 3;
    Player().playerLevelPrg = 0.75f;
    Player().CurrenciesModel = {{VSLCurrency::chips, 1000}, {VSLCurrency::diamonds, 20}};
    TextHelper::currencySign = "$";
    VSLTopBarManager::Reset();
    VSLCurrenciesUpdateRegistry::Reset();
  }

  // The sign is static and would otherwise last into the next test.
  ~PlayerTest() override { TextHelper::currencySign.clear(); }

  static PlayerModel& Player() { return *Models().playerModel; }
  static std::int64_t Balance(VSLCurrency currency) { return Player().CurrenciesModel[currency]; }

  VSLBaseTopBarView& ShowTopBar(VSLTopBarType type = VSLTopBarType::lobby, VSLTopBarConfig config = {}) {
    // The config only counts on the first call; later calls find the bars initialized and leave
    // theirs unused.
    if (!_hasTopBars) VSLTopBarManager::Instance()->Initialize(std::move(config));
    _hasTopBars = true;
    Hud();  // it keeps the labels up to date
    auto& bar = *VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(type, Screen());
    bar.GetNode().SetActive(true);
    return bar;
  }
  Node& Screen() {
    if (!_screen) {
      _screen = &Node::New("screen");
      // Anchors from 0 to 1 without offsets stretch it over its whole parent.
      _screen->SetAnchors({0, 0}, {1, 1});
      _screen->SetOffsets({0, 0}, {0, 0});
    }
    return *_screen;
  }
  static std::string Shown(const VSLBaseTopBarView& bar, VSLCurrency currency) {
    return Label(*bar.SubView(currency), "_currencyAmountText").text;
  }

 private:
  Ref<Node> _screen;
  bool _hasTopBars = false;
};

}  // namespace Vostrel
