// What happens at the player's table.

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/HUDRewards.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/RewardData.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/EffectController.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/Hud/OwnHandPanel.h"
#include "Features/Table/Panels/TableGifts.h"
#include "Features/Table/Reboosts.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

// The free functions here hand a decoded push on to the singleton TableConnection, so the
// connection's own methods stay out of the push tables at the end.
void OnGotPokerUpdate(const PokerResponse& response) { TableConnection::Instance()->OnGotPokerUpdate(response); }
void OnPlayerMove(const PlayerMoveResponse& response) { TableConnection::Instance()->OnPlayerMove(response); }
void OnSitout(const SitoutResponse& response) { TableConnection::Instance()->OnSitout(response); }
// A heartbeat brings no data that is used. Its arrival is the news, and it clears the flag of the
// response timer.
void OnHeartbeat() { TableConnection::Instance()->ClearResponseTimerFlag(); }

// ---- Notices

void HandleLevelUp(const LevelUpInfo& notice) {
  const auto& all = notice.notice_data.response;
  const std::array seats{&all.p1, &all.p2, &all.p3, &all.p4, &all.p5};
  // playerIndex counts from 1, the array from 0. An index of 3 gives 2, which is p3. An index of 0
  // or a missing player model gives -1, which becomes a huge unsigned number and fails the size
  // check below, as does an index of 6 or more.
  const auto seat = static_cast<std::size_t>(Models().playerModel ? Models().playerModel->playerIndex - 1 : -1);
  const auto* own = seat < seats.size() ? seats[seat] : nullptr;
  // Asked for before the search, so the balance is refreshed even when the notice holds nothing
  // for this player.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  // Everything below reads own and its reward, so both must exist from here on.
  if (!own || own->id.empty() || !own->reward) return VSLLogger::Log("Level up not found ");

  DialogsManager::Instance()->AddToasterToQueue(VSLDialogsEnum::level_up, LevelUpData{own->level, own->reward->spins, own->reward->coins});
  TableGifts::RequestGifts();  // the new level may unlock gifts
  AnalyticsManager::LogEvent(VSLEventNames::level_up, {{VSLDataKey::level, own->level},
                                                       {VSLDataKey::chips, own->reward->coins},
                                                       {VSLDataKey::spins, own->reward->spins},
                                                       {VSLDataKey::table_id, Models().curTableId}});
  // Some levels have an event of their own. Level 7 looks for "reached_level_7", and when the enum
  // has no such name this second event is left out.
  if (const auto milestone = EnumFrom<VSLEventNames>("reached_level_" + std::to_string(own->level))) {
    AnalyticsManager::LogEvent(*milestone);
  }
  // The amount is requested separately when the currencies service doesn't hold reboosts.
  if (!VSLCurrenciesService::Instance()->HasCurrency(VSLCurrency::reboosts)) Reboosts::RequestReboostAmount();
  // Sent last, after the toaster is queued and the analytics are logged.
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnLevelUpEvent(own->level));
}

// The notice maps player ids to gains. The player's own entry is picked out, and nothing is shown
// when he has none or when the scene has no HUDRewards.
void HandleDiamonds(const DiamondsTableNotice& notice) {
  const auto& all = notice.notice_data.response;
  const auto own = all.find(Models().PlayerId());
  auto* rewards = World::Find<HUDRewards>();
  if (own == all.end() || !rewards) return;
  rewards->RewardCurrencyInGame(VSLCurrency::diamonds, own->second.diamonds_gained, {.textIndicator = true});
}

// Another player's cards are drawn by the table. The player's own are shown by his hand panel for
// the configured duration.
void HandleShowCards(const TableNoticeShowCards& notice) {
  const auto& cards = notice.notice_data.response;
  const auto table = GameManager::Instance();
  if (!table) return;
  if (cards.id != Models().PlayerId()) return table->ShowPlayerCards(cards);
  auto* own = World::Find<OwnHandPanel>();
  if (own) own->ShowCardsLocal(static_cast<float>(Models().configData.showCardsDuration));
}

void HandleOnlineUser(const TableNoticeResponse& notice) { Table().UpdateGameInvitesOnlineUser(notice.notice_data.response); }

// Without an EffectController in the scene the effect can't play, so the table's model keeps the
// fact as a flag instead.
void HandleOnlineFriend() {
  if (auto* effects = World::Find<EffectController>()) effects->PlayFriendJoinedEffects();
  else Table().isFriendJoinGame = true;
}

// The second step of the dispatch: the key is the type inside a "tableNotice" message, not the
// name of the push. A new kind of notice needs an entry here.
const TableNotices notices{
    {"levelUp", Push<HandleLevelUp>},       {"diamonds", WirePush<HandleDiamonds>},     {"show_cards", Push<HandleShowCards>},
    {"onlineUser", Push<HandleOnlineUser>}, {"onlineFriend", Push<HandleOnlineFriend>},
};

// The message is read twice. This first reading serves to find the type, then the whole message
// goes on so that the chosen handler can read it as its own type. A message that can't be read is
// dropped.
void OnTableNotice(const Json& message) {
  TableNoticeResponse notice;
  if (FieldNameJson().ReadJson(message, notice)) TableNotices::Tell(notice.notice_data.type, message);
}

void OnGotJoinGameInvitesStatus(const JoinGameInvitesStatusResponse& response) {
  if (!response.IsError()) Table().CreateGameInvites(response);
}

// More chips may open more of the lobby's tables.
void OnVerifiedPurchase() {
  // A player who sits in a game doesn't see the lobby, so the update is skipped for him.
  if (!Models().isInsideGame) TableConnection::Instance()->UpdateActiveTables();
}

const ServerPushes pushes{
    {"sitoutRsp", Push<OnSitout>},
    {"gotJoinGameInvitesStatus", WirePush<OnGotJoinGameInvitesStatus>},
    {"verify_purchase_v2", Push<OnVerifiedPurchase>},
};

// "tableNotice" leads on to the notices above, while the other entries go to TableConnection.
const TablePushes tablePushes{
    {"gotPoker", Push<OnGotPokerUpdate>},
    {"playermove", Push<OnPlayerMove>},
    {"gotHeartbeat", Push<OnHeartbeat>},
    {"tableNotice", Push<OnTableNotice>},
};

}  // namespace
}  // namespace Vostrel
