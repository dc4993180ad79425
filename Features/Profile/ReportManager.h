#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Events/VSLAnalyticsNames.h"
#include "Engine/Animation/Tween.h"
#include "Features/Profile/ReportRecords.h"

namespace Vostrel {

// Reports a player at the table: a picture of it, a reason, some words. Who is reported can't be seen or heard any more.
class ReportManager : public VSLSingleton<ReportManager> {
 public:
  static void Describe(Description<ReportManager>& d);

  void OnReportButtonClick(const std::string& playerId, std::int32_t seat);
  // Takes what each configuration of the server says of reports.
  void SetReportPlayerData(const ReportDialogResponse& received);

  void Init() override;

 private:
  void OnScreenShotTaken(Ref<Texture> picture);
  void OnReportToggle(const ReportToggleModel& reason);
  void OnReportTextSubmit(const std::string& message, const std::string& email);
  void OnScreenShotSaved(const std::string& address);
  void OnReportIssueClose();
  void OnReportTextClosed();
  void LogClose(VSLEventNames event);

  ReportDialogResponse response;
  ReportRequest report;
  Ref<Texture> screenShotTexture;
  Ref<Sprite> _thumbnail;
  std::string _wordsAbout;  // the player whom the words in the dialog were written about
  bool isReportInCoolDown = false, _isSaving = false;
  Tween _patience;
};

}  // namespace Vostrel
