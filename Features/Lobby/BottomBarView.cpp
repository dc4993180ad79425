#include "Features/Lobby/BottomBarView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<BottomBarSettings, BottomBarIconView, BottomBarView> registered;

constexpr double kClickPause = 0.1;

std::string ImpressionName(VSLBottomBarButtonActionType action) {
  switch (action) {
    case VSLBottomBarButtonActionType::OpenStore: return "open_store";
    case VSLBottomBarButtonActionType::OpenFriends: return "open_my_friends";
    case VSLBottomBarButtonActionType::OpenShareInvite: return "open_invite_friends";
    case VSLBottomBarButtonActionType::CreatePrivateTable: return "open_private_table";
    case VSLBottomBarButtonActionType::OpenCitiesBook: return "open_cities_book";
    case VSLBottomBarButtonActionType::Album: return "album";
    default: return "unsupported";
  }
}

}  // namespace

FIELDS_OF(Asset, BottomBarSettings, &T::MainViewPrefab, &T::Icons)

// ---- A button

void BottomBarIconView::Initialize(const BottomBarResponse::BottomBarIconData& data, Ref<Sprite> icon,
                                   Callback<> clicked) {
  GetNode().name = "Bottom Bar Button: " + data.button_text;
  if (!icon) VSLLogger::LogException("Icon prefab is null for button: " + GetNode().name);
  _icon->GetNode().SetActive(bool(icon));
  _icon->sprite = std::move(icon);
  _label->text = data.button_text;
  const auto ribbon = data.ribbon_data ? data.ribbon_data->ribbon_text : "";
  _ribbon->SetActive(!ribbon.empty());
  _ribbonText->text = ribbon;
  _clicked = std::move(clicked);
}

void BottomBarIconView::Describe(Description<BottomBarIconView>& d) {
  using T = BottomBarIconView;
  d.Base<Component>().Fields<&T::_icon, &T::_label, &T::_ribbon, &T::_ribbonText>().Methods<&T::OnClicked>();
}

// ---- The bar

void BottomBarView::Initialize(const BottomBarResponse& response, const BottomBarSettings& settings, Actions actions) {
  _actions = std::move(actions);
  for (const auto& data : response.buttons) {
    const auto action = data.button_action;
    if (!_actions.contains(action)) continue;
    const auto icon = settings.Icons.find(data.icon_prefab_name);
    Node& button = _buttonPrefab->GetNode().Copy(_buttons.Get());
    button.SetActive(true);
    Callback<> clicked;
    clicked.Add(this, [this, action] { OnButtonClicked(action); });
    button.Get<BottomBarIconView>()->Initialize(data, icon != settings.Icons.end() ? icon->second : nullptr, clicked);
  }
  if (_buttons->ChildCount() == 0) return GetNode().SetActive(false);
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnBaseImpressionEvent(true, "bottom_bar", "open_bottom_bar", ""));
}

void BottomBarView::OnButtonClicked(VSLBottomBarButtonActionType action) {
  const double now = Clock::RealTime();
  if (Input::TouchCount() > 1 || (_lastClick >= 0 && now - _lastClick < kClickPause)) return;
  _lastClick = now;
  _actions.at(action).SafeInvoke();
  GetService<IVSLEventsService>()->InvokeVSLEvent(
      VSLOnActionImpressionEvent("bottom_bar", ImpressionName(action), "click"));
}

FIELDS_OF(Component, BottomBarView, &T::_buttons, &T::_buttonPrefab)

}  // namespace Vostrel
