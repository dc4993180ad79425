/*
 * Gets invite links, hands them over for sharing, and sends greetings at limited intervals. A
 * share without a link queues an asker and asks the server; OnInvite takes the oldest asker, and
 * Answer leads back to GenerateShareDeeplink with the link. Each share then starts a routine that
 * logs the invitation unless the player is back too soon. The askers must be taken in the order of
 * the requests, since the answers carry nothing else to match them by.
 */
#include "Features/Friends/InviteSharing.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Analytics/AppsFlyerManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Masked.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {

void InviteSharing::Describe(Description<InviteSharing>& d) { d.Base<VSLSingleton<InviteSharing>>(); }

namespace {

constexpr double SecondsForLink = 30;
constexpr double SecondsToShare = 5;  // a player who is back earlier hasn't shared anything
constexpr float SecondsBetweenHellos = 5 * 60;

std::int64_t InviteBonus() {
  const auto& lobby = Models().lobbyData;
  return lobby ? lobby->inviteBonus : 0;
}

std::string HelloKey(const std::string& playerId) { return "SendHello_" + playerId; }
std::int32_t UtcSeconds() { return static_cast<std::int32_t>(Clock::UtcMs() / 1000); }

}  // namespace

void InviteSharing::Init() {
  World::SurviveScenes(GetNode());
  EventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &InviteSharing::ForgetAskers);
  // The routine reads the player's login type and bonus only when it logs, so one left running
  // would report the next player's.
  Models().LoggedOut.Add(this, [this] {
    ForgetAskers();
    _confirmation.Stop();
  });
}

// ---- Links

void InviteSharing::OnInvite(const InviteLinkResponse& response) {
  if (!response.message.empty()) Models().shareMessage = response.message;
  // Taken before the answer is looked at, so that an answer without a code or link uses up its
  // asker too and the next answer meets the right one.
  const auto asker = TakeAsker();
  if (!response.code.empty()) {
    Callback<const std::string&> generated;
    // The link comes by callback, so the asker is captured by value, and the message is the one
    // stored at that moment.
    generated.Add(this, [this, asker](const std::string& link) { Answer(asker, link, Models().shareMessage); });
    AppsFlyerManager::Instance()->GenerateInviteLink(response.code, Models().PlayerId(), generated);
  } else if (!response.link.empty()) {
    Models().mostRecentInviteLink = response.link;
    Answer(asker, response.link, response.message);
  } else {
    VSLLogger::LogException("OnInvite => error parsing invite link generation resposne");
  }
}

void InviteSharing::AskForLink(Asker asker) {
  // Without a connection the request is dropped: no asker is queued and no callback will come.
  if (!VSLSocketIOHandler::IsSocketConnected) return;
  _loading.emplace();
  Callback<> giveUp;
  giveUp.Add(this, [this] { _loading.reset(); });
  // The loading sign goes when this timer ends, even without an answer, while the asker goes on
  // waiting for SecondsForLink.
  VSLCoroutineRunner::RunTimerThenMethod(3, giveUp);
  asker.until = Clock::RealTime() + SecondsForLink;
  _askers.push_back(std::move(asker));
  AppManager::Instance()->Send(VSLNetworkEnum::INVITE);
}

InviteSharing::Asker InviteSharing::TakeAsker() {
  std::erase_if(_askers, [](const Asker& asker) { return asker.until < Clock::RealTime(); });
  // An answer that nobody waits for gets an empty asker. Its source is none and it has no
  // callbacks, so the link goes to the phone's sheet and no click is logged.
  if (_askers.empty()) return {};
  const auto first = _askers.front();
  _askers.pop_front();
  return first;
}

void InviteSharing::Answer(const Asker& asker, const std::string& link, const std::string& message) {
  // Without a link the server would be asked again, for ever.
  if (Trimmed(link).empty()) return _loading.reset();
  GenerateShareDeeplink(link, message, asker.source, asker.onShareDeepLinkGenerated);
  asker.shared.SafeInvoke();
}

