#pragma once

#include <gmock/gmock.h>

#include "Core/Base/VSLCrashReports.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLEventsService.h"
#include "Core/Helpers/Random.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServicesLoader.h"
#include "Engine/Loop/MainThread.h"
#include "Tests/Engine/World.h"

namespace Vostrel {

// An empty world whose log can be read. Services come by Boot.
class ProgramTest : public WorldTest {
 protected:
  ProgramTest() {
    VSLGeneralUtils::RandomGenerator().seed(1);
    VSLCrashReports::Clear();
    VSLLogger::TakeEngineReports();
  }
  ~ProgramTest() override {
    RunPosted();
    World::Clear();
    DropPosted();
    ServerTimeService::Reset();
    SetReportSink({});
  }

  // Starts the bus and then these services, each in a frame of its own.
  template <class... Services>
  void Boot() {
    auto& loader = Node::New("boot").Add<VSLServicesLoader>();
    loader.services = {{ServiceType<VSLEventsService>(), ServiceType<Services>()...}, {}};
    loader.InitialServicesLoad([this] { booted = true; });
    Frames(2 + static_cast<int>(sizeof...(Services)));
    EXPECT_TRUE(booted);
    events = GetService<IVSLEventsService>();
  }

  // The logged lines without their "[File.Method:line] ".
  static std::vector<std::string> Logged() {
    auto lines = VSLCrashReports::Lines();
    for (auto& line : lines) {
      if (line.starts_with('[')) line.erase(0, line.find("] ") + 2);
    }
    return lines;
  }
  static std::vector<std::string> Reported() { return VSLCrashReports::Recorded(); }

  bool booted = false;
  Ref<IVSLEventsService> events;
};

}  // namespace Vostrel
