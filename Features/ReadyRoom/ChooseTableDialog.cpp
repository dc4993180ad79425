/*
 * Lets the player pick a table by its stakes and then joins it, opens a private one or leads to
 * more chips. SetBuyInMode derives texts, friends and the list of tables from gameType. From then
 * on curIndex is the choice: the slider moves it, and UpdateLabels, CanPlay and OnPlayButtonClick
 * read it. CanPlay uses that index unchecked, so its callers return on an empty list first. Who is
 * invited is kept in the shared contacts model, so removing a row has to deselect the contact
 * there too.
 */
#include "Features/ReadyRoom/ChooseTableDialog.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<ChooseTableDialog, ChooseTableFriendItem> registeredChoice;

}  // namespace

void ChooseTableDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  if (const auto* type = data.As<std::string>()) gameType = *type;
  SetBuyInMode();
  Animate(true);
}

void ChooseTableDialog::SetBuyInMode() {
  using enum LocalizationEnum;
  const bool isPrivate = IsWithFriends();
  const bool isTournament = gameType == "t";
  title->text = LanguagesManager::GetText(gameType == "f" ? DIALOG_CHOOSE_TABLE_TITLE_FRIENDS : DIALOG_CHOOSE_TABLE_TITLE_HOLDEM);
  subTitle->text = LanguagesManager::GetText(gameType == "f" ? DIALOG_CHOOSE_TABLE_SUBTITLE_FRIENDS
                                             : isTournament  ? DIALOG_CHOOSE_TABLE_SUBTITLE_TOURNAMENT
                                                             : DIALOG_CHOOSE_TABLE_SUBTITLE_HOLDEM);
  maxBuyIn->SetActive(!isPrivate && Models().configData.isShowMaxBuyin);
  // A private table must start with the toggle off, because OnPlayButtonClick takes the plain join
  // when it is on and would not get to CreatePrivateGame.
  buyInMaxToggle->SetOnWithoutNotify(!isPrivate);
  // While there is no player model, "f" counts as not inviting first and shows no friends.
  const bool invitesFirst = Models().playerModel && Models().playerModel->createPrivateTableStrategy == PrivateTableStrategy::invite_first;
  SetFriendsList(gameType == "y" || (gameType == "f" && invitesFirst));
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  playerBalanceLabel->text = TextHelper::CurrencyString(chips, false);

  // Without lobby data the list stays empty, the slider has the single position 0 and UpdateLabels
  // turns the play button off.
  const auto all = Models().lobbyData ? Models().lobbyData->tables : std::vector<VSLTableData>();
  tables.clear();
  for (const auto& table : all) {
    if (table.isPrivateTable == isPrivate) tables.push_back(table);
  }
  // If no table is of the wanted kind, the whole lobby is offered instead of nothing.
  if (tables.empty()) tables = all;
  const auto isTooDear = [chips](const VSLTableData& table) { return table.tablelow > chips; };
  const auto tooDear = std::ranges::find_if(tables, isTooDear);
  // Takes the table before the first one that is too dear, which is the dearest within reach if
  // the tables rise by tablelow. With minimums of 100, 500 and 2000 and a balance of 800, index 2
  // is too dear and curIndex becomes 1. With a balance of 50 it is index 0, and max keeps the
  // resulting -1 from wrapping in the unsigned index. If the player can afford them all, curIndex
  // stays as it was.
  if (tooDear != tables.end()) curIndex = static_cast<std::size_t>(std::max<std::ptrdiff_t>(tooDear - tables.begin() - 1, 0));
  // An index left from a longer list falls back to the first table.
  if (curIndex >= tables.size()) curIndex = 0;

  betSlider->wholeNumbers = true;
  betSlider->minValue = 0;
  // The size is unsigned, so an empty list is treated apart: 0 - 1 would wrap to a huge maximum.
  betSlider->maxValue = static_cast<float>(tables.empty() ? 0 : tables.size() - 1);
  // No notice goes out for this change, so the labels are updated by hand below.
  betSlider->SetValueWithoutNotify(static_cast<float>(curIndex));
  UpdateLabels();
}

bool ChooseTableDialog::CanPlay() const {
  return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, tables[curIndex].tablelow);
}

void ChooseTableDialog::UpdateLabels() {
  playButton->interactable = !tables.empty();
  if (tables.empty()) return;
  using enum LocalizationEnum;
  const auto& table = tables[curIndex];
  // For a tournament the name of the chosen table replaces the title from SetBuyInMode, at each
  // step of the slider.
  if (gameType == "t") title->text = table.tablename;
  stakesLabel->text = TextHelper::CurrencyRange(table.sb, table.bb);
  buyInLabel->text = TextHelper::CurrencyRange(table.tablelow, table.tablelimit);
  // Too few chips come before the type of game, as in OnPlayButtonClick, so the label names what a
  // press will do.
  playLabel->text = LanguagesManager::GetText(!CanPlay()        ? DIALOG_CHOOSE_TABLE_BUTTON_GET_CHIPS
                                              : IsWithFriends() ? DIALOG_CHOOSE_TABLE_BUTTON_SEND_AND_PLAY
                                                                : DIALOG_CHOOSE_TABLE_BUTTON_PLAY);
  missionBadge->SetTable(table.tableId);
}

// ---- Who is invited

