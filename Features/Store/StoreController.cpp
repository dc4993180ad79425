/*
 * Keeps the store's cashiers, their timers and the open dialog in step. New or removed cashiers,
 * expired timers, verified purchases and applied coupons change the model and then call
 * UpdateView, which loads the store's assets, builds rows from the model and hands them to the
 * dialog. A click on an offer goes to PurchaseResponseManager, and its outcome comes back through
 * the event that the constructor subscribes to. Timers belong to the shared time manager and are
 * found by the cashier's id.
 */
#include "Features/Store/StoreController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/DownloadManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Helpers/Joined.h"
#include "Core/Helpers/Strings.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Store/StoreDialog.h"

namespace Vostrel {
namespace {

const std::string kStoreBundle = "store_basic", kStoreReferences = "StoreBundleReferences";
constexpr double kLongestForStore = 10, kBetweenOfferClicks = 0.5;

// Starting, stopping and asking go through this one name; cashier 12 has "Cashier12".
std::string TimerOf(std::int32_t cashierId) { return "Cashier" + std::to_string(cashierId); }

}  // namespace

StoreController::StoreController(const OrderedMap<std::string, VSLCashierSetData>& sets) : _storeModel(sets) {
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.Add(this, &StoreController::OnPurchaseEnded);
  // Has to come before StartTimers, which passes over a cashier whose timer still runs.
  for (const auto id : _storeModel.GetAllCashierIds()) VSLTimeManager::Instance()->StopTimer(TimerOf(id));  // of an earlier login
  StartTimers();
}

// ---- What changes

void StoreController::SetNewCashier(const VSLCashierSetData& set, StoreCashierState state) {
  // Taken before SetCashier, after which the new id would look like a known one.
  const auto before = _storeModel.GetAllCashierIds();
  if (!_storeModel.SetCashier(set, state)) return;
  // Only a new cashier starts its time anew: each list of banners names those that are running.
  const auto id = set.cashiers.front().id;
  // A known id keeps its running timer, so sending the same cashier again doesn't give the player
  // more time.
  if (std::ranges::find(before, id) == before.end()) VSLTimeManager::Instance()->StopTimer(TimerOf(id));
  StartTimers();
  UpdateView();
}

void StoreController::RemoveCashier(const std::string& setKey, StoreCashierState state) {
  _storeModel.RemoveCashier(setKey, state);
  UpdateView();
}

// A cashier's time runs from the server's answer on, whether the player looks or not.
void StoreController::StartTimers() {
  const auto time = VSLTimeManager::Instance();
  for (const auto& model : _storeModel.CashierModels()) {
    for (const auto& [state, cashier] : model.Cashiers) {
      // An expire below 1 means no end, so no timer. A remaining time below 0 is taken as no timer
      // yet: with 1,200 of 3,600 seconds left, the timer is left alone.
      if (cashier.expire < 1 || GetRemainingTimeForCashier(cashier.id) >= 0) continue;
      VSLTimeManager::OnExpireTimer expired;
      // The id is captured by value, as the cashier may have left the model by the time this runs.
      expired.Add(this, [this, id = cashier.id](const std::string&) { OnCashierTimerExpired(id); });
      time->StartTimer(cashier.expire, TimerOf(cashier.id), {}, expired);
    }
  }
}

std::int64_t StoreController::GetRemainingTimeForCashier(std::int32_t cashierId) {
  return VSLTimeManager::Instance()->GetTimerValue(TimerOf(cashierId));
}

void StoreController::OnCashierTimerExpired(std::int32_t cashierId) {
  _storeModel.RemoveCashier(cashierId);
  UpdateView();
}

void StoreController::OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
  // Purchases from elsewhere don't count against a store offer, nor do those that weren't
  // verified.
  if (data.Source != VSLPurchaseSource::store || outcome != VSLPurchaseStatus::Verified) return;
  _storeModel.UpdateStoreOfferAvailablePurchases(data.CashierId, data.OfferId, 1);
  UpdateView();
}

// ---- What the player does

void StoreController::OpenIn(StoreDialog& dialog, const VSLAfterPurchaseData& data) {
  _afterPurchaseData = data;
  // Set before UpdateView, which gives up at once without an active dialog.
  _storeDialog = &dialog;
  UpdateView();
  Tell({});
}

void StoreController::OnStoreOfferClick(const VSLOfferPurchaseData& offer) {
  // After a click at 10.0 seconds, one at 10.4 is dropped without a trace in analytics, and one at
  // 10.5 counts.
  if (Clock::RealTime() < _ignoresOfferClicksUntil) return;
  _ignoresOfferClicksUntil = Clock::RealTime() + kBetweenOfferClicks;
  Tell("purchase");
  // A copy, so the data that the store was opened with keeps its own source.
  auto after = _afterPurchaseData;
  after.Source = VSLPurchaseSource::store;
  // The result isn't awaited here; OnPurchaseEnded hears of it.
  PurchaseResponseManager::Instance()->Buy(offer, after);
}

