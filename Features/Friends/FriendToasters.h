#pragma once

#include "App/Language/LanguagesManager.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// News of another player, with his picture. Takes a FriendNoticeResponse, or a GeneralNoticeResponse that holds one.
class FriendToaster : public VSLBaseToaster {
 public:
  static void Describe(Description<FriendToaster>& d);

  void Initialize(const Boxed& data = {}) override;
  void UpdateData(const Boxed& data = {}) override;
  void Clear() override;

 protected:
  explicit FriendToaster(LocalizationEnum message) : _message(message) {}

  std::int32_t mutualFriends = -1;

 private:
  const LocalizationEnum _message;  // "{0}" stands for the player's name
  Ref<Text> messageText;
  Ref<Image> playerImage, playerImageBg;
  VSLPlayerPicture _picture;
};

class FriendshipAcceptedToaster : public FriendToaster {
 public:
  FriendshipAcceptedToaster() : FriendToaster(LocalizationEnum::TOASTER_FRIEND_REQUEST_ACCEPTED) {}
  static void Describe(Description<FriendshipAcceptedToaster>& d);
};

class ExpiredRequestToaster : public FriendToaster {
 public:
  ExpiredRequestToaster() : FriendToaster(LocalizationEnum::TOASTER_FRIEND_REQUEST_EXPIRED) {}
  static void Describe(Description<ExpiredRequestToaster>& d);
};

class SendHelloToaster : public FriendToaster {
 public:
  SendHelloToaster() : FriendToaster(LocalizationEnum::TOASTER_FRIEND_REQUEST_SAY_HI_MESSAGE) {}
  static void Describe(Description<SendHelloToaster>& d);
};

// The toaster of a friend request, which can be accepted on the spot.
class FriendRequestToaster : public FriendToaster {
 public:
  FriendRequestToaster() : FriendToaster(LocalizationEnum::TOASTER_FRIEND_REQUEST_MESSAGE) {}
  static void Describe(Description<FriendRequestToaster>& d);

  void Initialize(const Boxed& data = {}) override;
  void Clear() override;
  void OnCloseClick() override;

 private:
  void OnAcceptButtonClick();

  Ref<Button> acceptButton;
};

}  // namespace Vostrel
