#include "App/TopBar/VSLTopBarPopups.h"

#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Services/VSLServiceLocator.h"
#include "App/Dialogs/DiamondsDialogInput.h"

namespace Vostrel {
namespace {

void OpenStore(VSLTopBarType topBar, VSLCurrency currency) {
  static const std::map<VSLTopBarType, VSLPurchaseTrigger> triggers{
      {VSLTopBarType::lobby, VSLPurchaseTrigger::lobby},
      {VSLTopBarType::store, VSLPurchaseTrigger::store},
      {VSLTopBarType::lucky_wheel, VSLPurchaseTrigger::lucky_wheel},
      {VSLTopBarType::poker_table, VSLPurchaseTrigger::poker_table}};
  const auto trigger = triggers.find(topBar);
  if (trigger == triggers.end()) {
    return VSLLogger::LogException("The store can't be opened from the top bar " + EnumName(topBar));
  }
  const auto dialogs = DialogsManager::Instance();
  // The row that sells the currency has its name.
  const VSLAfterPurchaseData data{
      .Source = VSLPurchaseSource::store, .Trigger = trigger->second, .CashierSetKey = EnumName(currency)};
  dialogs->ShowDialogAfterPurchaseManagerInitialized(
      *dialogs, [dialogs, data] { dialogs->ShowDialog(VSLDialogsEnum::store, Boxed(data)); });
}

std::map<std::string, TopBarPopup::Open>& FeaturePopups() {
  static std::map<std::string, TopBarPopup::Open> popups;
  return popups;
}

}  // namespace

TopBarPopup::TopBarPopup(std::string popupType, Open open) { FeaturePopups().emplace(std::move(popupType), open); }

bool CanOpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar) {
  const auto dialog = EnumFrom<VSLDialogsEnum>(popupType);
  return topBar == VSLTopBarType::elevator || !dialog || DialogTemplates::Has(*dialog);
}

void OpenTopBarPopup(const std::string& popupType, VSLTopBarType topBar, VSLCurrency currency) {
  // There everything tells of the elevator's tokens.
  const std::string featurePopup = topBar == VSLTopBarType::elevator ? "tokens_info" : popupType;
  if (const auto feature = FeaturePopups().find(featurePopup); feature != FeaturePopups().end()) return feature->second(topBar);
  const auto dialog = EnumFrom<VSLDialogsEnum>(popupType);
  if (!dialog) {
    return VSLLogger::LogException("Top Bar Error (config): top bar (" + EnumName(topBar) + ") tried to open popup (" +
                                   popupType + ") but type of popup isn't recognised");
  }
  switch (*dialog) {
    case VSLDialogsEnum::store:
      return OpenStore(topBar, currency);
    case VSLDialogsEnum::diamond_popup:
      DialogsManager::Instance()->ShowDialog(*dialog, Boxed(DiamondsDialogInput{"Earn Diamonds", "top_bar"}));
      return;
    default:
      DialogsManager::Instance()->ShowDialog(*dialog);
  }
}

}  // namespace Vostrel
