/*
 * Checks which callbacks animations call, and in what order, when they end, are replaced, are
 * reset or can't run. The tests give each callback a name, let frames pass and compare the names
 * collected in told.
 */
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Motion/EffectDisplays.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class AnimatedViewsTest : public TemplatesTest {
 protected:
  AnimatedViewsTest() : view(Node::New("view", nullptr, false).Add<AnimatorEffectDisplay>()) {
    animator = &view.GetNode().Add<Animator>();
    animator->animations = Assets::Load<Animations>("Animations/Effect");
    // Comes last, so that the animator already has its animations when the node becomes active.
    view.GetNode().SetActive(true);
  }
  // The callback keeps this and writes to told, so it must not run after the test object is gone.
  Callback<> Note(std::string name) {
    return [this, name] { told.push_back(name); };
  }

  AnimatorEffectDisplay& view;
  Ref<Animator> animator;
  std::vector<std::string> told;
};

TEST_F(AnimatedViewsTest, ASecondCallerWaitsForTheSameAnimation) {
  view.RunStartAnimation(Note("first"));
  Frames(3);
  // Joins the running animation and doesn't restart it: three frames weren't enough for the first
  // call, yet three frames after this one both are told.
  view.RunStartAnimation(Note("second"));
  EXPECT_THAT(told, ElementsAre());
  Frames(3);
  EXPECT_THAT(told, ElementsAre("first", "second"));
}

TEST_F(AnimatedViewsTest, AnotherAnimationTellsTheCallersOfTheOneBefore) {
  view.RunStartAnimation(Note("start"));
  Frames(1);
  view.RunEndAnimation(Note("end"));
  // The earlier caller is told within the call that starts the new animation, before a frame
  // passes.
  EXPECT_THAT(told, ElementsAre("start"));
  Frames(1);
  EXPECT_THAT(told, ElementsAre("start")) << "the new one has only begun";
  EXPECT_TRUE(view.GetNode().IsActive());
  Frames(5);
  EXPECT_THAT(told, ElementsAre("start", "end"));
  EXPECT_FALSE(view.GetNode().IsActive());
}

TEST_F(AnimatedViewsTest, AResetTellsNobody) {
  view.RunStartAnimation(Note("start"));
  view.ResetToEntry();
  // Longer than the six frames the animation needs, so a callback that was only late would show up
  // here.
  Frames(10);
  EXPECT_THAT(told, ElementsAre());
  EXPECT_TRUE(animator->CurrentState().Is("Entry"));
}

TEST_F(AnimatedViewsTest, AnimationsOfOneIdReplaceEachOther) {
  AnimationUtilities::RunAnimation(animator, "Start", "id", Note("replaced"));
  // Takes the id over from the animation above, whose callback is then dropped.
  AnimationUtilities::RunAnimation(animator, "End", "id", Note("end"));
  AnimationUtilities::RunAnimation(animator, "Start", "other", Note("stopped"));
  AnimationUtilities::StopAnimation("other");
  AnimationUtilities::RunAnimation(animator, "Unknown", "third", Note("unknown"));
  EXPECT_THAT(told, ElementsAre("unknown"));
  EXPECT_THAT(Reported(), Contains(HasSubstr("Failed to run animation Unknown.")));
  Frames(10);
  EXPECT_THAT(told, ElementsAre("unknown", "end"));
}

TEST_F(AnimatedViewsTest, AWaitCanBeGivenUp) {
  bool givesUp = false;
  const auto isGivenUp = [&] { return givesUp; };
  view.StartRoutine(AnimationUtilities::WaitAndExecute(0, Note("at once"), isGivenUp));
  EXPECT_THAT(told, ElementsAre("at once"));
  view.StartRoutine(AnimationUtilities::WaitAndExecute(0.25f, Note("later"), isGivenUp));
  Frames(4);
  EXPECT_THAT(told, ElementsAre("at once", "later"));
  view.StartRoutine(AnimationUtilities::WaitAndExecute(0.25f, Note("never"), isGivenUp));
  // Set after the wait has begun, so the condition must also be asked later than at the start.
  givesUp = true;
  Frames(5);
  EXPECT_THAT(told, ElementsAre("at once", "later"));
}

}  // namespace
}  // namespace Vostrel
