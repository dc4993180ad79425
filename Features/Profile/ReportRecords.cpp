/*
 * Binds the records of a report to the fields by which they are read and written. ReportRequest
 * spells out names such as "game_id" where they differ from its members'.
 */
#include "Features/Profile/ReportRecords.h"

namespace Vostrel {

// ReportTextDialogModel leaves out clearCache and picture here, because the client fills them in
// itself.
FIELDS(ReportToggleModel, &T::id, &T::name, &T::button_text)
FIELDS(ReportTextDialogModel, &T::report_text_placeholder, &T::report_email_placeholder, &T::report_text_bottom_label)
FIELDS_OF(VSLBaseResponse, ReportDialogResponse, &T::is_active, &T::report_cooldown_seconds, &T::dialog_title, &T::dialog_subtitle,
          &T::max_toggles, &T::screenshot_width, &T::screenshot_height, &T::report_types, &T::report_text_dialog_data, &T::hash)

void ReportRequest::Describe(Description<ReportRequest>& d) {
  using T = ReportRequest;
  d.Wire<&T::gameId>("game_id").Wire<&T::gameNumber>("game_number").Wire<&T::tableId>("table_id");
  d.Field<&T::reporter>().Wire<&T::reporterDisplayName>("reporter_display_name").Field<&T::reported>();
  d.Wire<&T::playerSeat>("player_seat").Wire<&T::screenShotUrl>("screenshot_url").Wire<&T::issueId>("issue_id");
  d.Fields<&T::message, &T::email>();
}

}  // namespace Vostrel
