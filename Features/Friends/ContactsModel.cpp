/*
 * Keeps track of the chosen rows and works out which rows a tab shows. A choice is stored both as
 * a flag on the row and as an entry in the selection lists, and SelectContact changes them
 * together. KeepSelected carries the choice over to the new rows after a rebuild. ShowRows copies
 * pointers from `contacts` into friendListDataProvider and leaves `contacts` itself alone.
 */
#include "Features/Friends/ContactsModel.h"

#include "App/Session/ModelsManager.h"
#include "Features/Friends/Names.h"

namespace Vostrel {

namespace {

// Compares pointers, so it finds this very row and not another one of the same person.
void RemoveFirst(ContactsModel::Contacts& list, const ContactsModel::Contact& contact) {
  if (const auto found = std::ranges::find(list, contact); found != list.end()) list.erase(found);
}

}  // namespace

// The type, table name, face and reward are left to CreateContactsData, which needs more than this
// one entry for them.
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

void ContactsModel::KeepSelected() {
  const auto before = std::exchange(selectedContacts, {});
  selectedContactsPushDisabled.clear();
  // SelectContact inserts at the front, so walking backwards restores the order: from C, B, A it
  // inserts A, then B, then C. People without a new row drop out.
  for (auto old = before.rbegin(); old != before.rend(); ++old) {
    // Both ids are compared because a server row has no phoneId and an address book row no
    // friendId; one alone would match the wrong rows.
    const auto same = std::ranges::find_if(
        contacts, [&](const Contact& row) { return row->friendId == (*old)->friendId && row->phoneId == (*old)->phoneId; });
    if (same != contacts.end()) SelectContact(*same, true);
  }
}

void ContactsModel::CalculateFriendsAndRequestCount() {
  const auto count = [this](ContactDataType type) {
    // A title shares the type of its section and would otherwise be counted as a person.
    return static_cast<std::int32_t>(
        std::ranges::count_if(contacts, [type](const auto& contact) { return contact->type == type && !contact->isTitle; }));
  };
  friendsCount = count(ContactDataType::FRIEND);
  friendRequestsCount = count(ContactDataType::FRIEND_REQUEST);
}

std::int32_t ContactsModel::ShowRows(FriendListTabState tab, std::string_view search, bool offersFacebook) {
  using enum ContactDataType;
  const bool isRequests = tab == FriendListTabState::FRIEND_REQUESTS;
  // The types are bit flags, and a tab is the mask of those it may show.
  const auto types = static_cast<std::int32_t>(isRequests ? FRIEND_REQUESTS_TAB : MY_FRIENDS_TAB);
  const auto wanted = FoldedName(search);
  const auto isShown = [&](const Contact& row) {
    if ((static_cast<std::int32_t>(row->type) & types) == 0) return false;
    if (row->isTitle || row->type == EMPTY) return true;
    if (row->type == ADD_FACEBOOK && !offersFacebook) return false;
    if (row->type == PHONE_LINK && Models().isInsideGame) return false;
    const bool isKnown = row->type != PHONE || row->mutual_friends > 0;
    // Without a search the rows over the limit set in PhoneRows stay out; the search below can
    // still find them.
    if (wanted.empty()) return !row->isHidden && (isKnown || !isRequests);
    return (isKnown || !isRequests || row->isHidden) && FoldedName(row->displayName).find(wanted) != std::string::npos;
  };
  auto& rows = friendListDataProvider;
  rows.clear();
  std::ranges::copy_if(contacts, std::back_inserter(rows), isShown);
  // Goes backwards, so that erasing doesn't shift rows still to be visited and a title is judged
  // by what is finally left after it. Of two titles and one row of the second's type, the first
  // title is erased.
  for (std::size_t i = rows.size(); i-- > 0;) {
    const bool isEmpty = i + 1 == rows.size() || rows[i + 1]->isTitle || rows[i + 1]->type != rows[i]->type;
    if (rows[i]->isTitle && isEmpty) rows.erase(rows.begin() + static_cast<std::ptrdiff_t>(i));
  }
  return static_cast<std::int32_t>(std::ranges::count_if(rows, [](const auto& row) { return !row->isTitle && row->type != EMPTY; }));
}

}  // namespace Vostrel
