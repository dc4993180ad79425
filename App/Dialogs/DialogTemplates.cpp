#include "App/Dialogs/DialogTemplates.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"
#include "Features/SignIn/AuthenticationSequencer.h"
#include "Features/SignIn/ForceAccountConnectionManager.h"

namespace Vostrel {
namespace {

constexpr std::string_view DIALOGS_PATH = "Prefabs/dialogs/tall/";
constexpr std::string_view TOASTERS_PATH = "Prefabs/dialogs/toaster/";

using Fetch = Node* (*)(VSLDialogsEnum type, Node& parent);

// Stands for a feature that isn't part of this build.
Node* Absent(VSLDialogsEnum type, Node&) {
  VSLLogger::LogException("No feature provides the dialog " + EnumName(type));
  return nullptr;
}

struct Origin {
  VSLDialogsEnum type;
  std::string_view folder;
  Fetch fetch = nullptr;
  bool isToaster = false;
};

// All others are templates of the tall folder.
const Origin* Find(VSLDialogsEnum type) {
  using enum VSLDialogsEnum;
  static const Origin origins[] = {
      {level_up, TOASTERS_PATH, nullptr, true},
      {send_hello, TOASTERS_PATH, nullptr, true},
      {friend_request_received, TOASTERS_PATH, nullptr, true},
      {friend_request_accepted, TOASTERS_PATH, nullptr, true},
      {game_invitation, TOASTERS_PATH, nullptr, true},
      {friend_request_expired, TOASTERS_PATH, nullptr, true},
      {information, TOASTERS_PATH, nullptr, true},
      {facetime_tooltip, "", Absent, true},
      {daily_missions_progress_toaster, "", Absent},
      {store, "", Absent},
      {purchase_thanks, "", Absent},
      {reelvane, "", Absent},
      {landing, "", AuthenticationSequencer::FetchDialog},
      {authentication, "", AuthenticationSequencer::FetchDialog},
      {name_submit, "", AuthenticationSequencer::FetchDialog},
      {phone_verification, "", AuthenticationSequencer::FetchDialog},
      {ready_room, "", Absent},
      {permissions_loop, "", AuthenticationSequencer::FetchDialog},
      {force_account_connection, "", ForceAccountConnectionManager::FetchDialog},
      {race, "", Absent},
      {bet_on_flop, "", Absent},
      {arena_book, "", Absent},
      {completed_chapter, "", Absent},
      {completed_arena, "", Absent},
      {chapter_completed_reward, "", Absent},
      {diamond_popup, "", Absent},
  };
  const auto found = std::ranges::find(origins, type, &Origin::type);
  return found == std::end(origins) ? nullptr : found;
}

}  // namespace

Node* DialogTemplates::Make(VSLDialogsEnum type, Node& parent) {
  const Origin* origin = Find(type);
  if (origin && origin->fetch) return origin->fetch(type, parent);
  const auto path = std::string(origin ? origin->folder : DIALOGS_PATH) + EnumName(type);
  auto* made = Assets::Load<Node>(path);
  if (!made) {
    VSLLogger::LogException("There is no dialog template " + path);
    return nullptr;
  }
  made->SetActive(false);  // so that the copy wakes only when it is shown
  return &made->Copy(&parent);
}

bool DialogTemplates::IsToaster(VSLDialogsEnum type) {
  const Origin* origin = Find(type);
  return origin && origin->isToaster;
}

}  // namespace Vostrel
