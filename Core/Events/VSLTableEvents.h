/*
 * Events of the poker table; only the end of a round is an analytics event and so is also
 * reported.
 */
#pragma once

#include "Core/Events/VSLAnalyticEvents.h"

namespace Vostrel {

// The phase reported at the end of a round is derived from these numbers by ranges, so changing
// one can change the phase.
enum class VSLHandToGameStageEnum : std::int32_t {
  Start = 4,
  PostFlop = 6,
  Post4CardReveal = 8,
  Post5CardReveal = 10,
  RoundEnd = 14,
};

struct VSLOnGameRoundEndedEvent : VSLAnalyticEvent {
  VSLOnGameRoundEndedEvent(VSLHandToGameStageEnum lastPlayedHand, const Boxed& tableId, const Boxed& gameId, const Boxed& gameNumber);
  VSLHandToGameStageEnum LastPlayedHand;
};

struct VSLOnGameResetTableEvent : IVSLEvent {};
struct VSLOnBetAllInPerformedEvent : IVSLEvent {};

struct VSLOnGameUpdateEvent : IVSLEvent {
  explicit VSLOnGameUpdateEvent(bool isPrivateTable) : IsPrivateTable(isPrivateTable) {}
  bool IsPrivateTable;
};

struct VSLOnJoinTableEvent : IVSLEvent {};
struct VSLOnSitoutEvent : IVSLEvent {};

}  // namespace Vostrel
