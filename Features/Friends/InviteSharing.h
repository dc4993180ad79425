#pragma once

#include <deque>

#include "App/Screens/Loading.h"
#include "Core/Base/VSLSingleton.h"
#include "Engine/Data/DateTime.h"
#include "Features/Friends/FriendResponses.h"

namespace Vostrel {

// Where the player shares his invite link.
ENUMERATION(InviteNewPlayerSource, lobby, table, friend_list, store, settings, invite_popup, friend_list_push_off, none)

// Links by which the player brings friends to the game, and greetings for those who are there.
class InviteSharing : public VSLSingleton<InviteSharing> {
 public:
  static void Describe(Description<InviteSharing>& d);

  // Gets the link, and a text to send with it.
  using ShareLink = std::function<void(const std::string& link, const std::string& message)>;
  // Opens the phone's sheet for sharing, unless the caller shares the link himself. Without a link the server is asked for one,
  // which is then shared.
  void GenerateShareDeeplink(const std::string& link, const std::string& message, InviteNewPlayerSource source,
                             const ShareLink& onShareDeepLinkGenerated = {});
  // Calls back when the link has been offered.
  void InviteLinkFromBanner(Callback<> shared);
  // Logs an invitation once the player has been busy with it for some seconds.
  void SendInvitationAnalytics(InviteNewPlayerSource source);
  void OnInvite(const InviteLinkResponse& response);

  // Each friend can be greeted every few minutes. False: nothing was sent.
  static float SecondsToNextHello(const std::string& playerId);
  static bool CanSendHello(const std::string& playerId) { return SecondsToNextHello(playerId) <= 0; }
  bool SendHelloNotification(const std::string& playerId);

  void Init() override;
  void OnApplicationPause(bool isPaused) override;

 private:
  // A request for a link. The server's answers don't name their requests, but come in the same order.
  struct Asker {
    InviteNewPlayerSource source = InviteNewPlayerSource::none;
    ShareLink onShareDeepLinkGenerated;
    Callback<> shared;
    double until = 0;  // real time; the request is dropped then
  };
  void AskForLink(Asker asker);
  Asker TakeAsker();
  void ForgetAskers() { _askers.clear(); }  // the answers to them are lost
  void Answer(const Asker& asker, const std::string& link, const std::string& message);
  Routine ConfirmInvitation(InviteNewPlayerSource source);

  std::deque<Asker> _askers;
  std::optional<Loading> _loading;
  RoutineHandle _confirmation;
  DateTime _sharedAt;
};

}  // namespace Vostrel
