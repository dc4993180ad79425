/*
 * Turns the server's button descriptions into nodes of the bar and keeps them current.
 * BottomBarView copies its prefab, has BottomBarIconView fill the copy from the settings' tables,
 * and registers the node under its action. After that, toggle events set a button's state, while
 * Follow sets its dot and countdown. Both paths switch the same node on and off, so _state is what
 * keeps a timer update from showing a disabled button. Clicks leave through VSLBottomBarPubSub.
 */
#include "Features/Lobby/BottomBarView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Helpers/Times.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/UI/Button.h"

namespace Vostrel {
namespace {

const Registered<BottomBarSettings, BottomBarIconView, BottomBarView> registered;

// A name missing from the table gives a default value instead of an error: a null Ref, or an Icon
// without pictures and with an empty featureName. Callers therefore test the result before they
// use it.
template <class Table>
auto ValueOf(const Table& table, const std::string& name) {
  const auto found = table.find(name);
  return found == table.end() ? decltype(found->second){} : found->second;
}

}  // namespace

FIELDS(BottomBarResponse::BottomBarIconRibbonData, &T::ribbon_text, &T::ribbon_prefab_name)

FIELDS(BottomBarResponse::BottomBarIconData, &T::icon_prefab_name, &T::button_text, &T::button_action, &T::ribbon_data, &T::effects)

FIELDS(BottomBarResponse, &T::buttons, &T::bundle_name, &T::bundle_version)

FIELDS(BottomBarSettings::Icon, &T::picture, &T::disc, &T::featureName)

FIELDS_OF(Asset, BottomBarSettings, &T::MainViewPrefab, &T::Icons, &T::Ribbons, &T::Effects)

// ---- A button

void BottomBarIconView::Initialize(const BottomBarResponse::BottomBarIconData& data, const BottomBarSettings& settings) {
  GetNode().name = "Bottom Bar Button: " + data.button_text;
  Action = data.button_action;
  _label->text = data.button_text;
  const auto icon = ValueOf(settings.Icons, data.icon_prefab_name);
  // A missing picture is logged but doesn't stop the button: it keeps its label and action, and
  // only the icon's node is hidden.
  if (!icon.picture) VSLLogger::LogException("Icon prefab is null for button: " + GetNode().name);
  _icon->GetNode().SetActive(bool(icon.picture));
  _icon->sprite = icon.picture;
  if (icon.disc) _disc->sprite = icon.disc;
  if (data.ribbon_data) {
    ShowRibbon(data.ribbon_data->ribbon_text, ValueOf(settings.Ribbons, data.ribbon_data->ribbon_prefab_name));
  }
  // Names without an effect in the settings are skipped. Each call adds fresh copies under
  // _effects, so Initialize is meant to run once for a button.
  for (const auto& name : data.effects) {
    if (const auto effect = ValueOf(settings.Effects, name)) effect->Copy(_effects.Get()).SetActive(true);
  }
  // Has to be set before FollowFeature, which looks the feature up by this name and filters events
  // by it. It also goes into TimerId, so it must not change while a countdown runs.
  _featureName = icon.featureName;
  if (!_featureName.empty()) FollowFeature();
}

void BottomBarIconView::ShowRibbon(const std::string& text, const Ref<Sprite>& sprite) {
  _ribbon->SetActive(!text.empty() && sprite);
  _ribbon->Get<Image>()->sprite = sprite;
  _ribbonText->text = text;
}

// A locked button publishes nothing; its click only opens or closes the tooltip.
void BottomBarIconView::OnClicked() {
  if (_state == FeatureState::Locked) return _tooltip->ToggleState();
  VSLBottomBarPubSub::Publish(VSLBottomBarButtonClickedMessage(Action));
}

void BottomBarIconView::FollowFeature() {
  // The listener covers later changes. The present state is then fetched and sent through the same
  // handler as a made-up event, so both take one path. Without the toggle service or the feature's
  // data, the button stays Enabled until an event comes.
  GetService<IVSLEventsService>()->AddEventListener(this, &BottomBarIconView::OnFeatureToggled);
  const auto toggles = FindService<IVSLFeaturesToggleService>();
  if (const auto feature = toggles ? toggles->GetFeatureData(_featureName) : nullptr) {
    OnFeatureToggled(VSLOnFeatureToggledEvent(feature));
  }
}

void BottomBarIconView::OnFeatureToggled(const VSLOnFeatureToggledEvent& event) {
  const auto& feature = event.FeatureToggleData;
  // Toggle events of other features arrive here too, and must not touch this button.
  if (!feature || feature->type != _featureName) return;
  const auto state = ToFeatureState(feature->state);
  // The tooltip's text is the bare level: an unlock_level of 12 gives "12".
  if (state == FeatureState::Locked) _tooltip->Init({.Texts = {std::to_string(feature->unlock_level)}});
  ShowState(state);
}

void BottomBarIconView::ShowState(FeatureState state) {
  _state = state;
  _lock->SetActive(state == FeatureState::Locked);
  // The dot is only hidden here. Showing it is left to ShowBadge, which also checks _state.
  if (state != FeatureState::Enabled) _badge->SetActive(false);
  GetNode().SetActive(state != FeatureState::Disabled);  // the others close up
}

void BottomBarIconView::Follow(const VSLReactiveObject<bool>& badge, std::int64_t secondsLeft) {
  // The old flag must be let go before _followed is overwritten; afterwards there would be no way
  // to reach it, and it would go on calling ShowBadge.
  if (!_followed.IsAbsent()) _followed.OnChange().Remove(this, &BottomBarIconView::ShowBadge);
  _followed = badge;
  if (!_followed.IsAbsent()) {
    _followed.OnChange().Add(this, &BottomBarIconView::ShowBadge);
    // The listener reports changes only, so the present value is applied by hand.
    ShowBadge(_followed.ReactiveValue());
  }
  GetNode().SetActive(_state != FeatureState::Disabled);  // its time may have been up
  _timer->GetNode().SetActive(secondsLeft > 0);
  // This also ends a countdown started by an earlier Follow, which would otherwise reach OnTimeUp
  // and hide the button. With secondsLeft 0 the timer disappears but the button stays.
  if (secondsLeft <= 0) return VSLTimeManager::Instance()->StopTimer(TimerId());
  // Shows the first value at once, without waiting for the timer to report.
  ShowTime(TimerId(), secondsLeft);
  VSLTimeManager::Instance()->StartTimer(secondsLeft, TimerId(), {this, &BottomBarIconView::ShowTime},
                                         {this, &BottomBarIconView::OnTimeUp});
}

void BottomBarIconView::ShowTime(std::string, std::int64_t seconds) { _timer->SetText(VSLGeneralUtils::GetTimeFormattedText(seconds)); }

void BottomBarIconView::OnTimeUp(std::string) { GetNode().SetActive(false); }

// Both the flag and the timer hold callbacks to this component, so both are released here. The
// time manager is looked up and tested, since it may be gone already.
void BottomBarIconView::OnDestroyed() {
  if (!_followed.IsAbsent()) _followed.OnChange().Remove(this, &BottomBarIconView::ShowBadge);
  if (auto* timers = World::Find<VSLTimeManager>()) timers->StopTimer(TimerId());
}

void BottomBarIconView::Describe(Description<BottomBarIconView>& d) {
  using T = BottomBarIconView;
  d.Base<Component>().Methods<&T::OnClicked>();
  d.Fields<&T::_icon, &T::_disc, &T::_label, &T::_ribbon, &T::_ribbonText, &T::_effects, &T::_lock, &T::_badge, &T::_tooltip, &T::_timer>();
}

// ---- The bar

Node& BottomBarView::Create(const BottomBarResponse::BottomBarIconData& data, const BottomBarSettings& settings) {
  Node& button = _buttonPrefab->GetNode().Copy(_buttons.Get());
  // Activated before Initialize, because that may switch the node off again for a disabled
  // feature. The other way round, such a button would appear.
  button.SetActive(true);
  button.Get<BottomBarIconView>()->Initialize(data, settings);
  Register(data.button_action, button);
  return button;
}

// Null means either that the action was never registered or that its node no longer exists. Hidden
// buttons are still found.
Node* BottomBarView::Find(VSLBottomBarButtonActionType action) const {
  const auto found = _registry.find(action);
  return found == _registry.end() ? nullptr : found->second.Get();
}

// A negative index leaves the button where SetParent puts it. Insert doesn't register the button;
// for that the caller needs Register.
void BottomBarView::Insert(Node& button, std::int32_t index) {
  VSLLogger::Log("Adding " + button.name);
  button.SetParent(_buttons.Get(), Keep::LocalPlacement);
  button.SetScale({1, 1, 1});
  if (index >= 0) button.SetSiblingIndex(static_cast<std::size_t>(index));
}

void BottomBarView::Replace(VSLBottomBarButtonActionType action, Node& button) {
  const auto registered = _registry.find(action);
  if (registered == _registry.end()) {
    return VSLLogger::LogException(Format("No button with action {0} found", EnumName(action)));
  }
  // A copy on purpose: Register below overwrites this very entry, and through a reference Destroy
  // would then hit the new button.
  const auto old = registered->second;
  if (!old) return VSLLogger::LogException("Replacing button failed due to button being null");
  VSLLogger::Log(Format("Replacing {0} ({1}) with {2}", old->name, EnumName(action), button.name));
  Insert(button, static_cast<std::int32_t>(old->SiblingIndex()));
  Register(action, button);
  Destroy(old.Get());
}

void BottomBarView::DeleteAt(std::int32_t index) {
  // With 4 children the indexes 0 to 3 are accepted; hidden buttons count as well.
  if (index < 0 || index >= static_cast<std::int32_t>(_buttons->ChildCount())) {
    return VSLLogger::LogException("Index out of range: " + std::to_string(index));
  }
  Node& button = _buttons->Child(static_cast<std::size_t>(index));
  // Goes by node, since the caller knows only the index, and must run before DestroyNow while the
  // entries still lead to that node.
  std::erase_if(_registry, [&](const auto& entry) { return entry.second.Get() == &button; });
  DestroyNow(&button);  // the others take their new places at once
}

// A button that the bar made itself is only hidden, so that the next update can bring it back.
void BottomBarView::Delete(VSLBottomBarButtonActionType action) {
  Node* button = Find(action);
  // The entry stays with the hidden button, so Find still returns it. A node without a
  // BottomBarIconView is destroyed instead, and its entry removed.
  if (button && button->Get<BottomBarIconView>()) return button->SetActive(false);
  if (button) DestroyNow(button);
  _registry.erase(action);
}

FIELDS_OF(Component, BottomBarView, &T::_buttons, &T::_buttonPrefab)

}  // namespace Vostrel
