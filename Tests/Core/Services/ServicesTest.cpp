/*
 * Checks how services are started in turn, found by their interfaces and shut down. The small
 * services declared first each start in their own way: one reports twice, one throws, one goes on
 * standby, and Guest needs the Dealer started before it. The loader has to get through all of
 * them. Further tests boot the program's own table of services and drive a single service by hand,
 * without a loader.
 */
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLDisabledService.h"
#include "Engine/Assets/Assets.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::AnyOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;

// The base is virtual so that Dealer, being both an IDealer and an ICashier, holds one
// IVSLBaseService and not several.
struct IDealer : virtual IVSLBaseService {
  virtual int Deal() = 0;
};
struct ICashier : virtual IVSLBaseService {};
struct IVisitor {  // no service interface
  virtual ~IVisitor() = default;
};

struct Dealer : VSLBaseService, IVisitor, IDealer, ICashier {
  static void Describe(Description<Dealer>& d) { d.Base<VSLBaseService>().Implements<IVisitor, IDealer, ICashier>(); }
  void Start() override {
    OnInitComplete();
    OnInitComplete();  // a second report must not skip a service
  }
  int Deal() override { return 7; }
};

struct SecondCashier : VSLBaseService, ICashier {
  static void Describe(Description<SecondCashier>& d) { d.Base<VSLBaseService>().Implements<ICashier>(); }
  // ICashier belongs to Dealer by then. This service goes on standby instead of completing, and
  // the loader must still reach Guest.
  void Start() override { SetServiceStandby(); }
};

class BaseGuest : public VSLBaseService {
 public:
  // The described field is filled before Start, which uses it at once. Guest gets it too, by
  // naming this class as its base.
  static void Describe(Description<BaseGuest>& d) { d.Base<VSLBaseService>().Injected<&BaseGuest::_dealer>(); }

 protected:
  void Start() override {
    _dealt = _dealer->Deal();
    Report(true);
    SetReady();
  }
  int _dealt = 0;
  Ref<IDealer> _dealer;
};

struct IGuest : virtual IVSLBaseService {
  virtual int Dealt() = 0;
};
struct Guest : BaseGuest, IGuest {
  static void Describe(Description<Guest>& d) { d.Base<BaseGuest>().Implements<IGuest>(); }
  int Dealt() override { return _dealt; }
};

struct Drunk : VSLBaseService, IGuest {
  static void Describe(Description<Drunk>& d) { d.Base<VSLBaseService>().Implements<IGuest>(); }
  void Start() override {
    // The report comes before the throw, so the loader sees one service both finish and fail.
    OnInitComplete();
    throw std::runtime_error("fell off the chair");
  }
  int Dealt() override { return 0; }
};

struct Services : ProgramTest {};

TEST_F(Services, StartInOrderWhateverOneOfThemDoes) {
  auto& loader = Node::New("boot").Add<VSLServicesLoader>();
  loader.services = {{ServiceType<VSLEventsService>(), ServiceType<Dealer>(), ServiceType<Drunk>(), DisabledService("Absent"),
                      ServiceType<SecondCashier>(), ServiceType<Guest>()},
                     {}};
  loader.InitialServicesLoad([&] { booted = true; });
  EXPECT_THAT(Logged(), Contains("VSLEventsService constructor"));
  // Services are constructed within the call, but even the first one completes only in a later
  // frame.
  EXPECT_THAT(Logged(), testing::Not(Contains("VSLEventsService OnInitComplete")));
  Frames(2);
  EXPECT_FALSE(booted);
  Frames(1);
  EXPECT_TRUE(booted);

  EXPECT_THAT(Reported(), ElementsAre("fell off the chair"));
  EXPECT_THAT(Logged(), Contains("[Absent is disabled and was not added to '_services']"));
  EXPECT_EQ(GetService<IDealer>()->Deal(), 7);
  // Both interfaces lead to the same object, so the second cashier hasn't taken Dealer's place.
  EXPECT_EQ(dynamic_cast<Dealer*>(GetService<ICashier>().Get()), dynamic_cast<Dealer*>(GetService<IDealer>().Get()));
  EXPECT_TRUE(GetService<ICashier>()->IsInit());
  // Drunk offers IGuest as well and would answer 0. The 7 shows that Guest answers, and that
  // Dealer was there when it started.
  EXPECT_EQ(GetService<IGuest>()->Dealt(), 7);
  EXPECT_TRUE(GetService<IGuest>()->IsReady());

  World::Clear();
  // With the world cleared, a lookup gives an empty reference and a report, not an exception.
  EXPECT_FALSE(GetService<IDealer>());
  EXPECT_THAT(Reported().back(), HasSubstr("Service of type Vostrel.(anonymous namespace).IDealer is not registered."));
}

TEST_F(Services, TheProgramsTableBootsAndLoadsFeaturesOnceAfterTheLogin) {
  Assets::Open(SOURCE_DIR "/build/assets/Resources");
  Node& boot = Node::New("boot");
  // No services are set on this loader, so it uses the program's own table.
  boot.Add<VSLServicesLoader>().InitialServicesLoad([&] { booted = true; });
  Frames(30);
  ASSERT_TRUE(booted);
  // Features are loaded after the loader's node is gone, so they can't depend on it.
  DestroyNow(&boot);

  // The log line of one feature service stands for the features: none before a login, and still
  // only one after two.
  const auto started = [] { return std::ranges::count(Logged(), "InitNextService VSLRabbitHuntService"); };
  EXPECT_EQ(started(), 0);
  EXPECT_FALSE(VSLServiceLocator::Instance()->IsFinishedLoadingFeatures);
  for (int login = 0; login < 2; ++login) {
    GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnUserLoggedInEvent("7", {}));
    Frames(10);
  }
  EXPECT_EQ(started(), 1);
  EXPECT_TRUE(VSLServiceLocator::Instance()->IsFinishedLoadingFeatures);
  EXPECT_THAT(Reported(), Each(AnyOf(HasSubstr("is not registered."), HasSubstr("Failed to load bundle"))));
  World::Clear();
  Assets::Close();
}

struct Patient : VSLBaseService {
  // Nothing is reported at the start, so the test decides when the service completes.
  void Start() override {}
  using VSLBaseService::OnReady, VSLBaseService::SetReady;
};

TEST_F(Services, ReadyActionsRunOnceAndADisposedServiceReportsNoMore) {
  Patient service;
  int reports = 0;
  service.Begin("Patient", [&](auto&, bool) { ++reports; });
  std::string order;
  service.OnReady.Add([&] { order += "a"; });
  service.OnReady.Add([&] { order += "b"; });
  service.SetReady();
  // The actions were used up by the first call, so the order stays "ab" and not "abab".
  service.SetReady();
  EXPECT_EQ(order, "ab");
  service.OnInitComplete();
  // The frame lets a report arrive. The same wait after Dispose makes an unchanged count mean that
  // no report was sent.
  Frames(1);
  EXPECT_EQ(reports, 1);
  service.Dispose();
  EXPECT_FALSE(service.IsReady() || service.IsInit());
  service.OnInitComplete();
  Frames(1);
  EXPECT_EQ(reports, 1);
}

}  // namespace
}  // namespace Vostrel
