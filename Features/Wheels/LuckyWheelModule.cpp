/*
 * Brings the wheel icon into the lobby and runs the lucky wheel and, after it, the golden one. A
 * click asks the server for the wheel, and the screen opens when the data arrives before a
 * timeout. The lucky wheel may then ask for a golden offer and waits until that is shown and
 * closed, refused or too late. Two things tell an awaited answer from a late one: _clicked for the
 * lucky wheel, and a running _awaitingGolden for the golden one. Both screens are made at first
 * use and kept for later openings.
 */
#include "Features/Wheels/LuckyWheelModule.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Lobby/LobbyIconOrderManager.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {
namespace {

const Registered<LuckyWheelModule, LuckyWheelIconItem, LuckyWheelScreen, GoldenWheelScreen, WheelOfFortune, WheelPointer, LuckyWheelSlice,
                 GoldenWheelSlice>
    registered;

// Nothing is made at program start; the module is loaded when the lobby reports that its icon
// order is ready.
const AtStart comesToLobby{[] {
  GetService<IVSLEventsService>()->AddEventListener<VSLOnLobbyIconOrderReadyEvent>(
      [](const VSLOnLobbyIconOrderReadyEvent&) { LuckyWheelModule::ComeToLobby(); });
}};

constexpr float DEFAULT_TIMEOUT = 4, kGoldenTimeout = 15, kClosingTime = 1;

}  // namespace

void LuckyWheelModule::ComeToLobby() {
  auto& wheels = *Assets::Load<Node>("Wheels/module")->Copy().Get<LuckyWheelModule>();
  Callback<> closed;
  // The popup service is told after CloseWheel has waited and hidden the screen, not at the moment
  // the wheel reports its closing.
  closed.Add(&wheels, [&wheels] {
    wheels.CloseWheel([] {
      if (const auto popups = FindService<IVSLPopupService>()) popups->OnWheelClose();
    });
  });
  wheels.Initialize(closed);
  auto& icon = *wheels.GetLuckyWheelIcon();
  icon.Click.Add(&wheels, [&wheels] { wheels.OpenWheel(true); });
  icon.Refresh();
  LobbyIconOrderManager::Instance()->AddIcon(icon.GetNode().GetInParents<LobbyIconIdentifier>()->GetNode());
}

void LuckyWheelModule::Initialize(Callback<> wheelClosedHandler) {
  _popupService = GetService<IVSLPopupService>();
  _onWheelClosed = std::move(wheelClosedHandler);
  // Added behind the caller's handlers, so the list given to each screen ends with the module's
  // own cleanup.
  _onWheelClosed.Add(this, &LuckyWheelModule::OnLuckyWheelClosed);
  Wheels().OnCreatedWheelData.AddOnce(this, &LuckyWheelModule::InternalOpenWheel);
  Wheels().OnCreatedGoldenWheelData.AddOnce(this, &LuckyWheelModule::OpenGoldenWheel);
  Wheels().OnNoGoldenWheel.AddOnce(this, &LuckyWheelModule::GoOnWithoutGolden);
}

LuckyWheelIconItem* LuckyWheelModule::GetLuckyWheelIcon(Node* parent) {
  Node& icon = luckyWheelIcon->Copy(parent ? parent : &GetNode());
  icon.SetActive(true);
  _luckyWheelItemIcon = icon.GetInChildren<LuckyWheelIconItem>(Inactive::Included);
  // The search includes inactive nodes, so an icon that is switched off inside the copy is found
  // as well.
  return _luckyWheelItemIcon.Get();
}

Node& LuckyWheelModule::MakeScreen(const Node& source) const {
  Node& screen = source.Copy();
  if (const auto canvas = _popupService->MainCanvas()) canvas->SetParentLayerToView(screen);
  // Set after the canvas has taken the screen in, so that a scale changed by that step does not
  // remain.
  screen.SetScale({1, 1, 1});
  return screen;
}

// ---- The lucky wheel

