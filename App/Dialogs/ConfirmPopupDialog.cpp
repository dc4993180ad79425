/*
 * Fills a confirmation popup from its info and animates it in and out. Show replaces texts,
 * buttons and listeners before it starts the opening animation; OnCloseClick removes the
 * listeners, plays the animation backwards and calls CloseNow at its end. Both tweens are kept as
 * members so that a new animation or a disabled dialog can stop the running ones.
 */
#include "App/Dialogs/ConfirmPopupDialog.h"

namespace Vostrel {
namespace {

const Registered<ConfirmPopupDialog> registered;

constexpr float kSeconds = 0.33f, kDelay = 0.16f, kDark = 0.65f;

}  // namespace

FIELDS_OF(VSLBaseDialog, ConfirmPopupDialog, &T::_content, &T::_darkBg, &T::_backAreaZone, &T::_title, &T::_message, &T::_confirmButtonText,
          &T::_dangerButtonText, &T::_backButton, &T::_confirmButton, &T::_dangerButton)

void ConfirmPopupDialog::Show(const ConfirmDialogInfo& info) {
  // Without this, a dialog that is shown again would also run the actions of the earlier info.
  RemoveListeners();
  _title->text = info.TitleMessage;
  _message->text = info.Message;
  _confirmButtonText->text = _dangerButtonText->text = info.ConfirmButtonText;
  _confirmButton->GetNode().SetActive(!info.IsDanger);
  _dangerButton->GetNode().SetActive(info.IsDanger);
  _backAreaZone->onClick.Callback<>::Add(info.BackAction);
  _backButton->onClick.Callback<>::Add(info.BackAction);
  // Both buttons get the action, though only the one that suits IsDanger is active.
  for (const auto& yes : {_confirmButton, _dangerButton}) yes->onClick.Callback<>::Add(info.ConfirmAction);
  Animate(true);
}

void ConfirmPopupDialog::RemoveListeners() {
  for (const auto& button : {_backAreaZone, _backButton, _confirmButton, _dangerButton}) button->onClick.RemoveAllListeners();
}

void ConfirmPopupDialog::Clear() {
  VSLBaseDialog::Clear();
  RemoveListeners();
}

void ConfirmPopupDialog::OnCloseClick() {
  // A second click while it closes would otherwise start the closing animation over from full
  // size.
  if (animationState == AnimationState::close) return;
  Clear();
  animationState = AnimationState::close;
  Animate(false, Callback<>(this, &ConfirmPopupDialog::CloseNow));
}

void ConfirmPopupDialog::Animate(bool show, Callback<> onComplete) {
  _grow.Kill();
  _fade.Kill();
  // Showing goes from 0 to 1 and hiding from 1 to 0, so the background's alpha runs from 0 to 0.65
  // or back.
  const float from = show ? 0 : 1, to = 1 - from;
  _content->SetScale({from, from, from});
  _grow = Tween::Scale(*_content, to, kSeconds).Delay(kDelay).Ease(show ? Ease::OutBack : Ease::InBack);
  _grow.OnComplete(std::move(onComplete));
  _darkBg->SetAlpha(from * kDark);
  _fade = Tween::Fade(*_darkBg, to * kDark, kSeconds).Delay(kDelay);
}

void ConfirmPopupDialog::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  _grow.Kill();
  _fade.Kill();
}

}  // namespace Vostrel
