/*
 * Shows a player's card, either one's own or that of someone in a seat, and slides it between
 * closed, compact and full. Initialize picks ShowSeat or ShowOwnCard by its data, and these set
 * isSelfPlayer and _playerId, on which the later methods rely. What isn't known yet is requested,
 * and the answer comes back through UpdateData to ShowProfile. SetLayout does the moving and
 * shading for opening, resizing and closing. The buttons that lead elsewhere close the card first.
 */
#include "Features/Profile/ProfileDialog.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/IVSLVIPService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Sound/Sound.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/ProfileDataCacheService.h"
#include "Features/Profile/BlockedPlayersManager.h"
#include "Features/Profile/ReportManager.h"
#include "Features/Table/Panels/GameActionsDisplay.h"
#include "Features/Table/Panels/GiftsPanelController.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableNotices.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<ProfileDialog> registered;

constexpr float showHideAnimationDuration = 0.33f, maxMinAnimationDuration = 0.5f, kShade = 0.4f;
constexpr float kInsideLevel = 0.87f;  // of a frame within the ring that shows the way to the next level

}  // namespace

void ProfileDialog::Describe(Description<ProfileDialog>& d) {
  using T = ProfileDialog;
  d.Base<VSLBaseDialog>();
  d.Fields<&T::dialogContent, &T::room, &T::level, &T::ownSeat, &T::otherSeat, &T::giveGift, &T::voices, &T::star, &T::fullProfileButton,
           &T::quickProfileButton, &T::settingsButton, &T::reportButton, &T::newGameActionMessageIndication, &T::bgCanvasGroup,
           &T::localUserSettingsPanel, &T::otherUsersSettingsPanel, &T::playerNameLabel, &T::playerBalanceLabel, &T::playerLevelLabel,
           &T::playerLevelLabelTop, &T::playerImage, &T::playerImageBg, &T::xpProgFill, &T::frame, &T::portrait, &T::speakerButton,
           &T::statistics, &T::friendship, &T::sayHi, &T::reboost, &T::_profileVIPBadges>();
  d.Methods<&T::OnFullProfileClick, &T::OnQuickProfileClick, &T::OnSettingsClick, &T::OnVideoSettingsClick, &T::OnGetChipsClick,
            &T::OnSendGiftClick, &T::OnGameActionsClick, &T::OnSpeakerToggle, &T::OnReportClick, &T::OnInviteFriendsClick>();
}

void ProfileDialog::OnStart() {
  GetService<IVSLEventsService>()->AddEventListener<VSLOnCurrencyChangeEvent>(this, &ProfileDialog::ShowOwnChips);
}

void ProfileDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  reboost->Used.AddOnce(this, &ProfileDialog::OnCloseClick);
  localUserSettingsPanel->GetNode().SetActive(false);
  otherUsersSettingsPanel->GetNode().SetActive(false);
  // Emptied here because ShowProfile fills it only for other players, and may do so much later or
  // not at all.
  friendship->Clear();
  reboost->Hide();
  if (const auto* seat = data.As<Seat>()) ShowSeat(*seat);
  else ShowOwnCard();
  // Comes after the card is filled, since it reads isSelfPlayer and whether the level ring is
  // shown.
  ShowVIP();

  bgCanvasGroup->alpha = 0;
  _slide.Kill();
  // Starts from the closed position, so that SetLayout has a way to slide. At a table the card
  // opens compact to leave the game in view, elsewhere in full.
  dialogContent->SetAnchoredPosition({0, HeightOf(Layout::Closed)});
  const bool isAtTable = Models().isInsideGame;
  SetLayout(isAtTable ? Layout::Compact : Layout::Full, isAtTable ? showHideAnimationDuration : maxMinAnimationDuration, Ease::OutCubic);
}

// ---- Whose it is

VSLProfileData ProfileDialog::OwnProfile() {
  const auto player = Models().playerModel;
  // Before the player is known this gives an empty profile, which the statistics can still show.
  if (!player) return {};
  return {.player_id = player->playerId,
          .full_name = player->playerDisplay,
          .hands_pct = player->handsperc,
          .hands_played = player->handsplayed,
          .balance_rec = player->biggestWinpot,
          .pot_rec = player->biggestPot,
          .best_cards = player->bestHandCards,
          .fold_pf = player->fold_pf,
          .fold_f = player->fold_f,
          .fold_t = player->fold_t,
          .fold_r = player->fold_r};
}

