#pragma once

#include "App/Server/SocialResponses.h"
#include "App/Session/ContactData.h"

namespace Vostrel {

// The rows of the lists of friends and contacts, and which of them the player chose.
class ContactsModel {
 public:
  using Contact = std::shared_ptr<ContactData>;
  using Contacts = std::vector<Contact>;

  Contacts contacts;
  Contacts selectedContacts;              // the latest first
  Contacts selectedContactsPushDisabled;  // those among them whom no notification reaches
  Contacts searchedContacts;              // found by the search
  Contacts friendListDataProvider;        // shown by the friend list
  std::int32_t friendRequestsCount = 0, friendsCount = 0;

  static Contact CreateContact(const ContactsResponse::ContactServerData& server);
  void SelectContact(const Contact& contact, bool isSelected);
  void ClearSelectedContacts();
  void CalculateFriendsAndRequestCount();
};

}  // namespace Vostrel
