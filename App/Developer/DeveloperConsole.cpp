/*
 * Runs the testers' panel: it is created at the start if the settings allow it, fills its lists
 * from enumerations and adds the rows that features have registered. The item button hands rewards
 * to the local items service. The currency buttons read the text field and the list, send a
 * CheatRequest and, once the server agrees, ask for the new balance.
 */
#include "App/Developer/DeveloperConsole.h"

#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Developer/CheatRequest.h"
#include "App/Developer/ConsoleSection.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<DeveloperConsole> registered;

void Offer(Dropdown& list, const EnumInfo& members) {
  for (const auto& member : members.members) list.options.push_back({std::string(member.name)});
}

template <class E>
E Chosen(const Dropdown& list) {
  // Goes by the row's text and not its index, so extra rows do no harm. "no type" can't be the
  // name of a member and therefore becomes E().
  return EnumFrom<E>(list.options.at(list.Value()).text).value_or(E());
}

}  // namespace

void DeveloperConsole::Open() {
  // Without the setting it counts as false, and the template isn't even loaded.
  if (!Settings::Get("developer", false)) return;
  if (const auto* console = Assets::Load<Node>("Prefabs/developer/console")) World::SurviveScenes(console->Copy());
}

namespace {
const AtStart opening{&DeveloperConsole::Open};
}  // namespace

void DeveloperConsole::OnCreated() {
  // The assignment drops the rows that came with the template; Offer then appends the members
  // below "no type".
  Item->options = {{"no type"}};
  Offer(*Item, EnumOf<VSLItemType>());
  Offer(*CurrencyType, EnumOf<VSLCurrency>());
  Item->SetValueWithoutNotify(0);
  // The member's value serves as the row's index, which relies on the list holding the members in
  // order from 0.
  CurrencyType->SetValueWithoutNotify(static_cast<int>(VSLCurrency::chips));
  for (const auto& path : ConsoleSection::All()) {
    // A section whose template can't be loaded is left out, and the others still appear.
    if (const auto* section = Assets::Load<Node>(path)) section->Copy(rows.Get());
  }
}

// ---- General

void DeveloperConsole::IncreaseSpeed() { Clock::SetScale(Clock::Scale() + 0.1f); }
// Stops at 0, so that repeated presses never ask for a negative time scale.
void DeveloperConsole::DecreaseSpeed() { Clock::SetScale(std::max(0.f, Clock::Scale() - 0.1f)); }
void DeveloperConsole::ResetSpeed() { Clock::SetScale(1); }

// ---- Items

void DeveloperConsole::AddItems() {
  Init();  // the items service comes after the first scene
  // Text that isn't a number counts as an amount of 0.
  VSLItemBaseData item{Chosen<VSLItemType>(*Item), ParseNumber<std::int64_t>(ItemsAmount->GetText()).value_or(0)};
  item.ExtraData = VSLItemIdExtraData{ExtraDataID->GetText()};
  Hud().Try([&] { _itemsService->RewardsClaimed(std::vector{item}); });
}

// ---- Currencies

std::int64_t DeveloperConsole::ChosenAmount() const {
  const auto most = std::int64_t(std::numeric_limits<std::int32_t>::max());
  // Keeps the amount between 1 and the largest 32-bit number: "-5" and "abc" both become 1, and
  // "5000000000" becomes 2147483647.
  return std::clamp(ParseNumber<std::int64_t>(CurrencyAmount->GetText()).value_or(1), std::int64_t(1), most);
}

VSLCurrency DeveloperConsole::ChosenCurrency() const { return Chosen<VSLCurrency>(*CurrencyType); }

void DeveloperConsole::CurrencyAdd() { ChangeCurrency(CheatTypes::CURRENCY_ADD_CHEAT); }
void DeveloperConsole::CurrencySubtract() { ChangeCurrency(CheatTypes::CURRENCY_SUBTRACT_CHEAT); }
void DeveloperConsole::CurrencySet() { ChangeCurrency(CheatTypes::CURRENCY_SET_CHEAT); }

// The three currency buttons differ only in the cheat type; the amount and the currency are read
// at the moment of the press. The amount travels as text, the currency as its number.
void DeveloperConsole::ChangeCurrency(std::string_view cheatType) {
  const auto message = std::make_shared<CheatRequest>(cheatType, Callback<const bool&>(this, &DeveloperConsole::OnCurrencyReply),
                                                      VSLServerMessageBase::FailureCallback(this, &DeveloperConsole::OnCurrencyFailure));
  message->AddParameter(CheatTypes::CURRENCY_CHEAT_AMOUNT, Boxed(std::to_string(ChosenAmount())));
  message->AddParameter(CheatTypes::CURRENCY_CHEAT_TYPE, static_cast<std::int32_t>(ChosenCurrency()));
  ServerCommunicationService::Instance()->SendMessage(message, false);
}

void DeveloperConsole::OnCurrencyReply(const bool& isSuccess) {
  VSLLogger::Log(Format("Did VSLCurrency cheat succeed? {0}", isSuccess));
  // The reply says only whether it worked, not what the balance is now, so that is requested
  // separately.
  if (isSuccess) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

void DeveloperConsole::OnCurrencyFailure(const VSLServerMessageError& error) {
  VSLLogger::LogException(DRKException(Format("Failed to VSLCurrency cheat, code: {0} \n reason: {1}", error.ErrorCode, error.Message)));
}

// Sends no CheatRequest, unlike the other currency buttons. The panel is hidden before the reward
// starts.
void DeveloperConsole::RewardCurrency() {
  panel->SetActive(false);
  Hud().Try([this] { Hud().RewardCurrencyInGame(ChosenCurrency(), ChosenAmount()); });
}

void DeveloperConsole::Describe(Description<DeveloperConsole>& d) {
  using T = DeveloperConsole;
  d.Base<VSLBaseMono>().Injected<&T::_itemsService>();
  d.Fields<&T::panel, &T::rows, &T::Item, &T::CurrencyType, &T::ItemsAmount, &T::ExtraDataID, &T::CurrencyAmount>();
  d.Methods<&T::TogglePanel, &T::IncreaseSpeed, &T::DecreaseSpeed, &T::ResetSpeed, &T::AddItems, &T::CurrencyAdd, &T::CurrencySubtract,
            &T::CurrencySet, &T::RewardCurrency>();
}

}  // namespace Vostrel
