#pragma once

#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {

// A friend who was invited to the table. After the waiting time he can be greeted; later the invitation is dropped.
class InvitedFriendItem : public Component {
 public:
  static void Describe(Description<InvitedFriendItem>& d);
  enum class Period { Waiting, Hello, Over };
  static Period PeriodOf(const GameInvitesStatusModel::PlayerData& player, double now);

  void Initialize(const GameInvitesStatusModel::PlayerData& player);
  void UpdateData(const GameInvitesStatusModel::PlayerData& player);
  const std::string& Username() const { return playerData.username; }

 private:
  void OnItemButtonClick();

  Ref<Image> playerImage, playerImageBg;
  Ref<Node> onlineImage, sentImage, helloImage;
  Ref<Button> actionButton;
  GameInvitesStatusModel::PlayerData playerData;
  VSLPlayerPicture _picture;
};

// The invited friends, in a row.
class InvitationsPanelController : public Component {
 public:
  static void Describe(Description<InvitationsPanelController>& d);

  bool IsListEmpty() const { return items.empty(); }
  void UpdateData();

  void OnCreated() override;
  void OnEnabled() override { StartRoutine(Follow()); }

 private:
  Routine Follow();

  Ref<Node> listObj;
  Ref<InvitedFriendItem> friendPrefab;
  std::vector<Ref<InvitedFriendItem>> items;
};

// Opens the list of friends, who can be called to the table.
void InviteFriendsToTable();

class InviteFriendButton : public Component {
 public:
  static void Describe(Description<InviteFriendButton>& d);
  virtual void OnInviteFriendButtonClick() { InviteFriendsToTable(); }
};

// The invite button with a bubble that now and then suggests inviting friends.
class InvitePrompt : public InviteFriendButton {
 public:
  static void Describe(Description<InvitePrompt>& d);

  struct Situation {
    std::size_t players = 0, invited = 0;
    std::optional<float> sinceHidden;  // seconds; none: it hasn't been shown here
  };
  static bool ShouldPrompt(const Situation& now, float duration, float cooldown);

  void OnInviteFriendButtonClick() override;
  void OnStart() override;

 private:
  void OnState();
  void SetInvitePromptVisible(bool isVisible);

  Ref<Node> _invitePrompt;
  std::optional<double> _invitePromptHideTime;
  Tween _hiding, _invitePromptMotion;
};

}  // namespace Vostrel
