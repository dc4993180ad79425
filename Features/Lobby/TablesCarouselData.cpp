/*
 * Finds how a table looks by its id, and falls back first to a fixed entry and then to an empty
 * look.
 */
#include "Features/Lobby/TablesCarouselData.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<TablesCarouselData> registered;

constexpr std::int32_t TABLE_ICON_FALLBACK_ID = 4;

}  // namespace

FIELDS(CarouselTableData, &T::tableSprite, &T::surroundings, &T::tableName, &T::tableNameColor)

const CarouselTableData& TablesCarouselData::FetchCarouselTableDataById(std::int32_t tableId) const {
  // Static, because a reference to it is returned. It has no name or picture and a white name
  // colour.
  static const CarouselTableData none;
  if (const auto found = _dataDictionary.find(tableId); found != _dataDictionary.end()) return found->second;
  // A missing id is logged at each lookup, even when the fallback entry exists.
  VSLLogger::LogException(Format("Table id {0} was not defined in TablesCarouselData! Fetching Fallback instead", tableId));
  const auto fallback = _dataDictionary.find(TABLE_ICON_FALLBACK_ID);
  return fallback != _dataDictionary.end() ? fallback->second : none;
}

FIELDS_OF(Asset, TablesCarouselData, &T::_carouselTitle, &T::PlayLabel, &T::GetChipsLabel, &T::_displayTableNames, &T::_dataDictionary)

}  // namespace Vostrel
