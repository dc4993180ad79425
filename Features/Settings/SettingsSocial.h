#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Button.h"

namespace Vostrel {

// The row of the settings that offers to connect: by Facebook, with its bonus, or by the phone's contacts.
class SettingsSocial : public Component {
 public:
  static void Describe(Description<SettingsSocial>& d);
  void Initialize(bool isFacebook, const Callback<>& call = {});

 private:
  Ref<Button> facebookButton, contactsButton;
  Ref<Node> facebook, contacts, bonusLabel;
};

}  // namespace Vostrel
