#pragma once

#include "App/Lobby/VSLBottomBarPubSub.h"
#include "Core/Data/SerializableDictionary.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Views/VSLBaseTooltip.h"
#include "Core/Views/VSLTimerView.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// What the server says of the bar; it comes with the login.
struct BottomBarResponse {
  struct BottomBarIconRibbonData {
    std::string ribbon_text, ribbon_prefab_name;
    static void Describe(Description<BottomBarIconRibbonData>& d);
  };
  struct BottomBarIconData {
    std::string icon_prefab_name, button_text;
    VSLBottomBarButtonActionType button_action = VSLBottomBarButtonActionType::None;
    std::optional<BottomBarIconRibbonData> ribbon_data;
    std::vector<std::string> effects;
    static void Describe(Description<BottomBarIconData>& d);
  };

  std::vector<BottomBarIconData> buttons;  // left to right
  std::string bundle_name;
  std::int32_t bundle_version = 0;
  static void Describe(Description<BottomBarResponse>& d);
};

// The asset "BottomBarSettings" of the bar's bundle. Its tables are by the server's names.
class BottomBarSettings : public Asset {
 public:
  struct Icon {
    Ref<Sprite> picture, disc;
    std::string featureName;  // the feature that locks the button or hides it; empty: none
    static void Describe(Description<Icon>& d);
  };

  Ref<Node> MainViewPrefab;
  SerializableDictionary<std::string, Icon> Icons;
  SerializableDictionary<std::string, Ref<Sprite>> Ribbons;
  SerializableDictionary<std::string, Ref<Node>> Effects;
  static void Describe(Description<BottomBarSettings>& d);
};

class BottomBarIconView : public Component {
 public:
  VSLBottomBarButtonActionType Action = VSLBottomBarButtonActionType::None;

  void Initialize(const BottomBarResponse::BottomBarIconData& data, const BottomBarSettings& settings);
  // From now on the dot follows the flag. Without time the countdown is hidden.
  void Follow(const VSLReactiveObject<bool>& badge, std::int64_t secondsLeft);
  void OnClicked();

  void OnDestroyed() override;
  static void Describe(Description<BottomBarIconView>& d);

 private:
  void ShowRibbon(const std::string& text, const Ref<Sprite>& sprite);
  void FollowFeature();
  void OnFeatureToggled(const VSLOnFeatureToggledEvent& event);
  void ShowState(FeatureState state);
  void ShowBadge(bool isShown) { _badge->SetActive(isShown && _state == FeatureState::Enabled); }
  void ShowTime(std::string id, std::int64_t seconds);
  void OnTimeUp(std::string id);
  std::string TimerId() const { return "bottom_bar" + (_featureName.empty() ? EnumName(Action) : _featureName); }

  Ref<Image> _icon, _disc;
  Ref<Text> _label, _ribbonText;
  Ref<Node> _ribbon, _effects, _lock, _badge;
  Ref<VSLBaseTooltip> _tooltip;
  Ref<VSLTimerView> _timer;
  std::string _featureName;
  FeatureState _state = FeatureState::Enabled;
  VSLReactiveObject<bool> _followed{nullptr};
};

// The large buttons along the bottom of the lobby. The last one made for an action is found by it.
class BottomBarView : public Component {
 public:
  Node& Create(const BottomBarResponse::BottomBarIconData& data, const BottomBarSettings& settings);
  void Register(VSLBottomBarButtonActionType action, Node& button) { _registry[action] = &button; }
  Node* Find(VSLBottomBarButtonActionType action) const;

  void Insert(Node& button, std::int32_t index);
  void Replace(VSLBottomBarButtonActionType action, Node& button);
  void DeleteAt(std::int32_t index);
  void Delete(VSLBottomBarButtonActionType action);

  Node& Buttons() const { return *_buttons; }
  static void Describe(Description<BottomBarView>& d);

 private:
  Ref<Node> _buttons;
  Ref<BottomBarIconView> _buttonPrefab;
  std::map<VSLBottomBarButtonActionType, Ref<Node>> _registry;
};

}  // namespace Vostrel
