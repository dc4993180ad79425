#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// A reason to report somebody.
struct ReportToggleModel {
  std::string id, name, button_text;
  static void Describe(Description<ReportToggleModel>& d);
};

struct ReportTextDialogModel {
  std::string report_text_placeholder, report_email_placeholder, report_text_bottom_label;
  bool clearCache = false;  // set by the client: the report is about another player than the last one
  Ref<Sprite> picture;      // of the table, that goes with the report; none if there is none
  static void Describe(Description<ReportTextDialogModel>& d);
};

// How players are reported, as the server configures it.
struct ReportDialogResponse : VSLBaseResponse {
  bool is_active = false;
  std::int32_t report_cooldown_seconds = 0;
  std::string dialog_title, dialog_subtitle;
  std::int32_t max_toggles = 0;
  std::int32_t screenshot_width = 0, screenshot_height = 0;
  std::vector<ReportToggleModel> report_types;
  ReportTextDialogModel report_text_dialog_data;
  std::string hash;  // of this configuration; empty: the one that is known already still holds
  static void Describe(Description<ReportDialogResponse>& d);
};

// A report as it is sent.
struct ReportRequest {
  std::int32_t gameId = 0, gameNumber = 0, tableId = 0;
  std::string reporter, reporterDisplayName, reported;
  std::int32_t playerSeat = 0;
  std::string screenShotUrl, issueId, message, email;
  static void Describe(Description<ReportRequest>& d);
};

}  // namespace Vostrel
