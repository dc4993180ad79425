/*
 * Turns the server's answers about a table into the models that the client reads, and keeps the
 * session's ids and the player's chips in step with them. A join fills joinedGameData; after that
 * CreateGameData builds a whole new GameModel from a state, copies the player's own seat into
 * Models().playerModel, and only then swaps the model in and calls GotState. Invitations live
 * beside the hand, and a new state strikes off the friends who have sat down. Sitting out forgets
 * only the ids and the stack, while a logout drops the hand and the joined table too.
 */
#include "Features/Table/TableModel.h"

#include <ranges>

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {

void TableModel::Describe(Description<TableModel>& d) { d.Base<VSLSingleton<TableModel>>(); }

namespace {

constexpr int MaxShownWinners = 4;
constexpr std::int64_t kAnswerTravels = 1000;  // ms: moves must be on their way before the server's time is up
// Bounds xpLvl before SeatOf casts it to an integer, because that cast is undefined for a value
// out of range.
constexpr float kHighestLevel = 1e6f;
constexpr double kFewChips = 0.7;  // as a share of the table's highest buy-in

// Keeps empty parts: "a||b" gives three, the second one empty. An empty text gives no parts at
// all, so check the size before indexing.
std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (const auto part : std::views::split(text, separator)) parts.emplace_back(part.begin(), part.end());
  return parts;
}

GameModel::TableData TableOf(const PokerResponse& response) {
  return {.tablename = response.tablename,
          .tablepot = response.tablepot,
          .cardbet = response.cardbet,
          .dealer = response.dealer,
          .winpot = response.winpot,
          .sb = response.sb,
          .bb = response.bb,
          .mraise = response.mraise,
          .maxraise = response.maxraise,
          .clearBets = response.clearBets == 1,
          .tablecards = Split(response.tablecards, '|'),
          .wait_message = response.wait_message};
}

// Splits the experience into a whole level and the progress beyond it: 12.75 becomes level "12"
// and levelPrg 0.75.
GameModel::PlayerOnTableData SeatOf(int index, const PokerResponse::PlayerOnTableData& seat) {
  // A ghost has no player's id, only a bet and an action that still show; its cards, level and
  // name keep their defaults.
  if (seat.id.empty()) return {.index = index, .isGhost = true, .lbet = seat.lbet, .action = seat.action};
  // NaN needs a test of its own, since std::clamp would hand it back unchanged and it can't be
  // cast to an integer.
  const float experience = std::isnan(seat.xpLvl) ? 0 : std::clamp(seat.xpLvl, 0.0f, kHighestLevel);
  const float level = std::floor(experience);
  GameModel::PlayerOnTableData player{.index = index,
                                      .id = seat.id,
                                      .display = seat.display,
                                      .avatarId = seat.avat,
                                      .level = std::to_string(static_cast<std::int64_t>(level)),
                                      .lbet = seat.lbet,
                                      .bet = seat.bet,
                                      .action = seat.action,
                                      .streak = seat.streak,
                                      .pot = seat.pot,
                                      .bank = seat.bank,
                                      .potwin = seat.potwin,
                                      .reboost = seat.reboost,
                                      .reboostAmount = seat.reboostAmount,
                                      .isSmall = seat.action == "sb",
                                      .canShowCards = seat.canShowCards,
                                      .levelPrg = experience - level};
  if (const auto cards = Split(seat.cards, '|'); cards.size() > 1) {
    player.card1 = cards[0];
    player.card2 = cards[1];
  }
  // The text "|" splits into two empty cards, so two parts alone don't prove that the seat holds a
  // hand.
  player.hasCards = !player.card1.empty() && !player.card2.empty();
  return player;
}

// Reads the numbered winners from 1 and skips those without an id. Names and winnings come from
// the seats in `game`, so its players must be filled in first; a winner who has no seat there
// stays "Player", without a sum.
std::vector<GameModel::WinnerData> WinnersOf(const PokerResponse& response, const GameModel& game) {
  std::vector<GameModel::WinnerData> winners;
  for (int i = 1; i <= MaxShownWinners && !response.winner.empty(); ++i) {
    const auto [id, cards, type, name] = response.WinnerAt(i);
    if (id.empty()) continue;
    auto& winner = winners.emplace_back(GameModel::WinnerData{
        .winnerName = id, .winCards = cards, .winType = type, .winName = name, .displayName = "Player", .gameNumber = response.gameNo});
    for (const auto& [index, seat] : game.players) {
      if (seat.id != id) continue;
      winner.displayName = TextHelper::FirstName(seat.display);
      if (seat.potwin >= 1) winner.winDisplay = TextHelper::CurrencyString(seat.potwin);
    }
  }
  return winners;
}

}  // namespace

