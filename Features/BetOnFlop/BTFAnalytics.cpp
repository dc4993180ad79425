/*
 * Reports what the player does with bets on the flop. AboutHand supplies the game's identity,
 * AboutBet adds player, table and stake to it, and the public functions send the result under
 * their event names.
 */
#include "Features/BetOnFlop/BTFAnalytics.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel::BTFAnalytics {
namespace {

using enum VSLDataKey;
using Parameters = AnalyticsManager::Parameters;

Parameters AboutHand() { return {{game_id, Models().curGameId}, {game_no, Models().currentGameNo}}; }

Parameters AboutBet(const SingleBet& bet, std::int64_t freeBetWorth) {
  auto about = AboutHand();
  about[user_id] = Boxed(Models().PlayerId());
  about[table_id] = Boxed(Models().curTableId);
  // Fields that don't apply are left out instead of sent as zero; an empty bet thus has no
  // bet_type.
  if (bet.amount > 0 || bet.freeBets > 0) about[bet_type] = Boxed(bet.id);
  if (bet.amount > 0) about[chip_amount] = Boxed(bet.amount);
  if (bet.freeBets > 0) {
    about[btf_amount] = Boxed(bet.freeBets);
    about[btf_value] = Boxed(freeBetWorth);
  }
  return about;
}

}  // namespace

void Impression(const std::string& name, const std::string& what, const std::string& action) {
  auto about = AboutHand();
  about[data] = Boxed(what);
  // Qualified, because the plain name would find the function of this namespace.
  Vostrel::Impression("bet_on_flop", name, action, std::move(about));
}

void Initiated(const SingleBet& bet, std::int64_t freeBetWorth) {
  AnalyticsManager::LogEvent(VSLEventNames::bet_on_flop_initiated, AboutBet(bet, freeBetWorth));
}

void Cancelled(const BTFBets& bets, std::int64_t freeBetWorth, const std::string& why) {
  const auto tell = [&](const SingleBet& bet) {
    auto about = AboutBet(bet, freeBetWorth);
    if (!why.empty()) about[reason] = Boxed(why);
    AnalyticsManager::LogEvent(VSLEventNames::bet_on_flop_cancelled, std::move(about));
  };
  for (const auto& action : bets.Actions()) {
    // A free tap counts as one free bet without chips, although its action also remembers a stake.
    // Three free taps on one line give three events with btf_amount 1.
    tell(action.isFreeBet ? SingleBet{action.ButtonId, 0, 1} : SingleBet{action.ButtonId, action.BetAmount, 0});
  }
  if (bets.IsEmpty()) tell({});
}

}  // namespace Vostrel::BTFAnalytics
