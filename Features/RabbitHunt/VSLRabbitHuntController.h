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
  // The places of the board that a hunt reveals when the hand ended at this stage.
  static std::vector<std::int32_t> NextPlaces(std::int32_t stage);

  void OnStart() override;
  void OnApplicationPause(bool paused) override;

 private:
  void OnState();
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

  std::int32_t _game = 0;          // the id of the game at the player's table
  bool _isFeatureEnabled = false;  // at that table
  bool _hasFocus = true;
  std::set<std::int32_t> _currentRabbitCardsIndexes;
  Ref<VSLRabbitHuntButtonComponent> _rabbitHuntButtonComponent;
  VSLRabbitHuntPriceMetadata _nextUsePriceMetadata;
  Tween _offerEnds;
  int _offer = 0;         // counts the offers, to tell an answer that comes after its hand
  std::string _revealed;  // the bought cards on the board, in words
  double _revealedAt = 0;
};

}  // namespace Vostrel
