/*
 * Looks up currency icons in a definitions asset that loads in the background, and offers them to
 * the items service. Initialize registers the provider before the load has finished, so
 * ProvideIcon waits for the load, while TryGetCurrencyIcon answers at once and finds nothing until
 * definitions are there. Both rely on the definitions to choose the sets for the map, then the
 * currency, then the level.
 */
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"

namespace Vostrel {
namespace {

const Registered<VSLCurrenciesIconsDefinitions> registered;

}  // namespace

FIELDS(VSLCurrencyVisualSet, &T::Type, &T::Icons)

FIELDS_OF(Asset, VSLCurrenciesIconsDefinitions, &T::_storeCurrencies, &T::_topBarCurrencies)

Ref<Sprite> VSLCurrenciesIconsDefinitions::GetCurrencyIcon(VSLCurrenciesIconsMapType map, VSLCurrency currency, std::int32_t level) const {
  const auto& sets = map == VSLCurrenciesIconsMapType::store ? _storeCurrencies : _topBarCurrencies;
  // Where a currency has several sets of pictures, the last one counts.
  const auto set = std::ranges::find(sets.rbegin(), sets.rend(), currency, &VSLCurrencyVisualSet::Type);
  // Levels count from 0: with three icons, level 2 is the last and level 3 gives an empty result.
  if (set == sets.rend() || level < 0 || level >= std::ssize(set->Icons)) return {};
  return set->Icons[level];
}

void VSLCurrenciesAssetsProvider::Describe(Description<VSLCurrenciesAssetsProvider>& d) {
  using T = VSLCurrenciesAssetsProvider;
  d.Implements<IVSLItemsIconProvider>().Injected<&T::_itemsService, &T::_factoryService>();
}

void VSLCurrenciesAssetsProvider::Initialize() {
  RegisterSelf();
  _loading = LoadDefinitions();
}

Task<> VSLCurrenciesAssetsProvider::LoadDefinitions() {
  // A failed load leaves the former definitions in use.
  if (const Ref<VSLCurrenciesIconsDefinitions> loaded =
          co_await _factoryService->RequestAssetLoad<VSLCurrenciesIconsDefinitions>("currencies/" + std::string(ICONS_DEFINITIONS_NAME)))
    _definitions = loaded;
}

bool VSLCurrenciesAssetsProvider::TryGetCurrencyIcon(VSLCurrenciesIconsMapType map, VSLCurrency currency, Ref<Sprite>& icon,
                                                     std::int32_t level) const {
  icon = _definitions ? _definitions->GetCurrencyIcon(map, currency, level) : Ref<Sprite>();
  return static_cast<bool>(icon);
}

Task<Ref<Sprite>> VSLCurrenciesAssetsProvider::ProvideIcon(VSLItemBaseData item) {
  // Waits on a copy, because Initialize may replace _loading in the meantime.
  if (const auto loading = _loading) co_await *loading;
  Ref<Sprite> icon;
  if (!TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, CurrencyOf(item.ItemType), icon)) {
    // A missing icon is only reported; the caller still gets an empty one and must cope with it.
    VSLLogger::LogException(
        Format("No icon found for item {0} -- {1}", item.ItemType, item.GraphicData ? item.GraphicData->AssetName : ""));
  }
  co_return icon;
}

const std::set<VSLItemType>& VSLCurrenciesAssetsProvider::ItemType() const {
  static const std::set<VSLItemType> currencies = [] {
    // Built once, on the first call. A new item type is covered without a change here, unless it
    // is erased below.
    std::set<VSLItemType> types;
    for (const auto& member : EnumOf<VSLItemType>().members) types.insert(static_cast<VSLItemType>(member.value));
    types.erase(VSLItemType::AlbumPack);
    types.erase(VSLItemType::MultiItem);
    return types;
  }();
  return currencies;
}

void VSLCurrenciesAssetsProvider::RegisterSelf() { _itemsService->RegisterProvider(*this); }
void VSLCurrenciesAssetsProvider::UnRegisterSelf() { _itemsService->UnRegisterProvider(*this); }

}  // namespace Vostrel
