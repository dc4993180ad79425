/*
 * Turns a player's profile into friendship labels and at most one button to go with them, and runs
 * a greeting button that has a waiting time. Show keeps a copy of the profile, and the click
 * handlers work on that copy: they ask FriendsService to send something, and when that succeeds
 * SetStatus shows the same profile again with the new status. SayHiButton shares no state with
 * this. It asks InviteSharing how long the wait still is and uses a tween to look again when it
 * ends.
 */
#include "Features/Profile/ProfileFriendship.h"

#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Sound/Sound.h"
#include "Features/Friends/FriendsService.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/Names.h"

namespace Vostrel {
namespace {

const Registered<ProfileFriendship, SayHiButton> registered;

using enum LocalizationEnum;

// Both the shake and the wait before Refresh last this long, so the label changes just as the
// shake ends.
constexpr float kHelloDuration = 0.75f;

// A text about the player, by his first name.
std::string About(LocalizationEnum term, const VSLProfileData& player) {
  return LanguagesManager::GetText(term, {{"PLAYER_NAME", NameInText(TextHelper::FirstName(player.full_name))}});
}

}  // namespace

// ---- Friendship

void ProfileFriendship::Describe(Description<ProfileFriendship>& d) {
  using T = ProfileFriendship;
  d.Base<Component>()
      .Fields<&T::addFriendButton, &T::acceptFriendRequestButton, &T::pendingButton, &T::friendshipButton, &T::mutualFriendLabel,
              &T::relationLabel>();
  d.Methods<&T::OnAddFriendClick, &T::OnAcceptClick, &T::OnPendingClick>();
}

// Show also begins with this and then switches on one button at most, so nothing of the player
// shown before stays behind.
void ProfileFriendship::Clear() {
  for (const auto& button : {addFriendButton, acceptFriendRequestButton, pendingButton}) button->GetNode().SetActive(false);
  friendshipButton->SetActive(false);
  mutualFriendLabel->text = relationLabel->text = "";
}

void ProfileFriendship::Show(const VSLProfileData& profile) {
  _profileData = profile;
  Clear();
  const int mutual = profile.mutual_friends;
  if (mutual > 0) mutualFriendLabel->text = Format(LanguagesManager::GetText(DIALOG_PROFILE_LABEL_FRIEND_MUTUAL), mutual);
  const auto status = static_cast<FriendStatus>(profile.status);
  // Friendship goes before mutual friends: a friend with 3 mutual friends is called a friend,
  // somebody else with 3 a friend of a friend, and somebody else with 0 gets no relation text.
  if (status == FriendStatus::Friend) {
    relationLabel->text = LanguagesManager::GetText(DIALOG_PROFILE_LABEL_FRIEND);
  } else if (mutual > 0) {
    relationLabel->text = LanguagesManager::GetText(DIALOG_PROFILE_LABEL_FRIEND_OF_FRIEND);
  }
  // Without the feature no button appears, and the notice replaces the mutual count that may have
  // been written above. The relation text stays.
  if (!profile.friends_feature) {
    mutualFriendLabel->text = About(DIALOG_PROFILE_NOT_IN_LATEST_VERSION, profile);
    return;
  }
  switch (status) {
    case FriendStatus::Friend: return friendshipButton->SetActive(true);
    case FriendStatus::PendingRequest: return pendingButton->GetNode().SetActive(true);
    case FriendStatus::PendingResponse: return acceptFriendRequestButton->GetNode().SetActive(true);
    case FriendStatus::NotFriend: break;
  }
  // Reached for NotFriend and also for a number outside the enum, since the cast doesn't check it.
  // The button is visible even when a request isn't available, but can't be pressed then.
  addFriendButton->GetNode().SetActive(true);
  addFriendButton->interactable = FriendsService::Instance()->FriendshipRequestIsAvailable(profile.player_id);
}

void ProfileFriendship::SetStatus(FriendStatus status) {
  // Going through Show with a changed copy redraws labels and buttons together, so they can't
  // contradict each other.
  auto profile = _profileData;
  profile.status = static_cast<std::int32_t>(status);
  Show(profile);
}

void ProfileFriendship::OnAddFriendClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  if (FriendsService::Instance()->TrySendAddFriendRequest(_profileData.player_id)) SetStatus(FriendStatus::PendingRequest);
}

void ProfileFriendship::OnAcceptClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  // If nothing could be sent, the accept button and the toaster stay as they are.
  if (!FriendsService::Instance()->SendAcceptFriendship(_profileData.player_id, FriendSource::table)) return;
  SetStatus(FriendStatus::Friend);
  DialogsManager::Instance()->CloseCurrentToasterByPlayerId(_profileData.player_id);
}

void ProfileFriendship::OnPendingClick() {
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  const auto close = [] { DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::confirm); };
  ConfirmDialogInfo question{.BackAction = close,
                             .TitleMessage = LanguagesManager::GetText(DIALOG_CONFIRM_CANCEL_REQUEST_CAPTION),
                             .Message = About(DIALOG_CONFIRM_CANCEL_REQUEST_MESSAGE, _profileData),
                             .ConfirmButtonText = LanguagesManager::GetText(DIALOG_CONFIRM_CANCEL_ACTION_BUTTON),
                             .IsDanger = true};
  // The id is captured by value because the card may show another player by the time the question
  // is answered. The request is cancelled for the player who was asked about, and the status
  // changes only if the card still shows him. The question closes whether or not the sending
  // worked.
  question.ConfirmAction.Add(this, [this, id = _profileData.player_id, close] {
    const bool isSent = FriendsService::Instance()->SendCancelFriendship(id, FriendSource::table);
    if (isSent && _profileData.player_id == id) SetStatus(FriendStatus::NotFriend);
    close();
  });
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::confirm, question);
}

// ---- Greeting

void SayHiButton::Describe(Description<SayHiButton>& d) {
  using T = SayHiButton;
  d.Base<Component>().Fields<&T::sendHiButton, &T::sendHiButtonText, &T::helloIcon>().Methods<&T::OnSendHiClick>();
}

void SayHiButton::Show(const std::string& playerId) {
  _playerId = playerId;
  Refresh();
}

// With 30 seconds left the button is disabled, reads HI SENT and this runs again after 30 seconds.
// With 0 or less it can be pressed and nothing is planned. The earlier call is dropped first, so
// two never wait at once.
void SayHiButton::Refresh() {
  _waiting.Kill();
  const auto left = InviteSharing::SecondsToNextHello(_playerId);
  sendHiButton->interactable = left <= 0;
  sendHiButtonText->text = left > 0 ? "HI SENT" : "SAY HI";
  if (left > 0) _waiting = Tween::Call(left, [this] { Refresh(); }).Target(*this);
}

void SayHiButton::OnSendHiClick() {
  // When no greeting went out, Refresh brings the button back in line with the time that is left.
  if (!InviteSharing::Instance()->SendHelloNotification(_playerId)) return Refresh();
  Sound::Play(VSLSoundsEnum::FRIEND_SAY_HI);
  sendHiButton->interactable = false;
  Tween::KillAll(*helloIcon);
  // A shake cut off halfway leaves the icon tilted, so the new one has to start from no rotation.
  helloIcon->SetRotation({});
  Tween::ShakeRotation(*helloIcon, kHelloDuration, {.strength = {0, 0, 40}, .vibrato = 8, .randomness = 0});
  _waiting.Kill();
  _waiting = Tween::Call(kHelloDuration, [this] { Refresh(); }).Target(*this);
}

}  // namespace Vostrel
