/*
 * Works out what a player may do from his stack, his bet and the table's bets. OfferMoves sets the
 * moves for his turn and the captions of the buttons before it, then has MoveFor turn an early
 * choice into a move if it still fits.
 */
#include "Features/Table/Moves.h"

namespace Vostrel {
namespace {

std::optional<PlayerMove> MoveFor(EarlyChoice choice, const GameModel& game, std::int64_t toCall) {
  // With hand at 3 the round is 3 / 2 = 1, but once clearBets is set it is 4 / 2 = 2, and a choice
  // made for round 1 lapses.
  if (choice.round < RoundOfBets(game, game.tableData->clearBets)) return std::nullopt;
  switch (choice.move) {
    case EarlyMove::None: break;
    case EarlyMove::CheckOrFold: return PlayerMove{game.isChecked ? Move::Check : Move::Fold};
    case EarlyMove::Check:
      if (game.isChecked) return PlayerMove{Move::Check};
      break;
    case EarlyMove::Call:
      // A call chosen at 40 lapses when a raise makes it 100, so the player doesn't pay more than
      // he agreed to.
      if (!game.isChecked && toCall == choice.toCall) return PlayerMove{Move::Call, toCall};
      break;
    case EarlyMove::CallAny: return game.isChecked ? PlayerMove{Move::Check} : PlayerMove{Move::Call, toCall};
    case EarlyMove::AllIn: return PlayerMove{Move::Bet, game.tableData->maxraise};
  }
  return std::nullopt;
}

}  // namespace

std::string MoveName(Move move) {
  switch (move) {
    case Move::Check: return "check";
    case Move::Call: return "call";
    case Move::Bet: return "bet";
    case Move::Fold: break;
  }
  return "fold";
}

MoveOffer OfferMoves(const PlayerModel& player, const GameModel& game, VSLTableData::GameType type, EarlyChoice choice) {
  using enum LocalizationEnum;
  MoveOffer offer;
  if (!game.tableData) return offer;
  const auto& table = *game.tableData;
  const bool isRegular = type == VSLTableData::GameType::Regular;
  const bool canRaise = player.potOnTable >= table.mraise;
  // With a cardbet of 100 and 40 already bet, 60 are left to call.
  const auto toCall = offer.toCall = std::max<std::int64_t>(0, table.cardbet - player.lbet);

  offer.check = isRegular && game.isChecked;
  offer.call = isRegular && !game.isChecked && (canRaise || toCall < player.potOnTable);
  // In a regular game, a player with chips for a raise can't raise once the bet to match has
  // reached maxraise.
  offer.raise = !isRegular || game.isChecked || !canRaise || toCall + player.lbet < table.maxraise;

  offer.foldCaption = isRegular && game.isChecked ? GAME_SCREEN_GAME_ACTION_CHECK_OR_FOLD : GAME_SCREEN_GAME_ACTION_FOLD;
  const bool callsAllIn = !canRaise && toCall >= player.potOnTable;
  offer.callAnyCaption = isRegular && !callsAllIn ? GAME_SCREEN_GAME_ACTION_CALL_ANY : GAME_SCREEN_GAME_ACTION_ALLIN;
  offer.callAny = isRegular ? EarlyMove::CallAny : EarlyMove::AllIn;
  if (isRegular) offer.checkOrCall = game.isChecked ? EarlyMove::Check : EarlyMove::Call;
  offer.canCheckOrCall = game.isChecked || toCall > 0 || player.lbet == table.bb;
  offer.chosen = MoveFor(choice, game, toCall);
  return offer;
}

}  // namespace Vostrel