void TableModel::Init() {
  World::SurviveScenes(GetNode());
  // The node outlives the scenes, so the table of the old login has to be dropped explicitly.
  Models().LoggedOut.Add(this, &TableModel::ResetGameData);
}

bool TableModel::isPlayerTurn() const {
  return gameData && Models().playerModel && gameData->turn.seat == Models().playerModel->playerIndex;
}

bool TableModel::IsPlayerWaitForNextHand() const {
  return Models().playerModel && Models().playerModel->playerAction == GameEnum::GAME_ACTION_WAIT && !IsTableEmpty();
}

bool TableModel::IsCurrentTableQuickJoinEnabled() const {
  return joinedGameData && joinedGameData->enableQuickJoin && Models().configData.isTableQuickJoinActive;
}

// The balance must cover the table's whole highest buy-in while the stack at the table is short of
// it, and the "reboost" flag must not be set yet.
bool TableModel::CanShowReboostFtue() const {
  const auto* table = Models().GetCurrentTableData();
  const auto& currencies = *VSLCurrenciesService::Instance();
  return table && Models().playerModel && !IsTableEmpty() && Models().lobbyData->isReboostEnabled &&
         currencies.HasCurrency(VSLCurrency::reboosts) && currencies.HasEnoughCurrency(VSLCurrency::chips, table->tablelimit) &&
         IsShortOfChips(*table) && !VSLFtueStateManager::HasFlag("reboost", 1);
}

// With a tablelimit of 1000, a stack of 699 is short and one of 700 isn't. Without a player model
// nobody is short.
bool TableModel::IsShortOfChips(const VSLTableData& table) const {
  const auto& player = Models().playerModel;
  return player && static_cast<double>(table.tablelimit) * kFewChips > static_cast<double>(player->potOnTable);
}

// Before there is a player model, nobody counts as out. The index -1 can come from a state's pos,
// which CreateGameData accepts for that reason.
bool TableModel::IsPlayerOut() const {
  const auto& player = Models().playerModel;
  return player && (player->playerIndex == -1 || player->playerAction == GameEnum::GAME_ACTION_KICKED);
}

// ---- The hand

bool TableModel::CreateGameData(const PokerResponse& response, bool updateBank) {
  // Checked before anything is touched, so a refused state leaves the former hand and the player
  // as they were. With five seats, -2 and 6 are refused, while -1 passes as "no seat".
  if (response.pos < -1 || response.pos > totalSeats) {
    VSLLogger::LogException(Format("There is no seat {0}", response.pos));
    return false;
  }
  auto& playerModel = Models().playerModel;
  if (!playerModel) playerModel = std::make_shared<PlayerModel>();
  playerModel->playerIndex = response.pos;
  playerModel->lbet = response.mylbet;
  Models().currentGameNo = response.gameNo;

  auto game = std::make_shared<GameModel>();
  game->gameID = response.gameID;
  game->gameNo = response.gameNo;
  game->speed = response.speed;
  game->isChecked = response.checked;
  // The player gets a second less than the server grants: 15000 ms become 14000. Taking the
  // maximum first keeps short times from going negative, so 400 ms become 0.
  game->turn = {response.tomove, response.gameNo, response.Hand(), std::max(response.timer_ts, kAnswerTravels) - kAnswerTravels};
  game->handRank = std::max<std::int64_t>(0, response.handRank);
  game->handName = response.handName;
  game->hand = response.Hand();
  game->bet_status = static_cast<GameModel::BetStatus>(response.bet_status);
  game->last_bet = response.last_bet;
  game->currentChipLeaderPosition = response.chip_leader;
  game->tableData = TableOf(response);
  for (int i = 1; i <= totalSeats; ++i) {
    const auto& seat = response.Seat(i);
    // Places that are neither taken nor ghosts get no entry. IsTableEmpty counts the entries, so
    // adding empty ones would make a lone player look accompanied.
    if (seat.id.empty() && !seat.ghost) continue;
    const auto& player = game->players[i] = SeatOf(i, seat);
    // A ghost's id is empty and must not match a playerId that is empty as well. TakeOwnSeat also
    // relies on a level, which ghosts don't have.
    if (!player.id.empty() && player.id == playerModel->playerId) TakeOwnSeat(player, updateBank);
  }
  // Has to follow the loop above, because winners are looked up among the seats.
  game->winnersData = WinnersOf(response, *game);
  // Swapped in only when complete. Whoever still holds the old pointer keeps the former hand
  // unchanged.
  gameData = std::move(game);

  // Reads the new gameData, so it comes after the swap, and before GotState so that listeners find
  // the invitations already trimmed.
  CheckGameInvitesStatus();
  GotState.SafeInvoke();
  return true;
}

