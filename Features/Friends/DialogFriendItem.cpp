/*
 * Draws one cell of the friends list and one cell of the strip of chosen people, and carries out
 * the touches on them. The scroll list hands a cell an index; the cell takes the row at that place
 * from the shared ContactsModel and keeps a pointer to it, so a cell shows different rows in the
 * course of scrolling. UpdateData turns the cell into a title, a person or an offer, and SetData
 * or ShowOffer fills in the rest. Touches change the shared row or call a service, and
 * TellFriendsList then asks the dialog to redraw what has changed.
 */
#include "Features/Friends/DialogFriendItem.h"

#include "App/AppManager.h"
#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/ServerTimeService.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Sound/Sound.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/FriendsService.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Friends/Names.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"

namespace Vostrel {
namespace {

const Registered<DialogFriendItem, DialogFriendHeaderItem> registeredFriendItems;

// The pieces are joined without adding spaces, so the spaces at their ends matter: "Last seen " +
// "5" + "m ago" gives "Last seen 5m ago", and the suffix for All-In/Fold brings its own space in
// front.
constexpr std::string_view MUTUAL_FRIENDS = " Mutual Friends", IN_THE_LOBBY = "In the Lobby", LAST_SEEN = "Last seen ",
                           SAME_TABLE = "Same table", STILL_AROUND_SEND_HI = "Still around - Send Hi!", MINUTES_AGO = "m ago",
                           HOURS_AGO = "h ago", DAYS_AGO = "d ago", WEEKS_AGO = "w ago", GAME_TYPE_ALL_IN_FOLD_SUFFIX = " All-In/Fold",
                           _You_played_together = "You played together";
constexpr std::string_view localContactInfo[]{"Say hi!", "Click to play with"};

// People and offers take the medium height, titles and empty rows the small one.
constexpr float CELL_HEIGHT_SMALL = 76, CELL_HEIGHT_MEDIUM = 168;
constexpr float kCollectedSeconds = 1.5f, kNobodySeconds = 3;
constexpr std::int64_t kMinute = 60, kHour = 3600, kDay = 86400, kWeek = 604800;

// A reference to the one model that the manager holds, so a selection made in a cell is at once
// seen by the dialog.
ContactsModel& ListedContacts() { return ContactsManager::Instance()->contactsModel; }

// A cell holds no pointer to its list; news goes through DialogsManager and ends in
// FriendListDialog::Perform.
void TellFriendsList(FriendListDialogAction action) { DialogsManager::Instance()->SendFriendsDialogAction(action); }

FriendSource SourceHere() { return Models().isInsideGame ? FriendSource::friend_list_in_table : FriendSource::friend_list; }

// The test against 0 keeps a friend who sits nowhere from matching while curGameId is 0 too.
bool IsAtSameTable(const ContactData& row) {
  return row.isOnline && Models().isInsideGame && row.gId != 0 && row.gId == Models().curGameId;
}

// 1 gives "1 Mutual Friend", 3 gives "3 Mutual Friends".
std::string MutualFriends(std::int32_t count) {
  return std::to_string(count) + std::string(count == 1 ? " Mutual Friend" : MUTUAL_FRIENDS);
}

// Falls back to the lobby when the row has no table, when the table is not known here, or when its
// name is empty. An All-In/Fold table shows the row's own table name with the suffix; other tables
// put the name of the table's data in front of it.
std::string PlaceOf(const ContactData& row) {
  const auto* table = row.tableId ? Models().GetTableDataById(row.tableId) : nullptr;
  if (!table || row.tableName.empty()) return std::string(IN_THE_LOBBY);
  if (table->gameType == VSLTableData::GameType::AllInFold) return row.tableName + std::string(GAME_TYPE_ALL_IN_FOLD_SUFFIX);
  return table->tablename + " " + row.tableName;
}

// Refused for good, and not allowed in the phone's settings since.
bool IsAddressBookForbidden() {
  // The grant is asked for anew on each call, so a permission given later in the settings counts
  // even while ContactsPermissionDetermined is still set.
  return ContactsManager::Instance()->ContactsPermissionDetermined && !Kits::Permissions().IsGranted("android.permission.READ_CONTACTS");
}

// What an offer row looks like. The parameter is the name of the placeholder in the subtitle that
// ShowOffer replaces with the bonus.
struct Offer {
  ContactDataType type;
  std::string_view icon;
  Color color;
  LocalizationEnum title, subtitle, button;
  std::string_view parameter;
};
// Found by type, so the order is free. Being listed here is what makes UpdateData treat a row as
// an offer. A new type also needs its own branch in BonusFor, whose default is the invite bonus,
// and in OnAddFromButtonClick, whose last branch reads the address book.
const Offer offers[]{
    {ContactDataType::ADD_CONTACTS, "icons/phone", Color(0.31f, 0.76f, 0.5f),
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_CONTACTS_TITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_CONTACTS_SUBTITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_CONTACTS, "CONTACTS_BONUS"},
    {ContactDataType::ADD_FACEBOOK, "icons/friends", Color(0.31f, 0.5f, 0.95f),
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_FACEBOOK_TITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_FACEBOOK_SUBTITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_FACEBOOK, "FACEBOOK_BONUS"},
    {ContactDataType::PHONE_LINK, "icons/phone", Color(0.31f, 0.76f, 0.5f), LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_PHONE_LINK_TITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_PHONE_LINK_SUBTITLE, LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_PHONE_LINK,
     "PHONE_BONUS"},
    {ContactDataType::INVITE, "icons/gift", Color(0.9f, 0.64f, 0.2f), LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_INVITE_FRIENDS_TITLE,
     LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_INVITE_FRIENDS_SUBTITLE, LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_INVITE_FRIENDS,
     "INVITE_BONUS"},
};

// The chips promised by an offer; 0 means that there is nothing to promise, and ShowOffer then
// leaves the amount out.
std::int64_t BonusFor(ContactDataType type) {
  const auto& config = Models().configData;
  const auto& player = Models().playerModel;
  switch (type) {
    // The server pays the contacts bonus only to a player with a phone number.
    case ContactDataType::ADD_CONTACTS: return player && player->isContactsBonus && !player->playerPhone.empty() ? config.contactsBonus : 0;
    case ContactDataType::ADD_FACEBOOK: return config.facebookBonus;
    case ContactDataType::PHONE_LINK: return config.phoneBonus;
    // Serves INVITE. Before the lobby's data is there, no bonus is shown.
    default: return Models().lobbyData ? Models().lobbyData->inviteBonus : 0;
  }
}

// Closes the list for the phone dialog, and opens it again afterwards.
void LinkPhone() {
  const auto dialogs = DialogsManager::Instance();
  dialogs->CloseDialogByType(VSLDialogsEnum::friends, true);
  const auto comeBack = [dialogs] { dialogs->ShowDialog(VSLDialogsEnum::friends); };
  auto linked = LinkCallbackHandler::For(VSLAuthenticaionType::Phone, comeBack);
  // The flag is set after comeBack, because FriendListDialog::UpdateList uses it up in the first
  // refill that sees it. Any result but success sets it to false, so a later refill starts at the
  // top.
  linked.Add([comeBack](const VSLAuthenticationResult& result, const AuthenticationResponse*) {
    if (result.Result != AuthenticationServiceResult::Failed) comeBack();
    // The list has just opened at its top; its next refill scrolls to the address book.
    ContactsManager::Instance()->showsAddressBook = result.IsSuccess();
  });
  AuthenticationService::TryLink(VSLAuthenticaionType::Phone, linked, "Guest Add Phone");
}

}  // namespace

void DialogFriendItem::Describe(Description<DialogFriendItem>& d) {
  using T = DialogFriendItem;
  d.Base<VSLLoopScrollRectItem>();
  d.Fields<&T::layout, &T::bg, &T::titleObj, &T::content, &T::playerName, &T::playerInfoLabel, &T::playerImage, &T::playerImageBG,
           &T::onlineMark, &T::picked, &T::notPicked, &T::inviteButton, &T::joinButton, &T::helloButton, &T::acceptFriendshipButton,
           &T::crossButton, &T::inviteContactButton, &T::settingsButton, &T::collectButton, &T::collectLabel, &T::collectedLabel>();
  d.Fields<&T::addFromObj, &T::loadingObj, &T::addFromIcon, &T::addFromIconBg, &T::addFromTitle, &T::addFromSubtitle, &T::addFromButton,
           &T::addFromButtonText, &T::contactsProgressBar>();
  d.Methods<&T::OnRowClick, &T::OnPictureClick, &T::OnInviteButtonClick, &T::OnJoinButtonClick, &T::OnHelloButtonClick,
            &T::OnAcceptFriendshipClick, &T::OnCancelButtonClick, &T::OnSettingsButtonClicked, &T::OnInviteFriendsButtonClick,
            &T::OnCollectButtonClick, &T::OnAddFromButtonClick>();
}

// ---- What it shows

void DialogFriendItem::ScrollCellIndex(int index) {
  // The index may lie outside the list, for example after it has shrunk; the cell then keeps what
  // it showed.
  const auto& rows = ListedContacts().friendListDataProvider;
  if (index >= 0 && index < std::ssize(rows)) UpdateData(rows[static_cast<std::size_t>(index)]);
}

// Makes the cell fit its row. It runs for a new row as well as for a refresh of the same one, so
// it has to set each part both ways: whatever the last row switched on must be switched off here.
void DialogFriendItem::UpdateData(const Contact& row) {
  // Compares pointers, not contents. A refresh of the same row lets the collected animation go on,
  // while another row stops it, or its end would come up in a cell that has moved on.
  const bool isOther = contactData != row;
  contactData = row;
  if (isOther) _collected.Stop();
  // Stopped even for the same row, since ShowOffer starts it again if it is still wanted.
  _addressBookNews.Stop();
  const bool isOffer = std::ranges::count(offers, row->type, &Offer::type) > 0;
  const bool isPerson = !row->isTitle && !isOffer && row->type != ContactDataType::EMPTY;
  titleObj->GetNode().SetActive(row->isTitle);
  content->SetActive(isPerson);
  addFromObj->SetActive(isOffer);
  bg->SetEnabled(isPerson || isOffer);
  // Size() reports this value to the scroll list and the layout gets the same one; the two must
  // agree or the rows would be placed at the wrong heights.
  _size = isPerson || isOffer ? CELL_HEIGHT_MEDIUM : CELL_HEIGHT_SMALL;
  layout->preferredHeight = _size;
  if (row->isTitle) titleObj->text = row->displayName;
  if (isPerson) SetData();
  if (isOffer) ShowOffer();
}

// Chooses the second line, the first fitting case winning. Someone from the address book shows his
// number if he is a duplicate, else mutual friends, else a greeting. Requests come next, then
// friends by place, and those who are away by the time since their last login. It reads nothing of
// the cell itself, so it is static.
std::string DialogFriendItem::InfoOf(const ContactData& row, std::int64_t now) {
  const std::string mutual = row.mutual_friends > 0 ? MutualFriends(row.mutual_friends) : "";
  // The index picks the greeting, so a person keeps the same one: 4 % 2 = 0 gives "Say hi!", 5 % 2
  // = 1 gives "Click to play with".
  const std::string greeting(localContactInfo[row.avatarIndex % std::size(localContactInfo)]);
  if (row.isLocal) return row.isDuplicate ? row.phoneId : mutual.empty() ? greeting : mutual;
  if (row.type == ContactDataType::FRIEND_REQUEST) {
    // Mutual friends are named only for someone offline who has at least two of them.
    return row.isOnline || row.mutual_friends < 2 ? std::string(_You_played_together) : mutual;
  }
  if (IsAtSameTable(row)) return std::string(SAME_TABLE);
  if (row.isOnline) return PlaceOf(row);
  // Both times are in seconds. A lastlogin of 0 or below makes the absence as long as the time
  // since 1970, which passes the limits below and ends at the mutual friends or the greeting. A
  // login slightly ahead of now gives a negative number and counts as still around.
  const auto away = now - std::max<std::int64_t>(0, row.lastlogin);
  // Whole units, rounded down: 7500 seconds away is 7500 / 3600 = 2, so "Last seen 2h ago".
  const auto seen = [&](std::int64_t unit, std::string_view ago) {
    return std::string(LAST_SEEN) + std::to_string(away / unit) + std::string(ago);
  };
  if (away < kMinute) return std::string(STILL_AROUND_SEND_HI);
  if (away < kHour) return seen(kMinute, MINUTES_AGO);
  if (away < kDay) return seen(kHour, HOURS_AGO);
  if (away < kWeek) return seen(kDay, DAYS_AGO);
  // Up to four weeks, so "3w ago" is the longest absence that is told; 27 days are 2332800
  // seconds, and divided by 604800 that is 3.
  if (away < 4 * kWeek) return seen(kWeek, WEEKS_AGO);
  return mutual.empty() ? greeting : mutual;
}

// Draws a person from the row's present state. The click handlers call it too, to redraw this one
// cell without asking the list, so it must be harmless to repeat.
void DialogFriendItem::SetData() {
  const auto& row = *contactData;
  using enum ContactDataType;
  playerName->text = row.displayName;
  // The server's clock counts in milliseconds, InfoOf in seconds.
  playerInfoLabel->text = InfoOf(row, ServerTimeService::CurrentServerTime() / 1000);
  onlineMark->SetActive(row.isOnline);
  ShowPicture();

  const bool isFriend = row.type == FRIEND, isRequest = row.type == FRIEND_REQUEST, isPhone = row.type == PHONE;
  // An amount of 0 does not count as collected, so the cell does not celebrate "+0".
  const bool isHere = IsAtSameTable(row), isCollected = row.isCollected && row.collectAmount > 0;
  // After an ordinary login the lobby hands these rewards over.
  const bool hasReward = isFriend && !row.isCollected && row.collectAmount > 0 && !Models().isInsideGame && Models().isFirstLaunch;
  // The states of a friend shut each other out: a waiting reward or one just collected hides join,
  // hello and invite. Without either, a friend at the player's own table gets neither join nor
  // hello, one who can be joined gets join, and the rest get hello.
  const bool canJoin = isFriend && row.CanJoin() && !isHere && !hasReward && !isCollected;
  const auto show = [](const Ref<Button>& button, bool isShown) { button->GetNode().SetActive(isShown); };
  show(joinButton, canJoin);
  show(helloButton, isFriend && !canJoin && !isHere && !hasReward && !isCollected);
  show(inviteButton, isFriend && !hasReward && !isCollected);
  show(settingsButton, isFriend || isPhone);
  show(acceptFriendshipButton, isRequest);
  show(crossButton, isRequest);
  show(inviteContactButton, isPhone);
  show(collectButton, hasReward);
  collectedLabel->GetNode().SetActive(isCollected);
  helloButton->interactable = InviteSharing::CanSendHello(row.friendId);

  const auto& invites = Table().gameInvitesStatusData;
  // Invitations are matched by friendId against the username kept for the table. They matter only
  // inside a game; from the lobby the same friend can be chosen again.
  const bool isInvited = Models().isInsideGame && invites &&
                         std::ranges::count(invites->players, row.friendId, &GameInvitesStatusModel::PlayerData::username) > 0;
  // Shown but not usable for someone who is already here or invited. OnRowClick asks for this flag
  // as well, so a touch on the row is refused in the same way.
  inviteButton->interactable = !isHere && !isInvited;
  notPicked->Get<Image>()->SetAlpha(inviteButton->interactable ? 1 : 0.3f);
  picked->SetActive(row.isSelected);
  notPicked->SetActive(!row.isSelected);

  if (hasReward) collectLabel->text = TextHelper::CurrencyString(row.collectAmount);
  // OnCollectButtonClick switches the button off, and the cell may since have been given another
  // row.
  collectButton->interactable = true;
  // SetData may come again during the animation; without the check each redraw would start it and
  // its wait over.
  if (isCollected && !_collected.IsRunning()) _collected = StartRoutine(ShowCollected());
}

// A person with a valid Facebook id shows that picture. Others, and those from the address book
// whatever their avatar says, are shown by avatarIndex, passed as text such as "7".
void DialogFriendItem::ShowPicture() {
  const auto& row = *contactData;
  const bool hasOwn = !row.isLocal && VSLGeneralUtils::IsValidFacebookID(row.avatar);
  _picture.Show(*this, playerImageBG, playerImage, hasOwn ? row.avatar : std::to_string(row.avatarIndex), hasOwn);
}

// Celebrates the reward, waits, then lets the manager refresh the reward and redraws the row with
// its usual buttons. Its own copy of the pointer keeps the row alive during the wait.
Routine DialogFriendItem::ShowCollected() {
  const auto row = contactData;
  collectedLabel->text = "+" + TextHelper::CurrencyString(row->collectAmount);
  collectedLabel->GetNode().SetScale({0.4f, 0.4f, 1});
  Tween::Scale(collectedLabel->GetNode(), 1, 0.35f).Ease(Ease::OutBack);
  // The dialog answers by stopping the drag and the movement of the list, so the row stays in
  // view.
  TellFriendsList(FriendListDialogAction::START_COLLECT);
  co_await Seconds(kCollectedSeconds);
  ContactsManager::Instance()->RefreshReward(*row);
  if (contactData == row) SetData();
}

// Needs a row whose type is in offers, since the result of the search is used unchecked. Besides
// UpdateData, the click and the return from the settings call it, so it starts from the offer's
// usual texts and lets the special cases below overwrite them.
void DialogFriendItem::ShowOffer() {
  const auto& offer = *std::ranges::find(offers, contactData->type, &Offer::type);
  const auto contacts = ContactsManager::Instance();
  const bool isContacts = offer.type == ContactDataType::ADD_CONTACTS;
  const auto bonus = BonusFor(offer.type);
  addFromIcon->sprite = Assets::Load<Sprite>(offer.icon);
  addFromIconBg->color = offer.color;
  addFromTitle->text = LanguagesManager::GetText(offer.title);
  addFromSubtitle->text =
      bonus > 0 ? LanguagesManager::GetText(offer.subtitle, {{offer.parameter, TextHelper::CurrencyString(bonus)}}) : "";
  addFromButtonText->text = LanguagesManager::GetText(offer.button);
  // The address book still gets a subtitle when it earns nothing. This comes before the test for
  // the settings, whose hint has to win.
  if (isContacts && bonus <= 0) addFromSubtitle->text = "See who of them plays";
  if (isContacts && IsAddressBookForbidden()) {
    addFromSubtitle->text = LanguagesManager::GetText(LocalizationEnum::DIALOG_FRIENDS_ITEM_BUTTON_ADD_FROM_CONTACTS_SETTINGS);
    addFromButtonText->text = "Settings";
  }
  // Both flags live in the manager, not in the cell, so scrolling away and back finds the reading
  // or its empty result again.
  const bool isLoading = isContacts && contacts->addFromContactsClicked;
  loadingObj->SetActive(isLoading);
  const bool foundNobody = isContacts && !isLoading && contacts->addFromContactsZeroContacts;
  addFromButton->GetNode().SetActive(!isLoading && !foundNobody);
  // Calls that do not come through UpdateData may find a routine still running, and two would
  // write to the same subtitle.
  _addressBookNews.Stop();
  if (isLoading) _addressBookNews = StartRoutine(ShowReading());
  if (foundNobody) _addressBookNews = StartRoutine(ShowNobody());
}

// The player may come back from the phone's settings, where he has allowed his contacts.
void DialogFriendItem::OnApplicationPause(bool isPaused) {
  // A cell that shows a person or a title must not get into ShowOffer, which would find no offer
  // for it.
  if (!isPaused && addFromObj->IsActiveInHierarchy()) ShowOffer();
}

// Has no end of its own; it runs each frame until _addressBookNews is stopped. A total below 0
// means that the count is not known yet, and a total of 0 leaves the bar empty instead of dividing
// by it. 50 read of 200 gives "50/200" and a bar at 0.25.
Routine DialogFriendItem::ShowReading() {
  for (;; co_await NextFrame()) {
    const auto [read, total] = Kits::AddressBook().Progress();
    addFromSubtitle->text = total < 0 ? "Initialize" : Format("{0}/{1}", read, total);
    contactsProgressBar->fillAmount = total > 0 ? static_cast<float>(read) / static_cast<float>(total) : 0;
  }
}

Routine DialogFriendItem::ShowNobody() {
  addFromSubtitle->text = "There is nobody in your address book";
  co_await Seconds(kNobodySeconds);
  // Cleared before the list is told, or the redrawn cell would begin the notice again. If the cell
  // is given up earlier, the flag stays and the notice starts afresh when the offer is next shown.
  ContactsManager::Instance()->addFromContactsZeroContacts = false;
  TellFriendsList(FriendListDialogAction::UPDATE_SCROLL);
}

// ---- Friends

void DialogFriendItem::OnRowClick() {
  // The whole row works as the invite button, but only while that button is shown and usable.
  if (inviteButton->GetNode().IsActiveInHierarchy() && inviteButton->interactable) OnInviteButtonClick();
}

void DialogFriendItem::OnPictureClick() {
  // Someone known only from the address book has no friendId, and so no profile to open.
  if (contactData->friendId.empty()) return;
  GameModel::PlayerOnTableData player;
  player.id = contactData->friendId;
  player.display = contactData->displayName;
  player.avatarId = contactData->avatar;
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::profile, player);
}

