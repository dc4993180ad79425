#include "Features/Table/TableNotices.h"

namespace Vostrel {

void TableNoticeResponse::NoticeData::Describe(Description<NoticeData>& d) {
  using T = NoticeData;
  d.Fields<&T::type, &T::response>();
}

void TableNoticeResponse::Describe(Description<TableNoticeResponse>& d) {
  using T = TableNoticeResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::notice_data>();
}

void ReboostNoticeData::Describe(Description<ReboostNoticeData>& d) {
  using T = ReboostNoticeData;
  d.Fields<&T::id, &T::reboost, &T::reboostAmount, &T::potActual>();
}

void ReboostNoticeResponse::Describe(Description<ReboostNoticeResponse>& d) {
  using T = ReboostNoticeResponse;
  d.Fields<&T::reboostData>();
}

void DiamondsData::Describe(Description<DiamondsData>& d) {
  using T = DiamondsData;
  d.Fields<&T::old_diamonds_balance, &T::diamonds_gained>();
}

void PlayerLevelInfo::Reward::Describe(Description<Reward>& d) {
  using T = Reward;
  d.Fields<&T::coins, &T::spins>();
}

void PlayerLevelInfo::Describe(Description<PlayerLevelInfo>& d) {
  using T = PlayerLevelInfo;
  d.Fields<&T::id, &T::level, &T::reward>();
}

void PlayersLevelInfo::Describe(Description<PlayersLevelInfo>& d) {
  using T = PlayersLevelInfo;
  d.Fields<&T::p1, &T::p2, &T::p3, &T::p4, &T::p5>();
}

void ShowCardsData::Describe(Description<ShowCardsData>& d) {
  using T = ShowCardsData;
  d.Fields<&T::id, &T::card1, &T::card2>();
}

void TableGiftData::Describe(Description<TableGiftData>& d) {
  using T = TableGiftData;
  d.Fields<&T::fromPos, &T::toPos, &T::fromName, &T::toName, &T::expireGameNo, &T::giftId, &T::giftName>();
}

}  // namespace Vostrel
