/*
 * Leads a report on a player from the button to the server: picture of the table, reason, words,
 * saving of the picture, sending. Each step is started by a callback of the one before, and the
 * report record, the picture and its thumbnail are shared by all of them and filled in on the way.
 * The server's configuration decides whether this path is open, which reasons are offered and how
 * long the cooldown lasts; without it a simpler dialog is shown. A sent report clears the shared
 * state and blocks the player in video calls.
 */
#include "Features/Profile/ReportManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Server/ConfigResponse.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Content/ScreenShotUtility.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Render/Texture.h"
#include "Features/Profile/FallbackReportDialog.h"
#include "Features/Profile/ReportDialogs.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableModel.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const std::string COOLDOWN_TIMER = "coolDownTimer";
constexpr std::string_view kHash = "report_user_data_hash", kCached = "report_user_cached_data", MISSING = "missing";
const std::string kNoPicture = "Empty URL";
constexpr float kUploadPatience = 15;           // seconds
constexpr std::int32_t kLargestPicture = 4096;  // pixels of a side

std::string NowText() { return DateTime::UtcNow().ToString(); }

std::string OwnIdForLog() {
  const auto id = Models().PlayerId();
  return id.empty() ? std::string(MISSING) : id;
}

template <class T>
T* Showing(VSLDialogsEnum type) {
  // Null both when no such dialog is showing and when it is of another class, so callers need one
  // check only.
  return dynamic_cast<T*>(DialogsManager::Instance()->GetDialogIfShowing(type));
}

}  // namespace

void ReportManager::Describe(Description<ReportManager>& d) { d.Base<VSLSingleton<ReportManager>>(); }

void ReportManager::Init() {
  World::SurviveScenes(GetNode());
  // Cooldown and remembered words belong to the account that logged out, and this object outlives
  // the change of scenes, so they must be reset by hand.
  Models().LoggedOut.Add(this, [this] {
    VSLTimeManager::Instance()->StopTimer(COOLDOWN_TIMER);
    isReportInCoolDown = false;
    _wordsAbout.clear();
  });
}

void ReportManager::SetReportPlayerData(const ReportDialogResponse& received) {
  response = received;
  // A blank hash means that the answer brings no settings of its own, so the last saved ones are
  // used. They are read into a separate record first, so that a text that can't be read leaves the
  // response as it was received.
  if (Trimmed(received.hash).empty()) {
    const auto cached = Preferences::GetString(kCached);
    Guarded([&] {
      ReportDialogResponse known;
      if (!cached.empty() && FieldNameJson().ReadJson(ParseJson(cached), known)) response = known;
    });
  }
  Preferences::SetString(kHash, response.hash);
  Preferences::SetString(kCached, JsonText(FieldNameJson().Write(Boxed(response))));
  Preferences::Save();
}

// ---- The report, step by step

