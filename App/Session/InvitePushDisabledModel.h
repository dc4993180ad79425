#pragma once

#include "App/Session/ContactData.h"

namespace Vostrel {

// The popup about invited friends who can't be told by a notification.
struct InvitePushDisabledModel {
  using Contacts = std::vector<std::shared_ptr<ContactData>>;

  std::string disabled_push_popup_title = "Your friends {0} could not be reached";
  std::string disabled_push_popup_suffix = ", {0}";
  std::string disabled_push_popup_message = "Message them using the following";
  std::string disabled_push_popup_button_message = "Message";
  std::string disabled_push_popup_button_share_link = "Share";
  std::int32_t disabled_push_popup_max_names = 3;

  // Set by whoever opens the popup.
  Contacts selectedNotificationsDisabledList;
  Callback<> generateLinkCallback;
  Callback<const Contacts&> generateMessageCallback;

  static void Describe(Description<InvitePushDisabledModel>& d);
};

}  // namespace Vostrel
