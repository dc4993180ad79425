#pragma once

#include "App/Language/LocalizationEnum.h"
#include "App/Session/ContactData.h"
#include "Core/Scrolling/VSLLoopScrollRectItem.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A row of the friends list: a person with what the player can do about him, a title, or a way to find more friends.
class DialogFriendItem : public VSLLoopScrollRectItem {
 public:
  static void Describe(Description<DialogFriendItem>& d);

  void ScrollCellIndex(int index) override;
  Vector2 Size() const override { return {0, _size}; }
  void SetSize(Vector2 size) override { _size = size.y; }
  void OnApplicationPause(bool isPaused) override;

  // The row's second line: where the person is, or when he was last seen.
  static std::string InfoOf(const ContactData& row, std::int64_t utcSeconds);

 private:
  using Contact = std::shared_ptr<ContactData>;
  void UpdateData(const Contact& row);
  void SetData();
  void ShowPerson();
  void ShowOffer();
  void ShowPicture();
  Routine ShowCollected();
  Routine ShowReading();
  Routine ShowNobody();

  void OnRowClick();
  void OnPictureClick();
  void OnInviteButtonClick();
  void OnJoinButtonClick();
  void OnHelloButtonClick();
  void OnAcceptFriendshipClick();
  void HideContact();
  void OnCancelButtonClick();
  void OnSettingsButtonClicked();
  void OnInviteFriendsButtonClick();
  void OnCollectButtonClick();
  void OnAddFromButtonClick();
  void Confirm(LocalizationEnum title, LocalizationEnum message, LocalizationEnum button, std::function<void()> act);

  Contact contactData;
  float _size = 0;
  VSLPlayerPicture _picture;
  RoutineHandle _collected, _addressBookNews;

  Ref<LayoutElement> layout;
  Ref<Image> bg;
  Ref<Text> titleObj;
  Ref<Node> content;
  Ref<Text> playerName, playerInfoLabel;
  Ref<Image> playerImage, playerImageBG;
  Ref<Node> onlineMark, picked, notPicked;
  Ref<Button> inviteButton, joinButton, helloButton, acceptFriendshipButton, crossButton, inviteContactButton, settingsButton,
      collectButton;
  Ref<Text> collectLabel, collectedLabel;

  Ref<Node> addFromObj, loadingObj;
  Ref<Image> addFromIcon, addFromIconBg, contactsProgressBar;
  Ref<Text> addFromTitle, addFromSubtitle, addFromButtonText;
  Ref<Button> addFromButton;
};

// One of those whom the player chose, in the strip above the list. A touch lets him go.
class DialogFriendHeaderItem : public VSLLoopScrollRectItem {
 public:
  static void Describe(Description<DialogFriendHeaderItem>& d);

  void ScrollCellIndex(int index) override;
  Vector2 Size() const override { return _size; }
  void SetSize(Vector2 size) override { _size = size; }

 private:
  void OnRemoveClick();

  std::shared_ptr<ContactData> contactData;
  Vector2 _size{152, 0};
  VSLPlayerPicture _picture;
  Ref<Text> playerNameLabel;
  Ref<Image> playerImage, playerImageBG;
};

}  // namespace Vostrel
