#pragma once

#include "Core/Data/VSLProfileData.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"
#include "Features/Friends/FriendStatus.h"

namespace Vostrel {

// How another player stands to this one, and what he can do about it.
class ProfileFriendship : public Component {
 public:
  static void Describe(Description<ProfileFriendship>& d);

  void Show(const VSLProfileData& profile);
  void Clear();  // until the profile has arrived

 private:
  void OnAddFriendClick();
  void OnAcceptClick();
  void OnPendingClick();
  void SetStatus(FriendStatus status);

  Ref<Button> addFriendButton, acceptFriendRequestButton, pendingButton;
  Ref<Node> friendshipButton;
  Ref<Text> mutualFriendLabel, relationLabel;
  VSLProfileData _profileData;
};

// Greets another player, and is then disabled for a while.
class SayHiButton : public Component {
 public:
  static void Describe(Description<SayHiButton>& d);
  void Show(const std::string& playerId);

 private:
  void OnSendHiClick();
  void Refresh();

  Ref<Button> sendHiButton;
  Ref<Text> sendHiButtonText;
  Ref<Node> helloIcon;
  std::string _playerId;
  Tween _waiting;
};

}  // namespace Vostrel
