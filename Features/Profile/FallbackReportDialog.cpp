/*
 * Lets a player pick a reason for a report and opens a mail draft with it, or blocks the reported
 * player. Initialize writes the body from the ReportModel, OnToggleClick takes the reason for the
 * subject, and OnSubmitButtonClick joins them. Submitting is possible only while a reason is
 * chosen.
 */
#include "Features/Profile/FallbackReportDialog.h"

#include "App/AppManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/MailDraft.h"
#include "Engine/Data/Settings.h"
#include "Engine/Sound/Sound.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<FallbackReportDialog> registered;

const std::string SUBJECT = "Hey, I have a report about ";
constexpr std::string_view MESSAGE_FORMAT = "playerSender: {0}, gameId: {1}, playerId: {2}, playerSeat: {3}, timestamp: {4}";

}  // namespace

void FallbackReportDialog::Describe(Description<FallbackReportDialog>& d) {
  using T = FallbackReportDialog;
  d.Base<VSLBaseDialog>().Fields<&T::group, &T::submitButton, &T::blockButton>();
  d.Methods<&T::OnToggleClick, &T::OnSubmitButtonClick, &T::OnBlockButtonClick>();
}

void FallbackReportDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  group->SetAllOff();
  submitButton->interactable = false;
  const auto* report = data.As<ReportModel>();
  body =
      report ? Format(MESSAGE_FORMAT, report->playerSender, report->gameId, report->playerId, report->playerSeat, report->timestamp) : "";
  // Without a ReportModel the id is empty, which also hides the block button below.
  _playerId = report ? report->playerId : "";
  blockButton->GetNode().SetActive(!_playerId.empty() && Models().configData.isBlockMode);
}

void FallbackReportDialog::Clear() {
  VSLBaseDialog::Clear();
  group->SetAllOff();
}

void FallbackReportDialog::OnToggleClick(bool) {
  // The group is asked instead of the argument, because a toggle going off may mean that another
  // went on or that none is left.
  const auto* chosen = group->FirstActive();
  if (chosen) type = chosen->Name();
  submitButton->interactable = chosen;
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
}

void FallbackReportDialog::OnSubmitButtonClick() {
  VSLLogger::Log("ReportDialog OnSubmitButtonClick");
  OpenMailDraft(Settings::Get("support.reportEmail"), SUBJECT + type, body);
  OnCloseClick();
}

void FallbackReportDialog::OnBlockButtonClick() {
  VideoCallManager::Instance()->BlockPlayer(_playerId);
  // The block is applied to the video call here and also sent to the server.
  AppManager::Instance()->Send(VSLNetworkEnum::BLOCK_USER, Boxed(_playerId));
  OnCloseClick();
}

}  // namespace Vostrel
