// News of friends.

#include "App/Dialogs/DialogsManager.h"
#include "App/Server/SocialResponses.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

// Other types concern the friends list alone.
constexpr std::pair<std::string_view, VSLDialogsEnum> toasters[]{
    {"add_friend", VSLDialogsEnum::friend_request_received},
    {"accept_friend", VSLDialogsEnum::friend_request_accepted},
    {"hello", VSLDialogsEnum::send_hello},
};

void OnGeneralNotice(const GeneralNoticeResponse& notice) {
  for (const auto& [type, toaster] : toasters) {
    if (notice.notice_data.type != type) continue;
    DialogsManager::Instance()->AddToasterToQueue(toaster, notice.notice_data.response);
    Sound::Play(VSLSoundsEnum::FRIEND_SAY_HI);
  }
}

const ServerPushes pushes{{"generalNotice", Push<OnGeneralNotice>}};

}  // namespace
}  // namespace Vostrel