void ReportManager::OnReportButtonClick(const std::string& playerId, std::int32_t seat) {
  const auto table = GameManager::Instance();
  if (!response.is_active || response.report_types.empty()) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::report_fallback,
                                           ReportModel{Models().curGameId, Models().PlayerId(), playerId, seat, NowText()});
    return;
  }
  // Logged before the cooldown is checked, so presses that lead to nothing but a message are
  // counted too.
  AnalyticsManager::LogTexts(VSLEventNames::report_issue_button_clicked, {{VSLDataKey::enabled, isReportInCoolDown ? "True" : "False"},
                                                                          {VSLDataKey::game_id, std::to_string(Models().curGameId)},
                                                                          {VSLDataKey::table_id, std::to_string(Models().curTableId)},
                                                                          {VSLDataKey::sender_user_id, OwnIdForLog()},
                                                                          {VSLDataKey::user_id, playerId},
                                                                          {VSLDataKey::time_left, NowText()}});
  if (isReportInCoolDown) return ShowInfo("Thank you, we have your last report. Please wait a little before the next one.");
  Node* place = table ? table->PlaceOf(playerId) : nullptr;
  if (!place) return ShowInfo("This player has left the table.");

  // Assigning a whole new record drops whatever an earlier, abandoned report had filled in.
  report = {.reported = playerId, .playerSeat = seat};
  // Called with true to put the mark on the player's place and with false to remove it. The mark
  // sits behind a shared pointer so that both calls find the same one even if the function is
  // copied. The place is held by Ref and tested, as the player may leave in between.
  const auto mark = [place = Ref<Node>(place), flag = std::make_shared<Ref<Node>>()](bool isShown) {
    if (isShown && place) *flag = &Assets::Load<Node>("Prefabs/game/report_mark")->Copy(place.Get());
    else if (*flag) Destroy(flag->Get());
  };
  Callback<Ref<Texture>> taken;
  taken.Add(this, &ReportManager::OnScreenShotTaken);
  // The configuration sets the size, and each side is limited by itself: 8000 by 1080 becomes 4096
  // by 1080.
  const Vector2Int size{std::min(response.screenshot_width, kLargestPicture), std::min(response.screenshot_height, kLargestPicture)};
  ScreenShotUtility::Instance()->TakeScreenShot(size, mark, {}, false, taken);
}

void ReportManager::OnScreenShotTaken(Ref<Texture> picture) {
  screenShotTexture = std::move(picture);
  // There may be no picture; the report goes on without one, and the text dialog hides the frame.
  _thumbnail = screenShotTexture ? MakeSprite(*screenShotTexture) : nullptr;
  report.gameId = Models().curGameId;
  report.gameNumber = Table().gameData ? Table().gameData->gameNo : 0;
  report.tableId = Models().curTableId;
  report.reporter = Models().PlayerId();
  if (const auto player = Models().playerModel) report.reporterDisplayName = player->playerDisplay;

  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::report, response);
  auto* dialog = Showing<ReportDialog>(VSLDialogsEnum::report);
  if (!dialog) return;
  // Closing the dialog clears its callbacks, so they are added at each showing, and only after
  // ShowDialog, when there is a dialog to add them to.
  dialog->OnReportToggle.AddOnce(this, &ReportManager::OnReportToggle);
  dialog->OnReportDialogClose.AddOnce(this, &ReportManager::OnReportIssueClose);
}

void ReportManager::OnReportToggle(const ReportToggleModel& reason) {
  report.issueId = reason.id;
  AnalyticsManager::LogTexts(VSLEventNames::report_type_button_clicked, {{VSLDataKey::type, reason.id},
                                                                         {VSLDataKey::name, reason.button_text},
                                                                         {VSLDataKey::game_id, std::to_string(report.gameId)},
                                                                         {VSLDataKey::table_id, std::to_string(report.tableId)},
                                                                         {VSLDataKey::sender_user_id, OwnIdForLog()},
                                                                         {VSLDataKey::user_id, report.reported},
                                                                         {VSLDataKey::time_left, NowText()}});
  // A copy, because picture and clearCache belong to this report while the response is kept for
  // the next ones.
  auto model = response.report_text_dialog_data;
  model.picture = _thumbnail;
  // The exchange remembers the new player and returns the one before. After a report on A, another
  // on A keeps the typed words, and one on B clears them.
  model.clearCache = std::exchange(_wordsAbout, report.reported) != report.reported;
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::report_text, model);
  auto* dialog = Showing<ReportTextDialog>(VSLDialogsEnum::report_text);
  if (!dialog) return;
  dialog->OnReportSubmit.AddOnce(this, &ReportManager::OnReportTextSubmit);
  dialog->OnReportTextClose.AddOnce(this, &ReportManager::OnReportTextClosed);
}

