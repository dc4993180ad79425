/*
 * Filters the addresses that may be opened and loads the phone's address book, whose progress
 * arrives as events while the contacts come in one answer.
 */
#include "Engine/Kits/Phone.h"

namespace Engine {
namespace {

struct Book {
  std::string error;
  std::vector<PhoneContact> contacts;
  static void Describe(Description<Book>& d) { d.Fields<&Book::error, &Book::contacts>(); }
};

bool MayOpen(std::string_view url) {
  const auto colon = url.find(':');
  if (colon == url.npos) return false;
  std::string scheme(url.substr(0, colon));
  std::ranges::transform(scheme, scheme.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
  const bool isPage = (scheme == "http" || scheme == "https") && url.substr(colon).starts_with("://");
  // Unsigned, so that the bytes of UTF-8 letters, 0x80 and up, don't turn negative and count as
  // blanks.
  const auto isBlank = [](unsigned char c) { return c <= ' ' || c == 0x7F; };
  return (isPage || scheme == "mailto") && std::ranges::none_of(url, isBlank);
}

}  // namespace

FIELDS(PhoneContact, &T::name, &T::phones)
FIELDS(AddressBookProgress, &T::read, &T::total)

bool PhoneKit::OpenUrl(const std::string& url) {
  if (MayOpen(url)) return Get<bool>("openUrl", {{"url", url}});
  ReportError("This address isn't opened: " + url);
  return false;
}

AddressBookKit::AddressBookKit() : Kit("addressBook") {
  _progressed.Add([this](const AddressBookProgress& progress) { _progress = progress; });
  Connect("progress", _progressed);
}

void AddressBookKit::Load(Callback<const std::string&> done) {
  _contacts.clear();
  Ask<Book>("load", {}, [this, done](Book book) {
    // Contacts and progress are set before done runs, so it can already read the new list.
    _contacts = std::move(book.contacts);
    _progress = {};
    done(book.error);
  });
}

}  // namespace Engine
