#pragma once

#include "App/Session/ContactData.h"
#include "Features/Friends/FriendResponses.h"

namespace Vostrel {

ENUMERATION(FriendListTabState, MY_FRIENDS, FRIEND_REQUESTS)

// The rows of the lists of friends and contacts, and which of them the player chose.
class ContactsModel {
 public:
  using Contact = std::shared_ptr<ContactData>;
  using Contacts = std::vector<Contact>;

  Contacts contacts;
  Contacts selectedContacts;              // the latest first
  Contacts selectedContactsPushDisabled;  // those among them whom no notification reaches
  Contacts friendListDataProvider;        // shown by the friends list now
  std::int32_t friendRequestsCount = 0, friendsCount = 0, phoneContactsCount = 0;

  static Contact CreateContact(const ContactsResponse::ContactServerData& server);
  void SelectContact(const Contact& contact, bool isSelected);
  void ClearSelectedContacts();
  // Carries the selection over to the rows of a rebuilt list.
  void KeepSelected();
  void CalculateFriendsAndRequestCount();

  // Fills the friends list: with all that belongs to a tab, or those whose names have the text in them. Returns how many
  // rows there are besides titles.
  std::int32_t ShowRows(FriendListTabState tab, std::string_view search, bool offersFacebook);
};

}  // namespace Vostrel
