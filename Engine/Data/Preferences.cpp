#include "Engine/Data/Preferences.h"

#include "Engine/Base/Report.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Serializer.h"

namespace Engine {
namespace {

struct Store {
  std::filesystem::path file;
  JsonObject values;  // whole numbers, decimals and texts
  bool changed = false;
};

Store& Values() {
  static Store store;
  auto file = Folders::Data() / "preferences.json";
  if (store.file == file) return store;
  store = {file};
  if (const auto text = ReadFile(file)) {
    try {
      store.values = ParseJson(*text).as_object();
    } catch (const std::exception& error) {
      KeepDamaged(file, error.what());
    }
  }
  return store;
}

const Json* Find(std::string_view key) { return Values().values.if_contains(key); }

void Set(std::string_view key, Json value) {
  auto& store = Values();
  auto& kept = store.values[key];
  if (kept == value && kept.kind() == value.kind()) return;
  kept = std::move(value);
  store.changed = true;
}

}  // namespace

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t missing) {
  const auto* found = Find(key);
  return found && found->is_int64() ? static_cast<std::int32_t>(found->get_int64()) : missing;
}

float Preferences::GetFloat(std::string_view key, float missing) {
  const auto* found = Find(key);
  return found && found->is_double() ? static_cast<float>(found->get_double()) : missing;
}

std::string Preferences::GetString(std::string_view key, std::string_view missing) {
  const auto* found = Find(key);
  return std::string(found && found->is_string() ? std::string_view(found->get_string()) : missing);
}

void Preferences::SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, static_cast<double>(value)); }
void Preferences::SetString(std::string_view key, std::string_view value) { Set(key, Json(value)); }

bool Preferences::HasKey(std::string_view key) { return Find(key); }

void Preferences::DeleteKey(std::string_view key) {
  auto& store = Values();
  store.changed |= store.values.erase(key) > 0;
}

void Preferences::DeleteAll() {
  auto& store = Values();
  store.changed |= !store.values.empty();
  store.values.clear();
}

bool Preferences::Save() {
  auto& store = Values();
  if (!store.changed) return true;
  const bool saved = Guarded([&] { WriteFile(store.file, JsonText(store.values)); });
  store.changed = !saved;
  return saved;
}

}  // namespace Engine