void DialogFriendItem::OnInviteButtonClick() {
  Sound::Play(VSLSoundsEnum::SELECT);
  // Toggles the choice in the shared model, which keeps the strip and the counts in step with the
  // row.
  ListedContacts().SelectContact(contactData, !contactData->isSelected);
  SetData();
  // Picked after SetData, which has just shown one mark and hidden the other, so the visible one
  // is the one that pops.
  const auto& mark = contactData->isSelected ? picked : notPicked;
  mark->SetScale({0.6f, 0.6f, 1});
  Tween::Scale(*mark, 1, 0.25f).Ease(Ease::OutBack);
  // This action refreshes no cells: the row has already been redrawn, and only the labels and the
  // strip are left to follow.
  TellFriendsList(FriendListDialogAction::SET_LABELS_AND_SELECTED);
}

void DialogFriendItem::OnJoinButtonClick() {
  const auto& row = *contactData;
  // The row is shared and may have changed since the button was drawn.
  if (!row.CanJoin()) return;
  JoinFriend({row.friendId, row.displayName, row.avatar, row.tableId, row.gId}, ChipsFirst::No);
}

void DialogFriendItem::OnHelloButtonClick() {
  // If the greeting is not sent there is no sound or shaking, but the button is still brought up
  // to date.
  if (!InviteSharing::Instance()->SendHelloNotification(contactData->friendId)) return SetData();
  Sound::Play(VSLSoundsEnum::FRIEND_SAY_HI);
  // Six turns of 0.1 seconds, back and forth, make 0.6 seconds; the even number brings the button
  // back to its upright position.
  Tween::Rotate(helloButton->GetNode(), {0, 0, 18}, 0.1f).Loops(6, Loop::YoYo);
  SetData();
}

