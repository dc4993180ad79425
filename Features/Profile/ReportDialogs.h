#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/TextField.h"
#include "Features/Profile/ReportRecords.h"

namespace Vostrel {

// One reason for a report; pressing it chooses it.
class ReportToggle : public Component {
 public:
  static void Describe(Description<ReportToggle>& d);
  void Initialize(const ReportToggleModel& reason, Callback<const ReportToggleModel&> chosen);

 private:
  void OnClick() { _chosen(ReportToggleModel(_reason)); }

  Ref<Text> toggleLabelText;
  ReportToggleModel _reason;
  Callback<const ReportToggleModel&> _chosen;
};

// Asks why somebody is reported.
class ReportDialog : public VSLDialogOf<ReportDialogResponse> {
 public:
  static void Describe(Description<ReportDialog>& d);

  Callback<const ReportToggleModel&> OnReportToggle;
  Callback<> OnReportDialogClose;  // without an answer

  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnDisabled() override;

 private:
  void Show(const ReportDialogResponse& configuration) override;
  void OnChosen(const ReportToggleModel& reason);

  Ref<Text> titleLabel, subTitleLabel;
  Ref<Node> toggleGroup;
  Ref<ReportToggle> reasonTemplate;
  std::vector<Ref<ReportToggle>> _reasons;
};

// Asks for words about it and an address for the answer, and tells how the report went.
class ReportTextDialog : public VSLDialogOf<ReportTextDialogModel> {
 public:
  static void Describe(Description<ReportTextDialog>& d);
  // The address without blanks around it; empty when it is none.
  static std::string ValidEmail(std::string_view text);

  Callback<const std::string&, const std::string&> OnReportSubmit;  // message and e-mail
  Callback<> OnReportTextClose;                                     // without sending

  // The listener of OnReportSubmit calls this to tell whether the report was sent.
  void OnReportSubmitted(bool isSent);

  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnDisabled() override;

 private:
  void Show(const ReportTextDialogModel& model) override;
  void OnSubmitClick();
  void OnEmailChanged();
  void SetWaiting(bool isWaiting);

  Ref<TextField> input, emailInput;
  Ref<Text> placeHolder, emailPlaceHolder, bottomLabel, submitButtonText, reportSubmitNotifyText, errorLabel;
  Ref<Button> submitButton;
  Ref<Image> screenshot;
  Ref<Node> reportSubmitNotify;
  Color invalidEmailColor, validEmailColor;
  bool _isWaiting = false;
  Sequence _notice;
};

}  // namespace Vostrel
