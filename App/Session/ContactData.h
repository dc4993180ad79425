#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What a row of the friend lists is, as flags.
ENUMERATION(ContactDataType, NONE = 0, EMPTY = 1, DEFAULT = 2, FRIEND = 4, PHONE = 8, ADD_FACEBOOK = 16, ADD_CONTACTS = 32,
            FRIEND_REQUEST = 64, INVITE = 128, PHONE_LINK = 256, GUEST_TEXT = 512, MY_FRIENDS_TAB = 959, FRIEND_REQUESTS_TAB = 73)

// A row of the lists of friends and contacts. Several lists share it.
struct ContactData {
  static constexpr std::string_view kContactReward = "contact_reward", kInviteReward = "invite";

  bool isSelected = false;
  bool isLocal = false;  // from the phone's address book
  std::string friendId;
  std::int64_t lastlogin = 0;
  std::string displayName, avatar;
  ContactDataType type = ContactDataType::EMPTY;
  bool isTitle = false, isHidden = false;
  std::string phoneId;
  std::int32_t mutual_friends = 0;
  std::int32_t avatarIndex = 0, avatarColorIndex = 0;  // for those without a picture
  bool isEmpty = false, isOnline = false;
  std::int32_t gId = 0, tableId = 0;  // where he plays
  std::string tableName;
  bool isCollected = false;
  std::int64_t collectAmount = 0;  // a reward that waits in the inbox
  std::string collectType;
  bool isDuplicate = false, notificationsAllowed = false, notLoggedInRecently = false;

  bool CanJoin() const { return isOnline && gId != 0 && tableId != 0; }
  std::string ToString() const;
};

}  // namespace Vostrel