void DialogFriendItem::OnAcceptFriendshipClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  FriendsService::Instance()->SendAcceptFriendship(contactData->friendId, FriendSource::friend_list);
  TellFriendsList(FriendListDialogAction::UPDATE_DIALOG_DATA);
}

void DialogFriendItem::HideContact() {
  // The question stays open while the list may give this cell another row, so the action holds the
  // row itself and not the cell.
  const auto row = contactData;
  using enum LocalizationEnum;
  Confirm(DIALOG_CONFIRM_IGNORE_TITLE, DIALOG_CONFIRM_IGNORE_MESSAGE, DIALOG_CONFIRM_IGNORE_BUTTON, [row] {
    const auto contacts = ContactsManager::Instance();
    contacts->IgnorePerson(row->phoneId);
    // Without this the hidden person would stay in the strip and among those to be invited.
    contacts->contactsModel.SelectContact(row, false);
    contacts->UpdateContactStatusByPhone(row->phoneId, ContactDataType::NONE);
  });
}

void DialogFriendItem::OnCancelButtonClick() {
  const auto row = contactData;
  Confirm(LocalizationEnum::DIALOG_CONFIRM_DECLINE_TITLE, LocalizationEnum::DIALOG_CONFIRM_DECLINE_MESSAGE,
          LocalizationEnum::DIALOG_CONFIRM_DECLINE_BUTTON,
          [row] { FriendsService::Instance()->SendDeclineFriendship(row->friendId, SourceHere()); });
}

