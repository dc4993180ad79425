#pragma once

#include "App/Server/Requests.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

// The buy-ins that a table allows: from its minimum on, in steps of the big blind.
struct BuyInSteps {
  std::int64_t low = 0, step = 0, count = 0;

  explicit BuyInSteps(const VSLTableData& table);
  std::int64_t At(std::int64_t index) const { return low + std::clamp<std::int64_t>(index, 0, count) * step; }
  // The step that is offered first: the middle one, or the highest that `chips` can pay.
  std::int64_t Start(std::int64_t chips) const;
};

// Base of the buy-in and rebuy dialogs, which join or create a table with the chosen chips. A player with no chips at
// his table has some seconds to buy, and then leaves it.
class TableEntryDialog : public VSLDialogOf<VSLRebuyItemData, TableDialog> {
 public:
  static void Describe(Description<TableEntryDialog>& d);

  void OnCreated() override;
  void Clear() override;
  void OnCloseClick() override;

  // The join that follows a buy-in; none when there is nothing to join.
  static std::optional<JoinTableRequest> RequestFor(const VSLRebuyItemData& entry, std::int64_t buyIn);
  static std::int64_t Chips();  // the player's balance plus his stack at the table

 protected:
  void Show(const VSLRebuyItemData& entry) override;
  const VSLTableData& TableData() const { return _entry.tData; }
  void SetCanPlay(bool canPlay);
  virtual void UpdateLabels() = 0;

  std::int64_t buyIn = 1000;
  bool isCanPlay = true;

 private:
  static bool HasStack();
  void OnChips();
  void OnTimeOver();
  void OnBuyinButtonClick();
  void GetChips();

  Ref<Button> playButton, getChipsButton;
  Ref<Text> playerBalanceLabel;
  Ref<VSLTimerComponent> kickTimer;
  VSLRebuyItemData _entry;
  bool _hasStack = false;  // when the dialog was opened
};

}  // namespace Vostrel
