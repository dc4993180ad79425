/*
 * Fills one vector of rows, section by section, from a server answer and afterwards edits those
 * rows in place. Title rows serve as anchors: sorting and inserting look for the title of a
 * section and work on what follows it, so before the first answer they do nothing. Rows are shared
 * pointers, and the selection holds the same objects, so an edit reaches both. A rebuild makes new
 * objects, which is why the selection has to be carried over to them.
 */
#include "Features/Friends/ContactsManager.h"

#include <unordered_map>

#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Features/Friends/Names.h"
#include "Features/Friends/ProfileDataCacheService.h"
#include "Features/Friends/SocialTextureManager.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/SignIn/AuthenticationTypes.h"
#include "Features/SignIn/FacebookManager.h"

namespace Vostrel {
namespace {

using RowType = ContactDataType;
using ContactRow = ContactsManager::Contact;

constexpr std::array kColors{Color(0.56f, 0.71f, 1), Color(0.31f, 0.84f, 0.5f), Color(0.96f, 0.77f, 0.33f), Color(1, 0.42f, 0.45f),
                             Color(0.72f, 0.53f, 0.95f)};
constexpr std::size_t kAvatars = 10;

constexpr std::int64_t loginStatusUpdateTimeSeconds = 30;
constexpr int emptyContactsCount = 3;  // blank rows at the list's end

// Text that isn't a number and an index out of range both give 0: with a count of 10, "3" gives 3
// and "12" gives 0.
std::size_t IndexOf(const std::string& avatarId, std::size_t count) {
  const auto index = ParseNumber<std::size_t>(avatarId).value_or(0);
  return index < count ? index : 0;
}

ContactRow Row(ContactDataType type) {
  auto row = std::make_shared<ContactData>();
  row->type = type;
  return row;
}

// A title has the same type as the rows of its section. SortFriendsContacts and
// AddContactFromNotice find it by that type, and ShowRows uses it to drop the title of an empty
// section.
ContactRow Title(ContactDataType type, LocalizationEnum term) {
  auto title = Row(type);
  title->isTitle = true;
  title->displayName = LanguagesManager::GetText(term);
  return title;
}

std::string TableNameOf(std::int32_t tableId) {
  const auto* table = tableId ? Models().GetTableDataById(tableId) : nullptr;
  return table ? TextHelper::CurrencyString(table->sb) + "/" + TextHelper::CurrencyString(table->bb) : "";
}

void ShowReward(ContactData& row) {
  const auto* reward = row.friendId.empty() ? nullptr : InboxManager::Instance()->GetInboxDataBySenderId(row.friendId);
  row.collectAmount = reward ? reward->reward : 0;
  // Without a reward the type keeps its old value, so it means something only while collectAmount
  // is above 0.
  if (reward) row.collectType = reward->type;
}

// A person always gets the same drawn face: his avatar, or else one chosen by his id.
void ChooseFace(ContactData& row) {
  const auto person = std::hash<std::string>()(row.friendId.empty() ? row.phoneId : row.friendId) % kAvatars;
  // A numeric avatar wins over the hash, and both are brought into 0 to 9: avatar "17" gives face
  // 7 and, with five colours, colour 2.
  row.avatarIndex = static_cast<std::int32_t>(ParseNumber<std::size_t>(row.avatar).value_or(person) % kAvatars);
  row.avatarColorIndex = row.avatarIndex % static_cast<std::int32_t>(kColors.size());
}

// EMPTY makes CreateContactsData leave the person out. So someone who is neither a friend nor
// asking to be one gets a row only if he has no avatar.
ContactDataType TypeOf(std::int32_t status, const std::string& avatar) {
  if (status == static_cast<std::int32_t>(FriendStatus::Friend)) return RowType::FRIEND;
  if (status == static_cast<std::int32_t>(FriendStatus::PendingResponse)) return RowType::FRIEND_REQUEST;
  return avatar.empty() ? RowType::DEFAULT : RowType::EMPTY;
}

std::int64_t Now() { return Clock::UtcMs() / 1000; }

}  // namespace

void ContactsManager::Describe(Description<ContactsManager>& d) { d.Base<VSLSingleton<ContactsManager>>(); }

void ContactsManager::Init() {
  // The listeners below and IVSLPlayerPictures::Current refer to this object, so its node has to
  // outlive a change of scene.
  World::SurviveScenes(GetNode());
  IVSLPlayerPictures::Current = this;
  Models().LoggedOut.Add(this, &ContactsManager::Forget);
  FacebookManager::Instance()->OnGotFriends.Add(this, &ContactsManager::OnGotFacebookFriends);
  EventsService->AddEventListener<VSLOnPhoneVerifiedEvent>(this, &ContactsManager::OnPhoneVerified);
  EventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &ContactsManager::OnReconnected);
}