void DialogFriendItem::OnSettingsButtonClicked() {
  // The same button hides a contact of the phone but ends a friendship with a friend.
  if (contactData->type == ContactDataType::PHONE) return HideContact();
  const auto row = contactData;
  Confirm(LocalizationEnum::DIALOG_CONFIRM_TITLE, LocalizationEnum::DIALOG_CONFIRM_REMOVE_MESSAGE,
          LocalizationEnum::DIALOG_CONFIRM_REMOVE_BUTTON,
          [row] { FriendsService::Instance()->SendRemoveFriend(row->friendId, SourceHere()); });
}

// Asks before something is taken away, naming the person in the message. The callers pass in only
// what to do on yes; the answer no just closes the question.
void DialogFriendItem::Confirm(LocalizationEnum title, LocalizationEnum message, LocalizationEnum button, std::function<void()> act) {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  const auto close = [] { DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::confirm); };
  const auto name = NameInText(contactData->displayName);
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::confirm,
                                         ConfirmDialogInfo{.ConfirmAction = Callback<>([act, close] {
                                                             // The action comes first, so the list is rebuilt
                                                             // from the state that it leaves behind.
                                                             act();
                                                             TellFriendsList(FriendListDialogAction::UPDATE_DIALOG_DATA);
                                                             close();
                                                           }),
                                                           .BackAction = Callback<>(close),
                                                           .TitleMessage = LanguagesManager::GetText(title),
                                                           .Message = LanguagesManager::GetText(message, {{"PLAYER_NAME", name}}),
                                                           .ConfirmButtonText = LanguagesManager::GetText(button),
                                                           .IsDanger = true});
}

