/*
 * Describes the records about friends, invitations and the inbox to the JSON reader. A whole reply
 * first names VSLBaseResponse as its base and then its own fields; the records nested in it have
 * only fields. A reply that holds such records relies on their own Describe for the contents. A
 * new member of a struct has to be added to its list here to become part of the description.
 */
#include "App/Server/SocialResponses.h"

namespace Vostrel {

// One contact with all that is told of him: presence, name, picture and his relation to the
// player.
void ContactsResponse::ContactServerData::Describe(Description<ContactServerData>& d) {
  using T = ContactServerData;
  d.Fields<&T::friendId, &T::online, &T::lastlogin, &T::displayName, &T::avatar, &T::gID, &T::tableId,
           &T::status, &T::notificationsAllowed, &T::notLoggedInRecently>();
}

// Stands beside the contacts in the reply and is keyed by `phoneId`, not by `friendId`.
void ContactsResponse::PhoneMutualsData::Describe(Description<PhoneMutualsData>& d) {
  using T = PhoneMutualsData;
  d.Fields<&T::phoneId, &T::mutual_friends>();
}

void ContactsResponse::Describe(Description<ContactsResponse>& d) {
  using T = ContactsResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::contacts, &T::phone_mutuals>();
}

// Has five of the fields of ContactServerData, those about presence and place; name, avatar and
// status are not among them.
void OnlineUsersResponse::UserData::Describe(Description<UserData>& d) {
  using T = UserData;
  d.Fields<&T::friendId, &T::online, &T::lastlogin, &T::gID, &T::tableId>();
}

// The list is called `contacts` as in ContactsResponse, but its items are the shorter UserData.
void OnlineUsersResponse::Describe(Description<OnlineUsersResponse>& d) {
  using T = OnlineUsersResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::contacts>();
}

// The result and the balance lie one level down, within `post_data`, and not beside the fields of
// the base.
void PostedContactsResponse::PostData::Describe(Description<PostData>& d) {
  using T = PostData;
  d.Fields<&T::success, &T::balance>();
}

void PostedContactsResponse::Describe(Description<PostedContactsResponse>& d) {
  using T = PostedContactsResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::post_data>();
}

// Flat, unlike the replies with a nested record: the action and its outcome stand beside the
// base's fields.
void FriendActionResponse::Describe(Description<FriendActionResponse>& d) {
  using T = FriendActionResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::action, &T::success, &T::friendCid, &T::status>();
}

// Names no base, so the fields of VSLBaseResponse are not read for this notice.
void FriendNoticeResponse::Describe(Description<FriendNoticeResponse>& d) {
  using T = FriendNoticeResponse;
  d.Fields<&T::from, &T::avatar, &T::name, &T::mutual_friends>();
}

// The nested part of GeneralNoticeResponse, found there under `notice_data`.
void GeneralNoticeResponse::NoticeData::Describe(Description<NoticeData>& d) {
  using T = NoticeData;
  d.Fields<&T::type, &T::response>();
}

void GeneralNoticeResponse::Describe(Description<GeneralNoticeResponse>& d) {
  using T = GeneralNoticeResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::notice_data>();
}

// Also without a base: a record of its own, not a whole reply.
void FriendActionRequestData::Describe(Description<FriendActionRequestData>& d) {
  using T = FriendActionRequestData;
  d.Fields<&T::actionType, &T::lastUpdateTime, &T::playerId, &T::timeToNextRequestSeconds>();
}

// The places `p1` to `p5` are five separate fields and not a list, so each has to be named.
void PrivateGameInvitesResponse::InvitesData::Describe(Description<InvitesData>& d) {
  using T = InvitesData;
  d.Fields<&T::is_direct_invite, &T::isPrivate, &T::gameId, &T::senderId, &T::senderName, &T::senderAvatar,
           &T::tableId, &T::p1, &T::p2, &T::p3, &T::p4, &T::p5>();
}

// `fake` belongs to the reply as a whole, outside `invites_data`.
void PrivateGameInvitesResponse::Describe(Description<PrivateGameInvitesResponse>& d) {
  using T = PrivateGameInvitesResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::invites_data, &T::fake>();
}

// Both the code and the link come from the server; nothing here derives one from the other.
void InviteLinkResponse::Describe(Description<InviteLinkResponse>& d) {
  using T = InviteLinkResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::code, &T::link>();
}

void InboxData::Describe(Description<InboxData>& d) {
  using T = InboxData;
  d.Fields<&T::sender, &T::id, &T::reward, &T::type, &T::data, &T::displayName, &T::avatar>();
}

// The messages are read one by one by the description of InboxData.
void InboxResponse::Describe(Description<InboxResponse>& d) {
  using T = InboxResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::inbox_data>();
}

// `id` is a list here, whereas in InboxData it is a single number.
void InboxClaimRewardResponse::Describe(Description<InboxClaimRewardResponse>& d) {
  using T = InboxClaimRewardResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::success, &T::id>();
}

}  // namespace Vostrel
