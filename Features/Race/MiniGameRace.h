#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// What the server says of the horse race when the player joins a table.
struct MiniGameModel {
  std::vector<std::int32_t> bets;  // multipliers
  std::int32_t factor = 0;
  double duration = 0;  // seconds
};

// A horse. It runs a first leg while the server decides, and a second one that ends in its place.
class MiniGameRaceItem : public Component {
 public:
  static void Describe(Description<MiniGameRaceItem>& d);

  float totalDuration = 10;  // seconds that the winner needs

  void StartRace();
  void UpdateData(bool winner);
  void ResetHorse() { Stand(raceStartX); }
  void OnCreated() override { Stand(racePreStartX); }
  void OnUpdate() override;

 private:
  void Stand(float x);
  void RunTo(float x, float seconds, void (MiniGameRaceItem::*then)());
  void OnFirstLegDone() { isWaiting = true; }
  void OnFinished() { Stand(racePreStartX); }

  Ref<Animator> animator;
  float racePreStartX = 20, raceStartX = 10, raceMidX = -4, raceFinalX = -20;
  float _firstLeg = 0;
  bool isWinner = false, isWaiting = false, isGotWinner = false;
  Tween _run;
};

// A background that passes by without an end, as a copy follows it.
class Parallax : public Component {
 public:
  enum class PossibleDirections { Left, Right, Up, Down };
  static void Describe(Description<Parallax>& d);

  bool isActive = false;
  void Show(bool shown);
  void OnStart() override;
  void OnUpdate() override;

 private:
  float ParallaxSpeed = 10;
  PossibleDirections ParallaxDirection = PossibleDirections::Left;
  Ref<Node> _clone;
  Vector2 _initialPosition, _direction;
  float _width = 0;
};
inline auto Members(Parallax::PossibleDirections) {
  using enum Parallax::PossibleDirections;
  return Enumerate<Left, Right, Up, Down>();
}

// The race of earlier versions: three horses at the table, of which the player bets on one by the table's small blind.
// Tables offer RaceMiniGameController now; a server may still speak of this one, and a template that holds it is fed.
class MiniGameRaceController : public Component {
 public:
  static void Describe(Description<MiniGameRaceController>& d);

  void OnStart() override;
  void Initialize(const std::shared_ptr<MiniGameModel>& model);
  void UpdateData(std::int64_t win);  // the result
  void Show(bool shown);
  void Clear();
  void OnMultiplierButtonClick(std::int32_t button);
  void OnBetButtonClick(std::int32_t horse);
  void ResetGame();
  void SetUI(std::string_view view);  // "bet", "race" or "win"

 private:
  std::int64_t SmallBlind() const;
  void StartGame();
  void MoveBackgrounds(bool move);
  Routine EndRace();

  Ref<Text> mainTitle, titleBet, titleRace, titleWin;
  Ref<Node> betMenu, raceMenu, winMenu;
  std::vector<Ref<Button>> multiplierButtons, betButtons;
  std::vector<Ref<Sprite>> horseSprites;
  Ref<Sprite> multiplierSpriteEnable, multiplierSpriteDisable;
  Ref<Image> selectedHorseBetIcon, selectedHorseWinIcon;
  std::vector<Ref<MiniGameRaceItem>> horseAnims;
  std::vector<Ref<Parallax>> bgs;

  bool isInit = false, isOnRace = false;
  std::int32_t multiplier = 1, selectedHourse = 0;
  std::shared_ptr<MiniGameModel> miniGameData;
  RoutineHandle raceComplete;
};

}  // namespace Vostrel