void ReportManager::OnReportTextSubmit(const std::string& message, const std::string& email) {
  report.message = message;
  report.email = email;
  // Has to be set before either path below, because OnScreenShotSaved does nothing without it.
  _isSaving = true;
  if (!screenShotTexture) return OnScreenShotSaved(kNoPicture);
  Callback<const std::string&> saved;
  saved.Add(this, &ReportManager::OnScreenShotSaved);
  ScreenShotUtility::Instance()->SaveScreenShot(screenShotTexture, saved);
  _patience.Kill();
  // Whichever comes first, the saved address or the end of the patience, sends the report; the
  // other then finds _isSaving false and is ignored. Real time is used so that the wait doesn't
  // depend on the speed of the game's clock.
  _patience = Tween::Call(kUploadPatience, [this] { OnScreenShotSaved(kNoPicture); }).Target(*this).InRealTime();
}

void ReportManager::OnScreenShotSaved(const std::string& address) {
  if (!std::exchange(_isSaving, false)) return;  // it took too long, and the report went without it
  _patience.Kill();
  // An empty address is replaced as well, so the server gets the same text whenever there is no
  // picture.
  report.screenShotUrl = address.empty() ? kNoPicture : address;
  // Without a connection nothing is sent, the player isn't blocked, no cooldown starts, and the
  // report and its picture are kept.
  const bool isSent = VSLSocketIOHandler::IsSocketConnected;
  if (isSent) {
    AppManager::Instance()->Send(VSLNetworkEnum::REPORT_USER, report);
    VideoCallManager::Instance()->BlockPlayer(report.reported);
    // Sending and blocking both read the report, so it can be emptied only after them.
    report = {};
    screenShotTexture = nullptr;
    _thumbnail = nullptr;
    // With 60 seconds the flag is set until the timer runs out; with 0 or less it stays off and no
    // timer is started.
    isReportInCoolDown = response.report_cooldown_seconds > 0;
    VSLTimeManager::OnExpireTimer over;
    over.Add(this, [this](const std::string&) { isReportInCoolDown = false; });
    if (isReportInCoolDown) {
      VSLTimeManager::Instance()->StartTimer(response.report_cooldown_seconds, COOLDOWN_TIMER, {}, over);
    }
  }
  // The dialog may have gone while the picture was being saved; the result is then told by a plain
  // message.
  if (auto* dialog = Showing<ReportTextDialog>(VSLDialogsEnum::report_text)) return dialog->OnReportSubmitted(isSent);
  ShowInfo(isSent ? "Your report was sent." : "There is no connection. Your report wasn't sent.");
}

// ---- Given up

void ReportManager::LogClose(VSLEventNames event) {
  // Frees the picture of an abandoned report. The record itself stays, as the log below needs its
  // ids and the next report replaces it.
  screenShotTexture = nullptr;
  _thumbnail = nullptr;
  AnalyticsManager::LogTexts(event, {{VSLDataKey::game_id, std::to_string(report.gameId)},
                                     {VSLDataKey::table_id, std::to_string(report.tableId)},
                                     {VSLDataKey::sender_user_id, OwnIdForLog()},
                                     {VSLDataKey::user_id, report.reported},
                                     {VSLDataKey::time_left, NowText()}});
}

void ReportManager::OnReportIssueClose() { LogClose(VSLEventNames::report_issue_popup_close_x_button_clicked); }
void ReportManager::OnReportTextClosed() { LogClose(VSLEventNames::submit_report_popup_close_x_button_clicked); }

namespace {

void OnConfiguration(const ConfigResponse& configuration) {
  const auto& data = configuration.config_data.report_player_data;
  ReportDialogResponse reports;
  // Settings that are absent or can't be read are ignored, and those already held stay in force.
  if (data.is_object() && FieldNameJson().ReadJson(data, reports)) ReportManager::Instance()->SetReportPlayerData(reports);
}

// Set up as a static object when the program starts, so the configuration is received without
// anybody calling into this code.
const AnybodysPushes reportPushes{{"gotConfig", Push<OnConfiguration>}};
const OpenInTurn reportsInTurn{VSLDialogsEnum::report, VSLDialogsEnum::report_fallback, VSLDialogsEnum::report_text};

}  // namespace
}  // namespace Vostrel