void DialogFriendItem::OnCollectButtonClick() {
  // Keeps a second touch from claiming again before the row is redrawn.
  collectButton->interactable = false;
  InboxManager::Instance()->ClaimInboxDataBySender(contactData->friendId);
}

// ---- Those who could become friends

void DialogFriendItem::OnInviteFriendsButtonClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  const auto contacts = ContactsManager::Instance();
  // Writes to this one number, whether or not the person is among the chosen.
  contacts->CreatePhonesSMSTo(contactData->phoneId);
  contacts->CheckPhonesSMS(false);
}

void DialogFriendItem::OnAddFromButtonClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // Leaves before the analytics, since linking a phone invites nobody.
  if (contactData->type == ContactDataType::PHONE_LINK) return LinkPhone();
  using enum InviteNewPlayerSource;
  InviteSharing::Instance()->SendInvitationAnalytics(Models().isInsideGame ? table : friend_list);
  if (contactData->type == ContactDataType::ADD_FACEBOOK) {
    AuthenticationService::TryLink(VSLAuthenticaionType::Facebook, LinkCallbackHandler::ForFacebookBonus(), "Guest Add Facebook");
  } else if (contactData->type == ContactDataType::INVITE) {
    InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage,
                                                     InviteNewPlayerSource::friend_list);
  } else {
    const auto contacts = ContactsManager::Instance();
    // A reading is already under way, perhaps started from an earlier cell.
    if (contacts->addFromContactsClicked) return;
    if (IsAddressBookForbidden()) return Kits::Phone().OpenAppSettings();
    // Set before ShowOffer, which reads it to replace the button with the progress.
    contacts->addFromContactsClicked = true;
    ShowOffer();
    contacts->LoadPhoneContacts("friends_list");
  }
}