void LuckyWheelModule::OpenWheel(bool closeButtonActive) {
  _closeButtonActive = closeButtonActive;
  // Marks the coming data as asked for by the player. Without it, InternalOpenWheel just refreshes
  // the icon.
  _clicked = true;
  _loading.emplace();
  const auto& wheel = Wheels().luckyWheelData;
  _timeoutCoroutine.Stop();
  // The server's timeout counts when it is above 0; with 0, or with no wheel data yet, it is 4
  // seconds.
  _timeoutCoroutine = StartRoutine(GiveUp(wheel && wheel->timeout > 0 ? wheel->timeout : DEFAULT_TIMEOUT));
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);
}

Routine LuckyWheelModule::GiveUp(float seconds) {
  co_await Seconds(seconds);
  // Data that arrives after this no longer opens the screen.
  _clicked = false;
  _loading.reset();
  CloseWheel();
}

void LuckyWheelModule::InternalOpenWheel() {
  if (std::exchange(_clicked, false)) {
    _timeoutCoroutine.Stop();
    _closing.Stop();  // of an earlier opening
    if (!LuckyWheelScreen) LuckyWheelScreen = MakeScreen(*luckyWheelPrefab).Get<Vostrel::LuckyWheelScreen>();
    // Both callbacks are set at each opening, because OnLuckyWheelClosed clears them.
    LuckyWheelScreen->WheelClosed = _onWheelClosed;
    LuckyWheelScreen->NewWheelPopupAllowed = {this, &LuckyWheelModule::ShowGoldenWheelPopup};
    LuckyWheelScreen->GetNode().SetActive(true);
    LuckyWheelScreen->Initialize(_closeButtonActive);
    IsWheelShowing = true;
    IScreenCover::Current = this;
    _loading.reset();
  }
  // Done for each arrival of data, whether or not it opened the screen, so that the icon follows
  // the server.
  if (_luckyWheelItemIcon) _luckyWheelItemIcon->Refresh();
}

void LuckyWheelModule::OnLuckyWheelClosed() {
  LuckyWheelScreen->WheelClosed.Clear();
  LuckyWheelScreen->NewWheelPopupAllowed.Clear();
}

void LuckyWheelModule::CloseWheel(Callback<> done) {
  // A second call starts the wait anew, and the done of the first is then not called.
  _closing.Stop();
  _closing = StartRoutine(Close(std::move(done)));
}

Routine LuckyWheelModule::Close(Callback<> done) {
  co_await Seconds(kClosingTime);
  if (LuckyWheelScreen) LuckyWheelScreen->GetNode().SetActive(false);
  IsWheelShowing = false;
  IScreenCover::Current = nullptr;
  done.SafeInvoke();
}

void LuckyWheelModule::OnBackKey() {
  // An open golden wheel gets the key first, although the lucky wheel's screen exists as well.
  if (GoldenWheel && GoldenWheel->GetNode().IsActive()) GoldenWheel->OnBackKey();
  else if (LuckyWheelScreen) LuckyWheelScreen->OnBackKey();
}

void LuckyWheelModule::OnDestroyed() {
  // MakeScreen does not put the screens under this module's node, so they are destroyed one by
  // one.
  if (LuckyWheelScreen) Destroy(&LuckyWheelScreen->GetNode());
  if (GoldenWheel) Destroy(&GoldenWheel->GetNode());
  VSLSingleton::OnDestroyed();
}

// ---- The golden wheel

void LuckyWheelModule::ShowGoldenWheelPopup() {
  _awaitingGolden.Stop();
  // Started before the request is sent, because its running is what lets an answer be accepted.
  _awaitingGolden = StartRoutine(GiveUpGolden());
  AppManager::Instance()->Send(VSLNetworkEnum::GET_GOLDEN_WHEEL_DATA);
}

Routine LuckyWheelModule::GiveUpGolden() {
  co_await Seconds(kGoldenTimeout);
  // Called from within _awaitingGolden itself, so the check for a running routine still passes.
  GoOnWithoutGolden();
}

void LuckyWheelModule::GoOnWithoutGolden() {
  // The timeout, a refusal and an unusable offer all end here. The first one stops the routine and
  // the others then return, so the lucky wheel is not continued twice.
  if (!_awaitingGolden.IsRunning()) return;
  _awaitingGolden.Stop();
  LuckyWheelScreen->ContinueLuckyWheelCollect(false);
}

