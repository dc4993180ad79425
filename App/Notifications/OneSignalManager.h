#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Kits/Notifications.h"

namespace Vostrel {

struct PushTokenData {
  std::string token;
  bool subscribed = false;
  static void Describe(Description<PushTokenData>& d);
};

// Notifications from the server: the player's permission, and the token by which they reach this phone.
class OneSignalManager : public VSLSingleton<OneSignalManager> {
 public:
  static void Describe(Description<OneSignalManager>& d);

  // Sends the push token if somebody is signed in; an empty one if he wants no notifications.
  void SendPushToken();
  // All who ask before the player has answered get that same answer.
  void AskNotificationPermission(const Callback<bool>& answered);
  // Tells a player without notifications what they are good for, and then asks for the permission. Once in a run.
  void OfferNotifications(const std::string& reason);
  bool acceptedNotificationPermission = false;
  // Tells to whom notifications are addressed.
  static void SetUser(const std::string& id);

  void Init() override;
  void OnStart() override;
  void OnApplicationPause(bool isPaused) override;

 private:
  void HandleNotificationClicked(const PushClick& click);
  void OnPushSubscriptionChanged(const PushSubscriptionChange& change);
  void PromptForPushNotificationsReponse(bool accepted);

  PushTokenData _pushTokenData;
  std::vector<Callback<bool>> _askNotificationPermissionCallbacks;
  std::optional<double> _inFrontSince;  // real time; none in the background
  bool _wereOffered = false;
};

}  // namespace Vostrel
