/*
 * Carries tutorial progress between the events bus, the server and the player state. Once Listen
 * has subscribed, each step event becomes a socket request, and the server's message under the
 * same name updates the player state. The queries read that state, so a step just requested does
 * not show in them until the server has answered.
 */
#include "Core/Tutorials/VSLFtueStateManager.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Server/IVSLSocketIOService.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const std::string API_FTUE_STATE = "ftue_state_update_v2";

struct VSLFtueStateChangedData {
  std::string feature;
  std::int32_t bitfield = 0;
  static void Describe(Description<VSLFtueStateChangedData>& d) {
    d.Fields<&VSLFtueStateChangedData::feature, &VSLFtueStateChangedData::bitfield>();
  }
};

// Gives nothing both when there is no player state yet and when that state has no value for the
// feature; callers cannot tell the two apart.
std::optional<std::int32_t> StateOf(const std::string& feature) {
  VSLFtueStateManager::Listen();
  return IVSLPlayerState::Current ? IVSLPlayerState::Current->FtueState(feature) : std::nullopt;
}

void OnStateChanged(const VSLFtueStateChangedData& data) {
  VSLLogger::Log(Format("Updating ftue state for feature {0} with value {1}", data.feature, data.bitfield));
  IVSLPlayerState::Current->TryUpdateFeatureFTUEState(data.feature, data.bitfield);
}

}  // namespace

void VSLFtueStateManager::Listen() {
  static Ref<IVSLEventsService> listeningTo;
  // While the events service is not to be had, the reference stays empty and the next call tries
  // again. Once it is set, further calls return here, so that a step is not sent twice.
  if (listeningTo) return;
  listeningTo = GetService<IVSLEventsService>();
  if (!listeningTo) return;
  listeningTo->AddEventListener<VSLOnFeatureFTUEStepEvent>(
      [](const VSLOnFeatureFTUEStepEvent& event) { RequestFTUEStateUpdate(event.Feature, event.Step); });
}

bool VSLFtueStateManager::HasFlag(const std::string& feature, std::int32_t bits) {
  const auto state = StateOf(feature);
  if (!state) {
    VSLLogger::LogWarning("No FTUE data found for feature " + feature);
    return false;
  }
  // One common bit is enough: a state of 6 has something in common with bits 3, as 6 & 3 is 2, but
  // nothing with bits 1.
  const bool has = (*state & bits) != 0;
  VSLLogger::Log(Format("Does feature {0} with value {1} has bit {2}? {3}", feature, *state, bits, has));
  return has;
}

bool VSLFtueStateManager::GetFtueStateByFeature(const std::string& feature, std::int32_t& step) {
  const auto state = StateOf(feature);
  step = state.value_or(-1);
  return state.has_value();
}

void VSLFtueStateManager::RequestFTUEStateUpdate(const std::string& feature, std::int32_t changeFTUEState) {
  Listen();
  const auto player = IVSLPlayerState::Current ? IVSLPlayerState::Current->PlayerId() : "";
  // Without a player id the request is dropped after the error is logged; it is not kept for
  // later.
  if (player.empty()) return VSLLogger::LogError("No Player Model");
  const auto socket = GetService<IVSLSocketIOService>();
  socket->Off(API_FTUE_STATE);  // one listener, whatever became of the connection since the last request
  socket->On<VSLFtueStateChangedData>(API_FTUE_STATE, OnStateChanged);
  socket->Send(API_FTUE_STATE, {{"cid", player}, {"feature", feature}, {"changed_bit", changeFTUEState}});
}

}  // namespace Vostrel