void ContactsManager::LoadAllContacts() {
  contactsModel.ClearSelectedContacts();
  FacebookManager::Instance()->GetFriends();
  TellAddressBook();
}

// Friendships may have changed, and answers may be lost.
void ContactsManager::OnReconnected() {
  // If a lost upload stayed first in the queue, the next success would be taken for its answer and
  // save its ids as confirmed, though the server may never have got them.
  _posted.clear();
  ProfileDataCacheService::Instance()->Clear();
  if (Models().playerModel) TellAddressBook();
}

// `_people` stays, since it comes from the phone and not from the player's account. Upload
// compares the owner of the confirmed list, so the next player's upload doesn't rely on this
// one's.
void ContactsManager::Forget() {
  contactsModel = {};
  contactsFetched = showsAddressBook = false;
  _posted.clear();
  ProfileDataCacheService::Instance()->Clear();
}

// ---- From the server

void ContactsManager::CreateContactsData(const ContactsResponse& response) {
  // After an error the old list stays as it is.
  if (response.IsError()) return;
  auto& rows = contactsModel.contacts;
  rows.clear();
  const auto& player = Models().playerModel;
  // At most one of these two rows appears. As long as no people are saved the address book is
  // offered; after that, the phone link is offered to a player without a number.
  if (Preferences::GetInt("CONTACTS_SAVED") == 0) rows.push_back(Row(RowType::ADD_CONTACTS));
  else if (player && player->playerPhone.empty()) rows.push_back(Row(RowType::PHONE_LINK));
  rows.push_back(Row(RowType::ADD_FACEBOOK));
  rows.push_back(Row(RowType::INVITE));
  // Friends and requests aren't grouped here: their rows follow both titles in the server's order,
  // and ShowRows later picks them by type.
  rows.push_back(Title(RowType::FRIEND, LocalizationEnum::FRIEND_LIST_FRIENDS_TITLE));
  rows.push_back(Title(RowType::FRIEND_REQUEST, LocalizationEnum::FRIEND_LIST_FRIENDS_REQUEST_TITLE));
  for (const auto& server : response.contacts) {
    auto row = ContactsModel::CreateContact(server);
    row->type = TypeOf(server.status, server.avatar);
    if (row->type == RowType::EMPTY) continue;
    if (row->friendId.empty()) VSLLogger::LogException("Friend id can't be null!");
    row->tableName = TableNameOf(row->tableId);
    ChooseFace(*row);
    ShowReward(*row);
    rows.push_back(std::move(row));
  }
  rows.push_back(Title(RowType::PHONE, LocalizationEnum::FRIEND_LIST_PHONE_CONTACTS));
  const auto phones = PhoneRows(response);
  rows.insert(rows.end(), phones.begin(), phones.end());
  for (int i = 0; i < emptyContactsCount; ++i) rows.push_back(Row(RowType::EMPTY));

  // These steps need the complete list: KeepSelected looks for the chosen people among the new
  // rows, and the counts and the order go by the final types. The dialog is told last, when
  // everything is in place.
  contactsModel.KeepSelected();
  contactsModel.CalculateFriendsAndRequestCount();
  SortFriendsContacts();
  // The answer also carried the online statuses, so they count as fresh from now on.
  lastLoginStatusUpdate = Now();
  contactsFetched = true;
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA_FORCE);
}

