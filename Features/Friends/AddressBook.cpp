// The people of the address book and of Facebook: reading them, telling the server of them, and writing to them.

#include <unordered_map>
#include <unordered_set>

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Joined.h"
#include "Core/Helpers/Masked.h"
#include "Core/Helpers/Strings.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/Names.h"
#include "Features/SignIn/FacebookManager.h"

namespace Vostrel {
namespace {

// The names and phones lists run in parallel: the item at one index in both describes one person,
// so they must be written together and in the same order.
constexpr std::string_view _contactsPermissionKey = "CONTACTS_PERMISSION", _contactsSavedKey = "CONTACTS_SAVED",
                           names_device_list = "CONTACTS_NAMES", phones_device_list = "CONTACTS_PHONES",
                           kReadContacts = "android.permission.READ_CONTACTS";
// Lists of what the server has confirmed. The first item names the player whom the list is for.
constexpr std::string_view facebook_friends_list = "FACEBOOK_FRIENDS", kConfirmedPhones = "CONTACTS_CONFIRMED";
constexpr std::size_t _phoneNumberMinLenght = 6;
constexpr int _phoneContactsShownCount = 50;  // the rest is found by searching

std::string IgnoreKey(const std::string& phoneId) { return "phone_" + phoneId; }

// Splits at each "|" and keeps empty items, so "a||b" gives three and parallel lists stay aligned;
// an empty text gives none.
std::vector<std::string> SavedList(std::string_view key) {
  const auto text = Preferences::GetString(key);
  std::vector<std::string> items;
  if (text.empty()) return items;
  for (std::size_t at = 0; at <= text.size();) {
    const auto end = std::min(text.find('|', at), text.size());
    items.push_back(text.substr(at, end - at));
    at = end + 1;
  }
  return items;
}

void ShowReadEnded() {
  const auto dialogs = DialogsManager::Instance();
  dialogs->UpdateDialog(VSLDialogsEnum::friends, "clear_loader");
  dialogs->SendFriendsDialogAction(FriendListDialogAction::UPDATE_DIALOG_DATA);
}

void AskForContacts() { AppManager::Instance()->Send(VSLNetworkEnum::GET_CONTACTS); }

}  // namespace

// ---- Numbers

std::string ContactsManager::CreatePhoneNumber(const std::string& phone) {
  if (phone.starts_with('+')) return "+" + VSLGeneralUtils::GetNumbers(phone);
  const auto dial = VSLGeneralUtils::GetNumbers(GeoManager::Instance()->countryDialCode);
  auto number = VSLGeneralUtils::GetNumbers(phone);
  // Without digits or a dial code there is nothing to build on, so the text goes back as it came
  // and may lack the plus.
  if (number.empty() || dial.empty()) {
    VSLLogger::LogException("was not able to parse phone number:  " + Masked(phone) + " country prefix:  " + dial);
    return phone;
  }
  // The dial code goes first and then one leading zero, so with dial code 972 the numbers
  // 0541234501, 972541234501 and 9720541234501 all become +972541234501.
  if (number.starts_with(dial)) number.erase(0, dial.size());
  if (number.starts_with('0')) number.erase(0, 1);
  return "+" + dial + number;
}

bool ContactsManager::IsValidPhoneNumber(std::string_view phone) { return phone.size() >= _phoneNumberMinLenght; }

// ---- Their rows in the list

std::vector<ContactsManager::Person> ContactsManager::CachedPeople() {
  const auto names = SavedList(names_device_list), phones = SavedList(phones_device_list);
  std::vector<Person> people;
  for (std::size_t i = 0; i < std::min(names.size(), phones.size()); ++i) people.push_back({names[i], phones[i]});
  return people;
}

// Builds the rows from the saved lists and not from `_people`, so they are there even before the
// address book is read in this run. It also counts the rows that the server knows.
std::vector<ContactsManager::Contact> ContactsManager::PhoneRows(const ContactsResponse& response) {
  std::unordered_map<std::string, std::int32_t> mutuals;
  // A number listed here is known to the server even with a count of 0. Of a repeated number the
  // first count stands, and a negative one becomes 0.
  for (const auto& [phoneId, count] : response.phone_mutuals) mutuals.try_emplace(phoneId, std::max(0, count));

  std::vector<Contact> rows;
  contactsModel.phoneContactsCount = 0;
  for (const auto& [name, phone] : CachedPeople()) {
    if (!IsValidPhoneNumber(phone) || Preferences::HasKey(IgnoreKey(phone))) continue;
    auto row = std::make_shared<ContactData>();
    row->type = ContactDataType::PHONE;
    row->isLocal = true;
    row->displayName = name;
    row->phoneId = phone;
    row->avatarIndex = static_cast<std::int32_t>(std::hash<std::string>()(phone) % 10);
    if (const auto known = mutuals.find(phone); known != mutuals.end()) {
      row->mutual_friends = known->second;
      ++contactsModel.phoneContactsCount;
    }
    rows.push_back(std::move(row));
  }
  // Those whom the server knows are always shown.
  int shown = contactsModel.phoneContactsCount;
  // Counting starts at the known rows, and `&&` lets just the unknown ones add to it. With 10
  // known rows the first 40 unknown stay visible and the 41st makes 51, which hides it. This goes
  // by the order of the saved lists, as the names aren't sorted yet.
  for (const auto& row : rows) row->isHidden = !mutuals.contains(row->phoneId) && ++shown > _phoneContactsShownCount;

  std::vector<std::pair<std::string, Contact>> byName;
  for (auto& row : rows) byName.emplace_back(NameSortKey(row->displayName), std::move(row));
  std::ranges::stable_sort(byName, {}, &std::pair<std::string, Contact>::first);
  rows.clear();
  for (auto& [key, row] : byName) {
    // Relies on the name order just made. Each row is compared with the one before, so in a run of
    // three equal names the middle one links the others and all three are marked.
    if (!rows.empty() && rows.back()->displayName == row->displayName) rows.back()->isDuplicate = row->isDuplicate = true;
    rows.push_back(std::move(row));
  }
  // Most mutual friends first. The sort is stable, so rows with equal counts keep the name order:
  // counts 0, 3, 0, 5 become 5, 3, 0, 0.
  std::ranges::stable_sort(rows, std::greater(), [](const Contact& row) { return row->mutual_friends; });
  return rows;
}

void ContactsManager::IgnorePerson(const std::string& phoneId) {
  Preferences::SetInt(IgnoreKey(phoneId), 1);
  Preferences::Save();
  --contactsModel.phoneContactsCount;
}

// ---- Reading the address book

void ContactsManager::LoadPhoneContacts(const std::string& source) {
  Callback<PermissionAnswer> answered;
  answered.Add(this, [this, source](PermissionAnswer answer) { OnContactsPermission(answer, source); });
  Kits::Permissions().Request(std::string(kReadContacts), answered);
}

void ContactsManager::TellAddressBook() {
  if (_people) return UploadAddressBook();
  const bool isAllowed = Preferences::GetInt(_contactsPermissionKey) == 1;
  // Both must hold: the saved 1 comes from an earlier successful read, while the system's grant
  // may have been withdrawn since. Otherwise the list is asked for without the address book.
  if (isAllowed && Kits::Permissions().IsGranted(std::string(kReadContacts))) ReadAddressBook();
  else AskForContacts();
}

// With the player's number the server takes his address book, so this is the moment to ask for it.
void ContactsManager::OnPhoneVerified() {
  // UploadAddressBook sends nothing while the player has no number, so people who were read before
  // that are sent now, without asking him again.
  if (_people) UploadAddressBook();
  else LoadPhoneContacts("phone_authentication");
}

void ContactsManager::OnContactsPermission(PermissionAnswer answer, std::string source) {
  const bool isGranted = answer == PermissionAnswer::granted;
  ContactsPermissionDetermined = answer == PermissionAnswer::deniedForever;
  const auto status = isGranted ? "Allow" : ContactsPermissionDetermined ? "Don't show again" : "Don't allow";
  AnalyticsManager::LogEvent(VSLEventNames::contact_list_permission, {{VSLDataKey::status, status}, {VSLDataKey::source, Boxed(source)}},
                             true);
  if (isGranted) return ReadAddressBook();
  // The saved 0 keeps TellAddressBook from reading. No read will come to use up
  // addFromContactsClicked, so it is cleared here.
  Preferences::SetInt(_contactsPermissionKey, 0);
  addFromContactsClicked = false;
  ShowReadEnded();
}

void ContactsManager::ReadAddressBook() { Kits::AddressBook().Load({this, &ContactsManager::OnAddressBookRead}); }

void ContactsManager::OnAddressBookRead(const std::string& error) {
  // The exchange stands first so that a failed read uses up the click too; otherwise a later read
  // that nobody waits for would set showsAddressBook.
  showsAddressBook = std::exchange(addFromContactsClicked, false) && error.empty();
  if (!error.empty()) {
    VSLLogger::Log("OnLoadPhoneContacsError error: " + error);
    ShowReadEnded();
    return AskForContacts();
  }
  Preferences::SetInt(_contactsPermissionKey, 1);
  // An empty list inside `_people` means that the book was read and held nobody, while no value
  // means that it wasn't read yet. So TellAddressBook doesn't read an empty book again.
  _people.emplace();
  for (const auto& contact : Kits::AddressBook().Contacts()) {
    if (contact.phones.empty()) continue;
    auto name = contact.name;
    std::ranges::replace(name, '|', ' ');  // the separator of the saved list
    const auto phone = CreatePhoneNumber(contact.phones.front());
    _people->push_back({Trimmed(name).empty() ? phone : name, phone});
  }
  addFromContactsZeroContacts = _people->empty();
  // Saved before the upload, because PhoneRows builds the rows of the coming answer from the saved
  // lists.
  CachePhoneContacts();
  if (_people->empty()) ShowReadEnded();
  UploadAddressBook();
}

void ContactsManager::CachePhoneContacts() {
  Preferences::SetInt(_contactsSavedKey, !_people->empty());
  Preferences::SetString(names_device_list, Joined(*_people, "|", &Person::name));
  Preferences::SetString(phones_device_list, Joined(*_people, "|", &Person::phone));
  Preferences::Save();
}

// The server finds the player in others' address books by his own number; without one it takes nothing.
void ContactsManager::UploadAddressBook() {
  const auto& player = Models().playerModel;
  if (!player || player->playerPhone.empty()) return AskForContacts();
  std::vector<std::string> phones;
  for (const auto& person : *_people) {
    if (IsValidPhoneNumber(person.phone)) phones.push_back(person.phone);
  }
  Upload(VSLNetworkEnum::UPDATE_PHONE_CONTACTS, kConfirmedPhones, player->playerPhone, phones);
}

void ContactsManager::Upload(VSLNetworkEnum request, std::string_view key, const std::string& ownId, const std::vector<std::string>& ids) {
  const auto owner = Models().PlayerId() + " " + ownId;
  auto confirmed = SavedList(key);
  // A list saved for another player, or for an earlier number or Facebook id of this one, is
  // dropped, so his people are sent from the start.
  if (confirmed.empty() || confirmed.front() != owner) confirmed = {owner};
  std::unordered_set<std::string> known(confirmed.begin(), confirmed.end());
  std::vector<std::string> unknown;
  // `insert` also turns away repeats within `ids`. With A and B confirmed, the ids B, C, C leave
  // just C; "C" is sent, and the list to save is the owner, A, B and C.
  std::ranges::copy_if(ids, std::back_inserter(unknown), [&](const auto& id) { return known.insert(id).second; });
  // With nothing to post no answer will reach OnContactsPosted, so the list is asked for here.
  if (unknown.empty()) return AskForContacts();
  const auto text = Joined(unknown, "|");
  // Queued only if the request went out, since OnContactsPosted matches answers by their order.
  // The queue keeps `key` as a view, so its text must outlive the queue, as the constants above
  // do.
  if (AppManager::Instance()->Send(request, Boxed(text))) _posted.push_back({key, Joined(confirmed, "|") + "|" + text});
}

void ContactsManager::OnContactsPosted(bool success) {
  if (!_posted.empty()) {
    // Until the server confirms, the saved list stays as it was, so the ids of a failed upload are
    // sent again next time.
    if (success) Preferences::SetString(_posted.front().key, _posted.front().ids);
    _posted.pop_front();
  }
  AskForContacts();
}

// ---- Facebook

void ContactsManager::OnGotFacebookFriends(const JsonObject& reply) {
  const auto& player = Models().playerModel;
  const auto* data = reply.if_contains("data");
  if (!player || !data || !data->is_array()) return;
  std::vector<std::string> ids;
  for (const auto& friendData : data->get_array()) {
    const auto* person = friendData.if_object();
    const auto* id = person ? person->if_contains("id") : nullptr;
    if (id && id->is_string()) ids.emplace_back(id->get_string());
  }
  if (!ids.empty()) Upload(VSLNetworkEnum::UPDATE_FACEBOOK_CONTACTS, facebook_friends_list, player->facebookId, ids);
}

// ---- Messages

void ContactsManager::CreatePhonesSMS() {
  std::vector<std::string> phones;
  for (const auto& row : contactsModel.selectedContacts) {
    if (row->friendId.empty() && row->type == ContactDataType::PHONE) phones.push_back(row->phoneId);
  }
  phonesSMS = Joined(phones, ",");
}

void ContactsManager::CheckPhonesSMS(bool skipCheck) {
  // Taken out at once, so the recipients serve for one message; the callback, which may run later,
  // has its own copy.
  const auto phones = std::exchange(phonesSMS, {});
  if (phones.empty() && !skipCheck) return;
  InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage, InviteNewPlayerSource::friend_list,
                                                   [phones](const std::string& link, const std::string& message) {
                                                     Kits::Phone().ComposeSms(phones, message.empty() ? link : message + " " + link);
                                                   });
}

}  // namespace Vostrel
