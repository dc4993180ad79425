/*
 * Draws the store's rows and keeps them over later refreshes. An opening runs from Show to Ask,
 * which hands the dialog to the current StoreController; ShowRows then takes the rows, and
 * ShowFailure stands in when there is no controller or no data. Closing runs from OnCloseClick
 * through the "Hide" animation to CloseNow, and FadeOutComplete tells the StoreManager that the
 * player has left.
 */
#include "Features/Store/StoreDialog.h"

#include "App/Dialogs/OpenInTurn.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/UI/Layout.h"
#include "Features/Store/StoreController.h"
#include "Features/Store/StoreManager.h"

namespace Vostrel {
namespace {

const Registered<StoreDialog> storeDialogRegistered;
const OpenInTurn storeInTurn{VSLDialogsEnum::store};

}  // namespace

void StoreDialog::Describe(Description<StoreDialog>& d) {
  using T = StoreDialog;
  d.Base<VSLBaseDialog>().Fields<&T::_topBarHolder, &T::_contentObject, &T::loading, &T::failure, &T::nothing, &T::scroll, &T::_animator>();
  d.Methods<&T::Ask>();
}

void StoreDialog::Show(const VSLAfterPurchaseData& data) {
  StopAllRoutines();  // the store may be opened again while it closes
  _isClosing = false;
  // Kept for later, since the row to scroll to may not have been built yet. ShowRows uses it up.
  _wantedSet = data.CashierSetKey;
  const auto topBars = VSLTopBarManager::Instance();
  if (auto* bar = topBars->TryGetOrCreateTopBarOfType(VSLTopBarType::store, *_topBarHolder)) {
    bar->GetNode().SetActive(true);
  }
  _animator->Play("Show", 0);
  for (const auto& row : _rows) row->Appear();
  scroll->SetNormalizedPosition(1, Axis::Y);
  Ask();
}

void StoreDialog::Ask() {
  failure->SetActive(false);
  nothing->SetActive(false);
  // Rows from an earlier opening stay visible while new ones are fetched, so the loading sign is
  // just for an empty store.
  loading->SetActive(_rows.empty());
  const auto* data = Data.As<VSLAfterPurchaseData>();
  if (auto* controller = StoreManager::Instance()->Controller(); controller && data) controller->OpenIn(*this, *data);
  else ShowFailure();
}

void StoreDialog::ShowFailure() {
  loading->SetActive(false);
  failure->SetActive(_rows.empty());
}

void StoreDialog::ShowRows(const std::vector<CashierViewSettings>& rows) {
  loading->SetActive(false);
  failure->SetActive(false);
  nothing->SetActive(rows.empty());
  std::vector<Ref<CashierView>> shown;
  for (const auto& row : rows) {
    // A view that already shows this row is used again; otherwise one is made, and only a new one
    // plays its appearance.
    const auto known = std::ranges::find_if(_rows, [&](const auto& view) { return view && view->Shows(row); });
    const bool isNew = known == _rows.end();
    auto* view = isNew ? CashierView::Make(row, *_contentObject) : known->Get();
    if (!view) continue;
    view->Show(row);
    if (isNew) view->Appear();
    // Moving each row to the end in turn leaves them in the order of the argument: C, A, B becomes
    // A, B, C once A, B and C have been moved.
    view->GetNode().SetAsLastSibling();
    shown.emplace_back(view);
  }
  // The new list is in place before the old views are looked through; those that were used again
  // are in it and are spared.
  for (const auto& old : std::exchange(_rows, shown)) {
    if (!old || std::ranges::count(shown, old)) continue;
    old->GetNode().SetActive(false);
    Destroy(&old->GetNode());
  }
  // Emptying the key makes this happen once for an opening, so a later refresh doesn't move the
  // list under the player.
  if (!_wantedSet.empty()) ScrollTo(std::exchange(_wantedSet, {}));
}

void StoreDialog::ScrollTo(const std::string& setKey) {
  const auto found = std::ranges::find(_rows, setKey, [](const auto& row) { return row->SetKey(); });
  if (found == _rows.end() || found == _rows.begin()) return;
  // The rows may have just been made or reordered, and their positions are read below.
  Layouts::RebuildNow(*_contentObject);
  const Node& row = (*found)->GetNode();
  const float height = _contentObject->GetRect().height, hidden = height - scroll->GetNode().GetRect().height;
  if (hidden <= 0) return;
  const float above = _contentObject->GetRect().Top() - (row.LocalPosition().y + row.GetRect().Top());
  // 1 is the top and 0 the bottom. With content 1000 high in a view of 400, 600 is hidden: a row
  // 300 below the top gives 0.5, and one 800 below is clamped to 0.
  scroll->SetNormalizedPosition(1 - std::clamp(above / hidden, 0.f, 1.f), Axis::Y);
}

void StoreDialog::OnCloseClick() {
  // A second click during the animation does nothing. Show clears the flag for the next opening.
  if (std::exchange(_isClosing, true)) return;
  if (auto* controller = StoreManager::Instance()->Controller()) controller->OnCloseButtonClicked();
  StartRoutine(Close());
}

Routine StoreDialog::Close() {
  co_await AnimationUtilities::RunAnimationCoroutine(_animator, "Hide");
  CloseNow();
}

void StoreDialog::FadeOutComplete() {
  VSLDialogOf::FadeOutComplete();
  StoreManager::Instance()->OnStoreDialogClosed();
}

}  // namespace Vostrel
