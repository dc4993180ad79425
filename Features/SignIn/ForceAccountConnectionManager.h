#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Loop/Task.h"
#include "Features/SignIn/AuthenticationTypes.h"

namespace Vostrel {

struct ForceConnectFeatureSettings {
  struct BundleSettings {
    std::string name;
    std::int32_t version = 0;
    static void Describe(Description<BundleSettings>& d);
  };
  bool enabled = false;
  bool skipable = false;  // the player may go on without linking
  std::string id;         // comes back to the server with the link
  VSLAuthenticaionType required_types{};
  BundleSettings bundle;  // holds the dialog
  static void Describe(Description<ForceConnectFeatureSettings>& d);
};

// Some players must link a real account before they go on.
class ForceAccountConnectionManager {
 public:
  // Ends when nothing is asked of the player any more. Gives the server's new answer if he linked an account.
  static Task<std::optional<AuthenticationResponse>> ConnectIfForced(Json settings);
  static Node* FetchDialog(VSLDialogsEnum type, Node& parent);

 private:
  static inline std::string _bundleName;
};

struct ForceAccountConnectionInput {
  ForceConnectFeatureSettings settings;
  Callback<const std::optional<AuthenticationResponse>&> done;
};

class ForceAccountConnectionDialog : public VSLDialogOf<ForceAccountConnectionInput> {
 public:
  static void Describe(Description<ForceAccountConnectionDialog>& d);

  void PerformBackAction() override { OnSkip(); }
  void OnCloseClick() override;
  void OnSkip();
  void OnAuthButtonClicked(VSLAuthenticaionType type);

 private:
  void Show(const ForceAccountConnectionInput& input) override;
  void OnLinked(const VSLAuthenticationResult& result, const AuthenticationResponse* reply);
  void GoOn(const std::optional<AuthenticationResponse>& reply = {});

  Ref<Button> _facebookButton, _googleButton, _phoneButton;
  Ref<Node> _skipButton;
  ForceAccountConnectionInput _input;
  VSLAuthenticaionType _lastLinkType{};
  bool _isLinking = false;
};

}  // namespace Vostrel
