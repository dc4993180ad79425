/*
 * Runs a horse race on which the player bets chips at the table. Joining a table may leave an
 * offer in "offered", which the controller takes up in OnStart. A bet is sent to the server and
 * the horses start at once, without waiting for the answer. "gotRace" then brings the win, from
 * which the controller picks the winning horse and tells the horses, and five seconds later the
 * result is shown. The backgrounds scroll while the race is on.
 */
#include "Features/Race/MiniGameRace.h"

#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Animation/Random.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<MiniGameRaceController, MiniGameRaceItem, Parallax> registered;

std::shared_ptr<MiniGameModel> offered;  // at the player's table

struct JoinedTable {
  struct Race {
    std::string bets;  // "1,2,5"
    std::int32_t factor = 0;
    double duration = 0;
    static void Describe(Description<Race>& d);
  };
  std::optional<Race> mini_game_race;
  static void Describe(Description<JoinedTable>& d);
};
FIELDS(JoinedTable::Race, &T::bets, &T::factor, &T::duration)
FIELDS(JoinedTable, &T::mini_game_race)

struct MiniGameRaceResponse : VSLBaseResponse {
  struct RaceData {
    std::int64_t win = 0;
    static void Describe(Description<RaceData>& d);
  };
  RaceData race_data;
  static void Describe(Description<MiniGameRaceResponse>& d);
};
FIELDS(MiniGameRaceResponse::RaceData, &T::win)
FIELDS_OF(VSLBaseResponse, MiniGameRaceResponse, &T::race_data)

void OnJoinedTable(const JoinedTable& joined) {
  const auto& race = joined.mini_game_race;
  if (!race || race->bets.empty()) return;
  offered = std::make_shared<MiniGameModel>(MiniGameModel{.factor = race->factor, .duration = race->duration});
  std::istringstream bets(race->bets);
  // "1,2,5" gives 1, 2 and 5. Text that is no number becomes 0, and a bet with it comes to nothing
  // in OnBetButtonClick.
  for (std::string bet; std::getline(bets, bet, ',');) offered->bets.push_back(std::atoi(bet.c_str()));
}

void OnGotRace(const MiniGameRaceResponse& response) {
  if (response.IsError()) {
    VSLLogger::Log("MINI GAME RACE ERROR: " + response.error->error);
    return ShowError({response.error->message});
  }
  if (auto* race = World::Find<MiniGameRaceController>()) race->UpdateData(response.race_data.win);
}

const ServerPushes pushes{{"gotJoinTable", WirePush<OnJoinedTable>}};
const TablePushes tablePushes{{"gotRace", Push<OnGotRace>}};

}  // namespace

// ---- A horse

void MiniGameRaceItem::Stand(float x) {
  // A run still under way would go on moving the horse away from x.
  _run.Kill();
  isWinner = isWaiting = isGotWinner = false;
  if (animator->GetNode().IsActiveInHierarchy()) animator->SetBool("isRace", false);
  GetNode().SetAnchoredPosition({x, GetNode().AnchoredPosition().y});
}

void MiniGameRaceItem::RunTo(float x, float seconds, void (MiniGameRaceItem::*then)()) {
  _run.Kill();
  _run = Tween::MoveX(GetNode(), x, seconds).Ease(Ease::Linear).OnComplete(this, then);
}

void MiniGameRaceItem::StartRace() {
  if (animator->GetNode().IsActiveInHierarchy()) animator->SetBool("isRace", true);
  // The draw is rounded down to 5 to 9 and halved, so the first leg takes 2.5 to 4.5 seconds in
  // steps of a half: 7.3 gives 3.5.
  _firstLeg = 0.5f * std::floor(RandomBetween(5, 9.99f));
  RunTo(raceMidX, _firstLeg, &MiniGameRaceItem::OnFirstLegDone);
}

void MiniGameRaceItem::UpdateData(bool winner) {
  isWinner = winner;
  isGotWinner = true;
}

void MiniGameRaceItem::OnUpdate() {
  // The second leg needs both the horse waiting and the winner known, in whichever order they
  // come. Clearing both flags keeps it from starting again in the next frame.
  if (!isWaiting || !isGotWinner) return;
  isWaiting = isGotWinner = false;
  // With a total of 10 seconds and a first leg of 3.5, the winner takes 6.5 more and the others
  // 8.5, so the winner comes in ahead.
  RunTo(raceFinalX, totalDuration - _firstLeg + (isWinner ? 0 : 2), &MiniGameRaceItem::OnFinished);
}

