#include "App/Events/EventIcon.h"

#include "Core/Helpers/Times.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {
namespace {

const Registered<EventIcon> registered;

constexpr double kLastHours = 3;
constexpr Color kCalm{1, 1, 1, 1}, kHurry{1, 0.55f, 0.56f, 1};

}  // namespace

void EventIcon::OnCreated() {
  if (label->text.empty()) pill->SetActive(false);
}

void EventIcon::SetText(const std::string& text) {
  _end.reset();
  label->text = text;
  label->color = kCalm;
  pill->SetActive(!text.empty());
}

void EventIcon::CountTo(DateTime endUtc) {
  _end = endUtc;
  pill->SetActive(true);
  _counting.Stop();
  _counting = StartRoutine(Count());
}

void EventIcon::OnEnabled() {
  if (_end) CountTo(*_end);
}

Routine EventIcon::Count() {
  for (Seconds second(1); _end;) {
    const auto left = std::max<std::int64_t>(0, std::int64_t(VSLDateTimeExtensions::GetTimeRemaining(*_end).TotalSeconds()));
    label->text = VSLGeneralUtils::GetTimeFormattedText(left);
    label->color = left < kLastHours * 3600 ? kHurry : kCalm;
    co_await second;
  }
}

void EventIcon::SetProgress(float part) {
  ring->SetActive(true);
  progress->fillAmount = part;
}

void EventIcon::SetDot(bool shown) { dot->SetActive(shown); }

bool EventIcon::IsUrgent() const {
  return dot->IsActive() || (_end && VSLDateTimeExtensions::GetTimeRemaining(*_end).TotalHours() < kLastHours);
}

FIELDS_OF(Component, EventIcon, &T::label, &T::pill, &T::ring, &T::dot, &T::progress)

}  // namespace Vostrel
