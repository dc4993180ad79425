/*
 * Declares the service that owns the ride data, talks to the server and queues the elevator's
 * popups. Starting, guessing and quitting share Send and thus the rule of one request at a time,
 * and their result tells whether the ride has moved. Ride data and settings arrive separately, and
 * the popups need both.
 */
#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Economy/HeldBack.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/Elevator/IVSLElevatroService.h"

namespace Vostrel {

class VSLElevatorService : public VSLBaseService, public IVSLElevatroService {
 public:
  static void Describe(Description<VSLElevatorService>& d);

  // Null before the first successful fetch and after the event's end, so callers have to check it
  // again after a wait.
  Ref<VSLElevatorData> GetData() const override { return _data.get(); }
  DateTime EndTimeUtc() const override { return _event.EndTimeUtc(); }
  Subscription Hold() override { return _event.Hold(); }
  void PlaySound(ElevatorSoundEvent sound) override;

  // Unlike the two requests below, checks the tokens first and offers to buy more.
  Task<bool> StartPlay() override;
  Task<bool> SendGuessRequest() override { return Send("guess_elevator"); }
  Task<bool> SendQuitRequest() override { return Send("quit_elevator"); }
  bool IsAsking() const override { return _isAsking; }
  void ClaimPrizes(Vector3 from) override;

  void OnIconClick() override;
  void ShowElevatorPopupFromBanner() override;
  void ShowTokensInfoDialog() override;

  // What the rest of the game tells.
  void OnLogin(const VSLElevatorLoginData& login);
  void OnGotElevatorTableProgressResponse(const VSLElevatorTableProgressResponse& news);
  bool HasContent() const { return _data && _data->Settings; }

 protected:
  void Start() override;

 private:
  static constexpr auto kPopupId = "elevator_popup";

  Task<bool> Fetch();
  void OnContent();
  void OnEnded();

  Task<bool> Send(std::string request);
  void Learn(const VSLElevatorGuessResponse& news);
  void SyncTokens();
  void CreditPrizes();
  Task<bool> BuyTokens();

  std::shared_ptr<VSLBasePopupData> NewPopup() const;

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  LiveEvent _event{{.name = "elevator",
                    .popupId = kPopupId,
                    .category = VSLPopupPriorityCategory::Elevator,
                    .shownCount = "elevator_auto_show_count",
                    .timer = "elevator_time_id"}};
  std::unique_ptr<VSLElevatorData> _data;
  bool _isAsking = false;                // no second request goes out meanwhile
  std::vector<VSLItemBaseData> _prizes;  // of the last ride: credited, and still to be shown
  // Holds the credited prizes back from the labels until ClaimPrizes or OnEnded resets it.
  HeldBack _heldPrizes;
};

}  // namespace Vostrel
