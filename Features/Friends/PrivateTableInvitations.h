#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Pager.h"
#include "Engine/UI/Text.h"
#include "Features/Friends/InvitationsModel.h"

namespace Vostrel {

// An invitation to a friend's table, with those who sit there. In the game it comes as a toaster, "game_invitation".
class PrivateTableInvitationItem : public VSLBaseToaster {
 public:
  static void Describe(Description<PrivateTableInvitationItem>& d);

  void InitData(const GameInvitationModel& invitation);
  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;
  void Clear() override;

  std::int32_t GameId() const { return inviteData.gameId; }

 private:
  void OnJoinButtonClick();

  Ref<Button> joinButton;
  Ref<Text> titleLabel, subtitleLabel;
  Ref<Image> masterPlayerImage, masterPlayerImageBg;
  std::vector<Ref<Node>> playersImages;  // with an image on a disc each
  VSLPlayerPicture _masterPicture;
  std::vector<VSLPlayerPicture> _pictures;
  GameInvitationModel inviteData;
  bool isToaster = false;
};

// The lobby's invitations, one beside the other:
//
//   Assets::Load<PrivateTableInvitations>(PrivateTableInvitations::Template)
class PrivateTableInvitations : public Component {
 public:
  static constexpr std::string_view Template = "Prefabs/lobby/invitations";
  static void Describe(Description<PrivateTableInvitations>& d);

  // New ones are added; only Clear removes any.
  void UpdateData(const std::vector<GameInvitationModel>& invitations);
  void Show(bool isShow);
  void Clear();
  bool IsShowing() const { return isShowing; }

 private:
  Ref<Node> bg, listContent, dotsPanel, cardTemplate, dotTemplate;
  Ref<Pager> horizontalScrollSnap;
  std::vector<Ref<PrivateTableInvitationItem>> items;
  std::vector<Ref<Node>> dotsItems;
  bool isShowing = false;
};

}  // namespace Vostrel
