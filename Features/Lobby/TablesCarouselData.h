#pragma once

#include "Core/Base/Vostrel.h"
#include "Core/Data/SerializableDictionary.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// How a table looks in the lobby.
struct CarouselTableData {
  Ref<Sprite> tableSprite;
  Ref<Sprite> surroundings;  // behind the lobby while the table is in the middle
  std::string tableName;
  Color tableNameColor{1, 1, 1, 1};
  static void Describe(Description<CarouselTableData>& d);
};

// The looks and texts of the lobby's tables, from the content server.
class TablesCarouselData : public Asset {
 public:
  std::string _carouselTitle;
  std::string PlayLabel, GetChipsLabel;  // on the buttons of tables that the player can and can't pay
  bool _displayTableNames = true;

  // A table that is newer than the content looks like a common one.
  const CarouselTableData& FetchCarouselTableDataById(std::int32_t tableId) const;

  static void Describe(Description<TablesCarouselData>& d);

 private:
  SerializableDictionary<std::int32_t, CarouselTableData> _dataDictionary;
};

}  // namespace Vostrel
