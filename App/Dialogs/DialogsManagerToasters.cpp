// The toasters: one at a time, the others wait.

#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/NewerNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {

namespace {

constexpr double kRest = 0.4;  // seconds without news after a window has closed, as another window may follow
// A toaster sent away sooner than this many seconds after it appeared is queued again.
constexpr double kToRead = 1.5;

// What toasters don't wait for: it stays for as long as the player is alone at his table.
constexpr std::array kLasting{VSLDialogsEnum::empty_table};

// These rank first, may come over a covered screen, and push out a toaster of another kind.
bool AnswersTouch(VSLDialogsEnum toaster) {
  return toaster == VSLDialogsEnum::information || toaster == VSLDialogsEnum::friend_request_expired;
}

// Waiting toasters are shown in this order: answers to a touch, people and finished missions, the game's own news, and last
// the missions' progress.
int RankOf(VSLDialogsEnum toaster, const Boxed& data) {
  using enum VSLDialogsEnum;
  constexpr std::array people{game_invitation, friend_request_received, friend_request_accepted, send_hello};
  if (AnswersTouch(toaster)) return 0;
  // The last news of a type with a NewerNotice rule moves up to the people's rank: finished
  // mission progress gets 1 instead of 3.
  if (std::ranges::count(people, toaster) > 0 || NewerNotice::IsLast(toaster, data)) return 1;
  return toaster == daily_missions_progress_toaster ? 3 : 2;
}

}  // namespace

// The queue is kept sorted by rank, with equal ranks in order of arrival. ShowNextToaster relies
// on this, as it looks at the front only.
void DialogsManager::AddToasterToQueue(VSLDialogsEnum type, const Boxed& data, Node* dialog) {
  if (dialog) dialog->SetActive(false);
  const auto rank = [](const auto& waiting) { return RankOf(waiting.type, waiting.data); };
  for (auto& waiting : _toastersQueue) {
    if (waiting.type != type || !NewerNotice::Take(type, waiting.data, data)) continue;
    // The merged data can change the rank, say from 3 to 1, so the queue is sorted again; a stable
    // sort keeps equals in their order.
    std::ranges::stable_sort(_toastersQueue, {}, rank);
    return;
  }
  // This comes before the search for a place, because SendAway may itself insert into the queue
  // and so invalidate an iterator found earlier.
  if (AnswersTouch(type) && !AnswersTouch(_toasterOnScreen.type)) SendAway();
  // The new toaster goes behind its equals: with ranks 0, 1, 3 waiting, another 1 lands just
  // before the 3.
  const auto place = std::ranges::find_if(_toastersQueue, [&](const auto& waiting) { return rank(waiting) > RankOf(type, data); });
  _toastersQueue.insert(place, {type, data, dialog});
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
}

void DialogsManager::OnUpdate() {
  if (!_currentToaster) GoOnAfterHiddenToaster();  // the one on the screen may have been destroyed
  if (_toastersQueue.empty() && !_currentToaster) return;
  const bool isBelow = _currentToaster && _currentToaster->IsFromBelow(), isAnswer = AnswersTouch(_toasterOnScreen.type);
  if (IsScreenCovered(kLasting)) {
    // Renewed on every covered frame, so if the last of them is at 10.0, this method shows nothing
    // new before 10.4.
    _coveredUntil = Clock::Time() + kRest;
    // Only an answer that comes from below stays on a covered screen.
    if (!isBelow || !isAnswer) SendAway();
  } else if (isBelow && !isAnswer && !IsScreenCovered()) {
    // The check above ignored the empty-table dialog; this one counts it, so this is reached only
    // once that dialog is gone too.
    SendAway();  // somebody has joined him, and the buttons of his moves come there
  }
  if (_toasterOnScreen.type == VSLDialogsEnum::none && Clock::Time() >= _coveredUntil) ShowNextToaster();
}

void DialogsManager::SendAway() {
  // A toaster that is already leaving must not be queued a second time.
  if (!_currentToaster || _currentToaster->IsLeaving()) return;
  if (Clock::Time() - _toasterSince < kToRead) {
    const int rank = RankOf(_toasterOnScreen.type, _toasterOnScreen.data);
    // Unlike in AddToasterToQueue, the place is before equals, so the interrupted toaster is the
    // first of its rank to return. One shown at 20.0 and sent away at 21.0 comes back; at 21.5 it
    // doesn't.
    const auto place =
        std::ranges::find_if(_toastersQueue, [=](const auto& waiting) { return RankOf(waiting.type, waiting.data) >= rank; });
    // Taking the dialog out of _toasterOnScreen keeps ForgetToasterOnScreen from destroying a node
    // that the queue still needs.
    _toastersQueue.insert(place, {_toasterOnScreen.type, _toasterOnScreen.data, std::exchange(_toasterOnScreen.dialog, nullptr)});
  }
  _currentToaster->OnCloseClick();
}

void DialogsManager::ShowWaiting() {
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
  if (_popupService) _popupService->ShowWaiting();
}

