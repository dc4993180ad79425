#include "App/Dialogs/DialogTemplates.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {
namespace {

auto& Sources() {
  static std::map<VSLDialogsEnum, DialogSource::Fetch> sources;
  return sources;
}

}  // namespace

DialogSource::DialogSource(std::initializer_list<std::pair<const VSLDialogsEnum, Fetch>> dialogs) {
  Sources().insert(dialogs);
}

Node* DialogTemplates::Make(VSLDialogsEnum type, Node& parent) {
  if (const auto source = Sources().find(type); source != Sources().end()) return source->second(type, parent);
  const auto path = std::string("Prefabs/dialogs/") + (IsToaster(type) ? "toaster/" : "tall/") + EnumName(type);
  auto* made = Assets::Load<Node>(path);
  if (!made) {
    VSLLogger::LogException("There is no dialog " + path);
    return nullptr;
  }
  made->SetActive(false);  // so that the copy wakes only when it is shown
  return &made->Copy(&parent);
}

bool DialogTemplates::IsToaster(VSLDialogsEnum type) {
  using enum VSLDialogsEnum;
  constexpr std::array toasters{level_up,        send_hello,      friend_request_received, friend_request_accepted,
                                game_invitation, friend_request_expired, information,      facetime_tooltip};
  return std::ranges::find(toasters, type) != toasters.end();
}

}  // namespace Vostrel
