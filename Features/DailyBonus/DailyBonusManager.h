#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Engine/Data/DateTime.h"
#include "Features/DailyBonus/DailyBonusSettings.h"

namespace Vostrel {

// Keeps the calendar of the day, offers it in the lobby and claims the day's reward, once. Who plays past midnight gets
// the next one as soon as he is in the lobby.
class DailyBonusManager : public VSLSingletonNonMono<DailyBonusManager> {
 public:
  static void Describe(Description<DailyBonusManager>& d);
  void Init() override;

  void GenerateSettingsFromResponse(const DailyBonusResponse& response);
  // None when no reward waits. A new login makes a new one.
  std::shared_ptr<const DailyBonusSettings> Settings() const { return _settings; }

  // When the player is in the lobby with nothing else to learn first, and hasn't seen it yet.
  void CheckAndShowDailyBonusDialog();
  void AnnounceDialog();  // as soon as the lobby starts

  // The rewards are credited with the server's answer, however long it takes and whoever still waits for it. With a
  // place they are seen to fly from there.
  void SendClaimMessage(std::optional<Vector3> from = {});
  enum class Claim { Open, Sent, Refused, Done };
  Claim ClaimState() const { return _claim; }
  bool AreRewardsFlying() const { return _flying > 0; }

 private:
  void OnSocketReconnect(const VSLOnSocketReconnectEvent&) { CheckAndShowDailyBonusDialog(); }
  bool IsDialogDue() const;
  bool ShouldAutoClaim() const;
  Task<> AwaitNextDay();
  static void AskForCalendar();
  bool IsNextDayDue() const;
  Task<> AskForRewards();
  Task<> GiveRewards(float updatedLevel);
  void OnRewardLanded() { --_flying; }

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLItemsService> _itemsService;

  std::shared_ptr<const DailyBonusSettings> _settings;
  Claim _claim = Claim::Open;
  bool WasDailyPopupShown = false;
  DateTime _nextDay;   // by the server's clock
  int _calendars = 0;  // that came so far
  std::optional<Vector3> _flightStart;
  int _flying = 0;  // rewards on their way to their counters
};

}  // namespace Vostrel
