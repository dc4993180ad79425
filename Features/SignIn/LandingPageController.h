/*
 * Declares the landing page module, which takes a temporary id and answers with the player's
 * choice between a new and an existing account.
 */
#pragma once

#include "Features/SignIn/LandingPageDialog.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct LandingPageInput {
  std::string TempId;
};
struct LandingPageOutput : ModuleResponseBase {
  // Existing stands until OnUserSelection writes the real choice.
  Vostrel::UserSelection UserSelection = Vostrel::UserSelection::Existing;
};

class LandingPageController : public ModuleControllerBase<LandingPageInput, LandingPageOutput> {
 public:
  void StartBehaviour(LandingPageInput input, Callback<const LandingPageOutput&> onModuleFinished) override;

 private:
  void OnUserSelection(UserSelection selection);
};

}  // namespace Vostrel
