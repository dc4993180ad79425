// News of friends.

#include "Core/GeneralData/VSLSoundsEnum.h"
#include "Dravik/Scripts/DialogsManager.h"
#include "Dravik/Scripts/Network/ServerPush.h"
#include "Dravik/Scripts/Network/SocialResponses.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

// Other types concern the friends list alone.
constexpr std::pair<std::string_view, VSLDialogsEnum> toasters[]{
    {"add_friend", VSLDialogsEnum::friend_request_received},
    {"accept_friend", VSLDialogsEnum::friend_request_accepted},
    {"hello", VSLDialogsEnum::send_hello},
};

// Queues the toaster that belongs to the notice's type, with the response as its data, and plays a
// sound. A type that isn't in the table runs through the loop without effect.
void OnGeneralNotice(const GeneralNoticeResponse& notice) {
  for (const auto& [type, toaster] : toasters) {
    if (notice.notice_data.type != type) continue;
    DialogsManager::Instance()->AddToasterToQueue(toaster, notice.notice_data.response);
    Sound::Play(VSLSoundsEnum::FRIEND_SAY_HI);
  }
}

// Ties the handler to its push name when this static object is constructed, so nothing else here
// refers to it.
const ServerPushes pushes{{"generalNotice", Push<OnGeneralNotice>}};

}  // namespace
}  // namespace Vostrel
