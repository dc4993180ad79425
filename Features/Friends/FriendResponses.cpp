/*
 * Lists, for each type of the header, the members that its description covers, so that general
 * code can read and write them without knowing the type. FIELDS_OF also names the base class.
 */
#include "Features/Friends/FriendResponses.h"

namespace Vostrel {

// Nested types have lists of their own, since a list names direct members only:
// GeneralNoticeResponse names notice_data, NoticeData names response, and FriendNoticeResponse
// names the sender's fields. What IsOnline and GetPlayers work out is not listed.
FIELDS(ContactsResponse::ContactServerData, &T::friendId, &T::online, &T::lastlogin, &T::displayName, &T::avatar, &T::gID, &T::tableId,
       &T::status, &T::notificationsAllowed, &T::notLoggedInRecently)
FIELDS(ContactsResponse::PhoneMutualsData, &T::phoneId, &T::mutual_friends)
FIELDS_OF(VSLBaseResponse, ContactsResponse, &T::contacts, &T::phone_mutuals)
FIELDS(OnlineUsersResponse::UserData, &T::friendId, &T::online, &T::lastlogin, &T::gID, &T::tableId)
FIELDS_OF(VSLBaseResponse, OnlineUsersResponse, &T::contacts)
FIELDS(PostedContactsResponse::PostData, &T::success, &T::balance)
FIELDS_OF(VSLBaseResponse, PostedContactsResponse, &T::post_data)
FIELDS_OF(VSLBaseResponse, FriendActionResponse, &T::action, &T::success, &T::friendCid, &T::status)
FIELDS(FriendNoticeResponse, &T::from, &T::avatar, &T::name, &T::mutual_friends)
FIELDS(GeneralNoticeResponse::NoticeData, &T::type, &T::response)
FIELDS_OF(VSLBaseResponse, GeneralNoticeResponse, &T::notice_data)
FIELDS(FriendActionRequestData, &T::actionType, &T::lastUpdateTime, &T::playerId, &T::timeToNextRequestSeconds)
FIELDS(PrivateGameInvitesResponse::InvitesData, &T::is_direct_invite, &T::isPrivate, &T::gameId, &T::senderId, &T::senderName,
       &T::senderAvatar, &T::tableId, &T::p1, &T::p2, &T::p3, &T::p4, &T::p5)
FIELDS_OF(VSLBaseResponse, PrivateGameInvitesResponse, &T::invites_data, &T::fake)
FIELDS_OF(VSLBaseResponse, InviteLinkResponse, &T::code, &T::link)

}  // namespace Vostrel
