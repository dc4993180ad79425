#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// What a player did last, as a ribbon, and the chips that he has bet. They slide to the pot when the round ends.
class BetController : public Component {
 public:
  static void Describe(Description<BetController>& d);

  void Show(bool isShown) { GetNode().SetActive(isShown); }
  // From "fold", "sb", "bb", "check", "call", "raise", "bet" or "allin", with the amount as the player reads it.
  void SetBetType(const std::string& action, const std::string& amount);
  void UpdatePosition(int place);  // at the table
  void ClearBetType();
  void StopBet();
  bool MoveBetToTablepot(Vector3 pot);  // `pot` is a world position; true when there are chips to move

  // Whether chips lie before the seat, as they still do after a fold or a checked blind.
  bool HasChips() const { return isGotBet; }

 private:
  void Show(const std::string& word, const Ref<Sprite>& ribbon, Color color, std::string_view sound);
  void Forget();

  Ref<Animator> animator;
  Ref<Image> betImage;
  Ref<Text> betAmount, actionLabel;
  Ref<Node> ribbon, chips;
  Color foldColor, callColor, raiseColor;
  Ref<Sprite> checkSprite, callSprite, raiseSprite, allInSprite, foldSprite;

  bool _isOwn = false;    // this is the player's own seat
  bool isGotBet = false;  // it holds chips that belong to the pot
  bool isAnimationPlaying = false;
  std::string curAmount, curType;
  Tween _end, _flight;
};

}  // namespace Vostrel
