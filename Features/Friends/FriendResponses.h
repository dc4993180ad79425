/*
 * Holds the server's messages about friends, presence and invitations as plain data, and one
 * record that is saved on the device. The messages derive from VSLBaseResponse, which handlers ask
 * whether there was an error; nested types are parts of a message. Apart from two small helpers
 * there is no logic here: the push handlers, FriendsService and the toasters act on the data.
 */
#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Core/Server/VSLNetworkEnum.h"

// What the game server tells of friends and invitations.
namespace Vostrel {

// ---- Friends

struct ContactsResponse : VSLBaseResponse {
  struct ContactServerData {
    std::string friendId;
    std::int32_t online = 0;
    std::int64_t lastlogin = 0;
    std::string displayName, avatar;
    std::int32_t gID = 0, tableId = 0, status = 0, notificationsAllowed = 0, notLoggedInRecently = 0;

    // Only 1 counts as online; 0, the value of a field that was never filled, and other numbers
    // don't.
    bool IsOnline() const { return online == 1; }
    static void Describe(Description<ContactServerData>& d);
  };
  struct PhoneMutualsData {
    std::string phoneId;
    std::int32_t mutual_friends = 0;
    static void Describe(Description<PhoneMutualsData>& d);
  };
  std::vector<ContactServerData> contacts;
  std::vector<PhoneMutualsData> phone_mutuals;
  static void Describe(Description<ContactsResponse>& d);
};

// Carries no name or picture, so it can refresh the presence of contacts but can't describe new
// ones as ContactsResponse does.
struct OnlineUsersResponse : VSLBaseResponse {
  struct UserData {
    std::string friendId;
    std::int32_t online = 0;
    std::int64_t lastlogin = 0;
    std::int32_t gID = 0, tableId = 0;
    static void Describe(Description<UserData>& d);
  };
  std::vector<UserData> contacts;
  static void Describe(Description<OnlineUsersResponse>& d);
};

struct PostedContactsResponse : VSLBaseResponse {
  struct PostData {
    bool success = false;
    std::int64_t balance = 0;
    static void Describe(Description<PostData>& d);
  };
  PostData post_data;
  static void Describe(Description<PostedContactsResponse>& d);
};

struct FriendActionResponse : VSLBaseResponse {
  std::string action;
  bool success = false;
  // If this is empty, FriendsService takes the answer for an error that could concern any waiting
  // player.
  std::string friendCid;
  // A FriendStatus as a number, 0 to 3. It is read only when success is false, to correct what was
  // shown too early.
  std::int32_t status = 0;
  static void Describe(Description<FriendActionResponse>& d);
};

struct FriendNoticeResponse {
  std::string from, avatar, name;
  // -1 means unknown, as opposed to 0 for none in common; analytics keeps the two apart.
  std::int32_t mutual_friends = -1;
  static void Describe(Description<FriendNoticeResponse>& d);
};

// "generalNotice"; also a hello, and a friend request that has expired.
struct GeneralNoticeResponse : VSLBaseResponse {
  struct NoticeData {
    std::string type;
    FriendNoticeResponse response;
    static void Describe(Description<NoticeData>& d);
  };
  NoticeData notice_data;
  static void Describe(Description<GeneralNoticeResponse>& d);
};
using SendHelloInfo = GeneralNoticeResponse;
using RequestExpiredInfo = GeneralNoticeResponse;

// A friend request of this player, which he can't repeat at once.
struct FriendActionRequestData {
  // SaveToPrefs fills the four members by position, so their order matters.
  VSLNetworkEnum actionType = VSLNetworkEnum::NONE;
  std::int64_t lastUpdateTime = 0;  // Unix seconds
  std::string playerId;
  // 30 while the request is unconfirmed, 300 once the server has confirmed it.
  std::int32_t timeToNextRequestSeconds = 0;
  static void Describe(Description<FriendActionRequestData>& d);
};

// ---- Invitations

// "table_invites"; "direct_invite" is one InvitesData alone.
struct PrivateGameInvitesResponse : VSLBaseResponse {
  struct InvitesData {
    bool is_direct_invite = false;
    std::int32_t isPrivate = 0, gameId = 0;
    std::string senderId, senderName, senderAvatar;
    std::int32_t tableId = 0;
    std::string p1, p2, p3, p4, p5;  // "1234|Ann"

    // Returns five entries whatever the message held, with empty strings for places that were not
    // filled.
    std::vector<std::string> GetPlayers() const { return {p1, p2, p3, p4, p5}; }
    static void Describe(Description<InvitesData>& d);
  };
  std::vector<InvitesData> invites_data;
  bool fake = false;
  static void Describe(Description<PrivateGameInvitesResponse>& d);
};

struct InviteLinkResponse : VSLBaseResponse {
  std::string code, link;
  static void Describe(Description<InviteLinkResponse>& d);
};

}  // namespace Vostrel
