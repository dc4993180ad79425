#pragma once

#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLBaseResponse.h"

// "tableNotice": small news for everybody at a table, of many types. A feature lists those that it hears:
//
//   struct Gift { ... };
//   void OnGift(const TableNoticeOf<Gift>& notice) { Show(notice.notice_data.response); }
//
//   const TableNotices notices{{"tableGiftAnimation", Push<OnGift>}};
namespace Vostrel {

class TableNotices {
 public:
  TableNotices(std::initializer_list<ServerPush> notices);
  static void Tell(std::string_view type, const Json& message);
};

// A notice of which only the type matters, or whose response is a plain text.
struct TableNoticeResponse : VSLBaseResponse {
  struct NoticeData {
    std::string type, response;
    static void Describe(Description<NoticeData>& d);
  };
  NoticeData notice_data;
  static void Describe(Description<TableNoticeResponse>& d);
};

template <class T>
struct TableNoticeOf : VSLBaseResponse {
  struct NoticeData {
    std::string type;
    T response;
    static void Describe(Description<NoticeData>& d) { d.template Fields<&NoticeData::type, &NoticeData::response>(); }
  };
  NoticeData notice_data;
  static void Describe(Description<TableNoticeOf>& d) { d.template Base<VSLBaseResponse>().template Fields<&TableNoticeOf::notice_data>(); }
};

// "reboost"
struct ReboostNoticeData {
  std::string id;
  std::int64_t reboost = 0;
  std::int32_t reboostAmount = 0;
  std::int64_t potActual = 0;
  static void Describe(Description<ReboostNoticeData>& d);
};
struct ReboostNoticeResponse {
  std::vector<ReboostNoticeData> reboostData;
  static void Describe(Description<ReboostNoticeResponse>& d);
};
using TableNoticeReboostResponse = TableNoticeOf<ReboostNoticeResponse>;

// "diamonds", by player
struct DiamondsData {
  std::int64_t old_diamonds_balance = 0, diamonds_gained = 0;
  static void Describe(Description<DiamondsData>& d);
};
using DiamondsTableNotice = TableNoticeOf<std::map<std::string, DiamondsData>>;

// "levelUp"
struct PlayerLevelInfo {
  struct Reward {
    std::int64_t coins = 0;
    std::int32_t spins = 0;
    static void Describe(Description<Reward>& d);
  };
  std::string id;  // empty: no such player
  std::int32_t level = 0;
  std::optional<Reward> reward;

  std::string ToString() const { return "id:" + id + " level:" + std::to_string(level); }
  static void Describe(Description<PlayerLevelInfo>& d);
};
struct PlayersLevelInfo {
  PlayerLevelInfo p1, p2, p3, p4, p5;
  static void Describe(Description<PlayersLevelInfo>& d);
};
using LevelUpInfo = TableNoticeOf<PlayersLevelInfo>;

// "show_cards"
struct ShowCardsData {
  std::string id, card1, card2;
  static void Describe(Description<ShowCardsData>& d);
};
using TableNoticeShowCards = TableNoticeOf<ShowCardsData>;

// "tableGiftAnimation"
struct TableGiftData {
  std::int32_t fromPos = 0, toPos = 0;
  std::string fromName, toName;
  std::int64_t expireGameNo = 0;
  std::int32_t giftId = 0;
  std::string giftName;
  static void Describe(Description<TableGiftData>& d);
};
using TableGiftInfo = TableNoticeOf<TableGiftData>;

}  // namespace Vostrel
