#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/DateTime.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The common look of live events' icons, in the lobby's row and at the table: a picture, below it a state or the time
// that is left, around it how far one is, above it a red dot. An event's icon is a template with its picture and colour
// (`ui/event_icons` shows eight), and a tap is up to a component beside:
//
//   <use template="ui/event_icon" name="vault_icon" picture="events/vault" color="blue" click="OnClick">
//     <LobbyIconIdentifier ItemId="vault"/><VaultIcon/>
//   </use>
//
// An icon that a LiveEvent shows counts to the event's end without being told.
class EventIcon : public Component {
 public:
  void CountTo(DateTime endUtc);          // in red during the last hours
  void HurryFrom(std::int64_t seconds);   // when the last hours begin; otherwise three before the end
  void SetText(const std::string& text);  // a state, like "Full", in place of the time; empty: the time again
  void SetProgress(float part);           // from 0 to 1
  void SetDot(bool shown);                // there is something to collect or to see

  // Has a dot or is in its last hours. Urgent icons are shown first.
  bool IsUrgent() const;

  Callback<> Came;  // to the lobby or to a public table: once for each visit

  void OnCreated() override;
  void OnEnabled() override;
  static void Describe(Description<EventIcon>& d);

 private:
  Routine Count();
  void ShowTime();
  bool IsEnding() const;

  Ref<Text> label;
  Ref<Node> pill, ring, dot;
  Ref<Image> progress;
  std::string _text;
  std::optional<DateTime> _end;
  double _lastSeconds = 3 * 3600;
  RoutineHandle _counting;
};

}  // namespace Vostrel
