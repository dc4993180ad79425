#pragma once

#include "App/Screens/Loading.h"
#include "App/Server/LobbyResponses.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct NameSubmissionInput {
  std::string TempId;
};
struct NameSubmissionOutput : ModuleResponseBase {
  enum class SuccessCode : std::int32_t { name_submit, facebook_clicked, existing_account };
  SuccessCode ResponseType = SuccessCode::name_submit;
  ChangeNameResponse Response;
};

// Gives the player a name. He can also take the one that he has at Facebook, or remember that he has an account.
class NameSubmissionController : public ModuleControllerBase<NameSubmissionInput, NameSubmissionOutput> {
 public:
  void StartBehaviour(NameSubmissionInput input, Callback<const NameSubmissionOutput&> onModuleFinished) override;
  static bool NameValidationCheck(const std::string& name);

 private:
  void CloseDialog();
  void OnUserSubmitName(const std::string& name);
  void OnNameChangeResponse(const ChangeNameResponse& response);
  void OnFacebookButtonClicked(const std::string& typed);
  void OnExistingUser(const std::string& typed);
  void TellAnalytics(const std::string& action) const;

  std::optional<Loading> _loading;
  std::string _typed;  // the name so far, shown again if the dialog opens once more
};

}  // namespace Vostrel
