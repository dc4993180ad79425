/*
 * Registers three settings tables, describes their fields and looks up decoration colors.
 */
#include "Core/Data/SettingsTables.h"

namespace Vostrel {
namespace {

// One constant registers all three types; the entry types they contain are only described.
const Registered<SerializedDictionaryStringToString, CountryFlagsSettings, StoreOfferDecorationColorsDictionary> registered;

}  // namespace

FIELDS(SpriteArray, &T::name, &T::sprite, &T::customSize)
FIELDS(SerializedDictionaryStringToString, &T::data)

void CountryFlag::Describe(Description<CountryFlag>& d) { d.Fields<&CountryFlag::name, &CountryFlag::sprite>(); }

FIELDS(CountryFlagsSettings, &T::_countryFlags)
FIELDS(StoreOfferDecorationColorByEnum, &T::_storeOfferDecorationColor, &T::_color)

Color StoreOfferDecorationColorsDictionary::GetColorByStoreOfferDecorationColor(StoreOfferDecorationColor decoration) const {
  // Searched in listed order, so the first of two entries for the same decoration wins.
  for (const auto& entry : _storeOfferDecorationColorsByEnum) {
    if (entry._storeOfferDecorationColor == decoration) return entry._color;
  }
  // A decoration without an entry gets white, as does an empty table.
  return Color::White();
}

FIELDS(StoreOfferDecorationColorsDictionary, &T::_storeOfferDecorationColorsByEnum)

}  // namespace Vostrel