// ---- The background

void Parallax::OnStart() {
  // ParallaxDirection is the index here, so its values must keep this order.
  static constexpr Vector2 directions[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
  _direction = directions[static_cast<std::size_t>(ParallaxDirection)];
  _initialPosition = GetNode().AnchoredPosition();
  // For the vertical directions this is the height.
  _width = _direction.x != 0 ? GetNode().Size().x : GetNode().Size().y;
  if (_clone) return;
  _clone = &GetNode().Copy(GetNode().Parent());
  // The copy would otherwise run a Parallax of its own and be copied in turn. The original moves
  // both.
  Destroy(_clone->Get<Parallax>());
}

void Parallax::OnUpdate() {
  if (!isActive) return;
  const float way = (GetNode().AnchoredPosition() - _initialPosition).Length() + ParallaxSpeed / 10 * static_cast<float>(Clock::Delta());
  // The way wraps at the width: 500.5 on a width of 500 goes on from 0.5. The lower bound of 1
  // keeps a node without size from dividing by zero.
  const Vector2 place = _initialPosition + _direction * std::fmod(way, std::max(_width, 1.f));
  GetNode().SetAnchoredPosition(place);
  // The clone follows one width behind and fills the gap that the original leaves.
  _clone->SetAnchoredPosition(place - _direction * _width);
}

void Parallax::Show(bool shown) {
  // The clone lies beside the original, not under it, so it must be switched separately. Before
  // OnStart there is none.
  if (_clone) _clone->SetActive(shown);
}

// ---- The game

std::int64_t MiniGameRaceController::SmallBlind() const {
  const auto& table = TableModel::Instance()->joinedGameData;
  // Without a joined game the blind is 0, which makes any bet 0 and so refused.
  return table ? table->sb : 0;
}

void MiniGameRaceController::OnStart() { Initialize(offered); }

void MiniGameRaceController::Initialize(const std::shared_ptr<MiniGameModel>& model) {
  // Each multiplier button needs a bet of its own. With too few, isInit stays unset on a new
  // controller and Show does nothing.
  if (!model || model->bets.size() < multiplierButtons.size()) return;
  // Takes off the handlers of an earlier call, or one press would be handled twice. It also clears
  // isInit, so it must come before that is set.
  Clear();
  miniGameData = model;
  isInit = true;
  isOnRace = false;
  for (std::int32_t i = 0; i < static_cast<std::int32_t>(multiplierButtons.size()); ++i) {
    const auto at = static_cast<std::size_t>(i);
    multiplierButtons[at]->onClick.Add(this, [this, i] { OnMultiplierButtonClick(i); });
    multiplierButtons[at]->GetNode().GetInChildren<Text>(Inactive::Included)->text = "X" + std::to_string(model->bets[at]);
    betButtons.at(at)->onClick.Add(this, [this, i] { OnBetButtonClick(i); });
    horseAnims.at(at)->totalDuration = static_cast<float>(model->duration);
  }
  OnMultiplierButtonClick(1);
}

void MiniGameRaceController::Clear() {
  isInit = false;
  MoveBackgrounds(false);
  for (const auto& button : multiplierButtons) button->onClick.Clear();
  for (const auto& button : betButtons) button->onClick.Clear();
}

void MiniGameRaceController::OnMultiplierButtonClick(std::int32_t button) {
  // This is the button's index, not the factor: with bets 1, 2 and 5, button 2 stands for X5.
  multiplier = button;
  titleBet->text = titleRace->text = "BET " + TextHelper::CurrencyString(SmallBlind());
  for (std::size_t i = 0; i < multiplierButtons.size(); ++i) {
    const bool isChosen = static_cast<std::int32_t>(i) == button;
    multiplierButtons[i]->GetNode().Get<Image>()->sprite = isChosen ? multiplierSpriteEnable : multiplierSpriteDisable;
  }
}

void MiniGameRaceController::OnBetButtonClick(std::int32_t horse) {
  if (isOnRace || !miniGameData) return;
  selectedHourse = horse;
  selectedHorseBetIcon->sprite = horseSprites.at(static_cast<std::size_t>(horse));
  // A small blind of 50, a factor of 2 and the bet 2 make 200 chips.
  const auto amount = SmallBlind() * miniGameData->factor * miniGameData->bets.at(static_cast<std::size_t>(multiplier));
  // The horse stays chosen, but nothing is sent and no race starts.
  if (amount <= 0 || !VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, amount)) return;
  AppManager::Instance()->Send(VSLNetworkEnum::BET_MINI_GAME_RACE, Boxed(amount));
  StartGame();
}

