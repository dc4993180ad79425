#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "Features/BetOnFlop/BTFBets.h"

namespace Vostrel::BTFAnalytics {

void Impression(const std::string& name, const std::string& data = {}, const std::string& action = {});
void Initiated(const SingleBet& bet, std::int64_t freeBetWorth);
// One event for each tap on the board, or a single one when it is empty.
void Cancelled(const BTFBets& bets, std::int64_t freeBetWorth, const std::string& reason);

}  // namespace Vostrel::BTFAnalytics