void DialogsManager::ClearTheWay() {
  if (_currentToaster && _currentToaster->place) SendAway();
  // Toasters can also be open without having come through the queue; these are closed and not
  // queued again.
  for (auto* dialog : CachedDialogs()) {
    auto* toaster = dynamic_cast<VSLBaseToaster*>(dialog);
    if (toaster && toaster != _currentToaster.Get() && toaster->place && toaster->GetNode().IsActive()) toaster->OnCloseClick();
  }
}

bool DialogsManager::MayCome(VSLDialogsEnum toaster) {
  // The loader holds back even the answers to a touch.
  if (LoaderController::IsShown()) return false;
  const auto screen = Hud().CurrentScreen();
  return AnswersTouch(toaster) || (!IsScreenCovered(kLasting) && (!screen || screen->MayBeInterrupted()));
}

void DialogsManager::ShowNextToaster() {
  while (!_toastersQueue.empty() && MayCome(_toastersQueue.front().type)) {
    // Moved before ShowDialog runs, so the type is no longer none and a toaster added meanwhile
    // queues up instead of starting a second show.
    _toasterOnScreen = std::move(_toastersQueue.front());
    _toastersQueue.pop_front();
    const auto& [type, data, ready] = _toasterOnScreen;
    auto* toaster = dynamic_cast<VSLBaseToaster*>(ShowDialog(type, data, ready.Get()));
    // A dialog that can't be made, isn't a toaster or didn't open is forgotten below, and the loop
    // tries the next one.
    if (toaster && toaster->GetNode().IsActive()) {
      _currentToaster = toaster;
      _toasterSince = Clock::Time();
      toaster->OnDialogClosed.AddOnce(this, &DialogsManager::OnToasterClosed);
      if (toaster->isShowBackground && !toaster->place) ShowToasterBackground(*toaster);
      return;
    }
    ForgetToasterOnScreen();
  }
}

void DialogsManager::OnToasterClosed(VSLBaseDialog* closed) {
  if (!_currentToaster || _currentToaster.Get() != closed) return;
  HideToasterBackground(_currentToaster->isShowBackground ? _currentToaster->AnimationDuration() : 0);
  // Copied first, as forgetting resets it, and forgotten before the event, so that listeners find
  // the place free.
  const auto type = _toasterOnScreen.type;
  ForgetToasterOnScreen();
  ToasterClosedEvent.SafeInvoke(type);
  // A listener may have queued a toaster that is on the screen by now.
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
}

void DialogsManager::ForgetToasterOnScreen() {
  if (_currentToaster) _currentToaster->OnDialogClosed.Remove(this, &DialogsManager::OnToasterClosed);
  _currentToaster = nullptr;
  Destroy(std::exchange(_toasterOnScreen, {}).dialog.Get());
}

// Hiding raises no event, so OnToasterClosed never hears of it; without this the type would stay
// set and block the queue.
void DialogsManager::GoOnAfterHiddenToaster() {
  if (_toasterOnScreen.type == VSLDialogsEnum::none) return;
  if (_currentToaster && _currentToaster->GetNode().IsActive()) return;
  HideToasterBackground(0);
  ForgetToasterOnScreen();
  ShowNextToaster();
}

void DialogsManager::ClearToastersQueue() {
  // The queue is swapped out first, so those that are kept can go back into it in their old order.
  for (auto& toaster : std::exchange(_toastersQueue, {})) {
    // The notice of a reward that the player hasn't seen yet is true on any screen, as long as he is signed in.
    const bool isUnseen = toaster.dialog && !toaster.dialog->Parent();
    if (toaster.type == VSLDialogsEnum::currency_reward_toast && isUnseen && Models().playerModel)
      _toastersQueue.push_back(std::move(toaster));
    else Destroy(toaster.dialog.Get());
  }
}

void DialogsManager::CloseCurrentToasterByPlayerId(const std::string& playerId) {
  if (_currentToaster && _currentToaster->playerId == playerId) _currentToaster->OnCloseClick();
}

// ---- What darkens the screen behind them

void DialogsManager::ShowToasterBackground(VSLBaseToaster& toaster) {
  if (!m_sharedToasterBackground) {
    const auto* made = Assets::Load<Image>("Prefabs/dialogs/toaster/background");
    // The toaster then simply appears without a darkened screen.
    if (!made) return;
    m_sharedToasterBackground = made->GetNode().Copy(&GetNode()).Get<Image>();
    m_sharedToasterBackground->SetAlpha(0);
  }
  Node& background = m_sharedToasterBackground->GetNode();
  background.SetParent(toaster.GetNode().Parent(), Keep::LocalPlacement);
  // The order matters: background last, then toaster last, puts the background right behind the
  // toaster and in front of their other siblings.
  background.SetAsLastSibling();
  toaster.GetNode().SetAsLastSibling();
  background.SetActive(true);
  // A fade-out still running would switch the background off under the new toaster when it
  // completes.
  _backgroundFade.Kill();
  _backgroundFade = Tween::Fade(*m_sharedToasterBackground, 1, toaster.AnimationDuration());
}

void DialogsManager::HideToasterBackground(float animationDuration) {
  if (!m_sharedToasterBackground) return;
  _backgroundFade.Kill();
  _backgroundFade = Tween::Fade(*m_sharedToasterBackground, 0, animationDuration).OnComplete(this, [this] {
    m_sharedToasterBackground->GetNode().SetActive(false);
  });
}

}  // namespace Vostrel
