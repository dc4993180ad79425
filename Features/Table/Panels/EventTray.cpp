/*
 * Lets the icons of live events share one place at the table. Icons come in through AddIcon, and
 * Arrange puts the current one into the place and the others into the row. TakeTurns runs frame by
 * frame: it lets the current icon play to its end, then serves those that asked, and otherwise
 * moves on when the turn is over. While the tray is open no icon gets a turn, since all lie in the
 * row.
 */
#include "Features/Table/Panels/EventTray.h"

#include "App/Events/EventIcon.h"
#include "Engine/Loop/Clock.h"
#include "Engine/UI/Button.h"

namespace Vostrel {
namespace {

const Registered<EventTray> registered;

constexpr float kTurn = 6, kComing = 0.35f, kSliding = 0.22f;

bool WantsAttention(const Ref<Node>& icon) {
  const auto* face = icon->GetInChildren<EventIcon>(Inactive::Included);
  return face && face->IsUrgent();
}

}  // namespace

void EventTray::Describe(Description<EventTray>& d) {
  using T = EventTray;
  d.Base<TablePanel>().Fields<&T::place, &T::row, &T::all, &T::count>();
}

void EventTray::OnCreated() {
  TablePanel::OnCreated();
  TakeTableIcons();
}

bool EventTray::AddIcon(Node& icon, bool isEnableExisting) {
  // An icon added again isn't listed twice, nor is its button hooked again; it is only switched on
  // if wanted, and arranged.
  if (std::ranges::count(_icons, &icon) == 0) {
    _icons.emplace_back(&icon);
    PutInto(icon, *row);
    if (auto* button = icon.GetInChildren<Button>(Inactive::Included)) button->onClick.AddOnce(this, &EventTray::Close);
  }
  if (isEnableExisting) icon.SetActive(true);
  Arrange();
  return true;
}

void EventTray::RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled) {
  if (isDestroy) Destroy(&icon);
  else icon.SetActive(isKeepEnabled);
  Arrange();
}

void EventTray::BringToFront(Node& icon, float seconds) {
  if (!IsOpen() && icon.IsActive()) GiveTurn(icon, seconds);
}

void EventTray::AskForTurn(Node& icon, float seconds) {
  // The current icon gets its time at once, and so does any icon when nothing plays and nobody
  // waits. Otherwise it joins the queue, where each icon stands once.
  if (_current == &icon || (_playing <= 0 && _asking.empty())) return BringToFront(icon, seconds);
  if (std::ranges::count(_asking, &icon, [](const auto& one) { return one.first.Get(); }) == 0) _asking.emplace_back(&icon, seconds);
}

void EventTray::GiveTurn(Node& icon, float seconds) {
  const bool isShown = _current == &icon;
  // For the icon already shown, the longer time counts: with 3 seconds left, asking for 5 gives 5
  // and asking for 1 leaves 3. Another icon starts from its own seconds.
  _playing = std::max(isShown ? _playing : 0, seconds);
  _turnLeft = kTurn;
  if (isShown) return;
  _current = &icon;
  Arrange();
  icon.SetScale({0.6f, 0.6f, 1});
  Tween::Scale(icon, 1, kComing).Ease(Ease::OutBack);
}

std::vector<Ref<Node>> EventTray::Shown() {
  std::erase(_icons, nullptr);  // icons of events that are over
  std::vector<Ref<Node>> shown;
  std::ranges::copy_if(_icons, std::back_inserter(shown), [](const Ref<Node>& icon) { return icon->IsActive(); });
  // Stable, so that icons keep the order in which they were added within the urgent and within the
  // calm ones.
  std::ranges::stable_partition(shown, WantsAttention);
  return shown;
}

// While the tray is closed, all icons but the current one wait in the hidden row.
void EventTray::Arrange() {
  const auto shown = Shown();
  if (shown.empty()) Close();
  if (std::ranges::find(shown, _current) == shown.end()) _current = shown.empty() ? nullptr : shown.front();
  for (const auto& icon : shown) {
    PutInto(*icon, !IsOpen() && icon == _current ? *place : *row);
    // Moving each to the end in turn gives the row the same order as the list.
    if (IsOpen()) icon->SetAsLastSibling();
  }
  all->SetActive(!IsOpen() && shown.size() > 1);
  count->text = std::to_string(shown.size());
}

void EventTray::ShowNext() {
  auto shown = Shown();
  const auto calm = std::ranges::find_if_not(shown, WantsAttention);
  // Urgent icons stand first, so with two urgent and one calm only the two take turns. Without an
  // urgent one, `calm` is the beginning and all stay in.
  if (calm != shown.begin()) shown.erase(calm, shown.end());
  if (shown.empty()) return;
  const auto now = std::ranges::find(shown, _current);
  // Goes back to the first after the last, or when the current icon isn't among those left.
  const Ref<Node> next = now == shown.end() || now + 1 == shown.end() ? shown.front() : *(now + 1);
  GiveTurn(*next, 0);
}

Routine EventTray::TakeTurns() {
  for (_turnLeft = kTurn;;) {
    co_await NextFrame();
    _playing -= Clock::Delta();
    _turnLeft -= Clock::Delta();
    if (_playing > 0) continue;
    if (!_asking.empty()) {
      const auto [icon, seconds] = _asking.front();
      // The pair was copied above, so it outlives its removal here. The icon may have been
      // destroyed while it waited, hence the check.
      _asking.erase(_asking.begin());
      if (icon) BringToFront(*icon, seconds);
    } else if (_turnLeft <= 0) {
      _turnLeft = kTurn;
      Arrange();
      if (!IsOpen()) ShowNext();
    }
  }
}

// The row slides out of the upper edge, and back.
Tween EventTray::Move(bool isOpening) {
  const float away = content->Size().y;
  if (isOpening) content->SetAnchoredPosition({0, away});
  auto movement = Tween::MoveY(*content, isOpening ? 0 : away, kSliding).Ease(isOpening ? Ease::OutCubic : Ease::InQuad);
  // The current icon goes back to its place only after the row has slid away. The tray may have
  // been opened again, or be gone, by then.
  if (!isOpening)
    Tween::Call(kSliding, [self = Ref(this)] {
      if (self && !self->IsOpen()) self->Arrange();
    });
  return movement;
}

}  // namespace Vostrel
