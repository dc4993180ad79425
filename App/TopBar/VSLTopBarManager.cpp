/*
 * Builds the top bars from templates, lends each to the screen that last asked for it and keeps
 * their amounts current. Initialize has to come first, as it loads the templates and the element
 * settings that later calls look up by bar type. A bar then stays in _topBarViewsMap and moves
 * between parents through Take and GiveBack, with _takers remembering who had it. Balances and
 * levels arrive by UpdateCurrency and UpdateProgression and go to all existing bars, shown or not;
 * clicks travel the other way, from a bar's event to a popup or tooltip.
 */
#include "App/TopBar/VSLTopBarManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/TopBar/VSLTopBarPopups.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Loop/MainThread.h"

namespace Vostrel {
namespace {

// Only chips are written with the currency sign.
TextHelper::Prefix SignOf(VSLCurrency currency) { return currency == VSLCurrency::chips ? TextHelper::Prefix() : TextHelper::Prefix(""); }

}  // namespace

bool VSLTopBarManager::Initialize(VSLTopBarConfig config) {
  const auto* definitions = VSLTopBarDefinitions::Choose(config);
  _topBarViewPrefabsMap = definitions ? definitions->_topBars : VSLTopBarDefinitions::TopBarViewMap();
  _config = std::move(config);
  _itemsConfigs = _config.GetItemsConfig();
  for (auto& [type, elements] : _itemsConfigs) {
    for (auto& [currency, element] : elements) {
      // An element whose popup can't be opened loses both its action and its plus icon here,
      // before a bar is built from these settings. For example, popup `store` on the arena_book
      // bar ends up with the action none.
      if (element.click_action != VSLTopBarClickAction::open_popup || CanOpenTopBarPopup(element.popup_type, type)) continue;
      element.show_store_button = false;
      element.click_action = VSLTopBarClickAction::none;
    }
  }
  if (_topBarViewPrefabsMap.empty()) return false;
  // Later logins replace templates and settings but mustn't register the manager a second time.
  // Without templates this isn't reached, so a later login can still register.
  if (std::exchange(_isRegistered, true)) return true;
  const auto registry = VSLCurrenciesUpdateRegistry::Instance();
  registry->RegisterCurrencyUpdater(*this);
  registry->RegisterExperienceUpdater(*this);
  return true;
}

VSLBaseTopBarView* VSLTopBarManager::TryGetOrCreateTopBarOfType(VSLTopBarType type, Node& parent) {
  if (const auto& made = _topBarViewsMap[type]) {
    Take(type, parent);
    return made.Get();
  }
  const auto prefab = _topBarViewPrefabsMap[type];
  const auto elements = _itemsConfigs.find(type);
  if (!prefab || elements == _itemsConfigs.end()) {
    VSLLogger::LogException("Top Bar Bundle/Config Error: tried to create top bar type (" + EnumName(type) +
                            ") but either prefab wasn't found or configs are missing.");
    return nullptr;
  }
  auto* bar = prefab->GetNode().Copy(&parent).Get<VSLBaseTopBarView>();
  // Stored before Fill, because a level that comes in through UpdateProgression reaches only the
  // bars in this map.
  _topBarViewsMap[type] = bar;
  _takers[type] = {&parent};
  // Hidden fires from within OnDisabled, so the move to another parent is posted instead of done
  // in the middle of the hiding.
  bar->Hidden.Add(this, [this, type] {
    PostToMainThread([self = Ref(this), type] {
      if (self) self->GiveBack(type);
    });
  });
  bar->OnTopBarElementClickedEvent.Add(this, &VSLTopBarManager::OnTopBarViewClicked);
  bar->Initialize(type, elements->second);
  bar->GetNode().SetActive(false);
  // Has to follow bar->Initialize, which switches on the configured parts: SubView finds no
  // others, and their amounts would be left out.
  Fill(type, *bar);
  return bar;
}

void VSLTopBarManager::Take(VSLTopBarType type, Node& taker) {
  auto& takers = _takers[type];
  // Keeps one entry for each living parent, the newest at the end: with {A, B}, a new request by A
  // gives {B, A}.
  std::erase_if(takers, [&](const auto& one) { return !one || one == &taker; });
  takers.push_back(&taker);
  auto& bar = *_topBarViewsMap[type];
  if (bar.GetNode().Parent() != &taker) bar.GetNode().SetParent(&taker, Keep::LocalPlacement);
  Fill(type, bar);
}

// The bar's parent was hidden: the latest former parent that is still shown gets it back.
void VSLTopBarManager::GiveBack(VSLTopBarType type) {
  const auto& bar = _topBarViewsMap[type];
  const auto takers = _takers[type];
  if (!bar || bar->GetNode().IsActiveInHierarchy()) return;
  const auto open = std::find_if(takers.rbegin(), takers.rend(), [](const auto& one) { return one && one->IsActiveInHierarchy(); });
  // If the latest shown parent is the one it has already, the bar itself was switched off and
  // stays so. With {A, B} and B hidden, A is found, and Take turns the list into {B, A}.
  if (open == takers.rend() || open->Get() == bar->GetNode().Parent()) return;
  Take(type, **open);
  bar->GetNode().SetActive(true);
}

void VSLTopBarManager::Fill(VSLTopBarType type, VSLBaseTopBarView& bar) {
  const auto registry = VSLCurrenciesUpdateRegistry::Instance();
  registry->ShowExperience(*this);
  for (const auto& [currency, element] : _itemsConfigs[type]) {
    if (currency == VSLCurrency::xp) continue;
    if (auto* view = bar.SubView(currency)) {
      Ref<Sprite> icon;
      const auto icons = VSLCurrenciesAssetsProvider::Instance();
      if (icons->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::general, currency, icon)) view->SetIcon(icon);
    }
    bar.UpdateCurrency(currency, AmountText(type, currency, registry->Shown(currency)));
  }
}