void ChooseTableDialog::SetFriendsList(bool isShown) {
  while (friendsListObj->ChildCount() > 0) DestroyNow(&friendsListObj->Child(0));
  friendsFotter->SetActive(isShown);
  if (!isShown) return;
  for (const auto& contact : ContactsManager::Instance()->contactsModel.selectedContacts) {
    // The template has to lie outside friendsListObj, or the loop that empties the list would
    // destroy it too. Each copy is switched on, so the template itself can stay hidden.
    auto& row = *friendTemplate->GetNode().Copy(friendsListObj.Get()).Get<ChooseTableFriendItem>();
    row.GetNode().SetActive(true);
    row.Initialize(contact, {this, &ChooseTableDialog::OnItemButtonClick});
  }
  ShowFriendsCount();
}

void ChooseTableDialog::ShowFriendsCount() {
  const auto count = ContactsManager::Instance()->contactsModel.selectedContacts.size();
  friendsFotterLabel->text = Format("Invitation will send to {0} friends", count);
}

void ChooseTableDialog::OnItemButtonClick(ChooseTableFriendItem& row) {
  auto& model = ContactsManager::Instance()->contactsModel;
  // The contact is a reference into the row, so the model is updated before the row is destroyed.
  model.SelectContact(row.Contact(), false);
  Destroy(&row.GetNode());
  ShowFriendsCount();
  // With nobody left to invite the dialog closes, as if the player had closed it.
  if (model.selectedContacts.empty()) OnCloseClick();
}

void ChooseTableDialog::OnCloseClick() {
  VSLBaseDialog::OnCloseClick();
  DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::REFRESH);
}

void ChooseTableFriendItem::Initialize(ContactsModel::Contact contact, Callback<ChooseTableFriendItem&> removed) {
  // Both arguments are moved away first, so everything below reads the members instead.
  contactData = std::move(contact);
  _removed = std::move(removed);
  playerNameLabel->text = TextHelper::FirstName(contactData->displayName);
  _picture.Show(*this, playerImageBG, playerImage, contactData->avatar, VSLGeneralUtils::IsValidFacebookID(contactData->avatar));
}

// ---- The table

void ChooseTableDialog::OnSlider(float value) {
  // The slider is set to whole numbers from 0 to the last index in SetBuyInMode, so the cast loses
  // nothing.
  curIndex = static_cast<std::size_t>(value);
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::LEVERS_SLIDERS);
  UpdateLabels();
}

void ChooseTableDialog::OnBuyInMaxToggle() { SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON); }

void ChooseTableDialog::OnPlayButtonClick() {
  if (tables.empty()) return;
  const auto& table = tables[curIndex];
  const bool isPrivate = IsWithFriends();
  const auto purpose = isPrivate ? VSLDialogPurchaseType::CREATE_TABLE : VSLDialogPurchaseType::FIND_TABLE;
  const auto dialogs = DialogsManager::Instance();
  // Returns before a text message is prepared or a join is sent, and without closing this dialog.
  if (!CanPlay()) {
    return dialogs->ShowNoChipsDialog(table, purpose, isPrivate ? VSLPurchaseTrigger::create_table : VSLPurchaseTrigger::join_table);
  }
  const auto joining = JoinTableManager::Instance();
  const auto contacts = ContactsManager::Instance();
  const auto invites = contacts->GetSelectedFriendsString();
  if (isPrivate) {
    contacts->CreatePhonesSMS();
    contacts->CheckPhonesSMS(false);
  }
  // Where maxBuyIn is hidden, the toggle keeps its value from SetBuyInMode: on for a public table,
  // which is joined at once, off for a private one, which reaches CreatePrivateGame.
  if (buyInMaxToggle->IsOn()) {
    // The source is used up by this join; resetting it keeps a later join from being counted under
    // it.
    joining->SendJoinTable({.tableId = table.tableId}, false, std::exchange(Source, "none"));
  } else if (Models().configData.isShowMaxBuyin) {
    // The invitations travel with the data, because the buy-in dialog takes over and no join is
    // sent from here.
    dialogs->ShowDialog(VSLDialogsEnum::buy_in, VSLRebuyItemData{.actionType = purpose, .tData = table, .Invites = invites});
  } else {
    LogInvitationsToTable("friend_list");
    joining->CreatePrivateGame({table.tableId, gameType == "f", invites}, table.tablelimit);
  }
  dialogs->SendFriendsDialogAction(FriendListDialogAction::CLOSE_DIALOG);
  OnCloseClick();
}

void ChooseTableDialog::Describe(Description<ChooseTableDialog>& d) {
  using T = ChooseTableDialog;
  d.Base<VSLBaseDialog>().Fields<&T::title, &T::subTitle, &T::stakesLabel, &T::buyInLabel, &T::playLabel>();
  d.Fields<&T::friendsFotterLabel, &T::missionBadge, &T::friendsFotter, &T::friendsListObj, &T::friendTemplate>();
  d.Fields<&T::playerBalanceLabel, &T::betSlider, &T::buyInMaxToggle, &T::maxBuyIn, &T::playButton>();
  d.Methods<&T::OnSlider, &T::OnIncrease, &T::OnDecrease, &T::OnBuyInMaxToggle, &T::OnPlayButtonClick>();
}

void ChooseTableFriendItem::Describe(Description<ChooseTableFriendItem>& d) {
  using T = ChooseTableFriendItem;
  d.Base<Component>().Fields<&T::playerNameLabel, &T::playerImage, &T::playerImageBG>().Methods<&T::OnRemoveClick>();
}

}  // namespace Vostrel
