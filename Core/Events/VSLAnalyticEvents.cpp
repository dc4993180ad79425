/*
 * Builds the parameters of analytics events and turns them into the named form that adapters read.
 * Constructors fill Data by key when the event is made; ConvertDictionary later copies it to
 * DataConverted, once for each event object. Values that go through AddIfPresent can be missing
 * from Data, while those assigned directly stay in it even when they are none.
 */
#include "Core/Events/VSLAnalyticEvents.h"

#include "Core/Events/VSLTableEvents.h"

namespace Vostrel {

// The event's own name goes in first as event_type and doubles as the mark of a finished
// conversion: a second call finds the key taken and throws before it copies anything. One event
// object therefore can't be reported twice.
void VSLAnalyticEvent::ConvertDictionary() const {
  if (!DataConverted.try_emplace("event_type", EventNameString()).second) {
    throw std::logic_error("An analytics event was converted twice");
  }
  // Assigning lets an event_type in Data replace that default: an impression that is a view ends
  // with "impression_view", not "impression".
  for (const auto& [key, value] : Data) DataConverted.insert_or_assign(EnumName(key), value);
}

// Zero and false count as present and are stored.
void VSLAnalyticEvent::AddIfPresent(VSLDataKey key, const Boxed& value) {
  const auto* text = value.As<std::string>();
  if (!value.IsNone() && !(text && text->empty())) Data[key] = value;
}

VSLOnServiceLoadedEvent::VSLOnServiceLoadedEvent(const std::string& serviceName) : VSLAnalyticEvent(VSLEventNames::technical_event) {
  Data[VSLDataKey::manager_name] = Boxed(serviceName);
  Data[VSLDataKey::event_name] = "manager_loaded";
}

VSLOnLobbyReadyEvent::VSLOnLobbyReadyEvent() : VSLAnalyticEvent(VSLEventNames::technical_event) {
  Data[VSLDataKey::event_name] = "lobby_loaded";
}

VSLOnBaseImpressionEvent::VSLOnBaseImpressionEvent(bool isView, const std::string& featureName, const std::string& impressionName,
                                                   const std::string& action, const std::string& assetName, const std::string& pageName,
                                                   const Boxed& extraData)
    : VSLAnalyticEvent(VSLEventNames::impression) {
  AddIfPresent(VSLDataKey::impression_name, Boxed(impressionName));
  AddIfPresent(VSLDataKey::feature_name, Boxed(featureName));
  AddIfPresent(VSLDataKey::page_name, Boxed(pageName));
  AddIfPresent(VSLDataKey::data, extraData);
  AddIfPresent(VSLDataKey::action, Boxed(action));
  AddIfPresent(VSLDataKey::asset_name, Boxed(assetName));
  Data[VSLDataKey::event_type] = isView ? "impression_view" : "impression_action";
}

VSLOnActionImpressionEvent::VSLOnActionImpressionEvent(const std::string& featureName, const std::string& impressionName,
                                                       const std::string& action, const Boxed& extraData, const Boxed& trigger)
    : VSLAnalyticEvent(VSLEventNames::impression) {
  AddIfPresent(VSLDataKey::feature_name, Boxed(featureName));
  AddIfPresent(VSLDataKey::impression_name, Boxed(impressionName));
  AddIfPresent(VSLDataKey::action, Boxed(action));
  AddIfPresent(VSLDataKey::data, extraData);
  Data[VSLDataKey::event_type] = "impression_action";
  AddIfPresent(VSLDataKey::trigger, trigger);
}

namespace {

// The limits also cover numbers without an enumerator: 5 is pre_flop. PostFlop (6) gives flop,
// Post4CardReveal (8) turn, and both Post5CardReveal (10) and RoundEnd (14) give river.
const char* PhaseOf(VSLHandToGameStageEnum stage) {
  const auto number = static_cast<std::int32_t>(stage);
  if (number < 4) return "undefined";
  if (number < 6) return "pre_flop";
  if (number < 8) return "flop";
  return number < 10 ? "turn" : "river";
}

}  // namespace

VSLOnGameRoundEndedEvent::VSLOnGameRoundEndedEvent(VSLHandToGameStageEnum lastPlayedHand, const Boxed& tableId, const Boxed& gameId,
                                                   const Boxed& gameNumber)
    : VSLAnalyticEvent(VSLEventNames::hand_end_status), LastPlayedHand(lastPlayedHand) {
  // Assigned without AddIfPresent, so an id that is none stays in Data, and the platform adapter
  // logs a warning when it skips it.
  Data[VSLDataKey::table_id] = tableId;
  Data[VSLDataKey::game_id] = gameId;
  Data[VSLDataKey::game_no] = gameNumber;
  Data[VSLDataKey::hand_phase] = PhaseOf(lastPlayedHand);
}

}  // namespace Vostrel
