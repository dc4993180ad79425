/*
 * Runs the friends dialog: its tabs, search, counters, the strip of chosen people and the
 * invitations sent to them. Rows and selection live in the ContactsModel shared with the cells;
 * the dialog has the model build the rows for the current tab and search text, then tells the
 * scroll lists how many there are. Messages from cells and from elsewhere arrive through Perform
 * or UpdateData and lead to UpdateList, ShowLabels and ShowSelected. The next button invites the
 * chosen people to the current table or, outside a game, closes the list and goes on to play with
 * them.
 */
#include "Features/Friends/FriendListDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Data/Format.h"
#include "Engine/Input/Input.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/JoinFriend.h"

namespace Vostrel {
namespace {

const Registered<FriendListDialog> registeredFriendList;

const std::string _invite = "Invite", _chooseTable = "Choose table";
constexpr float showHideAnimationDuration = 0.38f, filterAnimationDuration = 0.24f;
// How far the bottom edge of the list is raised while someone is chosen.
constexpr float kFooterHeight = 356;
constexpr std::int32_t kMostOnCounter = 99;

ContactsModel& ContactsOfPlayer() { return ContactsManager::Instance()->contactsModel; }

}  // namespace

void FriendListDialog::Describe(Description<FriendListDialog>& d) {
  using T = FriendListDialog;
  d.Base<VSLBaseDialog>().Implements<IFriendListDialog>();
  d.Fields<&T::title, &T::dialogContent, &T::bgCanvasGroup, &T::tabMenu, &T::totalFriends, &T::friendsRequestsCounter,
           &T::friendsRequestsCounterText, &T::friendsListRect, &T::friendsScrollRect, &T::loadingCover, &T::noSearchResults,
           &T::noSearchResultsText, &T::noFriendResults, &T::searchPanel, &T::searchInputField, &T::clearSearchButton, &T::headerObj,
           &T::headerScrollRect, &T::nextButtonContainer, &T::nextButtonText>();
  d.Methods<&T::ShowFriendsTab, &T::ShowRequestsTab, &T::OnSearchButtonClick, &T::OnCancelSearchButtonClick, &T::OnClearSearchButtonClick,
            &T::OnSearchInputValueChanged, &T::OnNextButtonClick>();
}

// ---- Coming and going

void FriendListDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  const auto* type = data.As<std::string>();
  // Without a given type, or with an empty one, "f" is used for playing, but the title for a
  // private table appears only when "f" was really passed in.
  _gameType = type && !type->empty() ? *type : "f";
  title->text = LanguagesManager::GetText(type && *type == "f" ? LocalizationEnum::DIALOG_FRIENDS_PRIVATE_TABLE_TITLE
                                                               : LocalizationEnum::FRIEND_LIST_FRIENDS_TITLE);
  nextButtonText->text = Models().isInsideGame ? _invite : _chooseTable;
  searchPanel->SetActive(false);
  tabMenu->GetNode().SetActive(true);
  // Emptied without notice, so that OnSearchInputValueChanged does not refill the list in the
  // middle of the set-up.
  searchInputField->SetTextWithoutNotify("");

  const auto contacts = ContactsManager::Instance();
  contacts->UpdateContactsPendingRewardAmount();
  tabMenu->ActivateTabItemByIndex(0);
  // The whole list is asked for if it has not come yet; the online statuses alone are asked for
  // only when there are contacts to which they can belong.
  if (!contacts->contactsFetched) AppManager::Instance()->Send(VSLNetworkEnum::GET_CONTACTS);
  else if (contacts->TakeNeedsOnlineStatuses()) AppManager::Instance()->Send(VSLNetworkEnum::GET_ONLINE_USERS);
  Slide(true);
}

