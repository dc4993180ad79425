/*
 * Checks what happens to references and callbacks when their objects go away. A Ref has to test as
 * none once its object is retired or destroyed, and a Callback has to drop targets bound to such
 * an object, keep to the targets present when a call began, and go on after one throws.
 */
#include <gtest/gtest.h>

#include "Engine/Base/Callback.h"
#include "Engine/Base/Describe.h"

namespace {

using namespace Engine;

struct Counter : Object {
  int total = 0;
  void Add(int value) { total += value; }
  void Fail(int) { throw std::runtime_error("no"); }
};

TEST(Ref, TestsAsNoneOnceItsObjectIsGone) {
  auto counter = std::make_unique<Counter>();
  const Ref<Counter> early = counter.get(), late = counter.get();
  // Retiring is enough to empty the references, although the memory is still there until reset.
  counter->Retire();
  EXPECT_FALSE(early);
  EXPECT_THROW(early->Add(1), MissingReference);
  counter.reset();
  EXPECT_EQ(late, nullptr);
}

TEST(Callback, TargetsHaveIdentityAndGoWithTheirObject) {
  Callback<int> callback;
  Counter stays;
  auto goes = std::make_unique<Counter>();
  callback.Add(&stays, &Counter::Add);
  // Added twice means called twice, 2 + 2 = 4, yet one Remove takes both away.
  callback.Add(&stays, &Counter::Add);
  callback.Add(goes.get(), &Counter::Add);
  goes.reset();
  callback(2);
  EXPECT_EQ(stays.total, 4);
  callback.Remove(&stays, &Counter::Add);
  callback(2);
  EXPECT_EQ(stays.total, 4);
}

TEST(Callback, KeepsNoTargetsOfObjectsThatAreGone) {
  Callback<int> callback;
  Counter stays;
  callback.Add(&stays, &Counter::Add);
  const auto held = std::make_shared<int>();
  for (int i = 0; i < 100; ++i) {
    Counter goes;
    callback.Add(&goes, [held](int) {});
  }
  // One count is held here, so at most three dead targets may linger.
  EXPECT_LT(held.use_count(), 5);
  callback(1);
  EXPECT_EQ(stays.total, 1);
}

TEST(Callback, WalksTheTargetsThatWereThereAndSurvivesFailures) {
  Callback<int> callback;
  Counter first, last;
  callback.Add([&](int) {
    callback.Remove(&last, &Counter::Add);
    callback.Add(&first, &Counter::Add);
  });
  callback.Add(&first, &Counter::Fail);
  callback.Add(&last, &Counter::Add);
  callback.SafeInvoke(1);
  EXPECT_EQ(last.total, 1);
  EXPECT_EQ(first.total, 0);
  callback.SafeInvoke(1);
  EXPECT_EQ(last.total, 1);
  EXPECT_EQ(first.total, 1);
}

}  // namespace
