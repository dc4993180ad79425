#pragma once

#include "App/Screens/IScreenCover.h"
#include "App/Screens/Loading.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Engine/Loop/Task.h"
#include "Features/Wheels/GoldenWheelScreen.h"
#include "Features/Wheels/LuckyWheelIconItem.h"
#include "Features/Wheels/LuckyWheelScreen.h"

namespace Vostrel {

// The lobby's wheels: their icon, the lucky wheel over the lobby, and the golden one after the day's first spin. It
// comes with each lobby, and leaves with it.
class LuckyWheelModule : public VSLSingleton<LuckyWheelModule>, public IScreenCover {
 public:
  static void Describe(Description<LuckyWheelModule>& d);

  static void ComeToLobby();
  void Initialize(Callback<> wheelClosedHandler);
  // Under the module itself when no parent is given.
  LuckyWheelIconItem* GetLuckyWheelIcon(Node* parent = nullptr);
  // Opens when the server has told of the wheel.
  void OpenWheel(bool closeButtonActive);
  void CloseWheel(Callback<> done = {});  // after a second

  Ref<Vostrel::LuckyWheelScreen> LuckyWheelScreen;
  Ref<GoldenWheelScreen> GoldenWheel;
  bool IsWheelShowing = false;

  void OnBackKey() override;
  void Init() override {}
  void OnDestroyed() override;

 private:
  void InternalOpenWheel();
  Node& MakeScreen(const Node& source) const;
  Routine GiveUp(float seconds);
  Routine Close(Callback<> done);
  void OnLuckyWheelClosed();

  // ---- The golden wheel
  void ShowGoldenWheelPopup();
  Routine GiveUpGolden();
  void OpenGoldenWheel();
  void GoOnWithoutGolden();
  void MakeGoldenWheel();
  void OnGoldenWheelSpinEnded();
  void OnGoldenClosed();
  Task<> PerformPurchase();
  void LogAnalytics(const std::string& impressionName, const std::string& action = {}) const;

  Ref<Node> luckyWheelIcon, luckyWheelPrefab, goldenWheelPrefab;  // templates
  Ref<IVSLPopupService> _popupService;
  Ref<LuckyWheelIconItem> _luckyWheelItemIcon;
  Callback<> _onWheelClosed;
  bool _closeButtonActive = true, _clicked = false;
  std::optional<Loading> _loading;
  RoutineHandle _timeoutCoroutine, _closing, _awaitingGolden;
  VSLOfferPurchaseData _purchaseData;
};

}  // namespace Vostrel