// Moves the dialog between its place and one screen height below, fading the shade along with it.
// Earlier tweens are killed first so that two do not pull at the same position.
void FriendListDialog::Slide(bool isIn) {
  animationState = isIn ? AnimationState::open : AnimationState::close;
  _slide.Kill();
  _fade.Kill();
  auto& shade = *bgCanvasGroup->Get<Group>();
  const float below = -World::ScreenSize().y;
  // Only opening sets a starting point; closing goes on from wherever the dialog is, so an opening
  // cut short does not jump.
  if (isIn) {
    dialogContent->SetAnchoredPosition({0, below});
    shade.alpha = 0;
  }
  _slide = Tween::MoveY(*dialogContent, isIn ? 0 : below, showHideAnimationDuration).Ease(isIn ? Ease::OutCubic : Ease::InCubic);
  if (!isIn) _slide.OnComplete(this, &FriendListDialog::FadeOutComplete);
  _fade = Tween::Fade(shade, isIn ? 1 : 0, showHideAnimationDuration);
}

void FriendListDialog::OnCloseClick() {
  // A second touch while the dialog slides out would start the slide again.
  if (animationState == AnimationState::close) return;
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  searchInputField->Deactivate();
  ContactsOfPlayer().ClearSelectedContacts();
  Slide(false);
}

// Unlike OnCloseClick, this does not clear the selection; InviteFriends closes the list this way
// before it goes on to PlayWithChosenFriends.
void FriendListDialog::CloseDialogInstant() {
  searchInputField->Deactivate();
  VSLBaseDialog::CloseDialogInstant();
}

void FriendListDialog::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  for (const auto& tween : {_slide, _fade, _search}) tween.Kill();
  // Finished rather than killed: ShowSelected moves the edge only when the strip opens or closes,
  // so an edge left halfway would stay there.
  _listMove.Complete();  // news may have begun it while the list was closing
}

// ---- News

void FriendListDialog::UpdateData(const Boxed& data) {
  const auto* text = data.As<std::string>();
  // Anything that is not text calls for a full rebuild; texts other than "close" only bring the
  // labels up to date.
  if (!text) return Perform(FriendListDialogAction::UPDATE_DIALOG_DATA_FORCE);
  if (*text == "close") return CloseDialogInstant();
  if (*text == "clear_loader") ShowLoader(false);
  ShowLabels();
}

void FriendListDialog::Perform(FriendListDialogAction action) {
  using enum FriendListDialogAction;
  switch (action) {
    case CLOSE_DIALOG: return OnCloseClick();
    // Leaves before the labels and the strip, as collecting changes neither yet.
    case START_COLLECT: friendsScrollRect->StopDrag(); return friendsScrollRect->StopMovement();
    case REFRESH:
    case UPDATE_SCROLL: friendsScrollRect->RefreshCells(); break;
    case UPDATE_DIALOG_DATA: UpdateList(false); break;
    case UPDATE_DIALOG_DATA_FORCE: UpdateList(true); break;
    // Nothing to do in the list itself; the two calls below are the whole of it.
    case SET_LABELS_AND_SELECTED: break;
  }
  ShowLabels();
  ShowSelected();
}

// ---- The list

void FriendListDialog::ShowTab(FriendListTabState tab) {
  currentTab = tab;
  // Needs the new currentTab, and refills because the scroll position of the other tab means
  // nothing here.
  UpdateList(true);
  ShowLabels();
  ShowSelected();
}

