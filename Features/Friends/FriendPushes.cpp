// Who is a friend, where friends are, and what they do.

#include "App/Analytics/AnalyticsManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Sound/Sound.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/FriendsService.h"
#include "Features/Friends/ProfileDataCacheService.h"
#include "Features/Inbox/InboxManager.h"

namespace Vostrel {
namespace {

void ShowInFriendsList() { DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA); }

// An error response still goes to CreateContactsData and the lobby is still told; the error only
// keeps the count out of analytics.
void OnGotContacts(const ContactsResponse& response) {
  ContactsManager::Instance()->CreateContactsData(response);
  InboxManager::Instance()->TellLobby();
  if (!response.IsError()) AnalyticsManager::LogEvent(VSLEventNames::got_contacts, {{VSLDataKey::count, std::ssize(response.contacts)}});
}

// Refreshes presence only, so a failed answer is dropped and the last known state stays. The list
// is told after the model has changed, as it would otherwise draw the old state.
void OnOnlineUsers(const OnlineUsersResponse& response) {
  if (response.IsError()) return;
  ContactsManager::Instance()->UpdateOnlineContacts(response);
  ShowInFriendsList();
}

void OnFriends(const FriendActionResponse& response) { FriendsService::Instance()->OnFriendActionReceived(response); }

void Show(VSLDialogsEnum toaster, const GeneralNoticeResponse& notice) {
  DialogsManager::Instance()->AddToasterToQueue(toaster, notice.notice_data.response);
  Sound::Play(VSLSoundsEnum::FRIEND_SAY_HI);
}

// A hello changes no friendship and returns with its toaster. The other known types change the
// contacts first and then fall through to the shared refresh at the end; an unknown type returns
// before it.
void OnGeneralNotice(const GeneralNoticeResponse& notice) {
  const auto& [type, player] = notice.notice_data;
  const auto contacts = ContactsManager::Instance();
  const auto service = FriendsService::Instance();
  if (type == "hello") return Show(VSLDialogsEnum::send_hello, notice);
  if (type == "remove_friend") {
    service->UpdateModel(player.from, FriendStatus::NotFriend);
  } else if (type == "accept_friend" || type == "new_friend") {
    // The contact is added before UpdateModel, whose recount then includes it. Both types make a
    // friend, but only "accept_friend" brings a toaster.
    contacts->AddFriendContactFromNotice(player);
    service->UpdateModel(player.from, FriendStatus::Friend);
    if (type == "accept_friend") Show(VSLDialogsEnum::friend_request_accepted, notice);
  } else if (type == "add_friend") {
    contacts->AddFriendRequestContactFromNotice(player);
    service->UpdateModel(player.from, FriendStatus::PendingResponse);
    Show(VSLDialogsEnum::friend_request_received, notice);
  } else if (type == "update_friend") {
    contacts->UpdateFriendContactFromNotice(player);
  } else {
    return;
  }
  // UpdateModel has already put a changed status into the cached profile, so the dialog gets the
  // new one. Without a cached profile there is nothing to send.
  if (const auto profile = ProfileDataCacheService::Instance()->TryGetProfileData(player.from, false)) {
    DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::profile, *profile);
  }
  ShowInFriendsList();
}

// A missing profile and the player's own are ignored. For anyone else the contact takes its status
// from the profile before the friends and requests are counted again.
void OnGotProfile(const VSLOnGotProfileEvent& event) {
  const auto& profile = event.ProfileData;
  if (!profile || profile->player_id == Models().PlayerId()) return;
  ProfileDataCacheService::Instance()->SaveOrUpdateProfileData(profile);
  const auto contacts = ContactsManager::Instance();
  contacts->UpdateContactStatusByProfileData(*profile);
  contacts->contactsModel.CalculateFriendsAndRequestCount();
  ShowInFriendsList();
}

// Binds each push to its handler by the server's event name, so the spelling here must match the
// server's.
const ServerPushes pushes{
    {"gotContacts", Push<OnGotContacts>},
    {"online_users", Push<OnOnlineUsers>},
    {"friends", Push<OnFriends>},
    {"generalNotice", Push<OnGeneralNotice>},
};
const AtStart profilesStart{[] { GetService<IVSLEventsService>()->AddEventListener<VSLOnGotProfileEvent>(&OnGotProfile); }};
const OpenInTurn toastersInTurn{VSLDialogsEnum::send_hello, VSLDialogsEnum::friend_request_received,
                                VSLDialogsEnum::friend_request_accepted, VSLDialogsEnum::game_invitation};

}  // namespace
}  // namespace Vostrel
