#include "Core/Data/SettingsTables.h"

namespace Vostrel {
namespace {

const Registered<SerializedDictionaryStringToString, CountryFlagsSettings, StoreOfferDecorationColorsDictionary>
    registered;

}  // namespace

void SpriteArray::Describe(Description<SpriteArray>& d) {
  d.Fields<&SpriteArray::name, &SpriteArray::sprite, &SpriteArray::customSize>();
}

void SerializedDictionaryStringToString::Describe(Description<SerializedDictionaryStringToString>& d) {
  d.Fields<&SerializedDictionaryStringToString::data>();
}

void CountryFlag::Describe(Description<CountryFlag>& d) { d.Fields<&CountryFlag::name, &CountryFlag::sprite>(); }

void CountryFlagsSettings::Describe(Description<CountryFlagsSettings>& d) {
  d.Fields<&CountryFlagsSettings::_countryFlags>();
}

void StoreOfferDecorationColorByEnum::Describe(Description<StoreOfferDecorationColorByEnum>& d) {
  d.Fields<&StoreOfferDecorationColorByEnum::_storeOfferDecorationColor, &StoreOfferDecorationColorByEnum::_color>();
}

Color StoreOfferDecorationColorsDictionary::GetColorByStoreOfferDecorationColor(
    StoreOfferDecorationColor decoration) const {
  for (const auto& entry : _storeOfferDecorationColorsByEnum) {
    if (entry._storeOfferDecorationColor == decoration) return entry._color;
  }
  return Color::White();
}

void StoreOfferDecorationColorsDictionary::Describe(Description<StoreOfferDecorationColorsDictionary>& d) {
  d.Fields<&StoreOfferDecorationColorsDictionary::_storeOfferDecorationColorsByEnum>();
}

}  // namespace Vostrel
