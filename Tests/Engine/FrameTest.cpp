/*
 * Simulates thousands of frames against a made-up clock to check the pace that FramePacer sets,
 * with and without a waiting display, and checks that dropping posted work also handles work
 * posted meanwhile.
 */
#include <gtest/gtest.h>

#include "Engine/Loop/Frame.h"
#include "Engine/Loop/MainThread.h"

namespace {

using namespace Engine;

TEST(FramePacer, GivesAsManyFramesAsWanted) {
  const struct {
    double work, display;  // seconds that a frame takes, and that a display makes it wait for; 0: it doesn't
    double rate, least, most;
  } cases[] = {
      {0.003, 0, 60, 59.9, 60.1},        {0.020, 0, 60, 49.9, 50.1},        {0.003, 1 / 60.0, 60, 59.9, 60.1},
      {0.003, 1 / 59.0, 60, 58.9, 59.1}, {0.003, 1 / 61.0, 60, 60.9, 61.1},  // no frame is left out
      {0.003, 0, 30, 29.9, 30.1},
  };
  for (const auto& one : cases) {
    FramePacer pacer;
    double now = 0;
    constexpr int frames = 6000;
    for (int i = 0; i < frames; ++i) {
      const double start = pacer.NextStart(now, one.rate, one.display > 0);
      now = start > now ? start + 0.0005 : start;  // sleeping ends a little late
      now += one.work;
      // A waiting display ends a frame at its next refresh, so the time is rounded up to a whole
      // multiple of its period.
      if (one.display > 0) now = std::ceil(now / one.display) * one.display;
    }
    // The average rate over the run: 20 ms of work can't give more than 50 frames a second,
    // whatever is wanted.
    EXPECT_GE(frames / now, one.least) << one.work << " " << one.display;
    EXPECT_LE(frames / now, one.most) << one.work << " " << one.display;
  }
}

TEST(FramePacer, DoesNotMakeUpForAPause) {
  FramePacer pacer;
  pacer.NextStart(0, 60, false);
  // The missed frames are not caught up in a burst, and the next start is counted from 5.
  EXPECT_EQ(pacer.NextStart(5, 60, false), 5);
  EXPECT_NEAR(pacer.NextStart(5.001, 60, false), 5 + 1 / 60.0, 1e-9);
}

TEST(MainThread, WhatIsDroppedIsNotRunAndLeavesNothingBehind) {
  struct Last {
    ~Last() {
      // Destroying a dropped task posts another one, so DropPosted has to clear that too, or held
      // would keep a second owner.
      PostToMainThread([held = std::move(held)] {});
    }
    std::shared_ptr<int> held;
  };
  const auto held = std::make_shared<int>(0);
  PostToMainThread([last = std::make_shared<Last>(held)] { ++*last->held; });
  DropPosted();
  EXPECT_EQ(held.use_count(), 1);
  EXPECT_EQ(*held, 0);
}

}  // namespace
