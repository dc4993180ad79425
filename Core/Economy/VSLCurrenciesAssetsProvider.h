#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Items/IVSLItemsService.h"

namespace Vostrel {

// Icons for store and offer cards, and for counters.
enum class VSLCurrenciesIconsMapType : std::int32_t { store, general };

// The icons of one currency, the plain one first and then those of its levels.
struct VSLCurrencyVisualSet {
  VSLCurrency Type = VSLCurrency::none;
  std::vector<Ref<Sprite>> Icons;
  static void Describe(Description<VSLCurrencyVisualSet>& d);
};

class VSLCurrenciesIconsDefinitions : public Asset {
 public:
  // A currency's icon, larger with the level; none when there is no such icon.
  Ref<Sprite> GetCurrencyIcon(VSLCurrenciesIconsMapType map, VSLCurrency currency, std::int32_t level) const;
  const std::vector<VSLCurrencyVisualSet>& StoreCurrencies() const { return _storeCurrencies; }
  static void Describe(Description<VSLCurrenciesIconsDefinitions>& d);

 private:
  std::vector<VSLCurrencyVisualSet> _storeCurrencies, _topBarCurrencies;
};

// The icons of the currencies, for the items service and whoever else shows them.
class VSLCurrenciesAssetsProvider : public VSLSingletonNonMono<VSLCurrenciesAssetsProvider>, public IVSLItemsIconProvider {
 public:
  static constexpr std::string_view ICONS_DEFINITIONS_NAME = "CurrenciesBundleData";
  static void Describe(Description<VSLCurrenciesAssetsProvider>& d);

  // Loads the pictures anew after each login, as the content may be newer.
  void Initialize();
  bool TryGetCurrencyIcon(VSLCurrenciesIconsMapType map, VSLCurrency currency, Ref<Sprite>& icon, std::int32_t level = 0) const;

  // Waits for the icon definitions if they are still loading.
  Task<Ref<Sprite>> ProvideIcon(VSLItemBaseData item) override;
  std::shared_ptr<VSLAssetConfigData> ProvideIconConfig(const VSLItemBaseData& item) const override { return item.GraphicData; }
  const std::set<VSLItemType>& ItemType() const override;
  void RegisterSelf() override;
  void UnRegisterSelf() override;

 private:
  Task<> LoadDefinitions();

  Ref<IVSLItemsService> _itemsService;
  Ref<IVSLAssetFactoryService> _factoryService;
  Ref<VSLCurrenciesIconsDefinitions> _definitions;
  std::optional<Task<>> _loading;
};

}  // namespace Vostrel
