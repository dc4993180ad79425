/*
 * Makes dialogs by their type, either through a function that a feature has registered or by
 * copying a template whose path follows from the type's name. Registration happens in
 * DialogSource's constructor, and Make and Has both look there before they turn to the templates.
 */
#include "App/Dialogs/DialogTemplates.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {
namespace {

// The map is local to the function so that it exists as soon as a static DialogSource in another
// file needs it, whatever order those are constructed in.
auto& Sources() {
  static std::map<VSLDialogsEnum, DialogSource::Fetch> sources;
  return sources;
}

std::string TemplateOf(VSLDialogsEnum type) {
  // So "information" leads to "Prefabs/dialogs/toaster/information" and "store" to
  // "Prefabs/dialogs/tall/store".
  return std::string("Prefabs/dialogs/") + (DialogTemplates::IsToaster(type) ? "toaster/" : "tall/") + EnumName(type);
}

}  // namespace

// For a type that is listed twice, insert keeps the first function.
DialogSource::DialogSource(std::initializer_list<std::pair<const VSLDialogsEnum, Fetch>> dialogs) { Sources().insert(dialogs); }

Node* DialogTemplates::Make(VSLDialogsEnum type, Node& parent) {
  // A source has the last word: if it returns null, the template isn't tried.
  if (const auto source = Sources().find(type); source != Sources().end()) return source->second(type, parent);
  const auto path = TemplateOf(type);
  auto* made = Assets::Load<Node>(path);
  if (!made) {
    VSLLogger::LogException("There is no dialog " + path);
    return nullptr;
  }
  made->SetActive(false);  // so that the copy wakes only when it is shown
  return &made->Copy(&parent);
}

bool DialogTemplates::Has(VSLDialogsEnum type) {
  if (Sources().contains(type)) return true;
  const auto files = Assets::BuiltIn().Files();
  // Compares names in the list of built-in files, without loading the template.
  return std::ranges::find(files, TemplateOf(type) + ".xml") != files.end();
}

bool DialogTemplates::IsToaster(VSLDialogsEnum type) {
  using enum VSLDialogsEnum;
  constexpr std::array toasters{
      level_up,    send_hello,       friend_request_received,         friend_request_accepted,    game_invitation, friend_request_expired,
      information, facetime_tooltip, daily_missions_progress_toaster, chipmaster_overtake_toaster};
  return std::ranges::find(toasters, type) != toasters.end();
}

}  // namespace Vostrel
