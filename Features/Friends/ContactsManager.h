#pragma once

#include <deque>

#include "Core/Base/VSLSingleton.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Data/VSLProfileData.h"
#include "Core/Server/VSLNetworkEnum.h"
#include "Engine/Kits/Phone.h"
#include "Features/Friends/ContactsModel.h"
#include "Features/Friends/FriendStatus.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {

// The one list that every view of friends shows: friends, those who ask to be, the people of the address book, and what
// brings more of them. It is built anew from each "gotContacts" and kept current in between. How other players look in
// the game is told here, too.
class ContactsManager : public VSLSingleton<ContactsManager>, public IVSLPlayerPictures {
 public:
  using Contact = ContactsModel::Contact;
  static void Describe(Description<ContactsManager>& d);

  ContactsModel contactsModel;
  bool contactsFetched = false;

  // ---- From the server
  void CreateContactsData(const ContactsResponse& response);
  void UpdateOnlineContacts(const OnlineUsersResponse& response);
  // Whether the online statuses are stale. It is true once: the caller then asks the server.
  bool TakeNeedsOnlineStatuses();

  // ---- Changes in between. They concern the first row of that player, and none when there is no list yet.
  void UpdateContactStatus(const std::string& playerId, ContactDataType type);
  void UpdateContactStatusByPhone(const std::string& phoneId, ContactDataType type);
  void UpdateContactStatusByProfileData(const VSLProfileData& profile);
  void AddFriendContactFromNotice(const FriendNoticeResponse& notice);
  void AddFriendRequestContactFromNotice(const FriendNoticeResponse& notice);
  void UpdateFriendContactFromNotice(const FriendNoticeResponse& notice);
  void IgnorePerson(const std::string& phoneId);  // for ever
  // Those whom the player may want first come first: with a reward, at a table, online.
  void SortFriendsContacts();

  // ---- Rewards that friends left in the inbox
  void UpdateContactsPendingRewardAmount();
  void RemoveReward(const std::string& playerId);
  void RefreshReward(ContactData& row);  // takes the row's reward from the inbox

  // ---- Queries
  Contact GetContact(const std::string& id) const;  // none when there is none
  std::string GetSelectedFriendsString() const;     // their ids, apart by "|"
  std::vector<GameInvitesStatusModel::PlayerData> GetSelectedFriendsData() const;

  // ---- Address book and Facebook. Their people are told to the server, which knows who of them plays. What it has
  // confirmed for this player isn't sent again.
  void LoadAllContacts();  // at each visit to the lobby
  // Asks the player whether the address book may be read.
  void LoadPhoneContacts(const std::string& source);
  // Uploads the address book if the player has allowed it before, without asking him. It is read once in a run.
  void TellAddressBook();
  bool addFromContactsClicked = false;        // the player waits for the address book
  bool showsAddressBook = false;              // the list's next refill scrolls to the address book
  bool addFromContactsZeroContacts = false;   // the last read found nobody
  bool ContactsPermissionDetermined = false;  // refused for good: only the phone's settings can allow it
  void OnContactsPosted(bool success);

  // ---- Messages with an invite link
  void CreatePhonesSMS();  // to the chosen people of the address book
  void CreatePhonesSMSTo(const std::string& phoneId) { phonesSMS = phoneId; }
  void CheckPhonesSMS(bool skipCheck);  // opens the message; without recipients only if `skipCheck`

  // In the international form: "+972541234501".
  static std::string CreatePhoneNumber(const std::string& phone);
  static bool IsValidPhoneNumber(std::string_view phone);

  // ---- IVSLPlayerPictures
  std::string AvatarId() const override;
  bool HasSocialPicture() const override;
  void LoadSocialPicture(const std::string& avatarId, Callback<const Ref<Sprite>&> loaded) override;
  // An unknown id gets the first of the drawn avatars.
  Ref<Sprite> GetDefaultAvatar(const std::string& avatarId) const override;
  Color GetDefaultColor(const std::string& avatarId) const override;

  void Init() override;

 private:
  struct Person {
    std::string name, phone;
  };
  void OnReconnected();
  void Forget();
  void AddContactFromNotice(const FriendNoticeResponse& notice, ContactDataType type);
  std::vector<Contact> PhoneRows(const ContactsResponse& response);

  void OnPhoneVerified();
  void OnContactsPermission(PermissionAnswer answer, std::string source);
  void ReadAddressBook();
  void OnAddressBookRead(const std::string& error);
  void CachePhoneContacts();
  void UploadAddressBook();
  // Uploads those `ids` that the server hasn't yet confirmed for this player.
  void Upload(VSLNetworkEnum request, std::string_view key, const std::string& ownId, const std::vector<std::string>& ids);
  void OnGotFacebookFriends(const JsonObject& reply);
  static std::vector<Person> CachedPeople();

  std::int64_t lastLoginStatusUpdate = 0;  // Unix seconds
  bool needUpdateOnlineStatusesInstant = false;
  std::optional<std::vector<Person>> _people;  // of the last read
  struct Posted {
    std::string_view key;
    std::string ids;
  };
  std::deque<Posted> _posted;  // uploads without an answer yet, oldest first
  std::string phonesSMS;       // apart by ","
};

}  // namespace Vostrel
