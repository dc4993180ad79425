#pragma once

#include <set>

#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "App/TopBar/VSLTopBarDefinitions.h"

namespace Vostrel {

// The screens' bars of currencies: one for each kind of screen, made when first asked for and kept as long as its node.
//
//   if (auto* bar = VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(VSLTopBarType::lobby, GetNode())) {
//     bar->GetNode().SetActive(true);
//   }
class VSLTopBarManager : public VSLSingletonNonMono<VSLTopBarManager>, public IVSLCurrencyTextUpdater, public IVSLExperienceUpdater {
 public:
  // Takes the login's bars. Those that are there already stay as they are. False when there are no templates.
  bool Initialize(VSLTopBarConfig config);
  // Moves the bar under the parent; when that is hidden, the bar returns to its former parent. A new bar is inactive.
  // Null, with a report, when it isn't configured.
  VSLBaseTopBarView* TryGetOrCreateTopBarOfType(VSLTopBarType type, Node& parent);

  void UpdateCurrency(VSLCurrency currency, std::int64_t amount) override;
  void UpdateProgression(std::int64_t level, float progress) override;

  // The bar in front, null when none is shown.
  VSLBaseTopBarView* VisibleTopBar() const;
  // Where icons of a currency start and land on it.
  std::optional<Vector3> GetCurrencyAPoint(VSLCurrency currency) const;
  std::optional<Vector3> GetCurrencyBPoint(VSLCurrency currency) const;

  // Logs the bar's impression, once in a run.
  void SendTopBarViewedAnalytics(VSLTopBarType type);

 private:
  void Take(VSLTopBarType type, Node& taker);
  void GiveBack(VSLTopBarType type);
  void Fill(VSLTopBarType type, VSLBaseTopBarView& bar);
  std::string AmountText(VSLTopBarType type, VSLCurrency currency, std::int64_t amount) const;
  void OnTopBarViewClicked(VSLTopBarType type, VSLCurrency currency);
  void Report(VSLTopBarType type, const std::string& action);

  VSLTopBarConfig _config;
  std::map<VSLTopBarType, VSLTopBarConfig::Items> _itemsConfigs;
  VSLTopBarDefinitions::TopBarViewMap _topBarViewPrefabsMap, _topBarViewsMap;
  std::map<VSLTopBarType, std::vector<Ref<Node>>> _takers;  // the latest last
  std::set<VSLTopBarType> _viewed;
  bool _isRegistered = false;  // for the balances, since the first login
};

}  // namespace Vostrel
