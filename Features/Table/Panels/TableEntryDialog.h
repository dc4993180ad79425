#pragma once

#include "App/Server/Requests.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

// With how much one can sit down: from the least on, in steps of the big blind.
struct BuyInSteps {
  std::int64_t low = 0, step = 0, count = 0;

  explicit BuyInSteps(const VSLTableData& table);
  std::int64_t At(std::int64_t index) const { return low + std::clamp<std::int64_t>(index, 0, count) * step; }
  // The middle one, or the highest that so many chips pay.
  std::int64_t Start(std::int64_t chips) const;
};

// Takes the player's chips to a table, for what he was about to do. Who has none left at his own has some seconds to buy,
// or leaves it.
class TableEntryDialog : public VSLDialogOf<VSLRebuyItemData, TableDialog> {
 public:
  static void Describe(Description<TableEntryDialog>& d);

  void Clear() override;
  void OnCloseClick() override;

  // None when there is nothing to join.
  static std::optional<JoinTableRequest> RequestFor(const VSLRebuyItemData& entry, std::int64_t buyIn);

 protected:
  void Show(const VSLRebuyItemData& entry) override;
  const VSLTableData& TableData() const { return _entry.tData; }
  static std::int64_t Chips();  // of the player, with those on the table before him
  void SetCanPlay(bool canPlay);
  virtual void UpdateLabels() = 0;

  std::int64_t buyIn = 1000;
  bool isCanPlay = true;

 private:
  void OnBuyinButtonClick();
  void GetChips();

  Ref<Button> playButton, getChipsButton;
  Ref<Text> playerBalanceLabel;
  Ref<VSLTimerComponent> kickTimer;
  VSLRebuyItemData _entry;
};

}  // namespace Vostrel