// Needs an existing player model and a seat that SeatOf made for a real id: its level is then a
// whole number in text, which std::stoll can read.
void TableModel::TakeOwnSeat(const GameModel::PlayerOnTableData& seat, bool updateBank) {
  auto& player = *Models().playerModel;
  player.playerAction = seat.action;
  player.potOnTable = seat.pot;
  player.hasCards = seat.hasCards;
  player.card1 = seat.card1;
  player.card2 = seat.card2;
  player.playerLevel = std::stoll(seat.level);
  player.playerLevelPrg = seat.levelPrg;
  // The seat's bank replaces the chip balance only if the caller wants it and no purchase is under
  // way.
  if (updateBank && !Models().IsPurchasing()) VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, seat.bank);
}

// ---- Joining and leaving

void TableModel::CreateJoinedTableData(const JoinGameResponse::JoinData& join) {
  // A join without a game id leaves the current one standing, whereas the table id is always
  // replaced.
  if (join.gameId != 0) Models().curGameId = join.gameId;
  Models().curTableId = join.tableId;
  auto joined = std::make_shared<JoinedGameModel>();
  joined->seat = join.seat;
  joined->isPrivate = join.isPrivate;
  joined->tableId = join.tableId;
  joined->joinType = join.joinType;
  Models().tableSessionId = join.table_session;
  joined->gameType = static_cast<VSLTableData::GameType>(join.game_type_int);
  const auto* table = Models().GetTableDataById(join.tableId);
  // A table that the lobby doesn't list borrows blinds and buy-in limits from the first one
  // listed. If there is none, the defaults of JoinedGameModel stay.
  if (!table && Models().lobbyData && !Models().lobbyData->tables.empty()) table = &Models().lobbyData->tables.front();
  if (table) {
    joined->sb = table->sb;
    joined->bb = table->bb;
    joined->tablelow = table->tablelow;
    joined->tablelimit = table->tablelimit;
    joined->enableQuickJoin = table->enable_quick_join;
  }
  // Invitations belong to the table that was left, so a new join starts without them.
  gameInvitesStatusData.reset();
  joinedGameData = std::move(joined);
  // A seat outside 1 to totalSeats leaves the index alone; the next accepted state sets it from
  // pos anyway.
  if (Models().playerModel && join.seat > 0 && join.seat <= totalSeats) Models().playerModel->playerIndex = join.seat;
  VSLLogger::Log(Format("CreateJoinedTableData isPrivate: {0}", join.isPrivate));
}

// The seat and the stack are gone even if the server reports an error. Only the balance and the
// camera permission need a good answer with data.
void TableModel::UpdateOnSitOut(const SitoutResponse& response) {
  ForgetSeat();
  if (Models().playerModel) Models().playerModel->potOnTable = 0;
  const auto& data = response.sitout_data;
  if (response.IsError() || !data) return;
  if (data->balance < 0) VSLLogger::LogException("OnSitout got negative chip balance from server!");
  // A negative balance is logged and then stored as 0, so -50 never reaches the currencies.
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, std::max<std::int64_t>(0, data->balance));
  Models().AllowToPlayWithoutCameraAndMic(data->allow_no_camera);
}

// Leaves gameData and joinedGameData in place, so a table can still be drawn after the seat is
// given up. ResetGameData drops those as well.
void TableModel::ForgetSeat() {
  Models().curGameId = Models().curTableId = 0;
  Models().tableSessionId = "none";
  buyIn = 0;
}

// Forgets the hand but not the table: joinedGameData and the session's ids stay.
void TableModel::ClearGameData() {
  gameData.reset();
  gameInvitesStatusData.reset();
  buyIn = 0;
}

void TableModel::ResetGameData() {
  ForgetSeat();
  gameData.reset();
  joinedGameData.reset();
}