void LuckyWheelModule::OpenGoldenWheel() {
  if (!_awaitingGolden.IsRunning()) return;  // too late: the lucky wheel went on
  const auto& wheel = *Wheels().GoldenWheelModel;
  // Must stand before the Stop below: GoOnWithoutGolden returns at once when the routine no longer
  // runs, and the lucky wheel would wait on.
  if (!wheel.cashier || wheel.cashier->offers.empty() || wheel.slices.empty()) return GoOnWithoutGolden();
  _awaitingGolden.Stop();
  LuckyWheelScreen->HideForGolden();
  const auto& offer = wheel.cashier->offers.front();
  // Filled before anything is logged or bought, since both LogAnalytics and PerformPurchase read
  // it.
  _purchaseData = {.CashierId = wheel.cashier->id,
                   .OfferId = offer.id,
                   .Sku = offer.price.sku,
                   .Segments = wheel.cashier->segments,
                   .Source = VSLPurchaseSource::golden_wheel,
                   .Trigger = VSLPurchaseTrigger::golden_wheel};
  // The handlers are added when the screen is made and not at each opening, so that one click
  // cannot buy twice.
  if (!GoldenWheel) MakeGoldenWheel();
  GoldenWheel->GetNode().SetActive(true);
  LogAnalytics("golden_displayed");
  GoldenWheel->Initialize();
}

void LuckyWheelModule::MakeGoldenWheel() {
  GoldenWheel = MakeScreen(*goldenWheelPrefab).Get<GoldenWheelScreen>();
  GoldenWheel->SpinSequenceCompleted.Add(this, &LuckyWheelModule::OnGoldenWheelSpinEnded);
  GoldenWheel->OnGOldenClosed.Add(this, &LuckyWheelModule::OnGoldenClosed);
  // The button and the popup start the same purchase and differ just in the name that is logged.
  GoldenWheel->OnPurchasePressed.Add(this, [this] {
    PerformPurchase();
    LogAnalytics("purchase_golden", "purchase");
  });
  GoldenWheel->OnPurchasedFromPopup.Add(this, [this] {
    PerformPurchase();
    LogAnalytics("golden_exit_pop_up", "purchase");
  });
  GoldenWheel->OnPopupShown.Add(this, [this] { LogAnalytics("golden_exit_pop_up"); });
  GoldenWheel->OnDeclinePopup.Add(this, [this] { LogAnalytics("golden_exit_pop_up", "close"); });
}

Task<> LuckyWheelModule::PerformPurchase() {
  // The screen may be destroyed while the purchase runs. After the wait just this reference is
  // used, and none of the module's members.
  const Ref<GoldenWheelScreen> wheel = GoldenWheel;
  const auto outcome = co_await PurchaseResponseManager::Instance()->Buy(
      _purchaseData, {.Source = VSLPurchaseSource::golden_wheel, .Trigger = VSLPurchaseTrigger::golden_wheel});
  if (wheel) wheel->OnPurchaseEnded(outcome.status);
}

// Comes as the golden wheel starts to close, whether a spin was bought or the offer declined.
void LuckyWheelModule::OnGoldenWheelSpinEnded() { LuckyWheelScreen->ContinueLuckyWheelCollect(true); }

void LuckyWheelModule::OnGoldenClosed() {
  // The exit animation is over by now. The lucky wheel takes the focus back, and the golden screen
  // is hidden but kept for the next offer.
  if (_luckyWheelItemIcon) _luckyWheelItemIcon->UpdateTimer();
  LuckyWheelScreen->TakeBackFocus();
  GoldenWheel->GetNode().SetActive(false);
}

void LuckyWheelModule::LogAnalytics(const std::string& impressionName, const std::string& action) const {
  Impression("golden_wheel", impressionName, action,
             {{VSLDataKey::cashier_id, Boxed(std::to_string(_purchaseData.CashierId))},
              {VSLDataKey::offer_id, Boxed(std::to_string(_purchaseData.OfferId))}});
}

FIELDS_OF(VSLSingleton<LuckyWheelModule>, LuckyWheelModule, &T::luckyWheelIcon, &T::luckyWheelPrefab, &T::goldenWheelPrefab)

}  // namespace Vostrel