void ProfileDialog::ShowPerson(const std::string& name, const std::string& avatarId, bool hasPicture) {
  playerNameLabel->text = TextHelper::FirstName(name);
  _picture.Show(*this, playerImageBg, playerImage, avatarId, hasPicture);
  // "player_7" is person 7, who lives in the room behind.
  const auto still = playerImage->sprite;
  // A name without an underscore is taken whole: rfind gives npos, and adding 1 wraps it to 0.
  const auto person = still ? still->name.substr(still->name.rfind('_') + 1) : "";
  portrait->Show(person);
  // If there is no room of that name, the picture already behind the card stays.
  if (auto* picture = Assets::Load<Sprite>("rooms/" + person)) room->Get<Image>()->sprite = picture;
}

void ProfileDialog::ShowChips(std::int64_t amount) {
  playerBalanceLabel->text = amount < 1 ? "" : TextHelper::CurrencyString(amount, false);
  // Hides the label's parent as well, so that an amount below 1 leaves no empty box.
  playerBalanceLabel->GetNode().Parent()->SetActive(amount >= 1);
}

void ProfileDialog::ShowOwnChips() {
  const auto player = Models().playerModel;
  // Currency changes arrive here whoever is shown, and must not write one's own chips on another
  // player's card.
  if (!isSelfPlayer || !player) return;
  // Inside a game the chips on the table count too: a balance of 5,000 with 1,200 on the table
  // shows 6,200.
  ShowChips(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips) + (Models().isInsideGame ? player->potOnTable : 0));
}

void ProfileDialog::ShowLevel(const std::string& text) {
  playerLevelLabelTop->text = text;
  // The text may be empty, as a seat's level can be, and then the star goes with it.
  star->SetActive(!text.empty());
}

void ProfileDialog::ShowVIP() {
  // Remembered on the first call, before a VIP frame can take its place. Read any later, it might
  // be that VIP frame, which would then stay on other players' cards.
  if (!_usualFrame) _usualFrame = frame->sprite;
  const auto vip = isSelfPlayer ? FindService<IVSLVIPService>() : nullptr;
  const auto own = vip && vip->IsVIP() ? vip->GetProfileFrame(vip->GetVIPTier(), true) : nullptr;
  frame->sprite = own ? own : _usualFrame;
  // Shrinks the frame only when there is a VIP frame and the level ring is around it. A seat's
  // card hides the ring and keeps the full size.
  const float scale = own && level->IsActive() ? kInsideLevel : 1;
  frame->GetNode().SetScale({scale, scale, 1});
  _profileVIPBadges->SetVIPBadgesActive(isSelfPlayer);
}

void ProfileDialog::ShowOwnCard() {
  const auto player = Models().playerModel;
  isSelfPlayer = true;
  _playerId = Models().PlayerId();
  for (const auto& node : {ownSeat, otherSeat, reportButton}) node->SetActive(false);
  for (const auto& node : {settingsButton, level}) node->SetActive(true);
  statistics->SetLoading(false);
  // Without a player model only the buttons are set, and the labels keep what they had.
  if (!player) return;

  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  ShowOwnChips();
  const auto pictures = IVSLPlayerPictures::Current;
  ShowPerson(player->playerDisplay, player->playerAvatar, pictures && pictures->HasSocialPicture());
  ShowLevel(std::to_string(player->playerLevel));
  playerLevelLabel->text = "Level " + playerLevelLabelTop->text;
  xpProgFill->fillAmount = player->playerLevelPrg;
  auto profile = OwnProfile();
  // A stored record of 10,000 with 12,500 chips in hand is shown as 12,500.
  profile.balance_rec = std::max(profile.balance_rec, chips);  // the server's record is as old as the sign-in
  statistics->Show(profile);
}

