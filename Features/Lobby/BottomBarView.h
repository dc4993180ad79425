#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Lobby/VSLBottomBarPubSub.h"

namespace Vostrel {

// What the server says of the bar; it comes with the login.
struct BottomBarResponse {
  struct BottomBarIconRibbonData {
    std::string ribbon_text;
    static void Describe(Description<BottomBarIconRibbonData>& d) { d.Fields<&BottomBarIconRibbonData::ribbon_text>(); }
  };
  struct BottomBarIconData {
    std::string icon_prefab_name, button_text;
    VSLBottomBarButtonActionType button_action = VSLBottomBarButtonActionType::None;
    std::optional<BottomBarIconRibbonData> ribbon_data;
    static void Describe(Description<BottomBarIconData>& d) {
      using T = BottomBarIconData;
      d.Fields<&T::icon_prefab_name, &T::button_text, &T::button_action, &T::ribbon_data>();
    }
  };

  std::vector<BottomBarIconData> buttons;  // left to right
  std::string bundle_name;
  std::int32_t bundle_version = 0;
  static void Describe(Description<BottomBarResponse>& d) {
    using T = BottomBarResponse;
    d.Fields<&T::buttons, &T::bundle_name, &T::bundle_version>();
  }
};

// The asset "BottomBarSettings" of the bar's bundle.
class BottomBarSettings : public Asset {
 public:
  Ref<Node> MainViewPrefab;
  SerializableDictionary<std::string, Ref<Sprite>> Icons;  // by the server's names
  static void Describe(Description<BottomBarSettings>& d);
};

class BottomBarIconView : public Component {
 public:
  void Initialize(const BottomBarResponse::BottomBarIconData& data, Ref<Sprite> icon, Callback<> clicked);
  void OnClicked() { _clicked.SafeInvoke(); }
  static void Describe(Description<BottomBarIconView>& d);

 private:
  Ref<Image> _icon;
  Ref<Text> _label, _ribbonText;
  Ref<Node> _ribbon;
  Callback<> _clicked;
};

// The large buttons along the bottom of the lobby.
class BottomBarView : public Component {
 public:
  using Actions = std::map<VSLBottomBarButtonActionType, Callback<>>;

  // The server may know more buttons than this client can carry out: those without an action stay away.
  void Initialize(const BottomBarResponse& response, const BottomBarSettings& settings, Actions actions);
  static void Describe(Description<BottomBarView>& d);

 private:
  void OnButtonClicked(VSLBottomBarButtonActionType action);

  Ref<Node> _buttons;
  Ref<BottomBarIconView> _buttonPrefab;
  Actions _actions;
  double _lastClick = -1;
};

}  // namespace Vostrel
