#pragma once

#include "App/Server/InboxResponses.h"
#include "Core/Base/Vostrel.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A reward from the inbox, with the face of who sent it.
class RewardCard : public Component {
 public:
  void Init(InboxData data);
  void RevealAnimation();
  // Sender and type, by which the reward is collected.
  std::pair<std::string, std::string> GetCollectData() const { return {rewardData.sender, rewardData.type}; }
  static void Describe(Description<RewardCard>& d);

 private:
  Ref<Text> nameText, rewardText;
  Ref<Image> avatar, avatarBG;
  InboxData rewardData;
  VSLPlayerPicture _picture;
};

}  // namespace Vostrel