void ProfileDialog::ShowSeat(const Seat& seat) {
  _playerId = seat.id;
  _playerIndex = seat.index;
  isSelfPlayer = seat.id == Models().PlayerId();
  // The seat may have emptied or changed hands since its data was taken, so the id of whoever sits
  // there now is compared as well.
  const auto* there = Models().isInsideGame && Table().gameData ? Table().gameData->GetPlayerOnTable(seat.index) : nullptr;
  _isAtTable = there && there->id == seat.id;
  ownSeat->SetActive(isSelfPlayer);
  otherSeat->SetActive(!isSelfPlayer);
  // Reporting, gifts and voices need another player who is still in that seat.
  for (const auto& node : {reportButton, giveGift, voices}) node->SetActive(!isSelfPlayer && _isAtTable);
  settingsButton->SetActive(false);
  level->SetActive(false);
  playerLevelLabel->text = "";
  ShowLevel(seat.level);
  ShowChips(seat.pot + seat.bank);
  ShowPerson(seat.display, seat.avatarId, VSLGeneralUtils::IsValidFacebookID(seat.avatarId));

  if (isSelfPlayer) {
    reboost->Show();
    const auto* log = World::Find<GameActionsDisplay>();
    newGameActionMessageIndication->SetActive(log && log->HasNews());
  } else {
    sayHi->Show(seat.id);
    speakerButton->interactable = !BlockedPlayersManager::IsBlocked(seat.id);
    // On means heard, hence the negation. Set without notice, or OnSpeakerToggle would run as if
    // the player had tapped.
    speakerButton->SetOnWithoutNotify(!VideoCallManager::Instance()->IsPlayerMuteLocally(seat.id));
  }

  // A known profile is shown at once. Otherwise the statistics are blanked, so that those of the
  // last player don't linger while the server is asked.
  if (const auto known = ProfileDataCacheService::Instance()->TryGetProfileData(seat.id, true)) return ShowProfile(*known);
  statistics->Show({});
  statistics->SetLoading(true);
  if (!seat.id.empty()) AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(seat.id));
}

void ProfileDialog::ShowProfile(const VSLProfileData& profile) {
  statistics->SetLoading(false);
  statistics->Show(profile);
  // One's own card needs no friendship buttons, and its level and chips have been set already.
  if (isSelfPlayer) return;
  friendship->Show(profile);
  // For a player in the seat, the level and chips from the seat stand. The profile's own are used
  // for someone who is not there.
  if (_isAtTable) return;
  ShowLevel(std::to_string(static_cast<int>(SaneLevel(profile.level))));
  ShowChips(profile.balance_chip);
}

void ProfileDialog::UpdateData(const Boxed& data) {
  VSLBaseDialog::UpdateData(data);
  if (data.IsNone()) {
    if (isSelfPlayer) ShowProfile(OwnProfile());
  } else if (const auto* profile = data.As<VSLProfileData>()) {
    // An answer may arrive after the card has moved on to another player, so one with a different
    // id is ignored.
    if (profile->player_id == _playerId) ShowProfile(*profile);
  } else if (const auto* answer = data.As<ReboostResponse>()) {
    reboost->OnReboost(*answer);
  } else if (data.As<ReboostNoticeResponse>()) {
    reboost->Refresh();
  } else if (data.ToString() == "show_reboost_ftue" && ownSeat->IsActive()) {
    reboost->Show();
  }
}

// ---- How much of it is seen

float ProfileDialog::HeightOf(Layout layout) {
  if (layout == Layout::Closed) return -60;  // far enough to hide the picture that stands out above the card
  // The size is read right after content may have been switched on or off, so the layout has to be
  // brought up to date first.
  Layouts::RebuildNow(*dialogContent);
  const float all = dialogContent->Size().y;
  // Compact hides just the statistics: a card 900 high with statistics of 400 rises to 500.
  return layout == Layout::Full ? all : all - statistics->GetNode().Size().y;
}

