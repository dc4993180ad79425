/*
 * Shows the invited friends as a row of cells, and runs a bubble that suggests inviting someone
 * when the table has few players. The cells follow the table's invitation data both on its Changed
 * event and once a second, since a friend's period depends on the clock too. UpdateData first
 * removes the invitations whose time is over and then matches cells to friends by user name.
 * InvitePrompt hears the same event and the table's states, and remembers when its bubble was last
 * hidden.
 */
#include "Features/Table/Panels/InvitationsPanelController.h"

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Strings.h"
#include "Engine/Animation/Tween.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/JoinFriend.h"

namespace Vostrel {
namespace {

const Registered<InvitedFriendItem, InvitationsPanelController, InviteFriendButton, InvitePrompt> registered;

constexpr float kGreeting = 0.35f, kBounce = 10;

// The reference leads into the table's model or to a static empty list, so it must not be kept
// across a change to the invitations.
const std::vector<GameInvitesStatusModel::PlayerData>& InvitedFriends() {
  static const std::vector<GameInvitesStatusModel::PlayerData> none;
  const auto& invites = Table().gameInvitesStatusData;
  return invites ? invites->players : none;
}

}  // namespace

// ---- A friend

void InvitedFriendItem::Describe(Description<InvitedFriendItem>& d) {
  using T = InvitedFriendItem;
  d.Base<Component>().Fields<&T::playerImage, &T::playerImageBg, &T::onlineImage, &T::sentImage, &T::helloImage, &T::actionButton>();
  d.Methods<&T::OnItemButtonClick>();
}

// The second timer counts from the end of the first. With 30 and 60 seconds, a friend is Waiting
// before 30, Hello from 30 and Over from 90.
InvitedFriendItem::Period InvitedFriendItem::PeriodOf(const GameInvitesStatusModel::PlayerData& player, double now) {
  const double waited = now - player.invitedAt, waitTime = Table().gameInvitesWaitTimer;
  if (waited < waitTime) return Period::Waiting;
  return waited < waitTime + Table().gameInvitesRmoveTimer ? Period::Hello : Period::Over;
}

void InvitedFriendItem::Initialize(const GameInvitesStatusModel::PlayerData& player) {
  // The picture is set once per cell; UpdateData runs every second and leaves it alone.
  _picture.Show(*this, playerImageBg, playerImage, player.avatar, VSLGeneralUtils::IsValidFacebookID(player.avatar));
  UpdateData(player);
}

void InvitedFriendItem::UpdateData(const GameInvitesStatusModel::PlayerData& player) {
  playerData = player;
  const bool isWaiting = PeriodOf(player, Clock::Time()) == Period::Waiting;
  const bool canGreet = !isWaiting && !player.isOnline;
  // Exactly one of the three images shows: online for a friend who is online, whatever his period,
  // else sent while waiting and hello afterwards.
  onlineImage->SetActive(player.isOnline);
  sentImage->SetActive(isWaiting && !player.isOnline);
  helloImage->SetActive(canGreet);
  actionButton->interactable = canGreet && InviteSharing::CanSendHello(player.username);
}

void InvitedFriendItem::OnItemButtonClick() {
  if (InviteSharing::Instance()->SendHelloNotification(playerData.username)) {
    SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::FRIEND_SAY_HI);
    Tween::Scale(*helloImage, 1.5f, kGreeting).Loops(2, Loop::YoYo);
  }
  // Refreshed whether or not the greeting went out, so that the button follows what CanSendHello
  // says now.
  UpdateData(playerData);
}

// ---- All of them

void InvitationsPanelController::Describe(Description<InvitationsPanelController>& d) {
  d.Base<Component>().Fields<&InvitationsPanelController::listObj, &InvitationsPanelController::friendPrefab>();
}

void InvitationsPanelController::OnCreated() { Table().Changed.Add(this, &InvitationsPanelController::UpdateData); }

Routine InvitationsPanelController::Follow() {
  for (;;) {
    // Periods end by the passing of time alone, which raises no event, hence this regular look.
    UpdateData();
    co_await Seconds(1);
  }
}

