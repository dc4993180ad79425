/*
 * Pairs settings with the components that show them: each component built on VSLUIComponentOf gets
 * its settings through a private Show. Buttons keep the callback from there and call it on a
 * press, until Clear empties it. Some also override Refresh, which renews their looks but not
 * their callbacks. The page indicator has no settings and is switched directly.
 */
#pragma once

#include "Core/Views/VSLPlayerPicture.h"
#include "Core/Views/VSLUIComponentBase.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Animation/Video.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"

// Parts of which larger screens are made. Their settings say what they show.
namespace Vostrel {

// ---- Texts

struct UITextLabelSettings : VSLUIComponentSettingsBase {
  std::string LabelText;
};
class UITextLabel : public VSLUIComponentOf<UITextLabelSettings> {
 public:
  static void Describe(Description<UITextLabel>& d);

 private:
  void Show(const UITextLabelSettings& settings) override { label->text = settings.LabelText; }
  Ref<Text> label;
};

struct PlayerBalanceSettings : VSLUIComponentSettingsBase {
  std::string Amount;  // as it is shown; empty: keeps the previous amount
};
class PlayerBalance : public VSLUIComponentOf<PlayerBalanceSettings> {
 public:
  static void Describe(Description<PlayerBalance>& d);

 private:
  void Show(const PlayerBalanceSettings& settings) override;
  Ref<Text> balanceLabel;
};

struct PlayerMessageSettings : VSLUIComponentSettingsBase {
  std::string MessageTitle, MessageBody;
};
class PlayerMessage : public VSLUIComponentOf<PlayerMessageSettings> {
 public:
  static void Describe(Description<PlayerMessage>& d);

 private:
  void Show(const PlayerMessageSettings& settings) override;
  Ref<Text> messageTitle, messageBody;
};

struct StakesLabelsSettings : VSLUIComponentSettingsBase {
  std::string LeftLabelText, RightLabelText, TitleLabelText;
  bool CanPlay = true;
  // The primary colours are for the title and the left subtitle, the secondary ones for the right
  // subtitle. CanPlay chooses the enabled or the disabled colour of both.
  Color PrimaryEnabledColor, PrimaryDisabledColor, SecondaryEnabledColor, SecondaryDisabledColor;
};
class StakesLabels : public VSLUIComponentOf<StakesLabelsSettings> {
 public:
  static void Describe(Description<StakesLabels>& d);

 private:
  void Show(const StakesLabelsSettings& settings) override;
  Ref<Text> leftTitle, leftSubtitle, rightSubtitle;
};

// ---- Buttons

struct CloseOrBackButtonSettings : VSLUIComponentSettingsBase {
  bool IsBackButton = false;
  Callback<> ButtonClickCallback;
};
class CloseOrBackButton : public VSLUIComponentOf<CloseOrBackButtonSettings> {
 public:
  static void Describe(Description<CloseOrBackButton>& d);
  // Does nothing before the first Show and after Clear.
  void OnClick() { _clicked.SafeInvoke(); }
  void Clear() override;

 private:
  void Show(const CloseOrBackButtonSettings& settings) override;
  // Show switches on one of them and switches off the other.
  Ref<Node> closeIcon, backIcon;
  Callback<> _clicked;
};

struct TextButtonSettings : VSLUIComponentSettingsBase {
  std::string ButtonLabelText;
  Callback<> ButtonCallback;
};
class TextButton : public VSLUIComponentOf<TextButtonSettings> {
 public:
  static void Describe(Description<TextButton>& d);
  // The callback of the last Show stays in force.
  void SetButtonText(const std::string& text) { label->text = text; }
  void OnClick() { _clicked.SafeInvoke(); }
  void Clear() override;

 private:
  void Show(const TextButtonSettings& settings) override;
  // Ignores the callback in the settings; a new one needs Show.
  void Refresh(const TextButtonSettings& settings) override { SetButtonText(settings.ButtonLabelText); }
  Ref<Text> label;
  Callback<> _clicked;
};

ENUMERATION(TimerButtonSkinType, PLAY, GET_CHIPS)

struct TimerButtonSettings : VSLUIComponentSettingsBase {
  float TimerButtonTime = 0;               // seconds; 0: no countdown
  std::int32_t DesiredStopPercentage = 1;  // how much of its bar is left when the time is over; never with 0
  // With false and a time above 0, the bar stays full and a click reports the whole time.
  bool StartTimer = true;
  std::string ButtonLabel;
  TimerButtonSkinType SkinType = TimerButtonSkinType::PLAY;
  Callback<float> OnClickCallback;  // with the seconds that were left
  Callback<> OnTimerEndsCallback;
};

// A button that presses itself once its bar has run down.
class TimerButton : public VSLUIComponentOf<TimerButtonSettings> {
 public:
  static void Describe(Description<TimerButton>& d);
  void OnClick();
  // Kills the tween for good, so the countdown can't be resumed; only another Show starts one.
  // _timeLeft keeps its value for a later click.
  void PauseTimer() { _shrinking.Kill(); }
  void Clear() override;
  void OnDisabled() override { PauseTimer(); }  // a hidden button must not press itself