void InviteSharing::GenerateShareDeeplink(const std::string& link, const std::string& message, InviteNewPlayerSource source,
                                          const ShareLink& onShareDeepLinkGenerated) {
  if (Trimmed(link).empty()) return AskForLink({source, onShareDeepLinkGenerated});
  // From here on there is a link, so the wait is over, whether it came from the caller or from the
  // server.
  _loading.reset();
  const auto tableId = Models().curTableId;
  if (source != InviteNewPlayerSource::none) {
    AnalyticsManager::Parameters parameters{
        {VSLDataKey::source, Boxed(EnumName(source))}, {VSLDataKey::type, "chips"}, {VSLDataKey::reward, InviteBonus()}};
    if (tableId > 0) parameters[VSLDataKey::info] = tableId;
    AnalyticsManager::LogEvent(VSLEventNames::invite_icon_clicked, parameters);
  }
  VSLLogger::Log("AppManager Invite DeepLink: " + Masked(link));
  if (onShareDeepLinkGenerated) {
    onShareDeepLinkGenerated(link, message);
  } else {
    // The link follows the message after a space, or stands alone when there is no message.
    Kits::Phone().Share("", message.empty() ? link : message + " " + link, [](bool isCopied) {
      if (isCopied) ShowInfo("Link copied. Send it to a friend!");
    });
    if (source != InviteNewPlayerSource::lobby) Sound::Play(VSLSoundsEnum::CLICK_BUTTON);  // the lobby's bar has clicked
  }
  SendInvitationAnalytics(source);
}

void InviteSharing::SendInvitationAnalytics(InviteNewPlayerSource source) {
  // Only the latest share is watched: two within five seconds log one invitation at most.
  _confirmation.Stop();
  _confirmation = StartRoutine(ConfirmInvitation(source));
}

// Asks for a new link each time, even if one is known. The source stays none, so no click is
// logged, but the invitation still can be.
void InviteSharing::InviteLinkFromBanner(Callback<> shared) { AskForLink({.shared = std::move(shared)}); }

// Nobody tells whether the player shared the link. Touching the game or coming back soon means that he
// didn't.
Routine InviteSharing::ConfirmInvitation(InviteNewPlayerSource source) {
  _sharedAt = DateTime::UtcNow();
  // Measured by the clock rather than by frames, so time spent in another app counts: a player who
  // leaves after 1 second and returns after 9 has shared, one who returns after 3 has not.
  while ((DateTime::UtcNow() - _sharedAt).TotalSeconds() < SecondsToShare) {
    co_await NextFrame();
    for (const auto& touch : Input::Touches()) {
      if (touch.phase == TouchPhase::Began) co_return;
    }
  }
  AnalyticsManager::LogEvent(VSLEventNames::invite_new_friends,
                             {{VSLDataKey::reward, Boxed(TextHelper::CurrencyString(InviteBonus()))},
                              {VSLDataKey::login_type, Boxed(Models().playerModel ? Models().playerModel->LoginTypes() : "")},
                              {VSLDataKey::source, Boxed(EnumName(source))},
                              {VSLDataKey::table_id, Models().isInsideGame ? Models().curTableId : -1}});
}

void InviteSharing::OnApplicationPause(bool isPaused) {
  // Leaving the game changes nothing; only an early return stops the routine.
  if (!isPaused && (DateTime::UtcNow() - _sharedAt).TotalSeconds() < SecondsToShare) _confirmation.Stop();
}

// ---- Greetings

float InviteSharing::SecondsToNextHello(const std::string& playerId) {
  const auto key = HelloKey(playerId);
  const auto sinceLast = static_cast<float>(UtcSeconds() - Preferences::GetInt(key));
  // No wait for a friend who was never greeted, nor when the phone's clock was set back and the
  // last greeting lies in the future.
  if (!Preferences::HasKey(key) || sinceLast < 0) return 0;
  // The server can lengthen the wait but not shorten it below five minutes. 120 seconds after a
  // greeting, 180 are left; with 600 configured, 480.
  return std::max(0.f, std::max(SecondsBetweenHellos, Models().configData.timeBetweenSendHiSeconds) - sinceLast);
}

bool InviteSharing::SendHelloNotification(const std::string& playerId) {
  const auto& player = Models().playerModel;
  if (!player || !CanSendHello(playerId)) return false;
  VSLLogger::Log("SEND HELLO - playerId = " + Masked(playerId));
  const SendHelloRequest hello{playerId, TextHelper::FirstName(player->playerDisplay), player->playerAvatar};
  if (!AppManager::Instance()->Send(VSLNetworkEnum::SEND_HELLO, hello)) return false;
  // Stored only after the greeting was sent, so a failed one can be tried again at once.
  Preferences::SetInt(HelloKey(playerId), UtcSeconds());
  return true;
}

namespace {

void OnInvitePush(const InviteLinkResponse& response) { InviteSharing::Instance()->OnInvite(response); }

const AtStart sharingStart{[] { InviteSharing::Instance(); }};
const ServerPushes sharingPushes{{"invite", Push<OnInvitePush>}};

}  // namespace
}  // namespace Vostrel
