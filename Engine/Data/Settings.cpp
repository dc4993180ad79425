/*
 * Finds a setting by its dotted key in the values given by the program or the command line, then
 * in the environment, then in the JSON file, and takes the first that has it. The file is read at
 * the first need and kept beside the given values in one static object, so Reset drops both. Names
 * in braces are filled in on the way out, at each lookup, so a later Set shows at once.
 */
#include "Engine/Data/Settings.h"

#include "Engine/Data/Folders.h"

namespace Engine {
namespace {

struct Sources {
  JsonObject given;  // by whole key
  std::optional<Json> file;
};

Sources& All() {
  static Sources values;
  return values;
}

const Json& File() {
  auto& file = All().file;
  if (file) return *file;
  // An empty object goes in first. A file that is missing or doesn't parse then reads as one
  // without settings, and is reported once, not at every lookup.
  file = JsonObject();
  const auto path = Folders::Package() / "Resources/Settings/build.json";
  if (const auto text = ReadFile(path)) {
    if (!Guarded([&] { file = ParseJson(*text); })) ReportError("No settings from " + path.string());
  } else {
    ReportError("There is no " + path.string());
  }
  return *file;
}

const char* FromEnvironment(std::string_view key) {
  std::string name = "DRAVIK_";
  for (const char c : key) name += c == '.' ? '_' : c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
  return std::getenv(name.c_str());
}

std::optional<Json> Value(std::string_view key) {
  // Given values match by whole key only: one set as "a.b" isn't seen when "a" is asked for.
  if (const auto* given = All().given.if_contains(key)) return *given;
  if (const auto* text = FromEnvironment(key)) return Json(text);
  const auto* found = &File();
  // One member per round: "a.b.c" looks up "a", then "b" in it, then "c". A step into something
  // that is no object finds nothing.
  while (!key.empty()) {
    const auto dot = key.find('.');
    found = found->is_object() ? found->get_object().if_contains(key.substr(0, dot)) : nullptr;
    if (!found) return std::nullopt;
    key = dot == key.npos ? std::string_view() : key.substr(dot + 1);
  }
  return *found;
}

}  // namespace

std::optional<Json> Settings::Find(std::string_view key) {
  const auto found = Value(key);
  if (!found || !found->is_string()) return found;
  std::string_view rest = found->get_string();
  std::string filled;
  // One pass from left to right: with b set to 7, "a{b}c" becomes "a7c". What is filled in isn't
  // searched again, so texts that name each other can't loop. An unknown name stays with its
  // braces.
  for (std::size_t begin, end; (begin = rest.find('{')) != rest.npos && (end = rest.find('}', begin)) != rest.npos;) {
    const auto name = rest.substr(begin + 1, end - begin - 1);
    const auto named = Value(name);
    filled += rest.substr(0, begin);
    if (!named) filled += rest.substr(begin, end + 1 - begin);
    else filled += named->is_string() ? std::string(named->get_string()) : JsonText(*named);
    rest.remove_prefix(end + 1);
  }
  return Json(filled.append(rest));
}

void Settings::Set(std::string_view key, Json value) { All().given[key] = std::move(value); }

void Settings::Take(std::span<char* const> arguments) {
  for (const std::string_view argument : arguments) {
    const auto equals = argument.find('=');
    if (argument.starts_with("--") && equals != argument.npos) {
      // The first equals sign divides: in "--a.b=c=d" it is at 5, so the key is the 3 characters
      // from 2, "a.b", and the value is "c=d".
      Set(argument.substr(2, equals - 2), Json(argument.substr(equals + 1)));
    }
  }
}

void Settings::Reset() { All() = {}; }

}  // namespace Engine
