/*
 * Keeps an on/off control and the group in which at most one member is on. Clicks and setters meet
 * in Set, which applies the group's rule, turns the others off through LeaveOnly and ends in Put,
 * which shows the value and tells the listeners if asked. A toggle is in its group's list only
 * while it is active and enabled: OnEnabled enters it through SetGroup, OnDisabled takes it out.
 */
#include "Engine/UI/Toggle.h"

#include <algorithm>

namespace Engine {

const Registered<Toggle, ToggleGroup> registered;

// ---- ToggleGroup

void ToggleGroup::Describe(Description<ToggleGroup>& d) { d.Base<Component>().Fields<&ToggleGroup::allowsNone>(); }

std::vector<Toggle*> ToggleGroup::ActiveToggles() const {
  std::vector<Toggle*> active;
  for (const auto& toggle : _toggles) {
    if (toggle && toggle->IsOn()) active.push_back(toggle.Get());
  }
  return active;
}

Toggle* ToggleGroup::FirstActive() const {
  const auto active = ActiveToggles();
  return active.empty() ? nullptr : active.front();
}

void ToggleGroup::SetAllOff() {
  // Put is called directly, as Set refuses to turn a toggle off in a group without allowsNone.
  for (auto* toggle : ActiveToggles()) toggle->Put(false, true);
}

void ToggleGroup::LeaveOnly(const Toggle& on, bool tells) {
  for (auto* toggle : ActiveToggles()) {
    if (toggle != &on) toggle->Put(false, tells);
  }
}

void ToggleGroup::OnStart() {
  if (!allowsNone && !IsAnyOn() && !_toggles.empty() && _toggles.front()) _toggles.front()->SetOn(true);
}

void ToggleGroup::Enter(Toggle& toggle) {
  if (std::ranges::find(_toggles, &toggle) == _toggles.end()) _toggles.push_back(&toggle);
}

void ToggleGroup::Leave(Toggle& toggle) {
  std::erase_if(_toggles, [&](const Ref<Toggle>& one) { return !one || one == &toggle; });
}

// ---- Toggle

void Toggle::Describe(Description<Toggle>& d) {
  d.Base<Selectable>().Fields<&Toggle::_isOn, &Toggle::onValueChanged>().Optional<&Toggle::_group, &Toggle::onNode, &Toggle::offNode>();
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) SetOn(!_isOn);
}

void Toggle::OnEnabled() {
  Selectable::OnEnabled();
  ShowValue();
  SetGroup(_group.Get());
}

void Toggle::OnDisabled() {
  Selectable::OnDisabled();
  if (_group) _group->Leave(*this);
}

void Toggle::SetGroup(ToggleGroup* group) {
  if (_group) _group->Leave(*this);
  _group = group;
  if (!group || !IsActiveAndEnabled()) return;
  group->Enter(*this);
  if (_isOn) group->LeaveOnly(*this, true);
}

void Toggle::Set(bool on, bool tells) {
  if (on == _isOn) return;
  // A disabled toggle switches without its group. SetGroup settles a clash when it is enabled: the
  // newcomer stays on.
  ToggleGroup* group = IsActiveAndEnabled() ? _group.Get() : nullptr;
  if (group && !on && !group->allowsNone) return;
  // Set before LeaveOnly, so listeners of the toggles that go off already find this one on.
  _isOn = on;
  if (group && on) group->LeaveOnly(*this, tells);
  Put(on, tells);
}

void Toggle::Put(bool on, bool tells) {
  _isOn = on;
  ShowValue();
  if (tells) onValueChanged(on);
}

void Toggle::ShowValue() {
  if (onNode) onNode->SetActive(_isOn);
  if (offNode) offNode->SetActive(!_isOn);
}

}  // namespace Engine