// Rebuilds the rows in the model, then shows them. With refill the list starts anew; without it
// the place is kept as far as the new length allows.
void FriendListDialog::UpdateList(bool refill) {
  const auto contacts = ContactsManager::Instance();
  auto& model = contacts->contactsModel;
  const auto& search = searchInputField->GetText();
  const bool offersFacebook = !Models().isInsideGame && Models().playerModel && !Models().playerModel->HasFacebook();
  const auto people = model.ShowRows(currentTab, search, offersFacebook);

  ShowLoader(!contacts->contactsFetched);
  // An empty result says something only after the contacts have come; until then the loader stands
  // in its place. The friends tab without a search shows neither of the two notices.
  const bool isEmpty = contacts->contactsFetched && people == 0;
  noSearchResults->SetActive(isEmpty && !search.empty());
  noSearchResultsText->text = "Nobody here is called \"" + search + "\"";
  noFriendResults->SetActive(isEmpty && search.empty() && currentTab == FriendListTabState::FRIEND_REQUESTS);
  clearSearchButton->GetNode().SetActive(!search.empty());

  // Without people the titles alone are not worth showing, so the count is 0 although the model
  // may still hold rows.
  friendsScrollRect->totalCount = people == 0 ? 0 : static_cast<int>(model.friendListDataProvider.size());
  // A list that shows nothing yet has no place to keep, so it is filled too.
  if (refill || friendsScrollRect->itemTypeEnd == 0) {
    const auto& rows = model.friendListDataProvider;
    const auto first =
        refill && std::exchange(contacts->showsAddressBook, false)
            ? std::ranges::find_if(
                  rows, [](const auto& row) { return row->type == ContactDataType::PHONE_LINK || row->type == ContactDataType::PHONE; })
            : rows.begin();
    friendsScrollRect->RefillCells(first == rows.end() ? 0 : static_cast<int>(first - rows.begin()));
  } else if (friendsScrollRect->itemTypeEnd > friendsScrollRect->totalCount) {
    // The list has become shorter than what is shown: with an end at 30 and only 25 rows left, the
    // cells are laid out again from the last row.
    friendsScrollRect->RefillCellsFromEnd();
  } else {
    friendsScrollRect->RefreshCells();
  }
}

void FriendListDialog::ShowLabels() {
  const auto& model = ContactsOfPlayer();
  // Counted over all contacts and not the rows on show, so a search or the other tab does not
  // change the number.
  const auto online = std::ranges::count_if(
      model.contacts, [](const auto& row) { return row->type == ContactDataType::FRIEND && !row->isTitle && row->isOnline; });
  totalFriends->text = model.friendsCount == 0 ? ""
                                               : Format("{0:N0} {1}", model.friendsCount,
                                                        LanguagesManager::GetText(LocalizationEnum::DIALOG_FRIENDS_SUBTITLE)) +
                                                     (online > 0 ? Format(", {0:N0} online", online) : "");
  const auto requests = model.friendRequestsCount;
  friendsRequestsCounter->SetActive(requests > 0);
  // 99 is written as it is, 100 becomes "99+".
  friendsRequestsCounterText->text = requests > kMostOnCounter ? "99+" : std::to_string(requests);
}

void FriendListDialog::ShowLoader(bool isLoading) { loadingCover->SetActive(isLoading); }

// ---- Those who are chosen

void FriendListDialog::ShowSelected() {
  const auto count = ContactsOfPlayer().selectedContacts.size();
  nextButtonContainer->SetActive(count > 0);
  // Whether the strip is active serves as the memory of its state, so the list moves only when the
  // first person is chosen or the last one let go.
  if (const bool isOpen = count > 0; isOpen != headerObj->IsActive()) {
    headerObj->SetActive(isOpen);
    _listMove.Kill();
    // Starts from the present edge, so a change of mind in the middle of the move turns it round
    // without a jump.
    _listMove = Tween::To([this] { return friendsListRect->OffsetMin().y; },
                          [this](float bottom) {
                            friendsListRect->SetOffsets({friendsListRect->OffsetMin().x, bottom}, friendsListRect->OffsetMax());
                          },
                          isOpen ? kFooterHeight : 0.f, filterAnimationDuration)
                    .Ease(Ease::OutCubic)
                    .Target(*this);
  }
  headerScrollRect->totalCount = static_cast<int>(count);
  // With the same count the strip keeps its scroll position; a changed count lays it out from the
  // start, where the latest choice stands.
  if (count == _shownSelected) headerScrollRect->RefreshCells();
  else headerScrollRect->RefillCells();
  _shownSelected = count;
}

// ---- Searching

void FriendListDialog::OnSearchButtonClick() {
  searchPanel->SetActive(true);
  tabMenu->GetNode().SetActive(false);
  auto& group = *searchPanel->Get<Group>();
  group.alpha = 0;
  searchPanel->SetScale({0.4f, 1, 1});
  // Stops a search panel that is still closing before this one opens.
  _search.Kill();
  _search = Sequence::New()
                .Append(Tween::Scale(*searchPanel, 1, filterAnimationDuration).Ease(Ease::OutSine))
                .Join(Tween::Fade(group, 1, filterAnimationDuration));
  searchInputField->Activate();
}

