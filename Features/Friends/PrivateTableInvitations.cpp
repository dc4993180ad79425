/*
 * Shows invitations to tables in two ways with one card class. As a toaster the card gets its
 * invitation boxed, through Initialize; in the lobby's pager PrivateTableInvitations copies a
 * template and fills each card directly through InitData. The pager is fed by UpdateData and then
 * shown or hidden by Show, which depends on the cards that are there. Its cards and dots are
 * parallel lists: the same index means the same page, so both must grow and shrink together.
 */
#include "Features/Friends/PrivateTableInvitations.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/UI/Toggle.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Friends/Names.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<PrivateTableInvitationItem, PrivateTableInvitations> registeredInvitations;

constexpr std::string_view GAME_TYPE_ALL_IN_FOLD = " All-In/Fold";

// Gives an empty text when there is no table, so that InitData can build its titles either way.
std::string StakesOf(const VSLTableData* table) {
  if (!table) return "";
  const bool isAllIn = table->gameType == VSLTableData::GameType::AllInFold;
  return TextHelper::CurrencyString(table->sb) + "/" + TextHelper::CurrencyString(table->bb) +
         std::string(isAllIn ? GAME_TYPE_ALL_IN_FOLD : "");
}

}  // namespace

// ---- A card

void PrivateTableInvitationItem::Describe(Description<PrivateTableInvitationItem>& d) {
  using T = PrivateTableInvitationItem;
  d.Base<VSLBaseToaster>();
  d.Fields<&T::joinButton, &T::titleLabel, &T::subtitleLabel, &T::masterPlayerImage, &T::masterPlayerImageBg, &T::playersImages>();
  d.Methods<&T::OnJoinButtonClick>();
}

void PrivateTableInvitationItem::InitData(const GameInvitationModel& invitation) {
  inviteData = invitation;
  // A table id of 0 isn't looked up at all. With no table the stakes stay empty and the join
  // button is hidden below.
  const auto* table = invitation.tableId ? Models().GetTableDataById(invitation.tableId) : nullptr;
  const LanguagesManager::Parameters parameters{{"PLAYER_NAME", NameInText(TextHelper::FirstName(invitation.senderName))},
                                                {"TABLE_NAME", StakesOf(table)}};
  using enum LocalizationEnum;
  // Only a private invitation can count as the player's own; a public one that he sent keeps the
  // public texts.
  const bool isOwn = invitation.isPrivate && invitation.senderId == Models().PlayerId();
  titleLabel->text = LanguagesManager::GetText(!invitation.isPrivate ? GAME_SCREEN_TABLE_INVITATION_PUBLIC_TITLE
                                               : isOwn               ? GAME_SCREEN_TABLE_INVITATION_PRIVATE_MY_TITLE
                                                                     : GAME_SCREEN_TABLE_INVITATION_PRIVATE_TITLE,
                                               parameters);
  subtitleLabel->text = LanguagesManager::GetText(!invitation.isPrivate ? GAME_SCREEN_TABLE_INVITATION_PUBLIC_SUBTITLE
                                                  : isOwn               ? GAME_SCREEN_TABLE_INVITATION_PRIVATE_MY_SUBTITLE
                                                                        : GAME_SCREEN_TABLE_INVITATION_PRIVATE_SUBTITLE,
                                                  parameters);
  joinButton->GetNode().SetActive(table);

  _masterPicture.Show(*this, masterPlayerImageBg, masterPlayerImage, invitation.senderAvatar,
                      VSLGeneralUtils::IsValidFacebookID(invitation.senderAvatar));
  // There is one picture for each image of the card, not for each player. With 5 images and 3
  // players, images 0 to 2 are shown and 3 and 4 hidden; of 7 players the last 2 aren't drawn.
  _pictures.resize(playersImages.size());
  for (std::size_t i = 0; i < playersImages.size(); ++i) {
    const bool isTaken = i < invitation.players.size();
    // Set both ways, as a toaster can be filled again with fewer players than before.
    playersImages[i]->SetActive(isTaken);
    if (!isTaken) continue;
    // Only the names of those at the table are known, so each gets a drawn face by his name.
    const auto face = std::hash<std::string>()(invitation.players[i]) % 10;
    // The id is a digit from "0" to "9". The last argument, which for the sender tells whether his
    // avatar is a Facebook id, is false because this number is made here.
    _pictures[i].Show(*this, playersImages[i]->Find("disc")->Get<Image>(), playersImages[i]->Find("disc/image")->Get<Image>(),
                      std::to_string(face), false);
  }
}

