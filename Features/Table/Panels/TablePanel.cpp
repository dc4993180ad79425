/*
 * Opens and closes a panel with a short movement and keeps one list, shared by all panels, of the
 * open ones in the order of their opening. _isOpen guards Open, Close and OnDisabled, so a
 * repeated call does nothing and the list holds no duplicates.
 */
#include "Features/Table/Panels/TablePanel.h"

#include "App/Dialogs/DialogsManager.h"
#include "Engine/UI/Canvas.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

constexpr float kClosedScale = 0.85f, kOpening = 0.25f, kClosing = 0.16f;

}  // namespace

void TablePanel::Describe(Description<TablePanel>& d) {
  d.Base<VSLBaseMono>().Fields<&TablePanel::content, &TablePanel::outside>();
  d.Methods<&TablePanel::Open, &TablePanel::Close>();
}

void TablePanel::OnStart() {
  Table().GotState.Add(this, &TablePanel::Follow);
  Follow();
}

void TablePanel::Follow() {
  const bool isPlayerTurn = Table().isPlayerTurn();
  // Only the change to the player's turn closes the panel; one opened during the turn survives the
  // states that follow.
  if (!std::exchange(_isPlayerTurn, isPlayerTurn) && isPlayerTurn) Close();
  OnState();
}

void TablePanel::Open() {
  if (std::exchange(_isOpen, true)) return;
  _openOnes.push_back(this);
  DialogsManager::Instance()->ClearTheWay();
  GetNode().SetAsLastSibling();  // above the buttons of the other panels
  outside->SetActive(true);
  content->SetActive(true);
  OnOpen();
  Opened.SafeInvoke(*this);
  // A closing still under way would otherwise hide the content at its end.
  _movement.Kill();
  _movement = Move(true);
}

void TablePanel::Close() {
  if (!std::exchange(_isOpen, false)) return;
  std::erase(_openOnes, this);
  outside->SetActive(false);
  _movement.Kill();
  // The content stays active until it has faded, while "outside" is gone at once.
  _movement = Move(false).OnComplete(this, [this] { content->SetActive(false); });
}

bool TablePanel::CloseLast() {
  std::erase_if(_openOnes, [](const auto& one) { return !one; });
  if (_openOnes.empty()) return false;
  // A copy, since Close erases the entry from the list.
  const Ref last = _openOnes.back();
  last->Close();
  return true;
}

void TablePanel::OnDisabled() {
  if (!std::exchange(_isOpen, false)) return;
  std::erase(_openOnes, this);
  _movement.Kill();
  outside->SetActive(false);
  content->SetActive(false);
}

Tween TablePanel::Move(bool isOpening) {
  auto& group = *content->Get<Group>();
  if (isOpening) {
    content->SetScale({kClosedScale, kClosedScale, 1});
    group.alpha = 0;
  }
  const float seconds = isOpening ? kOpening : kClosing;
  // The fade takes 0.16 s both ways, so an opening panel is opaque before its 0.25 s of growth
  // end.
  return Sequence::New()
      .Append(Tween::Scale(*content, isOpening ? 1 : kClosedScale, seconds).Ease(isOpening ? Ease::OutBack : Ease::InQuad))
      .Join(Tween::Fade(group, isOpening ? 1.f : 0.f, kClosing));
}

}  // namespace Vostrel
