#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/DateTime.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// What all events' icons have in common, with the template `ui/event_icon`: a picture with a text below it, a ring that
// fills around it and a red dot. What a tap does is up to the event.
class EventIcon : public Component {
 public:
  void SetText(const std::string& text);  // a state, like "Full"
  void CountTo(DateTime endUtc);          // the time that is left, in red at last
  void SetProgress(float part);           // from 0 to 1
  void SetDot(bool shown);                // there is something to collect or to see

  // These come first.
  bool IsUrgent() const;

  void OnCreated() override;
  void OnEnabled() override;
  static void Describe(Description<EventIcon>& d);

 private:
  Routine Count();

  Ref<Text> label;
  Ref<Node> pill, ring, dot;
  Ref<Image> progress;
  std::optional<DateTime> _end;
  RoutineHandle _counting;
};

}  // namespace Vostrel
