// The dialogs that open by themselves when the player enters the lobby, before the popups.

#include "App/Dialogs/DialogsManager.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Session/ModelsManager.h"
#include "Engine/Data/Preferences.h"
#include "Features/Friends/InviteDialogs.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"

namespace Vostrel {
namespace {

constexpr const char* kFacebookOfferDay = "FACEBOOK_OFFER_DAY";

Routine UntilClosed(VSLDialogsEnum type) {
  co_await Until([type] { return !DialogsManager::Instance()->IsShowing(type); });
}

// The rewards for friends whom the player invited. The lobby doesn't wait for the server to pay them.
Routine CollectFriendsRewards() {
  const auto pending = InboxManager::Instance()->GetPendingContactReward();
  if (pending.empty() || Models().isFirstLaunch) co_return;
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::invite_reward_collect, pending)) co_return;
  co_await UntilClosed(VSLDialogsEnum::invite_reward_collect);
}

// Facebook is offered once a day, and never to a new player.
bool IsFacebookOfferDue() {
  if (Models().isFirstLaunch || Models().isRegisteredWithFacebook()) return false;
  if (Models().configData.signup_type != SignupType::Current) return false;
  const auto today = static_cast<std::int32_t>(Clock::UtcMs() / 86'400'000);
  if (Preferences::GetInt(kFacebookOfferDay, -1) == today) return false;
  Preferences::SetInt(kFacebookOfferDay, today);
  return true;
}

Routine OfferFacebook() {
  if (!IsFacebookOfferDue()) co_return;
  auto* dialog = DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::connect_facebook);
  if (!dialog) co_return;
  dynamic_cast<ConnectFecebookDialog&>(*dialog).OnDone = [] {
    using enum VSLAuthenticaionType;
    AuthenticationService::TryLink(Facebook, LinkCallbackHandler::ForFacebookBonus());
  };
  co_await UntilClosed(VSLDialogsEnum::connect_facebook);
}

const LobbyStep friendsRewards{LobbyStart::FriendsRewards, &CollectFriendsRewards},
    facebookOffer{LobbyStart::FriendsRewards, &OfferFacebook};

}  // namespace
}  // namespace Vostrel
