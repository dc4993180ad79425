#pragma once

#include <typeindex>

#include "Core/Base/Vostrel.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Scene/Node.h"

// Small views that a larger one fills without knowing where they are. They hide until it hands them their settings:
//
//   VSLUIComponentsMasterViewSettings settings;
//   settings.AddComponentSetting<VSLColorSetterView>(colors);
//   settings.Invoke(UIComponentActionType::initialize, GetNode());
namespace Vostrel {

class VSLUIComponentBase;

enum class UIComponentActionType : std::int32_t { initialize, update, clear };

struct VSLUIComponentSettingsBase {
  virtual ~VSLUIComponentSettingsBase() = default;
  bool IsEnabled = true;  // whether the view shows itself
};
using UIComponentSettings = std::shared_ptr<VSLUIComponentSettingsBase>;

// Settings for one of several views of the same class, by its key.
struct VSLUniqueKeyUIComponentSettings : VSLUIComponentSettingsBase {
  std::string Key;
};

// The registry of these views, by their exact class.
class VSLUIComponentsEvents {
 public:
  static void RegisterComponent(VSLUIComponentBase& component);
  static void UnRegisterComponent(VSLUIComponentBase& component);
  // Acts on the views of a class on the caller's node and below it. An exception of a view reaches the caller.
  static void InvokeAction(std::type_index key, UIComponentActionType actionType, const Node& callerNode,
                           const UIComponentSettings& componentSettings);

 private:
  static std::unordered_map<std::type_index, std::vector<Ref<VSLUIComponentBase>>>& Components();
};

// What a larger view hands to the small ones within it.
class VSLUIComponentsMasterViewSettings {
 public:
  struct Entry {
    std::type_index view;
    UIComponentSettings settings;
  };

  // The first settings for a class and id count. Each view of the class gets those of all ids.
  template <class View>
  void AddComponentSetting(UIComponentSettings settings, const std::string& uniqueId = {}) {
    _componentsSettings.try_emplace(std::string(ShortTypeName<View>()) + uniqueId, Entry{typeid(View), std::move(settings)});
  }
  const OrderedMap<std::string, Entry>& ComponentsSettings() const { return _componentsSettings; }
  void Invoke(UIComponentActionType actionType, const Node& callerNode) const;

 private:
  OrderedMap<std::string, Entry> _componentsSettings;
};

class VSLUIComponentBase : public Component {
 public:
  virtual void RegisterComponent() { VSLUIComponentsEvents::RegisterComponent(*this); }
  virtual void UnregisterComponent() { VSLUIComponentsEvents::UnRegisterComponent(*this); }

  virtual void Initialize(const UIComponentSettings&) {}
  virtual void UpdateComponent(const UIComponentSettings&) {}
  virtual void Clear() { ToggleComponent(false); }
  virtual void ToggleComponent(bool isActive) { GetNode().SetActive(isActive); }

  void OnCreated() override;
  void OnDestroyed() override;
  static void Describe(Description<VSLUIComponentBase>& d);
};

// Takes settings of one class and leaves others alone. While it is hidden it shows nothing new.
template <std::derived_from<VSLUIComponentSettingsBase> TSettings>
class VSLUIComponentOf : public VSLUIComponentBase {
 public:
  void Initialize(const UIComponentSettings& settings) override {
    if (const auto* mine = Take(settings)) Show(*mine);
  }
  void UpdateComponent(const UIComponentSettings& settings) override {
    if (const auto* mine = Take(settings)) Refresh(*mine);
  }

 protected:
  virtual void Show(const TSettings& settings) = 0;
  virtual void Refresh(const TSettings& settings) { Show(settings); }

 private:
  const TSettings* Take(const UIComponentSettings& settings) {
    const auto* mine = dynamic_cast<const TSettings*>(settings.get());
    if (mine) ToggleComponent(mine->IsEnabled);
    return mine && mine->IsEnabled ? mine : nullptr;
  }
};

// Takes only settings with its key.
class VSLUniqueKeyUIComponentBase : public VSLUIComponentBase {
 public:
  void SetKey(std::string key) { _key = std::move(key); }
  bool IsCorrectKey(const std::string& key) const { return key == _key; }

  void Initialize(const UIComponentSettings& settings) final;
  void UpdateComponent(const UIComponentSettings& settings) final;
  virtual void Initialize(const VSLUniqueKeyUIComponentSettings&) {}
  virtual void UpdateComponent(const VSLUniqueKeyUIComponentSettings&) {}
  static void Describe(Description<VSLUniqueKeyUIComponentBase>& d);

 private:
  const VSLUniqueKeyUIComponentSettings* Mine(const UIComponentSettings& settings) const;
  std::string _key;
};

}  // namespace Vostrel
