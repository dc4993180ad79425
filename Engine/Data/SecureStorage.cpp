#include "Engine/Data/SecureStorage.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "Engine/Data/Folders.h"
#include "Engine/Data/Serializer.h"

namespace Engine {
namespace {

// File: nonce, tag, then the encrypted JSON object of all values.
constexpr std::size_t kKey = 32, kNonce = 12, kTag = 16;

std::filesystem::path KeyFile() { return Folders::Data() / "secure.key"; }
std::filesystem::path ValuesFile() { return Folders::Data() / "secure.bin"; }

unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

void Check(int result) {
  if (result <= 0) throw std::runtime_error("Encryption failed");
}

std::string Random(std::size_t size) {
  std::string bytes(size, '\0');
  Check(RAND_bytes(Bytes(bytes), static_cast<int>(size)));
  return bytes;
}

struct Cipher {
  std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context{EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free};

  Cipher(const std::string& key, std::string_view nonce, bool encrypts) {
    Check(EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(std::string_view(key)), Bytes(nonce), encrypts));
  }
  std::string operator()(std::string_view from) {
    std::string to(from.size(), '\0');
    int size = 0;
    Check(EVP_CipherUpdate(context.get(), Bytes(to), &size, Bytes(from), static_cast<int>(from.size())));
    return to;
  }
  // When decrypting, fails unless the tag fits.
  bool Ends() {
    unsigned char nothing[16];
    int size = 0;
    return EVP_CipherFinal_ex(context.get(), nothing, &size) > 0;
  }
};

JsonObject Load() {
  const auto file = ReadFile(ValuesFile());
  if (!file) return {};
  try {
    const auto key = ReadFile(KeyFile());
    if (!key || key->size() != kKey) throw std::runtime_error("its key is missing");
    if (file->size() < kNonce + kTag) throw std::runtime_error("it is too short");
    auto tag = file->substr(kNonce, kTag);
    Cipher cipher(*key, std::string_view(*file).substr(0, kNonce), false);
    const auto text = cipher(std::string_view(*file).substr(kNonce + kTag));
    Check(EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_SET_TAG, kTag, tag.data()));
    if (!cipher.Ends()) throw std::runtime_error("it was changed from outside");
    return ParseJson(text).as_object();
  } catch (const std::exception& error) {
    KeepDamaged(ValuesFile(), error.what());
    return {};
  }
}

void Store(const JsonObject& values) {
  auto key = ReadFile(KeyFile());
  if (!key || key->size() != kKey) {
    key = Random(kKey);
    WriteFile(KeyFile(), *key);
  }
  const auto nonce = Random(kNonce);
  Cipher cipher(*key, nonce, true);
  const auto hidden = cipher(JsonText(values));
  if (!cipher.Ends()) throw std::runtime_error("Encryption failed");
  std::string tag(kTag, '\0');
  Check(EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_GET_TAG, kTag, tag.data()));
  WriteFile(ValuesFile(), nonce + tag + hidden);
}

}  // namespace

std::optional<std::string> SecureStorage::Get(std::string_view key) {
  const auto values = Load();
  const auto* found = values.if_contains(key);
  return found && found->is_string() ? std::optional(std::string(found->get_string())) : std::nullopt;
}

void SecureStorage::Set(std::string_view key, std::string_view value) {
  auto values = Load();
  values[key] = value;
  Store(values);
}

void SecureStorage::Delete(std::string_view key) {
  auto values = Load();
  if (!values.erase(key) || Guarded([&] { Store(values); })) return;
  std::filesystem::remove(ValuesFile());  // what was deleted must not stay, and a full disk gets room for the rest
  Store(values);
}

}  // namespace Engine