void InvitationsPanelController::UpdateData() {
  // The names are copied out first, because removing an invitation while walking the list could
  // invalidate the loop.
  std::vector<std::string> over;
  for (const auto& player : InvitedFriends()) {
    if (InvitedFriendItem::PeriodOf(player, Clock::Time()) == InvitedFriendItem::Period::Over) over.push_back(player.username);
  }
  for (const auto& username : over) Table().RemoveGameInvites(username);
  // This run ends here because the nested one updates the cells; other listeners, such as
  // InvitePrompt, learn of the removal as well.
  if (!over.empty()) return Table().Changed.SafeInvoke();  // which calls this again

  const auto& friends = InvitedFriends();
  std::erase_if(items, [&](const auto& item) {
    if (std::ranges::count(friends, item->Username(), &GameInvitesStatusModel::PlayerData::username)) return false;
    Destroy(&item->GetNode());
    return true;
  });
  for (const auto& player : friends) {
    // An existing cell is updated in place, which keeps its picture and a greeting animation that
    // may be running.
    const auto found = std::ranges::find(items, player.username, [](const auto& item) { return item->Username(); });
    if (found != items.end()) {
      (*found)->UpdateData(player);
      continue;
    }
    Node& node = friendPrefab->GetNode().Copy(listObj.Get());
    node.SetActive(true);
    items.emplace_back(node.Get<InvitedFriendItem>())->Initialize(player);
  }
}

// ---- Inviting

void InviteFriendsToTable() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  ShowFriendsList(true, "table");
}

void InviteFriendButton::Describe(Description<InviteFriendButton>& d) {
  d.Base<Component>().Methods<&InviteFriendButton::OnInviteFriendButtonClick>();
}

void InvitePrompt::Describe(Description<InvitePrompt>& d) { d.Base<InviteFriendButton>().Fields<&InvitePrompt::_invitePrompt>(); }

void InvitePrompt::OnStart() {
  Table().GotState.Add(this, &InvitePrompt::OnState);
  Table().Changed.Add(this, &InvitePrompt::OnState);
  // The events only tell of later changes, so the present state is looked at once by hand.
  OnState();
}

// With a cooldown of 60, three players and nobody invited, it agrees if the bubble was never
// hidden, refuses 40 seconds after hiding and agrees again at 61. A duration of 0 turns the bubble
// off.
bool InvitePrompt::ShouldPrompt(const Situation& now, float duration, float cooldown) {
  return duration > 0 && now.invited == 0 && now.players >= 2 && now.players <= 4 && (!now.sinceHidden || *now.sinceHidden > cooldown);
}

void InvitePrompt::OnState() {
  const auto& config = Models().configData;
  Situation now{.players = Table().gameData ? Table().gameData->players.size() : 0, .invited = InvitedFriends().size()};
  if (_invitePromptHideTime) now.sinceHidden = static_cast<float>(Clock::Time() - *_invitePromptHideTime);
  SetInvitePromptVisible(ShouldPrompt(now, config.invite_prompt_duration, config.invite_prompt_cooldown));
}

void InvitePrompt::SetInvitePromptVisible(bool isVisible) {
  // Table events repeat the same answer often; without this return each would restart the hiding
  // timer.
  if (_invitePrompt->IsActive() == isVisible) return;
  _invitePrompt->SetActive(isVisible);
  // A timer left from a bubble that was hidden early would cut the next showing short.
  _hiding.Kill();
  if (!isVisible) {
    _invitePromptHideTime = Clock::Time();
    return;
  }
  _hiding = Tween::Call(Models().configData.invite_prompt_duration, [this] { SetInvitePromptVisible(false); }).Target(*this);
  _invitePrompt->SetScale({1, 1, 1});
  if (_invitePromptMotion.IsAlive()) return;  // it goes on while the bubble is hidden
  // The place is read only when no motion is alive; read in mid-bounce, it would move the whole
  // bounce upwards.
  const auto place = _invitePrompt->AnchoredPosition();
  _invitePromptMotion = Tween::MoveY(*_invitePrompt, place.y + kBounce, 1).Ease(Ease::InOutQuad).Loops(-1, Loop::YoYo);
}

void InvitePrompt::OnInviteFriendButtonClick() {
  // Hiding a visible bubble notes the time, so taking up the suggestion starts the cooldown too.
  SetInvitePromptVisible(false);
  InviteFriendsToTable();
}

}  // namespace Vostrel
