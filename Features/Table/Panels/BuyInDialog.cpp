/*
 * Two dialogs that settle the amount in buyIn and whether the player has the chips to play.
 * BuyInDialog lets a slider choose it: Show sets the range and start from the table's steps, and
 * UpdateLabels turns the slider's place into chips. RebuyDialog has no slider and takes the
 * table's limit.
 */
#include "Features/Table/Panels/BuyInDialog.h"

#include "App/Dialogs/OpenInTurn.h"
#include "App/Language/LanguagesManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {

const Registered<BuyInDialog, RebuyDialog> registered;
const OpenInTurn buyInInTurn{VSLDialogsEnum::buy_in};  // the player may be on his way to a friend's table

}  // namespace

// ---- BuyInDialog

void BuyInDialog::Describe(Description<BuyInDialog>& d) {
  using T = BuyInDialog;
  d.Base<TableEntryDialog>()
      .Fields<&T::betSlider, &T::incButton, &T::decButton, &T::sliderHandelLabel, &T::lowLabel, &T::highLabel, &T::enableColor,
              &T::disableColor>();
  d.Fields<&T::title, &T::host, &T::hostName, &T::tableLabel, &T::hostImage, &T::hostDisc>();
  d.Methods<&T::OnIncrease, &T::OnDecrease, &T::UpdateLabels>();
}

void BuyInDialog::Show(const VSLRebuyItemData& entry) {
  const BuyInSteps steps(entry.tData);
  // The slider counts steps, not chips: with a count of 10 it runs from 0 to 10, and
  // BuyInSteps::At gives the amount of each place.
  betSlider->minValue = 0;
  betSlider->maxValue = static_cast<float>(steps.count);
  // Set after the range, so that the start belongs to this table's steps, and without notice,
  // because the other labels aren't filled yet.
  betSlider->SetValueWithoutNotify(static_cast<float>(steps.Start(Chips())));
  lowLabel->text = TextHelper::CurrencyString(steps.low);
  highLabel->text = TextHelper::CurrencyString(steps.At(steps.count));
  const bool isWithFriend = !entry.HostName.empty();
  title->SetActive(!isWithFriend);
  host->SetActive(isWithFriend);
  if (isWithFriend) {
    const auto& table = entry.tData;
    hostName->text = "Join " + TextHelper::FirstName(entry.HostName);
    tableLabel->text = table.tablename + " " + TextHelper::CurrencyString(table.sb) + "/" + TextHelper::CurrencyString(table.bb);
    _picture.Show(*this, hostDisc, hostImage, entry.HostAvatar, VSLGeneralUtils::IsValidFacebookID(entry.HostAvatar));
  }
  TableEntryDialog::Show(entry);
}

void BuyInDialog::UpdateLabels() {
  // The slider's value is a float, so it is rounded to a whole step: 2.6 becomes step 3. The old
  // amount is kept to play the sound only when the amount really changes.
  const auto before = std::exchange(buyIn, BuyInSteps(TableData()).At(std::llround(betSlider->Value())));
  sliderHandelLabel->text = TextHelper::CurrencyString(buyIn, false);
  SetCanPlay(Chips() >= buyIn);
  sliderHandelLabel->color = isCanPlay ? enableColor : disableColor;
  incButton->interactable = betSlider->Value() < betSlider->maxValue;
  decButton->interactable = betSlider->Value() > betSlider->minValue;
  if (buyIn != before) SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::LEVERS_SLIDERS);
}

void BuyInDialog::Step(float by) {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  // Uses the notifying setter, unlike Show, so that a step by button is told to the slider's
  // listeners just as a drag is.
  betSlider->SetValue(betSlider->Value() + by);
}

// ---- RebuyDialog

FIELDS_OF(TableEntryDialog, RebuyDialog, &T::messageLabel, &T::buyinAmountLabel, &T::amount)

void RebuyDialog::UpdateLabels() {
  const auto chips = Chips();
  // With a limit of 1000, a low of 200 and 600 chips, the player can play and the label shows 600,
  // while buyIn stays 1000. With 100 chips he can't, and the amount is hidden.
  buyIn = TableData().tablelimit;
  SetCanPlay(chips >= TableData().tablelow);
  amount->SetActive(isCanPlay);
  buyinAmountLabel->text = TextHelper::CurrencyString(std::min(buyIn, chips), false);
  using enum LocalizationEnum;
  messageLabel->text = LanguagesManager::GetText(isCanPlay ? DIALOG_REBUY_MESSAGE : DIALOG_REBUY_MESSAGE_GET_CHIPS);
}

}  // namespace Vostrel
