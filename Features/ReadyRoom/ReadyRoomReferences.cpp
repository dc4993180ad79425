/*
 * Makes the ready room's content assets known to the loader by registering their types and
 * describing their fields, and looks up colours and labels by the keys that content uses. A key
 * that isn't found gives a fallback value, not an error.
 */
#include "Features/ReadyRoom/ReadyRoomReferences.h"

namespace Vostrel {
namespace {

const Registered<ColorsData, TimerButtonConfig, ReadyRoomBundleReferences> registeredReferences;

}  // namespace

Color ColorsData::FetchColorById(const std::string& key) const {
  const auto found = dataDictionary.find(key);
  return found == dataDictionary.end() ? Color(0, 0, 0, 0) : found->second;
}

std::string TimerButtonConfig::Label(const std::string& key) const {
  const auto found = labels.find(key);
  return found == labels.end() ? key : found->second;
}

FIELDS_OF(Asset, ColorsData, &T::dataDictionary)
FIELDS_OF(Asset, TimerButtonConfig, &T::labels, &T::timerTime, &T::desiredStopTimerPercentage)

void ReadyRoomBundleReferences::Describe(Description<ReadyRoomBundleReferences>& d) {
  using T = ReadyRoomBundleReferences;
  // All six references carry this mark, so whoever uses one has to reckon with its absence.
  const FieldMarks optional{.optional = true};
  d.Base<Asset>().Field<&T::ReadyRoomTitles>(optional).Field<&T::RandomPlayerMessages>(optional);
  d.Field<&T::ReadyToGoMessages>(optional).Field<&T::PermissionPromptMessages>(optional);
  d.Field<&T::ReadyRoomTitleColors>(optional).Field<&T::ReadyRoomTimerButtonConfig>(optional);
}

}  // namespace Vostrel