void MiniGameRaceController::StartGame() {
  SetUI("race");
  isOnRace = true;
  for (const auto& horse : horseAnims) horse->StartRace();
  MoveBackgrounds(true);
}

void MiniGameRaceController::UpdateData(std::int64_t win) {
  auto winner = selectedHourse;
  if (win < 1) {
    titleWin->text = "BETTER LUCK NEXT TIME!";
    // A lost bet needs another horse as winner. Of three horses with 2 chosen, a step of 1 gives 0
    // and a step of 2 gives 1. With two horses a step of 2 would lead back to the chosen one, so
    // there must be at least three.
    winner = (winner + (RandomBetween(0, 1) < 0.5f ? 1 : 2)) % static_cast<std::int32_t>(horseAnims.size());
  } else {
    titleWin->text = "YOU WON " + TextHelper::CurrencyString(win);
  }
  mainTitle->text = "WINING HORSE";
  selectedHorseWinIcon->sprite = horseSprites.at(static_cast<std::size_t>(winner));
  for (std::size_t i = 0; i < horseAnims.size(); ++i) {
    horseAnims[i]->UpdateData(static_cast<std::int32_t>(i) == winner);
  }
  // An EndRace still waiting from an earlier answer would cut this one short.
  raceComplete.Stop();
  raceComplete = StartRoutine(EndRace());
}

Routine MiniGameRaceController::EndRace() {
  co_await Seconds(5);
  SetUI("win");
  MoveBackgrounds(false);
  // From here on OnBetButtonClick takes bets again, and Show may reset the game.
  isOnRace = false;
}

void MiniGameRaceController::ResetGame() {
  isOnRace = false;
  for (const auto& horse : horseAnims) horse->ResetHorse();
  MoveBackgrounds(false);
  SetUI("bet");
  mainTitle->text = "GOOD LUCK!";
}

void MiniGameRaceController::Show(bool shown) {
  if (!isInit) return;
  GetNode().SetActive(shown);
  // A race under way goes on when the view is hidden and shown again.
  if (shown && !isOnRace) ResetGame();
  for (const auto& background : bgs) background->Show(shown);
}

void MiniGameRaceController::MoveBackgrounds(bool move) {
  for (const auto& background : bgs) background->isActive = move;
}

void MiniGameRaceController::SetUI(std::string_view view) {
  // An unknown name leaves the menus as they are; a known one shows its own menu and hides the
  // other two.
  if (view != "bet" && view != "race" && view != "win") return;
  betMenu->SetActive(view == "bet");
  raceMenu->SetActive(view == "race");
  winMenu->SetActive(view == "win");
}

FIELDS_OF(Component, MiniGameRaceItem, &T::animator, &T::totalDuration, &T::racePreStartX, &T::raceStartX, &T::raceMidX, &T::raceFinalX)
void Parallax::Describe(Description<Parallax>& d) { d.Base<Component>().Fields<&Parallax::ParallaxSpeed, &Parallax::ParallaxDirection>(); }
void MiniGameRaceController::Describe(Description<MiniGameRaceController>& d) {
  using T = MiniGameRaceController;
  d.Base<Component>()
      .Fields<&T::mainTitle, &T::titleBet, &T::titleRace, &T::titleWin, &T::betMenu, &T::raceMenu, &T::winMenu, &T::multiplierButtons,
              &T::betButtons, &T::horseSprites, &T::multiplierSpriteEnable, &T::multiplierSpriteDisable, &T::selectedHorseBetIcon,
              &T::selectedHorseWinIcon, &T::horseAnims, &T::bgs>();
  d.Methods<&T::ResetGame>();
}

}  // namespace Vostrel