// ---- Friends called to the table

void TableModel::CheckGameInvitesStatus() {
  // Expects gameData and the player model to be set, as they are when CreateGameData calls it.
  // With fewer than two entries no friend can have sat down.
  if (!gameInvitesStatusData || gameData->players.size() < 2) return;
  // An invitation's username is compared with the seats' ids. Changed is called only if somebody
  // was struck off, since this runs with each accepted state.
  const auto removed = std::erase_if(gameInvitesStatusData->players, [&](const auto& friendData) {
    return std::ranges::any_of(gameData->players, [&](const auto& seat) {
      const auto& id = seat.second.id;
      return !id.empty() && id != Models().playerModel->playerId && id == friendData.username;
    });
  });
  if (removed > 0) Changed.SafeInvoke();
}

void TableModel::CreateGameInvites(const JoinGameInvitesStatusResponse& response) {
  gameInvitesWaitTimer = response.wait_timer;
  gameInvitesRmoveTimer = response.remove_timer;
  if (!gameInvitesStatusData) gameInvitesStatusData = std::make_shared<GameInvitesStatusModel>();
  // The test for 0 matters because ForgetSeat sets curGameId to 0, and an answer without a game
  // would then seem to match. The timers above are taken over in either case.
  if (response.gameId == 0 || response.gameId != Models().curGameId || response.users.empty()) return;
  auto& players = gameInvitesStatusData->players;
  for (const auto& [username, avatar, online] : response.users) {
    const bool isKnown = std::ranges::count(players, username, &GameInvitesStatusModel::PlayerData::username) > 0;
    // A friend already listed keeps his entry, with its invitedAt and online mark, so repeated
    // answers don't restart his wait.
    if (!isKnown) players.push_back({username, avatar, online == 1});
  }
  Changed.SafeInvoke();
}

void TableModel::UpdateGameInvites(const std::vector<GameInvitesStatusModel::PlayerData>& players) {
  if (!gameInvitesStatusData) gameInvitesStatusData = std::make_shared<GameInvitesStatusModel>();
  // Copies the entries whole, so each keeps the invitedAt that it was created with.
  std::ranges::copy(players, std::back_inserter(gameInvitesStatusData->players));
  Changed.SafeInvoke();
}

void TableModel::UpdateGameInvitesOnlineUser(const std::string& username) {
  if (!gameInvitesStatusData || gameInvitesStatusData->players.empty()) return;
  auto& players = gameInvitesStatusData->players;
  const auto found = std::ranges::find(players, username, &GameInvitesStatusModel::PlayerData::username);
  if (found != players.end()) found->isOnline = true;
  Changed.SafeInvoke();
}

// True means that there was a list to search, not that the name was on it. Changed isn't called
// here, so a caller who shows the list has to refresh it.
bool TableModel::RemoveGameInvites(const std::string& username) {
  if (!gameInvitesStatusData || gameInvitesStatusData->players.empty()) return false;
  std::erase_if(gameInvitesStatusData->players, [&](const auto& one) { return one.username == username; });
  return true;
}

// ---- Gifts

void TableModel::CreateGiftsData(const GiftsResponse& response) {
  giftsData = std::make_shared<GiftsModel>();
  for (const auto& gift : response.gifts) {
    giftsData->gifts.push_back(
        {.id = gift.id, .price = gift.price, .order = gift.order, .locked = gift.locked, .lockedText = gift.lock_text});
  }
  if (response.gifts_data) giftsData->bundleName = response.gifts_data->bundle_name;
  // The server sends no popularity; this call fills it in and puts the new list in order.
  ResortGiftList();
}

void TableModel::ResortGiftList() {
  if (!giftsData) return;
  // Read anew from the device at each call, so calling this after a count has changed is enough to
  // update the order.
  for (auto& gift : giftsData->gifts) gift.popularity = Preferences::GetInt("GIFT_POPULARITY_" + std::to_string(gift.id));
  // Those that the player gives most come first, and locked ones last.
  std::ranges::sort(giftsData->gifts, {}, [](const GiftsModel::GiftData& gift) {
    // The tuple sorts ascending and false precedes true. Popularity is negated, so 5 gives -5 and
    // comes before 3, which gives -3. Locked gifts all use 0 and fall back on `order` alone.
    return std::tuple(gift.locked, gift.locked ? 0 : -gift.popularity, gift.order);
  });
}

}  // namespace Vostrel
