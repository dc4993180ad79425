/*
 * Keeps the player's sign-in data as one JSON record in SecureStorage, and brings over what lies
 * in Preferences under older keys. Loading and saving run inside Guarded, so callers see an empty
 * result or false instead of an exception. ConvertOldCredentials first moves an old record whole,
 * and only when that leaves nothing usable does it gather the single entries and the Facebook
 * token. ForgetPlayer clears both stores and ends the provider sessions.
 */
#include "App/Session/AuthenticationDataService.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Social.h"

namespace Vostrel {
namespace {

constexpr std::string_view AUTHENTICATION_CREDENTIALS_SAVE_KEY = "CRD_SAVE";

// Reads an old entry. What is secret doesn't stay there, whether it can be used or not.
struct OldEntry {
  std::string_view key;
  // Points to the member that takes the entry's value, so that one loop can fill them all.
  std::string AuthenticationCredentials::* field;
  bool isSecret;
};
constexpr OldEntry kOldEntries[] = {
    {"playerPass", &AuthenticationCredentials::password, true},  {"playerId", &AuthenticationCredentials::cid, false},
    {"appleUserId", &AuthenticationCredentials::appleId, false}, {"appleTokenId", &AuthenticationCredentials::appleToken, true},
    {"playerPhone", &AuthenticationCredentials::phoneId, false},
};

void MoveOldRecord() {
  const auto text = Preferences::GetString(AUTHENTICATION_CREDENTIALS_SAVE_KEY);
  if (text.empty()) return;
  // A record already in SecureStorage wins; the old text is then dropped without being copied.
  const bool isKept = SecureStorage::Get(AUTHENTICATION_CREDENTIALS_SAVE_KEY).has_value();
  if (!isKept) SecureStorage::Set(AUTHENTICATION_CREDENTIALS_SAVE_KEY, text);
  // Comes last, so that a Set that throws leaves the old text in place for another try.
  Preferences::DeleteKey(AUTHENTICATION_CREDENTIALS_SAVE_KEY);
}

}  // namespace

std::optional<AuthenticationCredentials> AuthenticationDataService::TryLoadCredentials() {
  std::optional<AuthenticationCredentials> credentials;
  Guarded([&] {
    if (const auto text = SecureStorage::Get(AUTHENTICATION_CREDENTIALS_SAVE_KEY)) {
      // If reading throws, the assignment never happens and the result stays empty.
      credentials = FieldNameJson().Read<AuthenticationCredentials>(*text);
    }
  });
  return credentials;
}

bool AuthenticationDataService::TrySaveCredentials(const AuthenticationCredentials& credentials) {
  return Guarded([&] { SecureStorage::Set(AUTHENTICATION_CREDENTIALS_SAVE_KEY, FieldNameJson().Text(credentials)); });
}

void AuthenticationDataService::ForgetPlayer() {
  // Deletes from both stores, as a key may be in either. Only the secure deletion is guarded, and
  // a failure there doesn't keep the preference from being deleted.
  const auto forget = [](std::string_view key) {
    Guarded([&] { SecureStorage::Delete(key); });
    Preferences::DeleteKey(key);
  };
  forget(AUTHENTICATION_CREDENTIALS_SAVE_KEY);
  for (const auto& entry : kOldEntries) forget(entry.key);
  for (const auto* key : {"playerName", "playerEmail", "playerAvatar", "displayName"}) Preferences::DeleteKey(key);
  Preferences::Save();
  // Sessions at other providers end too, or they would sign the player in again at the next start.
  Guarded([] { Kits::Facebook().LogOut(); });
  // Guarded apart from Facebook, so that a failure there doesn't leave the Google session open.
  Guarded([] { Kits::Google().SignOut(); });
}

bool AuthenticationDataService::HasSavedCredentials() {
  const auto saved = TryLoadCredentials();
  // An id and its secret count only as a pair, and blanks count as empty: a cid without a password
  // isn't enough.
  const auto has = [](const std::string& id, const std::string& secret) { return !Trimmed(id).empty() && !Trimmed(secret).empty(); };
  return saved &&
         (has(saved->cid, saved->password) || has(saved->facebookId, saved->accessToken) || has(saved->appleId, saved->appleToken));
}

void AuthenticationDataService::ConvertOldCredentials() {
  Guarded(MoveOldRecord);
  if (HasSavedCredentials()) return;
  AuthenticationCredentials old;
  bool isAny = false;
  for (const auto& [key, field, isSecret] : kOldEntries) {
    old.*field = Preferences::GetString(key);
    // One filled entry is enough to convert. A lone playerId is saved too, though
    // HasSavedCredentials still answers false afterwards.
    isAny |= !Trimmed(old.*field).empty();
  }
  if (const auto& token = Kits::Facebook().Token()) {
    old.facebookId = token->user_id;
    old.accessToken = token->access_token;
    isAny = true;
  }
  if (!isAny) return;
  VSLLogger::Log("Legacy credentials detected - converting and saving.");
  // The old secrets go only after the new record is written; otherwise a failed save would lose
  // them.
  if (!TrySaveCredentials(old)) return;
  for (const auto& entry : kOldEntries) {
    if (entry.isSecret) Preferences::DeleteKey(entry.key);
  }
}

}  // namespace Vostrel
