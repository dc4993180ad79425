/*
 * Declares settings assets that work as look-up tables: texts by text, flag sprites by country
 * code and colors by decoration. The flags and the colors are plain lists of small records that
 * pair a key with its value, while the texts sit in a serializable dictionary.
 */
#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

struct SpriteArray {
  std::string name;
  Ref<Sprite> sprite;
  Vector2 customSize;  // zero: the sprite's own
  static void Describe(Description<SpriteArray>& d);
};

// Names of animation states and formats of labels, by fixed keys.
class SerializedDictionaryStringToString : public Asset {
 public:
  SerializableDictionary<std::string, std::string> data;
  static void Describe(Description<SerializedDictionaryStringToString>& d);
};

struct CountryFlag {
  std::string name;  // the country's code in lower case
  Ref<Sprite> sprite;
  static void Describe(Description<CountryFlag>& d);
};

class CountryFlagsSettings : public Asset {
 public:
  // Hands out the asset's own list by reference, so it must not be used once the asset is gone.
  const std::vector<CountryFlag>& CountryFlags() const { return _countryFlags; }
  static void Describe(Description<CountryFlagsSettings>& d);

 private:
  std::vector<CountryFlag> _countryFlags;
};

// The values aren't consecutive, since 3 and 5 to 7 are left out, so they can't serve as positions
// in a list of five.
ENUMERATION(StoreOfferDecorationColor, RED = 0, PURPLE = 1, YELLOW = 2, BLUE = 4, SILVER = 8)

struct StoreOfferDecorationColorByEnum {
  StoreOfferDecorationColor _storeOfferDecorationColor = StoreOfferDecorationColor::RED;
  Color _color;
  static void Describe(Description<StoreOfferDecorationColorByEnum>& d);
};

class StoreOfferDecorationColorsDictionary : public Asset {
 public:
  // White when the table lacks it.
  Color GetColorByStoreOfferDecorationColor(StoreOfferDecorationColor decoration) const;
  static void Describe(Description<StoreOfferDecorationColorsDictionary>& d);

 private:
  // Being a list, it doesn't by itself keep a decoration from being listed twice or not at all.
  std::vector<StoreOfferDecorationColorByEnum> _storeOfferDecorationColorsByEnum;
};

}  // namespace Vostrel
