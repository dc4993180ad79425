/*
 * Leads the player through the configured steps, each shown as one state of FtueLobbyView.
 * StartBehaviour resumes at the saved step, and ShowStep passes over skipped ones, saves its
 * position and shows the next. A background touch moves on within the same run, while a touch on
 * the element ends the run. Finish marks the whole tour as seen; End only closes the view and
 * reports back. _isOver and _clickable are static, so IsInTheWay works without a controller at
 * hand.
 */
#include "Features/Lobby/FtueModuleController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

const std::string kFeature = "lobby_ftue";
constexpr const char* LOBBY_FTUE_LAST_STEP = "LOBBY_FTUE_LAST_STEP";
constexpr std::int32_t SawFTUE = 1;

std::string ImpressionOf(LobbyFtueState state) {
  switch (state) {
    case LobbyFtueState::FriendInvite: return "open_friend_invite_ftue";
    case LobbyFtueState::Wheel: return "open_wheel_ftue";
    case LobbyFtueState::QuickJoin: return "open_quick_join_ftue";
    case LobbyFtueState::BottomBar: return "open_bottom_bar_ftue";
    case LobbyFtueState::TablesCarousel: return "open_carousel_ftue";
    default: return "Unknown";
  }
}

}  // namespace

FIELDS(LobbyFtueResponse::LobbyFtueStateConfiguration, &T::type, &T::clickable, &T::block_bg_click)

FIELDS(LobbyFtueResponse, &T::steps, &T::id)

bool FtueModuleController::ShouldShowFTUE() {
  return Models().configData.should_show_ftue && !VSLFtueStateManager::HasFlag(kFeature, SawFTUE);
}

// While a clickable Wheel step shows, this is false for Wheel and true for QuickJoin. Before the
// first step _clickable is None, so a due tour blocks them all.
bool FtueModuleController::IsInTheWay(LobbyFtueState used) { return !_isOver && _clickable != used && ShouldShowFTUE(); }

void FtueModuleController::ForgetLastStep() {
  Preferences::DeleteKey(LOBBY_FTUE_LAST_STEP);
  Preferences::Save();
}

void FtueModuleController::StartBehaviour(FtueModuleInput input, Callback<const FtueModuleOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  // A negative saved value counts as 0. One past the last step makes Step() null, and ShowStep
  // then finishes at once.
  _step = static_cast<std::size_t>(std::max(0, Preferences::GetInt(LOBBY_FTUE_LAST_STEP)));
  Node* overlay = _parameters.Prefab ? &_parameters.Prefab->Copy(_parameters.FtueParent.Get()) : nullptr;
  _view = overlay ? overlay->Get<FtueLobbyView>() : nullptr;
  if (!_view) {
    // Without this, IsInTheWay would go on blocking the lobby for a tour that can't be shown.
    _isOver = true;
    return Fail("Failed to Load ftue prefab!");
  }
  overlay->SetActive(true);
  _view->Initialize({this, &FtueModuleController::OnBackgroundClick}, {this, &FtueModuleController::OnElementClick},
                    _parameters.ParticipantByStates);
  ShowStep();
}

// Null means the tour is at its end. A step of type None counts as the end too, even if others
// follow it.
const LobbyFtueResponse::LobbyFtueStateConfiguration* FtueModuleController::Step() const {
  const auto& steps = _parameters.Response.steps;
  return _step < steps.size() && steps[_step].type != LobbyFtueState::None ? &steps[_step] : nullptr;
}

void FtueModuleController::ShowStep() {
  while (Step() && _parameters.IsSkipped && _parameters.IsSkipped(Step()->type)) ++_step;
  // Saved after skipping: if step 1 is due but 1 and 2 are skipped, 3 is stored.
  Preferences::SetInt(LOBBY_FTUE_LAST_STEP, static_cast<std::int32_t>(_step));
  Preferences::Save();
  const auto* step = Step();
  if (!step) return Finish();
  _clickable = step->clickable ? step->type : LobbyFtueState::None;
  _view->SetState(step->type, step->clickable);
  Impression(kFeature, ImpressionOf(step->type));
}

void FtueModuleController::OnBackgroundClick() {
  const auto* step = Step();
  if (!step || step->block_bg_click) return;
  // Must come before the increment, because it reports the current step.
  TellAnalytics(false);
  ++_step;
  ShowStep();
}

// The touched element also does its usual job, so the tour ends for now to make way for it.
void FtueModuleController::OnElementClick() {
  TellAnalytics(true);
  ++_step;
  if (!Step()) return Finish();
  // Stores the next step without asking IsSkipped; ShowStep does that in the next run. A touch at
  // step 1 stores 2.
  Preferences::SetInt(LOBBY_FTUE_LAST_STEP, static_cast<std::int32_t>(_step));
  Preferences::Save();
  End();
}

void FtueModuleController::Finish() {
  VSLFtueStateManager::RequestFTUEStateUpdate(kFeature, SawFTUE);
  AnalyticsManager::LogTexts(VSLEventNames::finished_ftue, {{VSLDataKey::config_id, std::to_string(_parameters.Response.id)}});
  End();
}

// The callback may destroy this controller.
void FtueModuleController::End() {
  // Closed first, since nothing here may be used once the callback has run.
  CloseView();
  RunCallback({});
}

void FtueModuleController::CloseView() {
  // Set even without a view, so the lobby is free again. A second call, as from ClearModule after
  // End, changes nothing more.
  _isOver = true;
  _clickable = LobbyFtueState::None;
  if (!_view) return;
  // The lifted element belongs to the lobby, and would be destroyed along with the overlay if it
  // weren't put back first.
  _view->PutBack();
  Destroy(&_view->GetNode());
  _view = nullptr;
}

void FtueModuleController::ClearModule() {
  ModuleControllerBase::ClearModule();
  CloseView();
}

void FtueModuleController::TellAnalytics(bool isClickEvent) const {
  const auto* step = Step();
  AnalyticsManager::LogTexts(VSLEventNames::ftue_lobby_instructions,
                             {{VSLDataKey::tooltip_type, EnumName(step ? step->type : LobbyFtueState::None)},
                              {VSLDataKey::config_id, std::to_string(_parameters.Response.id)},
                              {VSLDataKey::is_click_event, isClickEvent ? "True" : "False"}});
}

}  // namespace Vostrel
