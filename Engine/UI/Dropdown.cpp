/*
 * Shows the chosen option in a caption and, when clicked, builds a list from copies of a template.
 * Show copies the list, lays a full-size blocker button under it and adds one item for each
 * option. An item's toggle or a click on the blocker leads to Hide, which destroys both nodes. The
 * chosen index stays within the options when set, and the caption is refreshed each late update.
 */
#include "Engine/UI/Dropdown.h"

#include <algorithm>

#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Engine/UI/TouchArea.h"

namespace Engine {
namespace {

const Registered<Dropdown, DropdownItem, TouchArea, TouchPause> registered;

// The list gets 30000 and its blocker 29999, so the blocker lies over canvases of lower order but
// under the list.
constexpr int kListOrder = 30000;

void Raise(Node& node, int order) {
  Canvas* canvas = node.Get<Canvas>();
  if (!canvas) canvas = &node.Add<Canvas>();
  canvas->ownOrder = true;
  canvas->order = order;
}

void Show(Text* text, Image* image, const Dropdown::Option& option) {
  if (text) text->text = option.text;
  if (!image) return;
  image->sprite = option.image;
  // An option without a picture switches the image off, and a later one with a picture switches it
  // on again.
  image->SetEnabled(bool(option.image));
}

}  // namespace

void DropdownItem::Describe(Description<DropdownItem>& d) {
  d.Base<Component>().Fields<&DropdownItem::toggle>().Optional<&DropdownItem::text, &DropdownItem::image>();
}

void Dropdown::Option::Describe(Description<Option>& d) { d.Fields<&Option::text>().Optional<&Option::image>(); }

void Dropdown::Describe(Description<Dropdown>& d) {
  d.Base<Selectable>()
      .Fields<&Dropdown::options, &Dropdown::_value, &Dropdown::listTemplate, &Dropdown::onValueChanged>()
      .Optional<&Dropdown::captionText, &Dropdown::captionImage>()
      .Methods<&Dropdown::Show, &Dropdown::Hide>();
}

void Dropdown::SetValueWithoutNotify(int value) {
  // With three options 7 becomes 2 and -1 becomes 0; with none the value is 0.
  _value = std::clamp(value, 0, std::max(0, static_cast<int>(options.size()) - 1));
  ShowValue();
}

void Dropdown::SetValue(int value) {
  const int before = _value;
  SetValueWithoutNotify(value);
  // Compares after clamping: setting 7 while the last of three options is chosen tells nobody.
  if (_value != before) onValueChanged(_value);
}

void Dropdown::ShowValue() {
  // The options are public and may shrink after the value was set, so the index is checked again;
  // an empty option then clears the caption.
  const bool isOption = _value >= 0 && _value < static_cast<int>(options.size());
  Engine::Show(captionText.Get(), captionImage.Get(), isOption ? options[_value] : Option());
}

void Dropdown::OnLateUpdate() {
  Selectable::OnLateUpdate();
  ShowValue();
}

void Dropdown::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) Show();
}

// ---- List

void Dropdown::Show() {
  if (_list || !listTemplate || !IsActiveAndEnabled()) return;
  Node& list = listTemplate->Copy(listTemplate->Parent());
  list.name = "Dropdown List";
  // The template is kept inactive and so is its copy, hence the search must include inactive
  // nodes.
  const auto* source = list.GetInChildren<DropdownItem>(Inactive::Included);
  if (!source) {
    ReportError(Name() + " has no DropdownItem in its list template");
    return Destroy(&list);
  }
  _list = &list;

  // The blocker goes under the topmost node and is stretched over it, to catch touches anywhere
  // beside the list.
  Node* top = &GetNode();
  while (top->Parent()) top = top->Parent();
  Node& blocker = Node::New("Blocker", top);
  _blocker = &blocker;
  blocker.SetAnchors({0, 0}, {1, 1});
  blocker.SetOffsets({0, 0}, {0, 0});
  blocker.Add<TouchArea>();
  auto& button = blocker.Add<Button>();
  button.transition = Transition::None;
  button.onClick.Add(this, &Dropdown::Hide);
  Raise(blocker, kListOrder - 1);

  for (int i = 0; i < static_cast<int>(options.size()); ++i) AddItem(*source, i);
  // The pattern item is hidden only after it was copied; AddItem activates each copy itself.
  source->GetNode().SetActive(false);
  Raise(list, kListOrder);
  list.SetActive(true);
  if (auto* scroll = list.GetInChildren<ScrollView>(); scroll && options.size() > 1) {
    // Position 1 is the first option and 0 the last: with five options, value 1 gives 0.75. A
    // single option would divide by zero.
    scroll->SetNormalizedPosition(1 - static_cast<float>(_value) / static_cast<float>(options.size() - 1), Axis::Y);
  }
}

void Dropdown::AddItem(const DropdownItem& source, int index) {
  const Option& option = options[index];
  Node& node = source.GetNode().Copy(source.GetNode().Parent());
  node.name = "Item " + std::to_string(index) + ": " + option.text;
  const auto& item = *node.Get<DropdownItem>();
  Engine::Show(item.text.Get(), item.image.Get(), option);
  if (item.toggle) {
    item.toggle->SetOnWithoutNotify(index == _value);
    // The toggle's new state is ignored, so choosing the current option again also closes the
    // list, while SetValue finds no change to report.
    item.toggle->onValueChanged.Add(this, [this, index](bool) {
      Hide();
      SetValue(index);
    });
  }
  node.SetActive(true);
}

void Dropdown::Hide() {
  Destroy(_list.Get());
  Destroy(_blocker.Get());
}

void Dropdown::OnDisabled() {
  Selectable::OnDisabled();
  // The blocker hangs under the root, not under this node, and would otherwise stay behind and
  // catch touches.
  Hide();
}

}  // namespace Engine
