#pragma once

#include "Dravik/Scripts/BaseScreen.h"

namespace Vostrel {

// The screen of a player who isn't signed in.
class AuthenticationSequencer : public BaseScreen {
 public:
  static void Describe(Description<AuthenticationSequencer>& d) { d.Base<BaseScreen>(); }
  void OnStart() override;
};

}  // namespace Vostrel
