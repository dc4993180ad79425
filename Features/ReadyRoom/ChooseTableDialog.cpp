#include "Features/ReadyRoom/ChooseTableDialog.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<ChooseTableDialog> registeredChoice;

}  // namespace

void ChooseTableDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  if (const auto* type = data.As<std::string>()) gameType = *type;
  SetBuyInMode();
  Animate(true);
}

void ChooseTableDialog::SetBuyInMode() {
  using enum LocalizationEnum;
  const bool isPrivate = gameType == "f";
  const bool isTournament = gameType == "t";
  title->text = LanguagesManager::GetText(isPrivate ? DIALOG_CHOOSE_TABLE_TITLE_FRIENDS : DIALOG_CHOOSE_TABLE_TITLE_HOLDEM);
  subTitle->text = LanguagesManager::GetText(isPrivate      ? DIALOG_CHOOSE_TABLE_SUBTITLE_FRIENDS
                                             : isTournament ? DIALOG_CHOOSE_TABLE_SUBTITLE_TOURNAMENT
                                                            : DIALOG_CHOOSE_TABLE_SUBTITLE_HOLDEM);
  maxBuyIn->SetActive(!isPrivate && Models().configData.isShowMaxBuyin);
  buyInMaxToggle->SetOnWithoutNotify(!isPrivate);
  std::int64_t chips = 0;
  VSLCurrenciesService::Instance()->TryGetCurrencyByType(VSLCurrency::chips, chips);
  playerBalanceLabel->text = TextHelper::CurrencyString(chips, false);

  const auto all = Models().lobbyData ? Models().lobbyData->tables : std::vector<VSLTableData>();
  tables.clear();
  for (const auto& table : all) {
    if (table.isPrivateTable == isPrivate) tables.push_back(table);
  }
  if (tables.empty()) tables = all;
  const auto isTooDear = [chips](const VSLTableData& table) { return table.tablelow > chips; };
  const auto tooDear = std::ranges::find_if(tables, isTooDear);
  if (tooDear != tables.end()) curIndex = static_cast<std::size_t>(std::max<std::ptrdiff_t>(tooDear - tables.begin() - 1, 0));
  if (curIndex >= tables.size()) curIndex = 0;

  betSlider->wholeNumbers = true;
  betSlider->minValue = 0;
  betSlider->maxValue = static_cast<float>(tables.empty() ? 0 : tables.size() - 1);
  betSlider->SetValueWithoutNotify(static_cast<float>(curIndex));
  UpdateLabels();
}

bool ChooseTableDialog::CanPlay() const {
  return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, tables[curIndex].tablelow);
}

void ChooseTableDialog::UpdateLabels() {
  playButton->interactable = !tables.empty();
  if (tables.empty()) return;
  using enum LocalizationEnum;
  const auto& table = tables[curIndex];
  if (gameType == "t") title->text = table.tablename;
  stakesLabel->text = TextHelper::CurrencyRange(table.sb, table.bb);
  buyInLabel->text = TextHelper::CurrencyRange(table.tablelow, table.tablelimit);
  playLabel->text = LanguagesManager::GetText(!CanPlay()        ? DIALOG_CHOOSE_TABLE_BUTTON_GET_CHIPS
                                              : gameType == "f" ? DIALOG_CHOOSE_TABLE_BUTTON_SEND_AND_PLAY
                                                                : DIALOG_CHOOSE_TABLE_BUTTON_PLAY);
}

void ChooseTableDialog::OnSlider(float value) {
  curIndex = static_cast<std::size_t>(value);
  UpdateLabels();
}

void ChooseTableDialog::OnPlayButtonClick() {
  const auto& table = tables[curIndex];
  const bool isPrivate = gameType == "f";
  const auto purpose = isPrivate ? VSLDialogPurchaseType::CREATE_TABLE : VSLDialogPurchaseType::FIND_TABLE;
  const auto dialogs = DialogsManager::Instance();
  if (!CanPlay()) {
    return dialogs->ShowNoChipsDialog(
        table, purpose, isPrivate ? VSLPurchaseTrigger::create_table : VSLPurchaseTrigger::join_table);
  }
  const auto joining = JoinTableManager::Instance();
  if (buyInMaxToggle->IsOn()) joining->SendJoinTable({.tableId = table.tableId}, false, std::exchange(Source, "none"));
  else if (Models().configData.isShowMaxBuyin) dialogs->ShowDialog(VSLDialogsEnum::buy_in, VSLRebuyItemData{purpose, table});
  else joining->CreatePrivateGame({table.tableId, isPrivate, ""}, table.tablelimit);
  dialogs->SendFriendsDialogAction(FriendListDialogAction::CLOSE_DIALOG);
  OnCloseClick();
}

void ChooseTableDialog::Describe(Description<ChooseTableDialog>& d) {
  using T = ChooseTableDialog;
  d.Base<VSLBaseDialog>().Fields<&T::title, &T::subTitle, &T::stakesLabel, &T::buyInLabel, &T::playLabel>();
  d.Fields<&T::playerBalanceLabel, &T::betSlider, &T::buyInMaxToggle, &T::maxBuyIn, &T::playButton>();
  d.Methods<&T::OnSlider, &T::OnIncrease, &T::OnDecrease, &T::OnPlayButtonClick>();
}

}  // namespace Vostrel
