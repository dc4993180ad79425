#pragma once

#include <set>

#include "Core/Events/VSLTableEvents.h"
#include "Engine/Animation/Tween.h"
#include "Features/RabbitHunt/IVSLRabbitHuntService.h"
#include "Features/RabbitHunt/VSLRabbitHuntButtonComponent.h"
#include "Features/Table/CardsController.h"

namespace Vostrel {

// Offers the rabbit hunt at the player's table when a hand ends before its whole board was dealt. The cards lie there
// face down until he buys them, or until the next hand.
class VSLRabbitHuntController : public VSLBaseMono {
 public:
  static void Describe(Description<VSLRabbitHuntController>& d);
  // The places on the board that are opened next after a stage of the hand.
  static std::vector<std::int32_t> NextPlaces(std::int32_t stage);

  void OnStart() override;
  void OnApplicationPause(bool paused) override;

 private:
  void OnState();  // of the table
  void OnReconnected();
  Task<> Join(std::int32_t game);
  void OnRoundEnded(const VSLOnGameRoundEndedEvent& event);
  void OnAllIn();
  void OnButtonClicked() { Use(); }
  Task<> Use();
  Task<> LearnPrice();
  void ShowPrice();
  void Reset();

  Ref<CardsController> cardsController;
  Ref<Node> rabbitHuntButtonPanel;
  std::string rabbitButtonFreePriceText = "FREE";
  Ref<IVSLRabbitHuntService> _rabbitHuntService;

  std::int32_t _game = 0;           // at the table
  bool _isFeatureEnabled = false;   // there
  bool _hasFocus = true;
  std::set<std::int32_t> _currentRabbitCardsIndexes;
  Ref<VSLRabbitHuntButtonComponent> _rabbitHuntButtonComponent;
  VSLRabbitHuntPriceMetadata _nextUsePriceMetadata;
  Tween _offerEnds;
  int _offer = 0;  // an answer to an earlier one comes too late
};

}  // namespace Vostrel
