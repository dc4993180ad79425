#include "Features/Friends/ContactsModel.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel {

namespace {

void RemoveFirst(ContactsModel::Contacts& list, const ContactsModel::Contact& contact) {
  if (const auto found = std::ranges::find(list, contact); found != list.end()) list.erase(found);
}

}  // namespace

ContactsModel::Contact ContactsModel::CreateContact(const ContactsResponse::ContactServerData& server) {
  auto contact = std::make_shared<ContactData>();
  contact->friendId = server.friendId;
  contact->displayName = server.displayName;
  contact->avatar = server.avatar;
  contact->lastlogin = server.lastlogin;
  contact->gId = server.gID;
  contact->tableId = server.tableId;
  contact->isOnline = server.IsOnline();
  contact->notificationsAllowed = server.notificationsAllowed == 1;
  contact->notLoggedInRecently = server.notLoggedInRecently == 1;
  return contact;
}

void ContactsModel::SelectContact(const Contact& contact, bool isSelected) {
  if (!contact) return;
  contact->isSelected = isSelected;
  if (!isSelected) {
    RemoveFirst(selectedContacts, contact);
    RemoveFirst(selectedContactsPushDisabled, contact);
    return;
  }
  selectedContacts.insert(selectedContacts.begin(), contact);
  const bool isOutOfReach = !contact->notificationsAllowed || contact->notLoggedInRecently;
  if (isOutOfReach && Models().configData.is_disabled_push_active) {
    selectedContactsPushDisabled.insert(selectedContactsPushDisabled.begin(), contact);
  }
}

void ContactsModel::ClearSelectedContacts() {
  selectedContacts.clear();
  selectedContactsPushDisabled.clear();
  for (const auto& contact : contacts) contact->isSelected = false;
}

void ContactsModel::CalculateFriendsAndRequestCount() {
  const auto count = [this](ContactDataType type) {
    return static_cast<std::int32_t>(
        std::ranges::count_if(contacts, [type](const auto& contact) { return contact->type == type && !contact->isTitle; }));
  };
  friendsCount = count(ContactDataType::FRIEND);
  friendRequestsCount = count(ContactDataType::FRIEND_REQUEST);
}

}  // namespace Vostrel