void ProfileDialog::SetLayout(Layout layout, float seconds, Ease ease, Callback<> done) {
  _isQuick = layout == Layout::Compact;
  fullProfileButton->SetActive(_isQuick);
  quickProfileButton->SetActive(!_isQuick);
  // The running slide is stopped first, or two would pull the card to different heights.
  _slide.Kill();
  _slide = Tween::Move(*dialogContent, {0, HeightOf(layout)}, seconds).Ease(ease).OnComplete(std::move(done));
  Tween::KillAll(*bgCanvasGroup);
  // The background is fully shaded behind a full card, 0.4 behind a compact one, and clear once
  // closed.
  const float shade = layout == Layout::Closed ? 0 : _isQuick ? kShade : 1;
  Tween::Fade(*bgCanvasGroup, shade, maxMinAnimationDuration).Ease(Ease::OutSine);
}

void ProfileDialog::OnFullProfileClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  SetLayout(Layout::Full, maxMinAnimationDuration, Ease::OutCubic);
}

void ProfileDialog::OnQuickProfileClick() {
  // Away from a table there is no compact card, so the same button closes it.
  if (!Models().isInsideGame) return OnCloseClick();
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  SetLayout(Layout::Compact, maxMinAnimationDuration, Ease::OutCubic);
}

void ProfileDialog::OnCloseClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  Callback<> done;
  // The dialog is finished only when the slide has ended, otherwise the card would vanish before
  // moving.
  done.Add(this, [this] { FadeOutComplete(); });
  SetLayout(Layout::Closed, showHideAnimationDuration, Ease::InSine, done);
}

void ProfileDialog::OnDisabled() {
  // Stops the slide along with the card, so it doesn't go on moving content that is no longer
  // shown.
  _slide.Kill();
  VSLBaseDialog::OnDisabled();
}

// ---- Buttons

void ProfileDialog::OnSettingsClick() {
  CloseNow();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::settings);
}

void ProfileDialog::OnVideoSettingsClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  const auto panel = isSelfPlayer ? localUserSettingsPanel : otherUsersSettingsPanel;
  Node& node = panel->GetNode();
  Tween::KillAll(*panel);
  if (!node.IsActive()) {
    node.SetActive(true);
    panel->alpha = 0;
    Tween::Fade(*panel, 1, showHideAnimationDuration);
  } else {
    // The panel is switched off at the end of the fade, since doing it at once would cut the fade
    // short.
    Tween::Fade(*panel, 0, showHideAnimationDuration).OnComplete(this, [panel] { panel->GetNode().SetActive(false); });
  }
}

void ProfileDialog::OnGetChipsClick() {
  CloseNow();
  const auto dialogs = DialogsManager::Instance();
  const VSLAfterPurchaseData purchase{VSLPurchaseSource::store, VSLPurchaseTrigger::poker_table};
  // Both values are captured by copy, because the store may be opened after this method has
  // returned.
  dialogs->ShowDialogAfterPurchaseManagerInitialized(*dialogs,
                                                     [dialogs, purchase] { dialogs->ShowDialog(VSLDialogsEnum::store, purchase); });
}

void ProfileDialog::OnSendGiftClick() {
  CloseNow();
  // The gift shop is looked up in the world and may not be there, in which case the card just
  // closes.
  if (auto* shop = World::Find<GiftsPanelController>()) shop->SetData(_playerId, _playerIndex);
}

void ProfileDialog::OnGameActionsClick() {
  CloseNow();
  if (auto* log = World::Find<GameActionsDisplay>()) log->Open();
}

void ProfileDialog::OnSpeakerToggle() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // The toggle tells whether the player is heard and the call wants to know whether he is muted,
  // so the value is turned round.
  VideoCallManager::Instance()->SetPlayerRemoteAudioMuteState(_playerId, !speakerButton->IsOn());
}

// The card goes first: the report's picture shows the table.
void ProfileDialog::OnReportClick() {
  CloseNow();
  ReportManager::Instance()->OnReportButtonClick(_playerId, _playerIndex);
}

void ProfileDialog::OnInviteFriendsClick() {
  // A table id of 1 or more marks the invitation as coming from a table, and 0 as coming from the
  // friend list.
  const auto source = Models().curTableId >= 1 ? InviteNewPlayerSource::table : InviteNewPlayerSource::friend_list;
  InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage, source);
}

}  // namespace Vostrel