void StoreController::OnApplyCouponClick(const std::string& setKey) {
  Tell("activate_coupon");
  auto* model = _storeModel.TryGetCashierModel(setKey);
  // Checked anew, as the coupon may have run out between the drawing of the strip and the end of
  // its animation.
  if (!model || !CouponOf(*model)) return;
  // From here on BuildRows takes the offers of the coupon's cashier for this set.
  model->CurrentState = StoreCashierState::COUPON;
  UpdateView();
}

// Tells analytics what the player did; without an action, that the store was opened.
void StoreController::Tell(const std::string& action) {
  const auto trigger = _afterPurchaseData.Trigger;
  Impression("Store", action.empty() && trigger != VSLPurchaseTrigger::none ? EnumName(trigger) : "", action,
             {{VSLDataKey::asset_name, "store"}, {VSLDataKey::cashier_id, Boxed(Joined(_storeModel.GetAllCashierIds(), ","))}});
}

// ---- What the player sees

Task<> StoreController::UpdateView() {
  const Ref self(this);
  // The latest call wins: if call 5 begins while call 4 still waits for the bundle or icons, 4
  // finds a different number and stops, so old rows can't replace newer ones.
  const int mine = ++_shown;
  const auto isWanted = [self, mine] {
    // `self` comes first, because the controller may be gone after a wait and its fields can't be
    // read then.
    return self && self->_shown == mine && self->_storeDialog && self->_storeDialog->GetNode().IsActive();
  };
  if (!isWanted()) co_return;
  const Ref<Bundle> bundle = co_await DownloadManager::Instance()->WaitForAssetBundle(kStoreBundle, kLongestForStore);
  if (!isWanted()) co_return;
  const Ref assets(bundle ? bundle->Load<StoreBundleAssetsReferences>(kStoreReferences) : nullptr);
  // Reached when the bundle didn't come in time or holds no references; the player sees a failure
  // instead of an empty store.
  if (!assets) co_return _storeDialog->ShowFailure();
  const auto rows = co_await BuildRows(assets);
  if (isWanted()) _storeDialog->ShowRows(rows);
}

Task<StoreController::Rows> StoreController::BuildRows(Ref<StoreBundleAssetsReferences> assets) {
  Rows rows;
  const Ref self(this);
  const auto models = _storeModel.CashierModels();  // a copy: the rows may change while icons are on their way
  for (const auto& model : models) {
    const auto* cashier = model.TryGetCashierData(model.CurrentState);
    // A set drops out if it has nothing for its current state, is bought up to its limit or has
    // run out of time.
    if (!cashier || cashier->DidReachMaxPurchaseLimit() || IsOver(*cashier)) continue;
    CashierViewSettings row{.SetKey = model.Key,
                            .CashierId = cashier->id,
                            .Template = assets->GetCashierTemplate(cashier->prefab_name),
                            .Title = cashier->title,
                            .Ribbon = assets->GetCashierRibbon(cashier->ribbon),
                            .CouponSettings = CouponOf(model)};
    const auto style = assets->CardStyle();
    row.InfoToggleSettings = BuildOfferInfo(cashier->info_text, style);
    for (const auto& offer : cashier->offers) {
      // What can't be bought with money would be a button that does nothing.
      if (Trimmed(offer.price.sku).empty()) continue;
      // Cards are built one after the other, which keeps the offers in the cashier's order.
      const auto card = co_await BuildOfferCard(offer, std::to_string(offer.id), style);
      if (!self) co_return rows;
      // Holds its own values, since the click may come long after this coroutine and its copy of
      // the models have ended.
      const VSLOfferPurchaseData purchase{
          .CashierSetKey = model.Key, .CashierId = cashier->id, .OfferId = offer.id, .Sku = offer.price.sku, .Segments = cashier->segments};
      card->OnEndPurchaseClickAnimationCallback.Add(this, [this, purchase](const std::string&) { OnStoreOfferClick(purchase); });
      row.StoreOffersSettings.push_back(card);
    }
    // A cashier whose offers all have a blank sku leaves no empty row behind.
    if (!row.StoreOffersSettings.empty()) rows.push_back(std::move(row));
  }
  co_return rows;
}

std::optional<CouponViewSettings> StoreController::CouponOf(const StoreCashierModel& model) {
  const auto* cashier = model.OfferedCoupon();
  // Needs a running timer with at least one second left, so a coupon that has no end isn't
  // offered.
  if (!cashier || GetRemainingTimeForCashier(cashier->id) < 1) return {};
  CouponViewSettings coupon{.CashierId = cashier->id,
                            .Applied = model.CurrentState == StoreCashierState::COUPON,
                            .PreApplyText = cashier->pre_apply_text,
                            .PostApplyText = cashier->post_apply_text};
  // Keeps the key, not the model: BuildRows passes in a temporary copy, and the click looks up the
  // current one.
  coupon.OnCouponClickCallback.Add(this, [this, key = model.Key] { OnApplyCouponClick(key); });
  // An incomplete coupon costs the row its strip, not its offers.
  if (!coupon.ContainsAllData()) return {};
  return coupon;
}

bool StoreController::IsOver(const VSLCashierData& cashier) { return cashier.DidReachEndTime(GetRemainingTimeForCashier(cashier.id)); }

}  // namespace Vostrel
