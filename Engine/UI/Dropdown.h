#pragma once

#include "Engine/UI/Event.h"
#include "Engine/UI/Selectable.h"

namespace Engine {

class Image;
class Text;
class Toggle;

// One option of a dropdown's list; its node is copied for each option.
class DropdownItem : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Text> text;
  Ref<Image> image;
  static void Describe(Description<DropdownItem>& d);
};

// Opens a list of options, made from its inactive list template. Layouts there place the items.
class Dropdown : public Selectable, public IPointerClick {
 public:
  struct Option {
    std::string text;
    Ref<Sprite> image;
    static void Describe(Description<Option>& d);
  };

  std::vector<Option> options;
  Ref<Node> listTemplate;
  Ref<Text> captionText;  // these show the chosen option
  Ref<Image> captionImage;
  Event<int> onValueChanged;

  int Value() const { return _value; }
  // Chooses an option, and tells the listeners if that is a change.
  void SetValue(int value);
  void SetValueWithoutNotify(int value);

  // The list is a node named "Dropdown List", above everything else; a touch beside it closes it.
  void Show();
  void Hide();
  bool IsShown() const { return bool(_list); }

  void OnPointerClick(const PointerEvent& event) override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  static void Describe(Description<Dropdown>& d);

 private:
  void AddItem(const DropdownItem& source, int index);
  void ShowValue();

  int _value = 0;
  Ref<Node> _list, _blocker;
};

}  // namespace Engine
