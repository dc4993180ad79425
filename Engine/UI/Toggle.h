#pragma once

#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

class Toggle;

// Toggles of which at most one is on.
class ToggleGroup : public Component {
 public:
  bool allowsNone = false;

  bool IsAnyOn() const { return FirstActive() != nullptr; }
  std::vector<Toggle*> ActiveToggles() const;
  Toggle* FirstActive() const;
  // Turns all toggles off, even in a group that needs one on.
  void SetAllOff();

  void OnStart() override;
  static void Describe(Description<ToggleGroup>& d);

 private:
  friend class Toggle;
  void Enter(Toggle& toggle);
  void Leave(Toggle& toggle);
  void LeaveOnly(const Toggle& on, bool tells);

  std::vector<Ref<Toggle>> _toggles;  // enabled ones
};

class Toggle : public Selectable, public IPointerClick {
 public:
  Ref<Node> onNode, offNode;  // shown while it is on or off
  Event<bool> onValueChanged;

  bool IsOn() const { return _isOn; }
  // Switches it, and tells the listeners if it changed. The last toggle that is on in a group may refuse to go off.
  void SetOn(bool on) { Set(on, true); }
  void SetOnWithoutNotify(bool on) { Set(on, false); }
  ToggleGroup* Group() const { return _group.Get(); }
  void SetGroup(ToggleGroup* group);

  void OnPointerClick(const PointerEvent& event) override;
  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Description<Toggle>& d);

 private:
  friend class ToggleGroup;
  void Set(bool on, bool tells);
  void Put(bool on, bool tells);
  void ShowValue();

  bool _isOn = false;
  Ref<ToggleGroup> _group;
};

}  // namespace Engine