void ContactsManager::UpdateOnlineContacts(const OnlineUsersResponse& response) {
  // The values point into `response` and are valid just for this call. Of a repeated id the first
  // entry stands.
  std::unordered_map<std::string, const OnlineUsersResponse::UserData*> users;
  for (const auto& user : response.contacts) users.try_emplace(user.friendId, &user);
  for (const auto& row : contactsModel.contacts) {
    if (users.empty()) break;
    const auto found = users.find(row->friendId);
    row->isOnline = found != users.end() && found->second->online != 0;
    if (found == users.end()) continue;
    row->lastlogin = found->second->lastlogin;
    row->gId = found->second->gID;
    row->tableId = found->second->tableId;
    row->tableName = TableNameOf(row->tableId);
    users.erase(found);
  }
  lastLoginStatusUpdate = Now();
  SortFriendsContacts();
}

bool ContactsManager::TakeNeedsOnlineStatuses() {
  const bool isOld = Now() - lastLoginStatusUpdate > loginStatusUpdateTimeSeconds;
  // The exchange stands before `||` so that the flag is cleared even when the statuses are old as
  // well. An age of 30 seconds isn't old yet, 31 is.
  return std::exchange(needUpdateOnlineStatusesInstant, false) || isOld;
}

// ---- Order

void ContactsManager::SortFriendsContacts() {
  auto& rows = contactsModel.contacts;
  const auto title = std::ranges::find_if(rows, [](const auto& row) { return row->isTitle && row->type == RowType::FRIEND; });
  if (title == rows.end()) return;
  // A lower rank comes first. Inside a game a reward doesn't count, so an offline friend who left
  // one has rank 0 outside and, if he can't be joined, rank 3 inside. Rank 4 keeps titles and
  // other types out of the sorting.
  const auto rank = [isInside = Models().isInsideGame](const ContactRow& row) {
    if (row->isTitle || row->type != RowType::FRIEND) return 4;
    return !isInside && row->collectAmount > 0 ? 0 : row->CanJoin() ? 1 : row->isOnline ? 2 : 3;
  };
  // Only friends who are online or left a reward move up; the other rows keep their places.
  const auto present = std::stable_partition(title + 1, rows.end(), [&](const auto& row) { return rank(row) < 3; });
  std::stable_sort(title + 1, present, [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
}

// ---- Changes in between

ContactsManager::Contact ContactsManager::GetContact(const std::string& id) const {
  // Titles and offers have an empty friendId, so an empty `id` finds the first of these;
  // AddContactFromNotice tests for it beforehand.
  const auto found = std::ranges::find(contactsModel.contacts, id, [](const auto& row) { return row->friendId; });
  return found == contactsModel.contacts.end() ? nullptr : *found;
}

void ContactsManager::UpdateContactStatus(const std::string& playerId, ContactDataType type) {
  const auto row = GetContact(playerId);
  if (!row) return;
  // The selection shares this row, so someone who is no longer a friend has to be taken out of it
  // as well.
  if (row->isSelected && type != RowType::FRIEND) contactsModel.SelectContact(row, false);
  row->type = type;
}

void ContactsManager::UpdateContactStatusByPhone(const std::string& phoneId, ContactDataType type) {
  const auto& rows = contactsModel.contacts;
  const auto found = std::ranges::find(rows, phoneId, [](const auto& row) { return row->phoneId; });
  if (found != rows.end()) (*found)->type = type;
}

void ContactsManager::UpdateContactStatusByProfileData(const VSLProfileData& profile) {
  const auto status = static_cast<FriendStatus>(profile.status);
  const auto type = status == FriendStatus::Friend            ? RowType::FRIEND
                    : status == FriendStatus::PendingResponse ? RowType::FRIEND_REQUEST
                                                              : RowType::NONE;
  // A player already listed just changes his type. For a new one with type NONE nothing is added,
  // because no title has that type.
  if (GetContact(profile.player_id)) return UpdateContactStatus(profile.player_id, type);
  AddContactFromNotice({profile.player_id, profile.avatar, profile.full_name, profile.mutual_friends}, type);
}

void ContactsManager::AddFriendContactFromNotice(const FriendNoticeResponse& notice) { AddContactFromNotice(notice, RowType::FRIEND); }
void ContactsManager::AddFriendRequestContactFromNotice(const FriendNoticeResponse& notice) {
  AddContactFromNotice(notice, RowType::FRIEND_REQUEST);
}

void ContactsManager::AddContactFromNotice(const FriendNoticeResponse& notice, ContactDataType type) {
  auto& rows = contactsModel.contacts;
  if (rows.empty() || notice.from.empty()) return;
  auto row = GetContact(notice.from);
  if (!row) {
    const auto title = std::ranges::find_if(rows, [type](const auto& one) { return one->isTitle && one->type == type; });
    if (title == rows.end()) return;
    row = Row(type);
    row->friendId = notice.from;
    // A notice doesn't say whether he allows notifications. With true, SelectContact doesn't count
    // him as out of reach on that ground.
    row->notificationsAllowed = true;
    rows.insert(title + 1, row);
  }
  // From here on a new row and a known one are treated alike. The list holds the same pointer, so
  // a row filled after its insertion is filled there too.
  row->type = type;
  row->displayName = notice.name;
  row->avatar = notice.avatar;
  row->mutual_friends = std::max(0, notice.mutual_friends);
  // The notice has no online status, so the next TakeNeedsOnlineStatuses answers true whatever the
  // age.
  needUpdateOnlineStatusesInstant = true;
  ChooseFace(*row);
  // Has to come before the sorting, whose rank reads collectAmount.
  ShowReward(*row);
  SortFriendsContacts();
}

void ContactsManager::UpdateFriendContactFromNotice(const FriendNoticeResponse& notice) {
  if (const auto row = GetContact(notice.from)) {
    row->displayName = notice.name;
    needUpdateOnlineStatusesInstant = true;
  }
}

// ---- Rewards

void ContactsManager::UpdateContactsPendingRewardAmount() {
  for (const auto& row : contactsModel.contacts) RefreshReward(*row);
}

// An open friends list shows the reward being collected before it is cleared.
void ContactsManager::RemoveReward(const std::string& playerId) {
  const auto row = GetContact(playerId);
  if (!row) return;
  if (!DialogsManager::Instance()->IsShowing(VSLDialogsEnum::friends)) return RefreshReward(*row);
  row->isCollected = true;
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::REFRESH);
}

void ContactsManager::RefreshReward(ContactData& row) {
  // Ends the state that RemoveReward sets while the list is open; the amount then follows what the
  // inbox holds now.
  row.isCollected = false;
  ShowReward(row);
}

// ---- The chosen ones

std::string ContactsManager::GetSelectedFriendsString() const {
  std::string ids;
  for (const auto& row : contactsModel.selectedContacts) {
    // The separator goes before each id but the first: 12 and 34 give "12|34". People without a
    // friendId are reached by CreatePhonesSMS instead.
    if (!row->friendId.empty()) ids += (ids.empty() ? "" : "|") + row->friendId;
  }
  return ids;
}

std::vector<GameInvitesStatusModel::PlayerData> ContactsManager::GetSelectedFriendsData() const {
  std::vector<GameInvitesStatusModel::PlayerData> players;
  for (const auto& row : contactsModel.selectedContacts) {
    if (!row->friendId.empty()) players.push_back({row->friendId, row->avatar, row->isOnline});
  }
  return players;
}

// ---- Pictures

std::string ContactsManager::AvatarId() const {
  const auto player = Models().playerModel;
  return player ? player->playerAvatar : "";
}

bool ContactsManager::HasSocialPicture() const {
  const auto player = Models().playerModel;
  return player && VSLGeneralUtils::IsValidFacebookID(player->playerAvatar);
}

void ContactsManager::LoadSocialPicture(const std::string& avatarId, Callback<const Ref<Sprite>&> loaded) {
  SocialTextureManager::Instance()->GetFacebookAvatarSpriteImage(avatarId, std::move(loaded));
}

Ref<Sprite> ContactsManager::GetDefaultAvatar(const std::string& avatarId) const {
  // The pictures are numbered from 1 and the indices from 0: "3" loads player_4, while "25" falls
  // back to player_1.
  return Assets::Load<Sprite>("avatars/player_" + std::to_string(IndexOf(avatarId, kAvatars) + 1));
}

Color ContactsManager::GetDefaultColor(const std::string& avatarId) const { return kColors[IndexOf(avatarId, kColors.size())]; }

namespace {
// Asks for the instance at the start, so that the manager doesn't have to wait for its first
// caller to exist.
const AtStart contactsStart{[] { ContactsManager::Instance(); }};
}  // namespace

}  // namespace Vostrel
