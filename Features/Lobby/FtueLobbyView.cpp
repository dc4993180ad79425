/*
 * Lifts one lobby element at a time into the overlay, shows the tooltip named after the state, and
 * later restores the element exactly. SetState begins with PutBack, so no two elements are ever
 * away from home together. Initialize has to come first, since it supplies the elements and the
 * callbacks for touches.
 */
#include "Features/Lobby/FtueLobbyView.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/UI/Button.h"

namespace Vostrel {
namespace {

const Registered<FtueLobbyView> registered;

}  // namespace

void FtueLobbyView::Initialize(Callback<> onBackground, Callback<> onElement, Elements elements) {
  _onBackground = std::move(onBackground);
  _onElement = std::move(onElement);
  _elements = std::move(elements);
  for (const auto& [state, element] : _elements) {
    if (!element) VSLLogger::LogError("The lobby's tour misses its element for " + EnumName(state));
  }
  for (const auto& tooltip : _tooltips->Children()) tooltip->SetActive(false);
}

void FtueLobbyView::SetState(LobbyFtueState state, bool clickable) {
  PutBack();
  for (const auto& tooltip : _tooltips->Children()) tooltip->SetActive(tooltip->name == EnumName(state));
  const auto found = _elements.find(state);
  if (found == _elements.end() || !found->second) return;

  _element = found->second;
  _home = _element->Parent();
  _place = _element->SiblingIndex();
  // Taken before SetParent, since keeping the world placement may change these local values.
  _before = {_element->AnchorMin(), _element->AnchorMax(), _element->AnchoredPosition(), _element->SizeDelta(), _element->Scale()};
  _element->SetParent(_lifted.Get(), Keep::WorldPlacement);
  // Whichever comes later lies on top and gets the touch: the element if clickable, otherwise the
  // background. The tooltips go above both.
  if (clickable) _lifted->SetAsLastSibling();
  else _background->SetAsLastSibling();
  _tooltips->SetAsLastSibling();
  if (!clickable) return;
  for (auto* button : _element->GetAllInChildren<Button>()) button->onClick.AddOnce(this, &FtueLobbyView::OnElementClick);
}

void FtueLobbyView::PutBack() {
  // Nothing is lifted, or its old parent is gone. This makes repeated calls harmless.
  if (!_element || !_home) return;
  // Includes inactive buttons, as one may have been switched off since SetState added the
  // listener.
  for (auto* button : _element->GetAllInChildren<Button>(Inactive::Included)) {
    button->onClick.Remove(this, &FtueLobbyView::OnElementClick);
  }
  _element->SetParent(_home.Get(), Keep::LocalPlacement);
  _element->SetAnchors(_before.anchorMin, _before.anchorMax);
  _element->SetSizeDelta(_before.size);
  _element->SetAnchoredPosition(_before.position);
  _element->SetScale(_before.scale);
  _element->SetSiblingIndex(_place);
  _element = nullptr;
}

void FtueLobbyView::Describe(Description<FtueLobbyView>& d) {
  using T = FtueLobbyView;
  d.Base<Component>().Fields<&T::_tooltips, &T::_lifted, &T::_background>().Methods<&T::OnFtueButtonClick>();
}

}  // namespace Vostrel
