/*
 * Connects the store with the rest of the game. A login builds a StoreController from the cashiers
 * of the pricing service, and changes that came before it are replayed then. ShowDialog opens the
 * store, and once the dialog has faded out OnStoreDialogClosed leads the player on: to the rebuy
 * at a table, or perhaps to the invitation popup in the lobby. The objects at the end register the
 * login listener, the lobby button and what follows a mid-game purchase.
 */
#include "Features/Store/StoreManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Lobby/LobbyActions.h"
#include "App/Purchases/AfterPurchases.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLPricingService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Store/NeedMoreChipsDialog.h"
#include "Features/Store/StoreController.h"
#include "Features/Store/StoreDialog.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {

void StoreManager::Describe(Description<StoreManager>& d) { d.Plain(); }

void StoreManager::Initialize(const OrderedMap<std::string, VSLCashierSetData>& sets) {
  // A later login starts from its own sets; sales and coupons added to the previous controller are
  // not carried over.
  _controller = std::make_shared<StoreController>(sets);
  // The changes run in the order in which they came, so a removal still follows the sale that it
  // removes. The list is emptied first, which keeps the next login from replaying them.
  for (const auto& change : std::exchange(_onStoreInitialized, {})) Guarded(change);
}

void StoreManager::SetNewCashier(const VSLCashierSetData& set, StoreCashierState state) {
  if (_controller) return _controller->SetNewCashier(set, state);
  // The set is captured by value because the caller's may be gone by the login. The controller is
  // read only when the change runs, after Initialize has assigned it.
  _onStoreInitialized.push_back([this, set, state] { _controller->SetNewCashier(set, state); });
}

void StoreManager::RemoveCashier(const std::string& setKey, StoreCashierState state) {
  if (_controller) return _controller->RemoveCashier(setKey, state);
  _onStoreInitialized.push_back([this, setKey, state] { _controller->RemoveCashier(setKey, state); });
}

StoreDialog* StoreManager::ShowDialog(const VSLAfterPurchaseData& data, bool canShowWithPopups) {
  const auto popups = FindService<IVSLPopupService>();
  // Without a popup service nothing holds the store back.
  if (!canShowWithPopups && popups && popups->IsShowingPopups()) return nullptr;
  // The cast gives null both when no dialog was opened and when it is of another type.
  return dynamic_cast<StoreDialog*>(DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::store, Boxed(data)));
}

// ---- After the store has closed

void StoreManager::OnStoreDialogClosed() {
  if (Hud().IsInsideGame()) return TableConnection::Instance()->OfferRebuy();  // which had to wait for the store
  if (Hud().curScreenType != VSLScreensEnum::LOBBY) return;
  const auto bought = PurchaseResponseManager::Instance()->LastPurchaseTimeDuringSession;
  // With a cooldown of 60, a purchase 45 ago ends it here and one 61 ago goes on to the popup. A
  // time of 0 or less counts as no purchase.
  if (bought > 0 && Clock::Time() - bought <= Models().configData.store_close_suggestions_cooldown) return;
  ShowNeedMoreChipsPopup(InviteNewPlayerSource::store);
}

void StoreManager::ShowNeedMoreChipsPopup(InviteNewPlayerSource source) {
  // Missing lobby data counts as a bonus of 0, and without a bonus there is nothing to suggest.
  const auto bonus = Models().lobbyData ? Models().lobbyData->inviteBonus : 0;
  const auto popups = FindService<IVSLPopupService>();
  if (bonus <= 0 || !popups) return;
  const auto popup = std::make_shared<VSLNeedMoreChipsPopupData>();
  popup->Texts = {TextHelper::CurrencyString(bonus)};
  popup->UserAction = true;
  popup->CanBeShownWithOldDialogs = true;
  popup->DisplayPriority = popups->GetCategoryPriority(VSLPopupPriorityCategory::Default);
  popup->InviteAction = [] {
    InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage,
                                                     InviteNewPlayerSource::invite_popup);
  };
  // The caller's source is used just for this event; the shared link names invite_popup as its
  // source instead. Both values are copied, as the action outlives this call.
  popup->OpenActions = [bonus, source] {
    AnalyticsManager::LogEvent(VSLEventNames::invite_popup_opened,
                               {{VSLDataKey::chips, Boxed(std::to_string(bonus))}, {VSLDataKey::source, Boxed(EnumName(source))}});
  };
  popups->AddPopupToDisplayQueue(popup);
}

namespace {

void OnStoreLogin(const VSLOnUserLoggedInEvent&) {
  // When the pricing service has no cashiers, the controller stays as it was, which before the
  // first login means none.
  if (const auto* sets = VSLPricingService::Instance()->GetAllStoreCashiers()) StoreManager::Instance()->Initialize(*sets);
}

const AtStart storeStart{[] { GetService<IVSLEventsService>()->AddEventListener<VSLOnUserLoggedInEvent>(&OnStoreLogin); }};

void OpenStoreFromLobby() {
  const auto dialogs = DialogsManager::Instance();
  dialogs->ShowDialogAfterPurchaseManagerInitialized(
      *dialogs, [] { StoreManager::Instance()->ShowDialog({VSLPurchaseSource::store, VSLPurchaseTrigger::lobby}); });
}

const LobbyActions storeActions{{VSLBottomBarButtonActionType::OpenStore, &OpenStoreFromLobby}};
const AfterPurchases afterPurchases{{VSLDialogPurchaseType::MID_GAME_PURCHASE, [](const VSLAfterPurchaseData&) {
                                       DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::store);
                                     }}};

}  // namespace
}  // namespace Vostrel
