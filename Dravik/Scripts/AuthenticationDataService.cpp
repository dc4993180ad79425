/*
 * Stores the credentials as JSON text under one key of the secure storage, so there is one saved
 * sign-in at a time. Exceptions are caught by Guarded, and callers see only a plain result.
 */
#include "Dravik/Scripts/AuthenticationDataService.h"

#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

namespace {

constexpr std::string_view storageKey = "CRD_SAVE";

}  // namespace

std::optional<AuthenticationCredentials> AuthenticationDataService::TryLoadCredentials() {
  std::optional<AuthenticationCredentials> credentials;
  // The result isn't needed: a failed read leaves the optional empty, just as when nothing was
  // stored.
  Guarded([&] {
    if (const auto text = SecureStorage::Get(storageKey)) {
      credentials = FieldNameJson().Read<AuthenticationCredentials>(*text);
    }
  });
  return credentials;
}

bool AuthenticationDataService::TrySaveCredentials(const AuthenticationCredentials& credentials) {
  return Guarded([&] { SecureStorage::Set(storageKey, FieldNameJson().Text(credentials)); });
}

bool AuthenticationDataService::TryRemoveSavedCredentials() {
  return Guarded([] { SecureStorage::Delete(storageKey); });
}

}  // namespace Vostrel
