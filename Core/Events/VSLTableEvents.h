#pragma once

#include "Core/Events/VSLAnalyticEvents.h"

namespace Engine {
class Node;
}

namespace Vostrel {

enum class VSLHandToGameStageEnum : std::int32_t {
  Start = 4,
  PostFlop = 6,
  Post4CardReveal = 8,
  Post5CardReveal = 10,
  RoundEnd = 14,
};

struct VSLOnGameRoundEndedEvent : VSLAnalyticEvent {
  VSLOnGameRoundEndedEvent(VSLHandToGameStageEnum lastPlayedHand, const Boxed& tableId, const Boxed& gameId,
                           const Boxed& gameNumber);
  VSLHandToGameStageEnum LastPlayedHand;
};

struct VSLOnGameResetTableEvent : IVSLEvent {};
struct VSLOnBetAllInPerformedEvent : IVSLEvent {};

struct VSLOnGameUpdateEvent : IVSLEvent {
  VSLOnGameUpdateEvent(bool isPrivateTable, Ref<Node> bannerIconHolder)
      : IsPrivateTable(isPrivateTable), BannerIconHolder(std::move(bannerIconHolder)) {}
  bool IsPrivateTable;
  Ref<Node> BannerIconHolder;  // where features put their icons at the table
};

struct VSLOnJoinTableEvent : IVSLEvent {};
struct VSLOnSitoutEvent : IVSLEvent {};

}  // namespace Vostrel
