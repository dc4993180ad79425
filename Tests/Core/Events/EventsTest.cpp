/*
 * Pins down which listeners the event bus calls and in what order: class by class, then by
 * priority, then by time of adding. Listeners append words to one journal, and comparing the whole
 * text checks order, number and absence at once. The last test stands apart and checks the names
 * that analytic events give their parameters.
 */
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;

struct Bell : IVSLEvent {
  explicit Bell(int tone = 0) : tone(tone) {}
  int tone;
};
// Not an IVSLEvent itself, yet listeners can be added for it. They are reached by events that also
// inherit it, as FireBell does.
struct IUrgent {
  virtual ~IUrgent() = default;
  int rank = 3;
};
struct FireBell : Bell, IUrgent {};

// The bus ties method listeners to the life of this object. The journal is a reference and has to
// outlive it.
struct Listener : Object {
  explicit Listener(std::string& journal) : journal(journal) {}
  void OnBell(const Bell& bell) { journal += "bell" + std::to_string(bell.tone) + " "; }
  void OnAny() { journal += "any "; }
  std::string& journal;
};

struct Events : ProgramTest {
  Events() { Boot<>(); }
  std::string journal;
  // Takes an event of any type, so one helper serves listeners of each class.
  auto Note(std::string text) {
    return [this, text](const auto&) { journal += text + " "; };
  }
};

TEST_F(Events, LowerPrioritiesRunFirstAndAFailureStopsNobody) {
  events->AddEventListener<Bell>(Note("110"), 110);
  // Without a number the priority is 100: this runs after 0 and before 110. Equal priorities keep
  // the order in which they were added.
  events->AddEventListener<Bell>(Note("first100"));
  // Sits between two others of the same priority, so "second100" in the journal proves that the
  // exception was reported and the round went on.
  events->AddEventListener<Bell>([](const Bell&) { throw std::runtime_error("deaf"); });
  events->AddEventListener<Bell>(Note("second100"));
  events->AddEventListener<Bell>(Note("0"), 0);
  events->InvokeVSLEvent(Bell());
  EXPECT_EQ(journal, "0 first100 second100 110 ");
  EXPECT_THAT(Reported(), ElementsAre("deaf"));
  EXPECT_THAT(Logged(), Contains("InvokeVSLEvent Bell"));
  EXPECT_THAT(Logged(), Contains("AddEventListener Bell"));
}

TEST_F(Events, ReachListenersOfBasesAndInterfacesClassByClass) {
  // Runs first in spite of its 200, because classes are taken in the order they were added and
  // priorities count within a class. For the same reason the FireBell listener comes last with its
  // 0.
  events->AddEventListener<IUrgent>([&](const IUrgent& urgent) { journal += std::to_string(urgent.rank) + " "; }, 200);
  events->AddEventListener<Bell>(Note("bell"));
  events->AddEventListener<FireBell>(Note("fire"), 0);
  events->InvokeVSLEvent(FireBell());
  EXPECT_EQ(journal, "3 bell fire ");
  journal.clear();
  events->InvokeVSLEvent(Bell());
  EXPECT_EQ(journal, "bell ");
}

TEST_F(Events, AClassWithoutListenersLosesItsPlaceToTheNextNewOne) {
  const auto first = events->AddEventListener<IUrgent>(Note("urgent"));
  events->AddEventListener<Bell>(Note("bell"));
  // This was the last IUrgent listener, so the class gives up its first place. FireBell, the next
  // new class, takes it, and IUrgent goes to the end when it returns.
  events->RemoveEventListener<IUrgent>(first);
  events->AddEventListener<FireBell>(Note("fire"));
  events->AddEventListener<IUrgent>(Note("urgent"));
  events->InvokeVSLEvent(FireBell());
  EXPECT_EQ(journal, "fire bell urgent ");
}

TEST_F(Events, MethodsAreRemovedByIdentityAndEndWithTheirOwner) {
  auto listener = std::make_unique<Listener>(journal);
  events->AddEventListener(listener.get(), &Listener::OnBell);
  events->AddEventListener(listener.get(), &Listener::OnBell);
  // OnAny takes no event, so the event type has to be named here.
  events->AddEventListener<Bell>(listener.get(), &Listener::OnAny);
  events->InvokeVSLEvent(Bell(1));
  EXPECT_EQ(journal, "bell1 bell1 any ");
  journal.clear();
  // One removal takes away both entries of the same method.
  events->RemoveEventListener(listener.get(), &Listener::OnBell);
  events->InvokeVSLEvent(Bell(2));
  EXPECT_EQ(journal, "any ");
  listener.reset();
  events->InvokeVSLEvent(Bell(3));
  // The journal wasn't cleared, so the same single "any " means that Bell(3) reached nobody.
  EXPECT_EQ(journal, "any ");
}

// Who listens is settled when the event is raised, whatever listeners do with the bus meanwhile.
TEST_F(Events, ChangesDuringAnEventCountFromTheNextOneOn) {
  // Filled after the first listener is added. That works because the lambda holds a reference and
  // reads it when the event comes.
  CallbackId doomed;
  events->AddEventListener<Bell>([&](const Bell& bell) {
    journal += "outer" + std::to_string(bell.tone) + " ";
    // Ends the nested Bell(1) here; without it the listener would raise events forever.
    if (bell.tone != 0) return;
    events->RemoveEventListener<Bell>(doomed);
    events->AddEventListener<Bell>(Note("late"));
    // A Bell isn't IUrgent, so this writes nothing. It gives the bus a new class while the bus is
    // going through its classes.
    events->AddEventListener<IUrgent>(Note("urgent"));
    events->InvokeVSLEvent(Bell(1));
  });
  doomed = events->AddEventListener<Bell>(Note("doomed"));
  events->AddEventListener<IVSLEvent>(Note("all"));
  events->InvokeVSLEvent(Bell(0));
  // Bell(0) started with outer, doomed and all, and keeps to them. The nested Bell(1) sees outer,
  // late and all, and finishes before doomed gets its turn.
  EXPECT_EQ(journal, "outer0 outer1 late all doomed all ");
}

TEST_F(Events, AnalyticsParametersCarryTheirNames) {
  const auto converted = [](const VSLAnalyticEvent& event) {
    event.ConvertDictionary();
    std::string text;
    for (const auto& [name, value] : event.DataConverted) text += name + "=" + value.ToString() + " ";
    return text;
  };
  EXPECT_EQ(converted(VSLOnServiceLoadedEvent("VSLEventsService")),
            "event_type=technical_event manager_name=VSLEventsService event_name=manager_loaded ");
  EXPECT_EQ(converted(VSLOnBaseImpressionEvent(true, "album", "main", "open")),
            "event_type=impression_view impression_name=main feature_name=album action=open ");
  const VSLOnActionImpressionEvent action("album", "main", "close", 5);
  EXPECT_EQ(converted(action), "event_type=impression_action feature_name=album impression_name=main action=close data=5 ");
  // The line above has already converted this event, and a second conversion is refused.
  EXPECT_THROW(action.ConvertDictionary(), std::logic_error);

  const std::pair<int, std::string> phases[] = {{0, "undefined"}, {5, "pre_flop"}, {7, "flop"}, {9, "turn"}, {14, "river"}};
  for (const auto& [stage, phase] : phases) {
    const VSLOnGameRoundEndedEvent ended(VSLHandToGameStageEnum(stage), 1, 2, 3);
    // The phase is worked out in the constructor, so it can be read from Data without converting.
    EXPECT_EQ(ended.Data.at(VSLDataKey::hand_phase).ToString(), phase);
  }
}

}  // namespace
}  // namespace Vostrel
