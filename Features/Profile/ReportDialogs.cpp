/*
 * Holds the two dialogs of a report: one lists the reasons to choose from, the other takes a
 * message and an e-mail address. Neither sends anything; they pass the answers on through
 * callbacks, which the listener has to add after each opening because both dialogs clear them in
 * OnDisabled. The text dialog locks itself on submitting and stays locked until the listener calls
 * OnReportSubmitted, which shows either an error or a short notice before closing.
 */
#include "Features/Profile/ReportDialogs.h"

#include <set>

#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<ReportToggle, ReportDialog, ReportTextDialog> registered;

constexpr float kNoticeRise = 50;

}  // namespace

// ---- Reasons

void ReportToggle::Describe(Description<ReportToggle>& d) {
  d.Base<Component>().Fields<&ReportToggle::toggleLabelText>().Methods<&ReportToggle::OnClick>();
}

void ReportToggle::Initialize(const ReportToggleModel& reason, Callback<const ReportToggleModel&> chosen) {
  _reason = reason;
  _chosen = std::move(chosen);
  toggleLabelText->text = reason.button_text.empty() ? reason.name : reason.button_text;
}

FIELDS_OF(VSLBaseDialog, ReportDialog, &T::titleLabel, &T::subTitleLabel, &T::toggleGroup, &T::reasonTemplate)

void ReportDialog::Show(const ReportDialogResponse& configuration) {
  titleLabel->text = configuration.dialog_title;
  subTitleLabel->text = configuration.dialog_subtitle;
  for (const auto& old : std::exchange(_reasons, {})) Destroy(&old->GetNode());
  std::set<std::string> known;
  for (const auto& reason : configuration.report_types) {
    // Counts rows built, not reasons read, so ids a, a, b with a limit of 2 give a and b. A limit
    // of 0 gives no rows, and a negative one is never reached.
    if (std::ssize(_reasons) == configuration.max_toggles) break;
    if (!known.insert(reason.id).second) continue;
    auto& row = *reasonTemplate->GetNode().Copy(toggleGroup.Get()).Get<ReportToggle>();
    row.GetNode().SetActive(true);
    row.Initialize(reason, {this, &ReportDialog::OnChosen});
    _reasons.emplace_back(&row);
  }
  PreAnimate();
  Animate(true);
}

void ReportDialog::OnChosen(const ReportToggleModel& reason) {
  Sound::Play(VSLSoundsEnum::SELECT);
  // Closing can run OnDisabled, which clears the callbacks, so the listener is copied first. It is
  // called after closing so that it can open the next dialog. The reason stays valid because the
  // toggle passes a copy of its own.
  const auto chosen = OnReportToggle;
  CloseNow();
  chosen.SafeInvoke(reason);
}

void ReportDialog::OnCloseClick() {
  OnReportDialogClose.SafeInvoke();
  Animate(false, [this] { CloseNow(); });
}

void ReportDialog::OnDisabled() {
  OnReportToggle.Clear();
  OnReportDialogClose.Clear();
  VSLDialogOf::OnDisabled();
}

// ---- Words

void ReportTextDialog::Describe(Description<ReportTextDialog>& d) {
  using T = ReportTextDialog;
  d.Base<VSLBaseDialog>()
      .Fields<&T::input, &T::emailInput, &T::placeHolder, &T::emailPlaceHolder, &T::bottomLabel, &T::submitButtonText,
              &T::reportSubmitNotifyText, &T::errorLabel, &T::submitButton, &T::screenshot, &T::reportSubmitNotify, &T::invalidEmailColor,
              &T::validEmailColor>();
  d.Methods<&T::OnSubmitClick, &T::OnEmailChanged>();
}

// Blanks around the text don't count. The part before the at sign may have 1 to 64 characters, and
// the domain needs at least one dot with something on both sides, so a single word fails. The
// length limit applies after trimming.
std::string ReportTextDialog::ValidEmail(std::string_view text) {
  constexpr std::string_view address = R"(^[^\s@<>",;]{1,64}@[^\s@<>",;.]+(\.[^\s@<>",;.]+)+$)";
  const std::string trimmed(Trimmed(text));
  return trimmed.size() <= 254 && TextHelper::RegexMatch(trimmed, address) ? trimmed : "";
}

void ReportTextDialog::Show(const ReportTextDialogModel& model) {
  placeHolder->text = model.report_text_placeholder;
  emailPlaceHolder->text = model.report_email_placeholder;
  bottomLabel->text = model.report_text_bottom_label;
  // Otherwise the words typed last time are still there. The e-mail address is kept in either
  // case.
  if (model.clearCache) input->SetText("");
  screenshot->sprite = model.picture;
  // The frame is the picture's parent, so without a picture the frame goes too.
  screenshot->GetNode().Parent()->SetActive(bool(model.picture));
  reportSubmitNotify->SetActive(false);
  SetWaiting(false);
  // The address left from last time gets its colour here, as nobody has edited it yet.
  OnEmailChanged();
  PreAnimate();
  Animate(true);
}

void ReportTextDialog::SetWaiting(bool isWaiting) {
  _isWaiting = isWaiting;
  submitButton->interactable = input->interactable = emailInput->interactable = !isWaiting;
  submitButtonText->text = isWaiting ? "reporting..." : "submit";
  errorLabel->text = "";
}

void ReportTextDialog::OnEmailChanged() {
  emailInput->label->color = ValidEmail(emailInput->GetText()).empty() ? invalidEmailColor : validEmailColor;
}

void ReportTextDialog::OnSubmitClick() {
  if (_isWaiting) return;
  // Must come before the callback: the listener may answer within the call, and locking afterwards
  // would undo the unlocking in OnReportSubmitted. An invalid address is passed on as empty and
  // doesn't hold the report back.
  SetWaiting(true);
  OnReportSubmit.SafeInvoke(input->GetText(), ValidEmail(emailInput->GetText()));
}

void ReportTextDialog::OnReportSubmitted(bool isSent) {
  // This empties the error label, so it has to come before the error is written. After a failure
  // the typed words stay.
  SetWaiting(false);
  if (!isSent) {
    errorLabel->text = "There is no connection. Your report wasn't sent.";
    return;
  }
  input->SetText("");
  Animate(false);
  reportSubmitNotify->SetActive(true);
  auto& group = *reportSubmitNotify->Get<Group>();
  // The last run left the notice raised, so its starting point is set again. It fades in while
  // rising for 1 second, rests for 0.5 and fades out for 1, so the dialog closes after 2.5
  // seconds.
  group.alpha = 0;
  reportSubmitNotify->SetAnchoredPosition({});
  _notice.Kill();
  _notice = Sequence::New()
                .Append(Tween::Fade(group, 1, 1))
                .Join(Tween::Move(*reportSubmitNotify, {0, kNoticeRise}, 1))
                .Wait(0.5f)
                .Append(Tween::Fade(group, 0, 1));
  _notice.OnComplete(this, [this] { CloseNow(); });
}

void ReportTextDialog::OnCloseClick() {
  if (_isWaiting || _notice.IsPlaying()) return;  // the report is on its way
  OnReportTextClose.SafeInvoke();
  Animate(false, [this] { CloseNow(); });
}

void ReportTextDialog::OnDisabled() {
  // A notice still running would call CloseNow on a dialog that has already gone.
  _notice.Kill();
  OnReportSubmit.Clear();
  OnReportTextClose.Clear();
  VSLDialogOf::OnDisabled();
}

}  // namespace Vostrel
