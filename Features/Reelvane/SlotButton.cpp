/*
 * Offers the slot machine at the table while the player is out of the hand. Draw judges the
 * table's state, sets the button's label and may open the machine unasked, while Hide takes away
 * both button and machine. A click and the automatic opening share Open, which also reports to
 * analytics.
 */
#include "Features/Reelvane/SlotButton.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Reelvane/IVSLReelvaneManager.h"
#include "Features/Reelvane/SlotSettings.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {
namespace {

const Registered<SlotButton> registered;

constexpr double kReportPause = 5;  // seconds

bool IsOffered(const HudState& state) {
  const auto& action = state.player.playerAction;
  // The player has folded or is waiting. There must also be more than one player, and the machine
  // has to be enabled with settings for this table.
  const bool isOut = action == GameEnum::GAME_ACTION_FOLD || action == GameEnum::GAME_ACTION_WAIT;
  return isOut && state.game.players.size() > 1 && SlotSettings::Current().enabled &&
         SlotSettings::Config().GetSlotTableDataFromId(Models().curTableId);
}

}  // namespace

void SlotButton::Describe(Description<SlotButton>& d) {
  d.Base<HudPanel>().Fields<&SlotButton::slotButtonPanel, &SlotButton::slotButtonLabel>();
  d.Field<&SlotButton::aside>({.optional = true}).Methods<&SlotButton::OnSlotButtonClicked>();
}

void SlotButton::Draw(const HudState& state) {
  const auto slots = FindService<IVSLReelvaneManager>();
  // Comes before the button may be hidden below: on his own turn the machine isn't offered, yet
  // this is when an earlier closing by hand is forgotten, so that it may open by itself after his
  // next fold.
  if (state.isOwnTurn && slots) slots->ForgetClosedByHand();
  if (!slots || !IsOffered(state)) return Hide();
  slotButtonPanel->SetActive(true);
  const auto& texts = SlotSettings::Config().metadata;
  const auto& player = SlotSettings::Current().user_data;
  slotButtonLabel->text = player && player->free_spins > 0 ? texts.button_free_spins_text : texts.button_text;
  // A player without chips at the table is about to be offered some.
  if (slots->OpensByItself() && !TableConnection::Instance()->NeedsMoreChipsToPlay()) Open();
}

void SlotButton::Hide() {
  slotButtonPanel->SetActive(false);
  if (const auto slots = FindService<IVSLReelvaneManager>()) slots->CloseSlotDialog();
}

void SlotButton::OnUpdate() {
  const bool isOpen = DialogsManager::Instance()->IsShowing(VSLDialogsEnum::reelvane);
  // The alpha is written just when the machine opens or closes, not on each update.
  if (std::exchange(_isMachineOpen, isOpen) != isOpen && aside) aside->alpha = isOpen ? 0 : 1;
}

void SlotButton::OnSlotButtonClicked() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  Open();
}

void SlotButton::Open() {
  const auto slots = FindService<IVSLReelvaneManager>();
  // The dialog is shown before the clock is checked, so the pause holds back the report and not
  // the machine. After a report at 10 seconds, an opening at 12 isn't reported, but one at 15 is.
  if (!slots || !slots->ShowSlotDialog() || Clock::Time() < _nextReport) return;
  _nextReport = Clock::Time() + kReportPause;
  AnalyticsManager::LogEvent(VSLEventNames::slot_icon_clicked, {{VSLDataKey::table_id, Models().curTableId}});
}

}  // namespace Vostrel