void PrivateTableInvitationItem::Initialize(const Boxed& data) {
  // Null when the box holds no invitation.
  const auto* invitation = data.As<GameInvitationModel>();
  // He may have come to that very table while the notice waited.
  if (!invitation || (invitation->gameId != 0 && invitation->gameId == Models().curGameId)) return FadeOutComplete();
  // Only this path sets the flag. Cards in the pager are filled by InitData alone, so a click on
  // them doesn't call OnCloseClick.
  isToaster = true;
  VSLBaseToaster::Initialize(data);
  playerId = invitation->senderId;
  InitData(*invitation);
}

void PrivateTableInvitationItem::UpdateData(const Boxed& data) {
  VSLBaseToaster::UpdateData(data);
  // Goes through the whole of Initialize again, so new data can also end the toaster when it names
  // the table where the player now is. Other data goes to the base only.
  if (data.As<GameInvitationModel>()) Initialize(data);
}

void PrivateTableInvitationItem::Clear() {
  VSLBaseToaster::Clear();
  _masterPicture.Stop();
}

void PrivateTableInvitationItem::OnJoinButtonClick() {
  // A copy, so that the join doesn't depend on what closing does to this card.
  const auto invitation = inviteData;
  if (isToaster) OnCloseClick();
  JoinFriend({invitation.senderId, invitation.senderName, invitation.senderAvatar, invitation.tableId, invitation.gameId}, ChipsFirst::Yes);
}

// ---- The pager

FIELDS_OF(Component, PrivateTableInvitations, &T::bg, &T::listContent, &T::dotsPanel, &T::cardTemplate, &T::dotTemplate,
          &T::horizontalScrollSnap)

void PrivateTableInvitations::UpdateData(const std::vector<GameInvitationModel>& invitations) {
  for (const auto& invitation : invitations) {
    if (invitation.gameId != 0 && invitation.gameId == Table().gameIdError) continue;  // the player couldn't join there
    // Cards are matched by game id, so a repeated invitation adds neither a card nor a dot.
    const auto known = std::ranges::find(items, invitation.gameId, [](const auto& item) { return item->GameId(); });
    if (known != items.end()) {
      DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::game_invitation, invitation);
      continue;
    }
    Node& card = cardTemplate->Copy(listContent.Get());
    card.SetActive(true);
    items.emplace_back(card.Get<PrivateTableInvitationItem>())->InitData(invitation);
    // Added in the same pass as the card, which keeps both lists equally long.
    dotsItems.emplace_back(&dotTemplate->Copy(dotsPanel.Get()))->SetActive(true);
  }
  dotsPanel->SetActive(items.size() > 1);
  // Without this the clamp below would get -1 as its upper bound, under the lower one of 0, which
  // std::clamp doesn't allow.
  if (items.empty()) return;
  // The pager tells its dots when the page changes, and not when they are new.
  const auto page = std::clamp(horizontalScrollSnap->CenteredPage(), 0, static_cast<int>(items.size()) - 1);
  dotsItems[static_cast<std::size_t>(page)]->Get<Toggle>()->SetOn(true);
}

void PrivateTableInvitations::Show(bool isShow) {
  isShow = isShow && !items.empty();  // all invitations may have been left out
  // Only when it goes from hidden to shown, so that a repeated Show(true) doesn't take the player
  // back to the first page.
  if (isShow && !isShowing) horizontalScrollSnap->JumpToPage(0);
  isShowing = isShow;
  bg->SetActive(isShow);
}

void PrivateTableInvitations::Clear() {
  // Each list is emptied before its first Destroy, so whatever runs meanwhile finds no
  // half-destroyed entries. The background and isShowing stay as they are until the next Show,
  // which hides the pager when there are no cards.
  for (const auto& item : std::exchange(items, {})) Destroy(&item->GetNode());
  for (const auto& dot : std::exchange(dotsItems, {})) Destroy(dot.Get());
}

}  // namespace Vostrel
