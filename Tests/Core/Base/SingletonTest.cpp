/*
 * Checks the life of the two kinds of singleton, one that is a component on a node and one that is
 * a plain object. Both are made when first asked for and have their services injected. The tests
 * then go through what may happen to the shared instance: it is destroyed, copied from a template,
 * doubled, asked for during quitting, or replaced from inside its own method. The last test covers
 * components that are handed records.
 */
#include "Core/Base/VSLSingleton.h"
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Folders.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::HasSubstr;

struct Croupier : VSLSingleton<Croupier> {  // without a description of its own
  void Init() override {
    ++inits;
    // Remembers whether the events service was there when Init ran, since injection has to come
    // before it.
    hadBus = bool(EventsService);
  }
  int inits = 0;
  bool hadBus = false;
};

const Registered<Croupier> registered;

struct Singleton : ProgramTest {};

TEST_F(Singleton, IsMadeOnFirstUseAndInjected) {
  Boot<>();
  EXPECT_TRUE(Croupier::IsInitiated());
  const auto croupier = Croupier::Instance();
  EXPECT_EQ(croupier->inits, 1);
  EXPECT_TRUE(croupier->hadBus);
  EXPECT_THAT(croupier->Name(), testing::StartsWith("(singleton) Vostrel."));
  // The reference held here turns empty with the node, and the next call to Instance makes a new
  // singleton.
  DestroyNow(&croupier->GetNode());
  EXPECT_FALSE(croupier);
  EXPECT_TRUE(Croupier::Instance());
}

TEST_F(Singleton, IsACopyOfItsTemplateWhenThereIsOne) {
  const ScratchData data;
  // The template is found by the type's name. Its attribute and its child node show that the whole
  // of it is copied, though the copy gets the singleton's usual name.
  WriteFile(Folders::Data() / "Prefabs/Singleton/Croupier.xml", R"(<node><Croupier analyticsArgs="table"/><node name="tray"/></node>)");
  Assets::Open(Folders::Data());
  const auto croupier = Croupier::Instance();
  Assets::Close();
  EXPECT_THAT(croupier->analyticsArgs, testing::ElementsAre("table"));
  EXPECT_THAT(croupier->Name(), testing::StartsWith("(singleton) Vostrel."));
  EXPECT_TRUE(croupier->GetNode().Find("tray"));
}

// The newcomer's whole node is retired within Add, and the first instance stays the shared one.
TEST_F(Singleton, ASecondOneEndsItself) {
  auto& first = Node::New("first").Add<Croupier>();
  auto& second = Node::New("second");
  second.Add<Croupier>();
  EXPECT_TRUE(second.IsRetired());
  EXPECT_THAT(VSLCrashReports::Lines(), Contains(HasSubstr("second singleton of type Croupier named second destroying it]")));
  Frames(1);
  EXPECT_EQ(Croupier::Instance(), &first);
  EXPECT_TRUE(Croupier::IsInitiated());
}

// After Quit, Instance answers with null and logs a line instead of making a new one. A component
// added by hand is accepted again.
TEST_F(Singleton, IsNotMadeAgainWhileTheApplicationQuits) {
  Croupier::Instance();
  World::Quit();
  EXPECT_FALSE(Croupier::Instance());
  EXPECT_FALSE(VSLCrashReports::IsCapturing());
  EXPECT_THAT(VSLCrashReports::Lines(), Contains(HasSubstr("already destroyed on application quit")));
  Node::New("again").Add<Croupier>();
  EXPECT_TRUE(Croupier::Instance());
}

struct Ledger : VSLSingletonNonMono<Ledger> {
  static void Describe(Description<Ledger>& d) { d.Injected<&Ledger::bus>(); }
  Ref<IVSLEventsService> bus;
  int entries = 0;
  // Writes to a member after Reset has dropped the shared instance, so the old object has to
  // outlive this call.
  void CloseTheYear() {
    Reset();
    entries = -1;
  }
};

// Reset puts off the destruction: a new instance is handed out at once, but the old one goes only
// with the next frame.
TEST_F(Singleton, APlainOneMayReplaceItselfFromItsOwnMethod) {
  Boot<>();
  const auto old = Ledger::Instance();
  EXPECT_TRUE(old->bus);
  old->CloseTheYear();
  const auto fresh = Ledger::Instance();
  EXPECT_NE(fresh, old);
  EXPECT_TRUE(fresh->bus);
  Frames(1);
  EXPECT_FALSE(old);
  Ledger::Reset();
  Frames(1);
}

struct Counter : VSLBaseMonoOf<int> {
  using VSLBaseMonoOf::InjectedData;
};

// Three counters meet two records. The first two take 4 and 5, and the third is left without one
// and inactive.
TEST_F(Singleton, ComponentsTakeTheirRecordsAsFarAsThereAreBoth) {
  Boot<>();
  std::vector<Counter*> counters;
  for (int i = 0; i < 3; ++i) counters.push_back(&Node::New("counter", nullptr, false).Add<Counter>());
  InitComponentsWithData(counters, std::vector<int>{4, 5}, true);
  EXPECT_EQ(counters[1]->InjectedData, 5);
  EXPECT_TRUE(counters[1]->GetNode().IsActive());
  EXPECT_FALSE(counters[2]->GetNode().IsActive());

  std::string heard;
  events->AddEventListener<VSLAnalyticEvent>([&](const VSLAnalyticEvent& event) { heard += event.EventNameString(); });
  counters[0]->InvokeImpressionEvent("main", "open", true);
  EXPECT_EQ(heard, "impression");
  // Resetting puts the record back to its default, 0 for an int.
  counters[1]->OnReset();
  EXPECT_EQ(counters[1]->InjectedData, 0);
}

}  // namespace
}  // namespace Vostrel
