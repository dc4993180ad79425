#pragma once

#include "Core/Items/VSLItemBaseData.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

// Reads an item with the extra data of its type.
class VSLItemDataConverter : public ConverterOf<VSLItemBaseData> {
 public:
  // An item's type by its wire name, its name here in any case, or its number. Any other is reported, and 0.
  static VSLItemType ParseItemType(std::string_view text);

  bool CanWrite() const override { return false; }

 protected:
  bool Read(const Json& token, VSLItemBaseData& item, const JsonSerializer& serializer) const override;
  Json Write(const VSLItemBaseData&, const JsonSerializer&) const override { return {}; }
};

// Reads item types leniently: one that this client doesn't know yet must not cost the player the rest of the message.
class VSLItemTypeConverter : public ConverterOf<VSLItemType> {
 public:
  bool CanWrite() const override { return false; }

 protected:
  bool Read(const Json& token, VSLItemType& type, const JsonSerializer& serializer) const override;
  Json Write(const VSLItemType&, const JsonSerializer&) const override { return {}; }
};

}  // namespace Vostrel
