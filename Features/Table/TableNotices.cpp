/*
 * Gathers the handlers that features register through TableNotices objects into one list, and
 * passes a notice to those whose type matches. Several may hear the same type; they run in the
 * order of registration.
 */
#include "Features/Table/TableNotices.h"

namespace Vostrel {
namespace {

std::vector<ServerPush>& All() {
  // Created at first use, so global TableNotices objects in other source files can register before
  // main, whatever order they are initialized in.
  static std::vector<ServerPush> all;
  return all;
}

}  // namespace

TableNotices::TableNotices(std::initializer_list<ServerPush> notices) { All().insert(All().end(), notices); }

void TableNotices::Tell(std::string_view type, const Json& message) {
  for (const auto& [heard, handle] : All()) {
    if (heard == type) Guarded([&] { handle(message); });
  }
}

FIELDS(TableNoticeResponse::NoticeData, &T::type, &T::response)

void TableNoticeResponse::Describe(Description<TableNoticeResponse>& d) {
  using T = TableNoticeResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::notice_data>();
}

FIELDS(ReboostNoticeData, &T::id, &T::reboost, &T::reboostAmount, &T::potActual)

FIELDS(ReboostNoticeResponse, &T::reboostData)

FIELDS(DiamondsData, &T::old_diamonds_balance, &T::diamonds_gained)

FIELDS(PlayerLevelInfo::Reward, &T::coins, &T::spins)

FIELDS(PlayerLevelInfo, &T::id, &T::level, &T::reward)

FIELDS(PlayersLevelInfo, &T::p1, &T::p2, &T::p3, &T::p4, &T::p5)

FIELDS(ShowCardsData, &T::id, &T::card1, &T::card2)

FIELDS(TableGiftData, &T::fromPos, &T::toPos, &T::fromName, &T::toName, &T::expireGameNo, &T::giftId, &T::giftName)

}  // namespace Vostrel
