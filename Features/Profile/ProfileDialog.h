#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/Kits/PracticeCamera.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Features/Profile/ProfileFriendship.h"
#include "Features/Profile/ProfileReboost.h"
#include "Features/Profile/ProfileStatistics.h"
#include "Features/Table/GameModel.h"
#include "Features/VIP/VSLProfileVIPBadges.h"

namespace Vostrel {

// A player's card. Shown with a GameModel::PlayerOnTableData it is that player's, else the player's own. Of a friend who
// sits elsewhere only id, name and picture need be told. At a table it comes up from below so far that the game can
// still be seen, and can be pulled up to all of its height.
class ProfileDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ProfileDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnStart() override;
  void OnDisabled() override;

 private:
  using Seat = GameModel::PlayerOnTableData;
  enum class Layout { Closed, Compact, Full };

  void ShowOwnCard();
  void ShowSeat(const Seat& seat);
  void ShowPerson(const std::string& name, const std::string& avatarId, bool hasPicture);
  void ShowChips(std::int64_t amount);
  void ShowOwnChips();
  void ShowLevel(const std::string& text);
  void ShowVIP();  // the player's own tier
  void ShowProfile(const VSLProfileData& profile);
  static VSLProfileData OwnProfile();

  void SetLayout(Layout layout, float seconds, Ease ease, Callback<> done = {});
  float HeightOf(Layout layout);

  void OnFullProfileClick();
  void OnQuickProfileClick();
  void OnSettingsClick();
  void OnVideoSettingsClick();
  void OnGetChipsClick();
  void OnSendGiftClick();
  void OnGameActionsClick();
  void OnSpeakerToggle();
  void OnReportClick();
  void OnInviteFriendsClick();

  Ref<Node> dialogContent, room, level, ownSeat, otherSeat, giveGift, voices, star;
  Ref<Node> fullProfileButton, quickProfileButton, settingsButton, reportButton, newGameActionMessageIndication;
  Ref<Group> bgCanvasGroup, localUserSettingsPanel, otherUsersSettingsPanel;
  Ref<Text> playerNameLabel, playerBalanceLabel, playerLevelLabel, playerLevelLabelTop;
  Ref<Image> playerImage, playerImageBg, xpProgFill, frame;
  Ref<PracticeCamera> portrait;
  Ref<Toggle> speakerButton;
  Ref<ProfileStatistics> statistics;
  Ref<ProfileFriendship> friendship;
  Ref<SayHiButton> sayHi;
  Ref<ProfileReboost> reboost;
  Ref<VSLProfileVIPBadges> _profileVIPBadges;

  std::string _playerId;
  std::int32_t _playerIndex = 0;
  bool _isQuick = false, isSelfPlayer = false, _isAtTable = false;
  VSLPlayerPicture _picture;
  Ref<Sprite> _usualFrame;
  Tween _slide;
};

}  // namespace Vostrel
