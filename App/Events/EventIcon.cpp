/*
 * Draws an event icon's pill, which holds either a state text or a countdown, with a ring and a
 * dot around it. CountTo stores the end and starts a routine that redraws each second; a state
 * text covers the time while the count goes on beneath.
 */
#include "App/Events/EventIcon.h"

#include "Core/Helpers/Times.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {
namespace {

const Registered<EventIcon> registered;

constexpr Color kCalm{1, 1, 1, 1}, kHurry{1, 0.55f, 0.56f, 1};

}  // namespace

void EventIcon::OnCreated() { pill->SetActive(!label->text.empty()); }

void EventIcon::OnEnabled() {
  if (_end) CountTo(*_end);
}

void EventIcon::CountTo(DateTime endUtc) {
  _end = endUtc;
  ShowTime();
  // Without this a second call would leave two routines ticking. An inactive icon starts none;
  // OnEnabled comes back here for it.
  _counting.Stop();
  if (IsActiveAndEnabled()) _counting = StartRoutine(Count());
}

void EventIcon::HurryFrom(std::int64_t seconds) {
  _lastSeconds = static_cast<double>(seconds);
  if (_end) ShowTime();
}

Routine EventIcon::Count() {
  for (Seconds second(1);;) {
    co_await second;
    ShowTime();
  }
}

void EventIcon::ShowTime() {
  if (!_text.empty()) return;
  const auto left = static_cast<std::int64_t>(VSLDateTimeExtensions::GetTimeRemaining(*_end).TotalSeconds());
  label->text = VSLGeneralUtils::GetTimeFormattedText(std::max<std::int64_t>(0, left));
  label->color = IsEnding() ? kHurry : kCalm;
  pill->SetActive(true);
}

void EventIcon::SetText(const std::string& text) {
  _text = label->text = text;
  label->color = kCalm;
  pill->SetActive(!text.empty());
  // An empty text has just hidden the pill; ShowTime brings it back if an end is known. Otherwise
  // it returns at once.
  if (_end) ShowTime();
}

void EventIcon::SetProgress(float part) {
  ring->SetActive(true);
  progress->fillAmount = part;
}

void EventIcon::SetDot(bool shown) { dot->SetActive(shown); }

// After HurryFrom(600), 601 seconds left is calm and 600 is red.
bool EventIcon::IsEnding() const { return _end && VSLDateTimeExtensions::GetTimeRemaining(*_end).TotalSeconds() <= _lastSeconds; }

bool EventIcon::IsUrgent() const { return dot->IsActive() || IsEnding(); }

FIELDS_OF(Component, EventIcon, &T::label, &T::pill, &T::ring, &T::dot, &T::progress)

}  // namespace Vostrel