// ---- The strip of those who are chosen

void DialogFriendHeaderItem::Describe(Description<DialogFriendHeaderItem>& d) {
  using T = DialogFriendHeaderItem;
  d.Base<VSLLoopScrollRectItem>().Fields<&T::playerNameLabel, &T::playerImage, &T::playerImageBG>();
  d.Methods<&T::OnRemoveClick>();
}

void DialogFriendHeaderItem::ScrollCellIndex(int index) {
  const auto& rows = ListedContacts().selectedContacts;
  // The strip may have become shorter than the index; the cell then stays as it was.
  if (index < 0 || index >= std::ssize(rows)) return;
  contactData = rows[static_cast<std::size_t>(index)];
  playerNameLabel->text = TextHelper::FirstName(contactData->displayName);
  const bool hasOwn = !contactData->isLocal && VSLGeneralUtils::IsValidFacebookID(contactData->avatar);
  _picture.Show(*this, playerImageBG, playerImage, hasOwn ? contactData->avatar : std::to_string(contactData->avatarIndex), hasOwn);
}

void DialogFriendHeaderItem::OnRemoveClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // The shared row loses its mark too, so REFRESH redraws both the strip and the row in the list
  // below.
  ListedContacts().SelectContact(contactData, false);
  TellFriendsList(FriendListDialogAction::REFRESH);
}

}  // namespace Vostrel
