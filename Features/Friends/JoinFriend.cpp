/*
 * Leads from the friends list and from friends' calls to a table, and tells analytics about it.
 * JoinFriend picks one way in by the player's chips, the configuration and whether he is already
 * in a game. PlayWithChosenFriends and LogInvitationsToTable both work on the contacts selected in
 * ContactsManager, so they need that selection to be still in place.
 */
#include "Features/Friends/JoinFriend.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/Panels/TableEntryDialog.h"

namespace Vostrel {

bool JoinFriend(const FriendAtTable& player, ChipsFirst order) {
  const auto* known = Models().GetTableDataById(player.tableId);
  if (!known) return false;
  // A copy, so that the friend's gameId doesn't get into the lobby's own data.
  auto table = *known;
  table.gameId = player.gameId;

  const bool isShort = TableEntryDialog::Chips() < table.tablelow;
  // The order matters only when the buy-in dialog is switched on. With 80 chips at a table whose
  // low is 100, ChipsFirst::Yes leads to the offer of chips and No to the buy-in dialog; with the
  // dialog switched off, both lead to the offer.
  if (Models().configData.isShowMaxBuyin && !(isShort && order == ChipsFirst::Yes)) {
    DialogsManager::Instance()->ShowDialog(
        VSLDialogsEnum::buy_in,
        VSLRebuyItemData{
            .actionType = VSLDialogPurchaseType::JOIN_TABLE, .tData = table, .HostName = player.name, .HostAvatar = player.avatar});
  } else if (isShort) {
    DialogsManager::Instance()->ShowNoChipsDialog(table, VSLDialogPurchaseType::JOIN_TABLE, VSLPurchaseTrigger::friend_invite);
  } else if (!Models().isInsideGame) {
    // Nobody chooses an amount on this way or the next: both take the table's limit as the buy-in.
    ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = table.isPrivateTable ? "f" : "s",
                                                      .JoiningFriends = true,
                                                      .SenderName = player.name,
                                                      .SenderAvatar = player.avatar,
                                                      .SenderId = player.id,
                                                      .TableData = table,
                                                      .BuyIn = table.tablelimit,
                                                      .PurchaseTrigger = VSLPurchaseTrigger::friend_invite});
  } else if (table.gameId != 0) {
    // From inside a game he jumps straight to the friend's game, which needs its id; without one
    // nothing is sent.
    JoinTableManager::Instance()->SendJoinTable(
        {.gameId = table.gameId, .buyin = table.tablelimit, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_JUMP)}, true);
  }
  // Tells that the table was known, not that he has sat down.
  return true;
}

void PlayWithChosenFriends(const std::string& gameType) {
  const auto contacts = ContactsManager::Instance();
  contacts->CreatePhonesSMS();
  contacts->CheckPhonesSMS(false);
  // Runs later, when a friend is removed in the ready room, so it fetches the manager anew. The
  // friend is deselected first, and the list then redraws from the changed selection.
  const auto letGo = [](const std::string& friendId) {
    const auto all = ContactsManager::Instance();
    all->contactsModel.SelectContact(all->GetContact(friendId), false);
    DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
  };
  ReadyRoomManager::Instance()->StartReadyRoomFlow(
      {.GameType = gameType, .InvitedFriends = contacts->contactsModel.selectedContacts, .FriendRemoved = letGo});
}

void ShowFriendsList(const Boxed& data, const std::string& source) {
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::friends, data);
  const auto count = ContactsManager::Instance()->contactsModel.friendsCount;
  AnalyticsManager::LogTexts(VSLEventNames::friends_list_opened,
                             {{VSLDataKey::source, source}, {VSLDataKey::count, std::to_string(count)}});
}

void LogInvitationsToTable(const std::string& source) {
  // May be empty; the login type is then logged as an empty text.
  const auto& player = Models().playerModel;
  for (const auto& row : ContactsManager::Instance()->contactsModel.selectedContacts) {
    AnalyticsManager::LogEvent(VSLEventNames::invite_friends_to_table,
                               {{VSLDataKey::target_user_id, Boxed(row->friendId)},
                                {VSLDataKey::mutual_friends_count, row->mutual_friends},
                                {VSLDataKey::source, Boxed(source)},
                                {VSLDataKey::login_type, Boxed(player ? player->LoginTypes() : "")},
                                {VSLDataKey::table_id, Models().isInsideGame ? Models().curTableId : -1}});
  }
}

}  // namespace Vostrel
