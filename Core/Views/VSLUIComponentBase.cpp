/*
 * Links a master view to the small views below its node. A view enters the registry when it is
 * created and then hides; Invoke goes through the master's settings, and InvokeAction hands each
 * to the registered views of the right class. Keyed views also compare the key and ignore settings
 * meant for another.
 */
#include "Core/Views/VSLUIComponentBase.h"

namespace Vostrel {

void VSLUIComponentBase::Describe(Description<VSLUIComponentBase>& d) { d.Base<Component>(); }

FIELDS_OF(VSLUIComponentBase, VSLUniqueKeyUIComponentBase, &T::_key)

// ---- Registry

std::unordered_map<std::type_index, std::vector<Ref<VSLUIComponentBase>>>& VSLUIComponentsEvents::Components() {
  // Made on first use, so it exists for whichever view registers first, regardless of the order in
  // which other statics are set up.
  static std::unordered_map<std::type_index, std::vector<Ref<VSLUIComponentBase>>> components;
  return components;
}

// As the class is polymorphic, typeid gives the object's own class: settings added for a base
// class don't reach views of a class derived from it.
void VSLUIComponentsEvents::RegisterComponent(VSLUIComponentBase& component) { Components()[typeid(component)].push_back(&component); }

void VSLUIComponentsEvents::UnRegisterComponent(VSLUIComponentBase& component) {
  const auto found = Components().find(typeid(component));
  if (found == Components().end()) return;
  auto& views = found->second;
  std::erase(views, nullptr);
  if (const auto view = std::ranges::find(views, &component); view != views.end()) views.erase(view);
}

void VSLUIComponentsEvents::InvokeAction(std::type_index key, UIComponentActionType actionType, const Node& callerNode,
                                         const UIComponentSettings& componentSettings) {
  const auto found = Components().find(key);
  if (found == Components().end()) return;
  // A copy of the list, as a view may create others of its class.
  for (const auto& view : std::vector(found->second)) {
    // An earlier view in the copy may have destroyed this one, hence the null test on every turn.
    if (!view || !view->GetNode().IsChildOf(callerNode)) continue;
    switch (actionType) {
      case UIComponentActionType::initialize: view->Initialize(componentSettings); break;
      case UIComponentActionType::update: view->UpdateComponent(componentSettings); break;
      case UIComponentActionType::clear: view->Clear(); break;
    }
  }
}

void VSLUIComponentsMasterViewSettings::Invoke(UIComponentActionType actionType, const Node& callerNode) const {
  for (const auto& [key, entry] : _componentsSettings) {
    VSLUIComponentsEvents::InvokeAction(entry.view, actionType, callerNode, entry.settings);
  }
}

// ---- Views

void VSLUIComponentBase::OnCreated() {
  // Registers on creation and not on being shown, so that a hidden view can still be found and
  // initialized.
  RegisterComponent();
  ToggleComponent(false);
}

void VSLUIComponentBase::OnDestroyed() {
  Clear();
  UnregisterComponent();
}

// Gives null for absent settings, those of another class and those with another key; the callers
// then leave the view as it is.
const VSLUniqueKeyUIComponentSettings* VSLUniqueKeyUIComponentBase::Mine(const UIComponentSettings& settings) const {
  const auto* keyed = dynamic_cast<const VSLUniqueKeyUIComponentSettings*>(settings.get());
  return keyed && IsCorrectKey(keyed->Key) ? keyed : nullptr;
}

void VSLUniqueKeyUIComponentBase::Initialize(const UIComponentSettings& settings) {
  // The dereferenced type selects the overload for keyed settings, so this doesn't call itself.
  // IsEnabled isn't looked at here: showing the view is up to the override.
  if (const auto* mine = Mine(settings)) Initialize(*mine);
}

void VSLUniqueKeyUIComponentBase::UpdateComponent(const UIComponentSettings& settings) {
  if (const auto* mine = Mine(settings)) UpdateComponent(*mine);
}

}  // namespace Vostrel
