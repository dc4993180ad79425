/*
 * Offers the sign-in buttons allowed by the input's flags and hands one choice back through the
 * callback; going back is an empty choice. _areButtonsInteractable lets a single press through,
 * until the owner enables the buttons again or the dialog is shown anew.
 */
#include "Features/SignIn/AuthenticationDialog.h"

#include "App/Session/ModelsManager.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {
const Registered<AuthenticationDialog> registered;
}

void AuthenticationDialog::Describe(Description<AuthenticationDialog>& d) {
  using T = AuthenticationDialog;
  d.Base<VSLBaseDialog>();
  d.Fields<&T::_facebookButton, &T::_googleButton, &T::_phoneButton, &T::_facebookGift, &T::_facebookGiftText>();
  d.Methods<&T::OnAuthButtonClicked, &T::PerformBackAction>();
}

void AuthenticationDialog::Show(const AuthenticationDialogInput& input) {
  _onCompletionCallback = input.onCompletionCallback;
  SetActiveButtons(input.activeButtons);
  ShowFacebookGift();
  EnableButtonsInteractions();
  Animate(true);
}

void AuthenticationDialog::SetActiveButtons(VSLAuthenticaionType types) {
  const auto show = [&](Button& button, VSLAuthenticaionType type) {
    // A button is shown when its type's bit is set in types; several can be set together.
    button.GetNode().SetActive(static_cast<int>(types) & static_cast<int>(type));
  };
  show(*_facebookButton, VSLAuthenticaionType::Facebook);
  show(*_googleButton, VSLAuthenticaionType::Google);
  show(*_phoneButton, VSLAuthenticaionType::Phone);
}

void AuthenticationDialog::ShowFacebookGift() {
  const auto& rewards = Models().configData.registration_rewards;
  const auto reward = rewards.find(VSLAuthenticaionType::Facebook);
  // Without an entry the amount is 0, which hides the gift.
  const auto amount = reward == rewards.end() ? 0 : reward->second;
  _facebookGift->SetActive(amount > 0);
  _facebookGiftText->text = TextHelper::CurrencyString(amount);
}

void AuthenticationDialog::Choose(std::optional<VSLAuthenticaionType> type) {
  if (!std::exchange(_areButtonsInteractable, false)) return;
  // Copied, as the callback may close this dialog or lead to a new Show while it runs.
  const auto callback = _onCompletionCallback;
  callback(type);
}

void AuthenticationDialog::OnCloseClick() {
  // Presses during the fade are ignored; FadeOutComplete follows when the animation ends.
  _areButtonsInteractable = false;
  Callback<> closed;
  closed.Add(this, [this] { FadeOutComplete(); });
  Animate(false, closed);
}

}  // namespace Vostrel