void FriendListDialog::OnCancelSearchButtonClick() {
  searchInputField->Deactivate();
  // This notifies, unlike the clearing in Initialize, so the whole tab comes back while the panel
  // fades.
  searchInputField->SetText("");
  _search.Kill();
  _search = Sequence::New()
                .Append(Tween::Scale(*searchPanel, {0.4f, 1, 1}, filterAnimationDuration).Ease(Ease::InSine))
                .Join(Tween::Fade(*searchPanel->Get<Group>(), 0, filterAnimationDuration));
  // The tabs wait until the panel is gone. A dialog closed before that may miss this step, and
  // Initialize sets both again.
  _search.OnComplete(this, [this] {
    searchPanel->SetActive(false);
    tabMenu->GetNode().SetActive(true);
  });
}

void FriendListDialog::OnClearSearchButtonClick() { searchInputField->SetText(""); }

// Refills from the top, since a narrower list has other rows at the old place.
void FriendListDialog::OnSearchInputValueChanged(const std::string&) { UpdateList(true); }

// ---- Playing together

void FriendListDialog::OnNextButtonClick() {
  const bool tellsUnreachable = Models().configData.is_disabled_push_active;
  if (tellsUnreachable && !ContactsOfPlayer().selectedContactsPushDisabled.empty()) return HandleContactsPushDisabled();
  InviteFriends();
}

void FriendListDialog::HandleContactsPushDisabled() {
  auto& model = Models().invitePushDisabledModel;
  // Made at the first need and used again later; its list and callbacks are set anew below.
  if (!model) model = std::make_shared<InvitePushDisabledModel>();
  model->selectedNotificationsDisabledList = ContactsOfPlayer().selectedContactsPushDisabled;
  model->generateLinkCallback = Callback<>([] {
    InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage,
                                                     InviteNewPlayerSource::friend_list_push_off);
  });
  model->generateMessageCallback = [](const InvitePushDisabledModel::Contacts& people) {
    const auto contacts = ContactsManager::Instance();
    const auto phone = std::ranges::find_if(people, [](const auto& one) { return !one->phoneId.empty(); });
    if (phone != people.end()) contacts->CreatePhonesSMSTo((*phone)->phoneId);
    contacts->CheckPhonesSMS(true);
  };
  AnalyticsManager::LogEvent(VSLEventNames::push_notifications_off_popup_opened);
  auto* dialog = DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::invite_push_notifications_disabled, *model);
  // If the notice does not open, nothing would ever report its closing, so the invitations go out
  // at once.
  if (!dialog || !dialog->GetNode().IsActive()) return InviteFriends();
  // The dialog may be used again; a handler left from an earlier time would send the invitations
  // twice.
  dialog->OnDialogClosed.Clear();
  dialog->OnDialogClosed.Add(this, [this](VSLBaseDialog*) { InviteFriends(); });
}

void FriendListDialog::InviteFriends() {
  // Reached also after the notice closes, when the selection may have become empty.
  if (ContactsOfPlayer().selectedContacts.empty()) return;
  if (Models().isInsideGame) return SendInvitationsToSelectedContacts();
  CloseDialogInstant();
  PlayWithChosenFriends(_gameType);
}

void FriendListDialog::SendInvitationsToSelectedContacts() {
  const auto contacts = ContactsManager::Instance();
  // Empty when the chosen are all from the address book; the messages to their phones are still
  // prepared below.
  if (const auto ids = contacts->GetSelectedFriendsString(); !ids.empty()) {
    // If it cannot be sent, the dialog stays open with its selection and no messages are prepared,
    // so the player can try again.
    if (!AppManager::Instance()->Send(VSLNetworkEnum::INVITE_TO_GAME, Boxed(ids))) return;
    // The rows read this record to refuse a second invitation to the same person.
    Table().UpdateGameInvites(contacts->GetSelectedFriendsData());
  }
  contacts->CreatePhonesSMS();
  contacts->CheckPhonesSMS(false);
  LogInvitationsToTable("table");
  // Comes last because it clears the selection that the steps above read.
  OnCloseClick();
}

}  // namespace Vostrel