// Made for each bar separately, since limits differ: one amount can be short on one bar and full
// on another. A currency without settings is written in full.
std::string VSLTopBarManager::AmountText(VSLTopBarType type, VSLCurrency currency, std::int64_t amount) const {
  const auto elements = _itemsConfigs.find(type);
  bool isShort = false;
  if (elements != _itemsConfigs.end() && elements->second.contains(currency)) {
    isShort = elements->second.at(currency).IsShortText(amount);
  }
  return TextHelper::CurrencyString(amount, isShort, SignOf(currency));
}

void VSLTopBarManager::UpdateCurrency(VSLCurrency currency, std::int64_t amount) {
  for (const auto& [type, bar] : _topBarViewsMap) {
    if (bar) bar->UpdateCurrency(currency, AmountText(type, currency, amount));
  }
}

void VSLTopBarManager::UpdateProgression(std::int64_t level, float progress) {
  for (const auto& [type, bar] : _topBarViewsMap) {
    if (bar) bar->UpdateProgression(level, progress);
  }
}

VSLBaseTopBarView* VSLTopBarManager::VisibleTopBar() const {
  using enum VSLTopBarType;
  // The order is the priority when several bars are active at once: with store and lobby both
  // active, store is returned.
  for (const auto type : {daily_missions, store, elevator, lucky_wheel, poker_table, lobby, arena_book}) {
    const auto bar = _topBarViewsMap.find(type);
    if (bar == _topBarViewsMap.end() || !bar->second) continue;
    if (bar->second->GetNode().IsActiveInHierarchy()) return bar->second.Get();
  }
  return nullptr;
}

std::optional<Vector3> VSLTopBarManager::GetCurrencyAPoint(VSLCurrency currency) const {
  const auto* bar = VisibleTopBar();
  return bar ? bar->GetSubViewAPoint(currency) : std::nullopt;
}

std::optional<Vector3> VSLTopBarManager::GetCurrencyBPoint(VSLCurrency currency) const {
  const auto* bar = VisibleTopBar();
  return bar ? bar->GetSubViewBPoint(currency) : std::nullopt;
}

void VSLTopBarManager::OnTopBarViewClicked(VSLTopBarType type, VSLCurrency currency) {
  // Reported before the lookup, so clicks on elements without an action count too, for example as
  // `xp_click`.
  Report(type, EnumName(currency) + "_click");
  const auto& elements = _itemsConfigs[type];
  const auto element = elements.find(currency);
  if (element == elements.end()) return;
  const auto& tooltip = element->second.tooltip_config;
  switch (element->second.click_action) {
    case VSLTopBarClickAction::none: return;
    case VSLTopBarClickAction::open_popup: return OpenTopBarPopup(element->second.popup_type, type, currency);
    case VSLTopBarClickAction::open_tooltip:
      if (!tooltip || !tooltip->IsValid()) return;
      _topBarViewsMap.at(type)->ShowTooltip(currency, tooltip->tooltip_message, tooltip->tooltip_timeout);
  }
}

void VSLTopBarManager::SendTopBarViewedAnalytics(VSLTopBarType type) {
  if (_viewed.insert(type).second) Report(type, {});
}

void VSLTopBarManager::Report(VSLTopBarType type, const std::string& action) {
  const auto bundle = _config.IsFallbackBundle ? "bundle_fallback" : _config.top_bars_type;
  Impression("top_bar", EnumName(type), action, {{VSLDataKey::bundle_id, Boxed(bundle)}});
}

}  // namespace Vostrel
