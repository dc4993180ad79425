/*
 * Turns a popup name from the configuration into an action: a registered feature popup if there is
 * one, otherwise the dialog of that name. CanOpenTopBarPopup tells beforehand whether a click
 * could work. Both it and OpenStore rely on ToPurchaseTrigger, so a bar gains access to the store
 * by getting a trigger there.
 */
#include "App/TopBar/VSLTopBarPopups.h"

#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/DiamondsDialogInput.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

// None for the bars from which the store can't be opened.
std::optional<VSLPurchaseTrigger> ToPurchaseTrigger(VSLTopBarType topBar) {
  switch (topBar) {
    case VSLTopBarType::lobby: return VSLPurchaseTrigger::lobby;
    case VSLTopBarType::store: return VSLPurchaseTrigger::store;
    case VSLTopBarType::lucky_wheel: return VSLPurchaseTrigger::lucky_wheel;
    case VSLTopBarType::poker_table: return VSLPurchaseTrigger::poker_table;
    default: return std::nullopt;
  }
}

void OpenStore(VSLTopBarType topBar, VSLCurrency currency) {
  const auto trigger = ToPurchaseTrigger(topBar);
  if (!trigger) return VSLLogger::LogException("The store can't be opened from the top bar " + EnumName(topBar));
  const auto dialogs = DialogsManager::Instance();
  // The store's rows are named after the currencies that they sell.
  const VSLAfterPurchaseData data{.Source = VSLPurchaseSource::store, .Trigger = *trigger, .CashierSetKey = EnumName(currency)};
  // The data is copied into the callback, which may run after this function has returned.
  dialogs->ShowDialogAfterPurchaseManagerInitialized(*dialogs,
                                                     [dialogs, data] { dialogs->ShowDialog(VSLDialogsEnum::store, Boxed(data)); });
}

std::map<std::string, TopBarPopup::Open>& FeaturePopups() {
  // Built on first use, since TopBarPopup objects at namespace scope in other source files may
  // register before this one's globals are constructed.
  static std::map<std::string, TopBarPopup::Open> popups;
  return popups;
}

}  // namespace

// emplace keeps the first function for a name; a second registration under it changes nothing.
TopBarPopup::TopBarPopup(std::string popupType, Open open) { FeaturePopups().emplace(std::move(popupType), open); }

bool CanOpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar) {
  const auto dialog = EnumFrom<VSLDialogsEnum>(popupType);
  // Names that are no dialog pass, as they may belong to feature popups; the elevator passes
  // because its clicks look for `tokens_info` first.
  if (topBar == VSLTopBarType::elevator || !dialog) return true;
  return DialogTemplates::Has(*dialog) && (*dialog != VSLDialogsEnum::store || ToPurchaseTrigger(topBar));
}

void OpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar, VSLCurrency currency) {
  // On the elevator's bar every click explains its tokens.
  const std::string featurePopup = topBar == VSLTopBarType::elevator ? "tokens_info" : popupType;
  // Features come before dialogs, so one registered as `store` would take the place of the store
  // dialog.
  if (const auto feature = FeaturePopups().find(featurePopup); feature != FeaturePopups().end()) return feature->second(topBar);
  const auto dialog = EnumFrom<VSLDialogsEnum>(popupType);
  if (!dialog) {
    return VSLLogger::LogException("Top Bar Error (config): top bar (" + EnumName(topBar) + ") tried to open popup (" + popupType +
                                   ") but type of popup isn't recognised");
  }
  switch (*dialog) {
    case VSLDialogsEnum::store: return OpenStore(topBar, currency);
    case VSLDialogsEnum::diamond_popup:
      DialogsManager::Instance()->ShowDialog(*dialog, Boxed(DiamondsDialogInput{"Earn Diamonds", "top_bar"}));
      return;
    default: DialogsManager::Instance()->ShowDialog(*dialog);
  }
}

}  // namespace Vostrel
