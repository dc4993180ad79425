#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Engine/Data/DateTime.h"
#include "Features/DailyBonus/DailyBonusSettings.h"

namespace Vostrel {

// Keeps the calendar that came with the login, offers it in the lobby and claims the day's reward, once. The next day's
// calendar comes with the next login.
class DailyBonusManager : public VSLSingletonNonMono<DailyBonusManager> {
 public:
  static void Describe(Description<DailyBonusManager>& d);
  void Init() override;

  void GenerateSettingsFromResponse(const DailyBonusResponse& response);
  // Null when no reward waits.
  std::shared_ptr<const DailyBonusSettings> Settings() const { return _settings; }

  // Queues the calendar if the player is in the lobby, isn't new to the game and hasn't seen it yet.
  void CheckAndShowDailyBonusDialog();
  void AnnounceDialog();  // makes popups of a lower priority wait for the calendar

  // The rewards are credited when the server answers, even if the calendar has closed by then. They fly from `from`, if
  // it is given.
  void SendClaimMessage(std::optional<Vector3> from = {});
  enum class Claim { Open, Sent, Refused, Done };
  Claim ClaimState() const { return _claim; }
  bool AreRewardsFlying() const { return _flying > 0; }

 private:
  void OnSocketReconnect(const VSLOnSocketReconnectEvent&) { CheckAndShowDailyBonusDialog(); }
  void Forget();
  bool IsDialogDue() const;
  bool ShouldAutoClaim() const;
  Task<> AskForRewards();
  Task<> GiveRewards(float updatedLevel);
  void OnRewardLanded() { --_flying; }

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLItemsService> _itemsService;

  std::shared_ptr<const DailyBonusSettings> _settings;
  Claim _claim = Claim::Open;
  bool WasDailyPopupShown = false;
  std::optional<Vector3> _flightStart;
  int _flying = 0;  // rewards on their way to their counters
};

}  // namespace Vostrel
