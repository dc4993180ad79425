/*
 * Fills the parts of larger screens from their settings. Show writes texts, colours and icons and,
 * in the buttons, takes over the callbacks; Clear drops these before the base does its own
 * clearing. The timer button goes on by itself after Show: a tween narrows its bar, and OnStep
 * finds out when the time is over.
 */
#include "Core/Views/VSLScreenComponents.h"

#include "Core/Helpers/Strings.h"

namespace Vostrel {
namespace {

const Registered<UITextLabel, PlayerBalance, PlayerMessage, StakesLabels, CloseOrBackButton, TextButton, TimerButton, InviteDisplay,
                 TableSelector, PermissionsVideo, VariableOpacityBackground, PageIndicator>
    registered;

}  // namespace

// ---- Texts

void PlayerBalance::Show(const PlayerBalanceSettings& settings) {
  if (!settings.Amount.empty()) balanceLabel->text = settings.Amount;
}

void PlayerMessage::Show(const PlayerMessageSettings& settings) {
  messageTitle->text = settings.MessageTitle;
  messageBody->text = settings.MessageBody;
}

void StakesLabels::Show(const StakesLabelsSettings& settings) {
  leftSubtitle->text = settings.LeftLabelText;
  rightSubtitle->text = settings.RightLabelText;
  leftTitle->text = settings.TitleLabelText;
  leftSubtitle->color = leftTitle->color = settings.CanPlay ? settings.PrimaryEnabledColor : settings.PrimaryDisabledColor;
  rightSubtitle->color = settings.CanPlay ? settings.SecondaryEnabledColor : settings.SecondaryDisabledColor;
}

// ---- Buttons

void CloseOrBackButton::Show(const CloseOrBackButtonSettings& settings) {
  backIcon->SetActive(settings.IsBackButton);
  closeIcon->SetActive(!settings.IsBackButton);
  _clicked = settings.ButtonClickCallback;
}

void CloseOrBackButton::Clear() {
  // From here on a press finds no callback and does nothing.
  _clicked.Clear();
  VSLUIComponentOf::Clear();
}

void TextButton::Show(const TextButtonSettings& settings) {
  Refresh(settings);
  _clicked = settings.ButtonCallback;
}

void TextButton::Clear() {
  _clicked.Clear();
  VSLUIComponentOf::Clear();
}

void TimerButton::Show(const TimerButtonSettings& settings) {
  // Ends a countdown from earlier settings, whose next step would otherwise narrow the new bar.
  PauseTimer();
  Refresh(settings);
  _time = _timeLeft = settings.TimerButtonTime;
  const Vector2 full = fillerContainer->Size();
  // The width below which the time is over: a bar of 200 with 1 percent gives 2.
  _stopWidth = full.x * static_cast<float>(settings.DesiredStopPercentage) / 100;
  filler->SetSize({_time > 0 ? full.x : 0, full.y});
  _clicked = settings.OnClickCallback;
  _timeOver = settings.OnTimerEndsCallback;
  if (settings.StartTimer && _time > 0) StartTimer();
}

// Changes the label and the skin alone, so a running countdown and its callbacks stay as they are.
void TimerButton::Refresh(const TimerButtonSettings& settings) {
  label->text = settings.ButtonLabel;
  playSkin->GetNode().SetActive(settings.SkinType == TimerButtonSkinType::PLAY);
  getChipsSkin->GetNode().SetActive(settings.SkinType == TimerButtonSkinType::GET_CHIPS);
}

void TimerButton::StartTimer() {
  const auto step = [this](float width) { OnStep(width); };
  // Starts from the width that Show has just set. The narrowing is linear, so a bar of 200 with 10
  // seconds and 1 percent reaches its stop width of 2 after 9.9 seconds.
  _shrinking = Tween::Value(filler->Size().x, 0, _time, step).Ease(Ease::Linear).Target(*this);
}

void TimerButton::OnStep(float width) {
  // Counted apart from the width, for a click to report.
  _timeLeft -= Clock::Delta();
  filler->SetSize({width, filler->Size().y});
  // At 0 percent the stop width is 0, and the bar never gets below that, so the end isn't
  // reported.
  if (width >= _stopWidth) return;
  // Must come before the callback: a further step would report the end again, and pausing
  // afterwards would stop a countdown that the callback itself had started.
  PauseTimer();
  _timeOver.SafeInvoke();
}

void TimerButton::OnClick() {
  // A click ends the countdown too, so the end of the time isn't reported after it.
  PauseTimer();
  // The sum of the frames can run slightly past the time, hence the floor of 0.
  _clicked.SafeInvoke(std::max(_timeLeft, 0.f));
}

void TimerButton::Clear() {
  PauseTimer();
  _clicked.Clear();
  _timeOver.Clear();
  VSLUIComponentOf::Clear();
}

// ---- Others

void InviteDisplay::Show(const InviteDisplaySettings& settings) {
  // An empty name or title keeps the text shown before.
  if (!settings.InviterName.empty()) inviterName->text = settings.InviterName;
  if (!settings.InviteTitle.empty()) inviteTitle->text = settings.InviteTitle;
  const auto& avatar = settings.InviterAvatar;
  // An avatar that is a valid Facebook ID has a social picture to load; any other value just
  // chooses a default avatar.
  _picture.Show(*this, avatarBackground, inviterImage, avatar, VSLGeneralUtils::IsValidFacebookID(avatar));
}

void TableSelector::Show(const TableSelectorSettings& settings) {
  // Setting up the slider can change its value. The callback stays empty until that is done, so
  // that the set-up isn't taken for a choice of the player.
  _chosen.Clear();
  slider->wholeNumbers = true;
  slider->minValue = 0;
  // Indexes start at 0, so 5 tables give 0 to 4. Without tables the limit is 0 rather than -1.
  slider->maxValue = static_cast<float>(std::max(settings.TableCount - 1, 0));
  slider->SetValue(static_cast<float>(settings.CurTableIndex));
  _chosen = settings.SliderCallback;
}

void VariableOpacityBackground::Show(const VariableOpacityBackgroundSettings& settings) {
  switch (settings.OpacityStyle) {
    case Opacity::LIGHT: return background->SetAlpha(lightOpacity);
    case Opacity::DARK: return background->SetAlpha(darkOpacity);
    case Opacity::OPAQUE: return background->SetAlpha(1);
    case Opacity::CLEAR: return background->SetAlpha(0);
  }
}

void PageIndicator::SetIndicator(bool isCurrentPage) {
  fullCircle->SetActive(isCurrentPage);
  emptyCircle->SetActive(!isCurrentPage);
}

// ---- Fields

FIELDS_OF(VSLUIComponentBase, UITextLabel, &T::label)
FIELDS_OF(VSLUIComponentBase, PlayerBalance, &T::balanceLabel)
FIELDS_OF(VSLUIComponentBase, PlayerMessage, &T::messageTitle, &T::messageBody)
FIELDS_OF(VSLUIComponentBase, StakesLabels, &T::leftTitle, &T::leftSubtitle, &T::rightSubtitle)
FIELDS_OF(VSLUIComponentBase, InviteDisplay, &T::avatarBackground, &T::inviterImage, &T::inviterName, &T::inviteTitle)
FIELDS_OF(VSLUIComponentBase, PermissionsVideo, &T::player)
FIELDS_OF(VSLUIComponentBase, VariableOpacityBackground, &T::background, &T::lightOpacity, &T::darkOpacity)
FIELDS_OF(Component, PageIndicator, &T::fullCircle, &T::emptyCircle)

void CloseOrBackButton::Describe(Description<CloseOrBackButton>& d) {
  using T = CloseOrBackButton;
  d.Base<VSLUIComponentBase>().Fields<&T::closeIcon, &T::backIcon>().Methods<&T::OnClick>();
}
void TextButton::Describe(Description<TextButton>& d) {
  d.Base<VSLUIComponentBase>().Fields<&TextButton::label>().Methods<&TextButton::OnClick>();
}
void TimerButton::Describe(Description<TimerButton>& d) {
  using T = TimerButton;
  d.Base<VSLUIComponentBase>().Fields<&T::label, &T::filler, &T::fillerContainer, &T::playSkin, &T::getChipsSkin>();
  d.Methods<&T::OnClick>();
}
void TableSelector::Describe(Description<TableSelector>& d) {
  using T = TableSelector;
  d.Base<VSLUIComponentBase>().Fields<&T::slider>().Methods<&T::OnSliderValueChange, &T::OnPlus, &T::OnMinus>();
}

}  // namespace Vostrel
