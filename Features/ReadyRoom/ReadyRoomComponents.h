/*
 * Declares the view components that the ready room is put together from, most of them paired with
 * a settings struct. The controller fills such a struct, and the component's Show receives it, so
 * a component needs no knowledge of the model. The strip of friends also sends something back: an
 * item hands itself to its delete callback, and the settings carry a callback that takes the
 * removed friend's id.
 */
#pragma once

#include "App/Events/TablePlace.h"
#include "App/Session/ContactData.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Core/Views/VSLUIComponentBase.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Features/VideoChat/CallSeat.h"
#include "Features/VideoChat/VideoSurfaceHandler.h"

namespace Vostrel {

// Title and subtitle stay empty, and the colour keeps its default, when the controller finds no
// kind for the game type.
struct ReadyRoomTitlesSettings : VSLUIComponentSettingsBase {
  std::string Title, SubTitle;
  Color subtitleColor;
};
class ReadyRoomTitles : public VSLUIComponentOf<ReadyRoomTitlesSettings> {
 public:
  static void Describe(Description<ReadyRoomTitles>& d);

 private:
  void Show(const ReadyRoomTitlesSettings& settings) override;
  Ref<Text> titleText, subTitleText;
};

struct LiveOpsMultiplierSettings : VSLUIComponentSettingsBase {
  // The controller fills this from the model's current table even when it switches the badge off,
  // so the id alone doesn't mean that the badge shows.
  std::int32_t TableId = 0;
};
// How much the table counts for the mission that runs.
class LiveOpsMultiplier : public VSLUIComponentOf<LiveOpsMultiplierSettings> {
 public:
  static void Describe(Description<LiveOpsMultiplier>& d);

 private:
  void Show(const LiveOpsMultiplierSettings& settings) override;
  Ref<TablePlace> badge;
};

// The player sees himself as the others will see him: by his camera, or by his picture.
class ReadyRoomCamera : public VSLUIComponentOf<VSLUIComponentSettingsBase> {
 public:
  static void Describe(Description<ReadyRoomCamera>& d);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Show(const VSLUIComponentSettingsBase&) override;
  void FollowCamera();

  Ref<VideoSurfaceHandler> videoSurface;
  Ref<Image> background, avatar;
  VSLPlayerPicture _picture;
  CallSeat _own;
};

// A friend whom the player brings along.
class ReadyRoomFriendItem : public Component {
 public:
  static void Describe(Description<ReadyRoomFriendItem>& d);
  void SetFriendData(const ContactData& contact);
  void OnDeleteFriend() { OnDeleteFriendItem.SafeInvoke(*this); }

  // The delete callback passes the item and no id, so a listener reads here which friend is meant.
  std::string FriendId;
  Callback<ReadyRoomFriendItem&> OnDeleteFriendItem;

 private:
  Ref<Image> friendAvatarBackground, friendAvatar;
  Ref<Text> friendName;
  VSLPlayerPicture _picture;
};

struct ReadyRoomFriendsListSettings : VSLUIComponentSettingsBase {
  // A copy of the controller's list that shares the contacts themselves: when the controller
  // erases a friend from its own list, this one keeps its length.
  std::vector<std::shared_ptr<ContactData>> Friends;
  Callback<const std::string&> RemoveFriendCallBack;  // with his id
};

// The strip of friends, which opens by itself.
class ReadyRoomFriendsList : public VSLUIComponentOf<ReadyRoomFriendsListSettings> {
 public:
  static void Describe(Description<ReadyRoomFriendsList>& d);
  void ToggleList(bool isOpen);

 private:
  void Show(const ReadyRoomFriendsListSettings& settings) override;
  void Refresh(const ReadyRoomFriendsListSettings&) override {}  // it knows whom the player has removed
  void OnDeleteFriend(ReadyRoomFriendItem& item);
  float Width() const;
  void ShowCount();

  Ref<Node> friendItem, friendsListContainer, friendsListRoot;
  Ref<Toggle> friendListToggle;
  Ref<Animator> listAnimator;
  Ref<Text> friendsCount;
  float cellSize = 150, padding = 0, resizeEaseDuration = 0.25f;
  std::int32_t maxCells = 5;
  Ease resizeEase = Ease::OutCubic;

  std::vector<Ref<ReadyRoomFriendItem>> _friendItems;
  Callback<const std::string&> _removed;
  Tween _resizing;
};

}  // namespace Vostrel
