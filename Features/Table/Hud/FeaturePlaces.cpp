#include "Features/Table/Hud/FeaturePlaces.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Reelvane/IVSLReelvaneManager.h"
#include "Features/Reelvane/SlotSettings.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<FeaturePlaces, SlotButton> registered;

constexpr double kReportPause = 5;  // seconds

}  // namespace

void FeaturePlaces::Describe(Description<FeaturePlaces>& d) {
  d.Base<HudPanel>();
}

void FeaturePlaces::Draw(const HudState&) {
  const auto* table = Models().GetCurrentTableData();
  if (table) GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnGameUpdateEvent(table->isPrivateTable));
}

// ---- The slot machine

void SlotButton::Describe(Description<SlotButton>& d) {
  d.Base<HudPanel>().Fields<&SlotButton::slotButtonPanel, &SlotButton::slotButtonLabel>();
  d.Field<&SlotButton::aside>({.optional = true}).Methods<&SlotButton::OnSlotButtonClicked>();
}

bool SlotButton::IsOffered(const HudState& state, const SlotConfiguration& slots, std::int32_t tableId) {
  const auto& action = state.player.playerAction;
  const bool isOut = action == GameEnum::GAME_ACTION_FOLD || action == GameEnum::GAME_ACTION_WAIT;
  return isOut && state.game.players.size() > 1 && slots.enabled && slots.config_data &&
         slots.config_data->GetSlotTableDataFromId(tableId);
}

void SlotButton::Draw(const HudState& state) {
  const auto& slots = SlotSettings::Current();
  const auto slotsService = FindService<IVSLReelvaneManager>();
  const bool isOffered = slotsService && IsOffered(state, slots, Models().curTableId);
  slotButtonPanel->SetActive(isOffered);
  if (state.isOwnTurn && slotsService) slotsService->ForgetClosedByHand();
  if (!isOffered) return CloseSlots();
  const auto& texts = slots.config_data->metadata;
  const bool hasFreeSpins = slots.user_data && slots.user_data->free_spins > 0;
  slotButtonLabel->text = hasFreeSpins ? texts.button_free_spins_text : texts.button_text;
  if (slotsService->OpensByItself()) slotsService->ShowSlotDialog();
}

void SlotButton::Hide() {
  slotButtonPanel->SetActive(false);
  CloseSlots();
}

void SlotButton::OnUpdate() {
  const bool isOpen = DialogsManager::Instance()->IsShowing(VSLDialogsEnum::reelvane);
  if (std::exchange(_isMachineOpen, isOpen) != isOpen && aside) aside->alpha = isOpen ? 0 : 1;
}

// It lies where the player's moves are.
void SlotButton::CloseSlots() {
  if (const auto slots = FindService<IVSLReelvaneManager>()) slots->CloseSlotDialog();
}

void SlotButton::OnSlotButtonClicked() {
  const auto slots = FindService<IVSLReelvaneManager>();
  if (!slots) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  if (!slots->ShowSlotDialog() || Clock::Time() < _nextReport) return;
  _nextReport = Clock::Time() + kReportPause;
  AnalyticsManager::LogEvent(VSLEventNames::slot_icon_clicked, {{VSLDataKey::table_id, Models().curTableId}});
}

}  // namespace Vostrel