 private:
  void Show(const TimerButtonSettings& settings) override;
  void Refresh(const TimerButtonSettings& settings) override;
  void StartTimer();
  // Gets the new width of the bar from the tween and ends the countdown once that is below
  // _stopWidth.
  void OnStep(float width);

  Ref<Text> label;
  // The container's size is the full width, from which the filler shrinks.
  Ref<Node> filler, fillerContainer;
  // The skin type decides which of the two is active.
  Ref<Button> playSkin, getChipsSkin;
  // The first two are seconds, the whole countdown and what is left of it; _stopWidth is a width
  // in the units of the container's size.
  float _time = 0, _timeLeft = 0, _stopWidth = 0;
  Callback<float> _clicked;
  Callback<> _timeOver;
  // Its step uses this button, so it is killed on Clear and when the node is disabled.
  Tween _shrinking;
};

// ---- Others

struct InviteDisplaySettings : VSLUIComponentSettingsBase {
  // InviterAvatar is an id. It chooses the default avatar and, if it is a valid Facebook ID, also
  // the social picture.
  std::string InviterName, InviteTitle, InviterAvatar;
};
// Shows who is waiting for the player at the table.
class InviteDisplay : public VSLUIComponentOf<InviteDisplaySettings> {
 public:
  static void Describe(Description<InviteDisplay>& d);

 private:
  void Show(const InviteDisplaySettings& settings) override;
  Ref<Image> avatarBackground, inviterImage;
  Ref<Text> inviterName, inviteTitle;
  // Held by value, since the answer to a load is bound to this view and writes into this object.
  VSLPlayerPicture _picture;
};

struct TableSelectorSettings : VSLUIComponentSettingsBase {
  // The index counts from 0: the last of 5 tables is 4.
  std::int32_t TableCount = 0, CurTableIndex = 0;
  Callback<std::int32_t> SliderCallback;
};
class TableSelector : public VSLUIComponentOf<TableSelectorSettings> {
 public:
  static void Describe(Description<TableSelector>& d);
  // The slider is set to whole numbers, so the cast cuts nothing off.
  void OnSliderValueChange(float value) { _chosen.SafeInvoke(static_cast<std::int32_t>(value)); }
  // Moves the slider instead of calling _chosen, and stops at its limit: at 4 of 0 to 4, the
  // smaller of 5 and 4 keeps it at 4.
  void OnPlus() { slider->SetValue(std::min(slider->Value() + 1, slider->maxValue)); }
  // At 0, the larger of -1 and 0 keeps it at 0.
  void OnMinus() { slider->SetValue(std::max(slider->Value() - 1, slider->minValue)); }

 private:
  void Show(const TableSelectorSettings& settings) override;
  Ref<Slider> slider;
  // Empty while Show sets up the slider.
  Callback<std::int32_t> _chosen;
};

struct PermissionsVideoSettings : VSLUIComponentSettingsBase {
  Ref<VideoClip> Clip;
};
class PermissionsVideo : public VSLUIComponentOf<PermissionsVideoSettings> {
 public:
  static void Describe(Description<PermissionsVideo>& d);

 private:
  void Show(const PermissionsVideoSettings& settings) override { player->clip = settings.Clip; }
  Ref<VideoPlayer> player;
};

// LIGHT and DARK take their alpha from the fields of the background; OPAQUE is 1 and CLEAR is 0.
ENUMERATION(Opacity, LIGHT, DARK, OPAQUE, CLEAR)

struct VariableOpacityBackgroundSettings : VSLUIComponentSettingsBase {
  Opacity OpacityStyle = Opacity::LIGHT;
};
class VariableOpacityBackground : public VSLUIComponentOf<VariableOpacityBackgroundSettings> {
 public:
  static void Describe(Description<VariableOpacityBackground>& d);

 private:
  void Show(const VariableOpacityBackgroundSettings& settings) override;
  Ref<Image> background;
  // Alpha values: at 0.8, a fifth of what lies behind still shows through.
  float lightOpacity = 0.8f, darkOpacity = 0.95f;
};

// One dot of a pager.
class PageIndicator : public Component {
 public:
  static void Describe(Description<PageIndicator>& d);
  // Sets both circles in one call, so that they never show together.
  void SetIndicator(bool isCurrentPage);

 private:
  Ref<Node> fullCircle, emptyCircle;
};

}  // namespace Vostrel
