/*
 * Runs particle effects and a video through simulated frames of 0.1 s and checks how many
 * particles live, when playing ends and what is told about it. The last test counts heap
 * allocations while effects, tweens and an animator run together.
 */
#include "Engine/Animation/Particles.h"

#include <sanitizer/allocator_interface.h>

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Video.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

struct Effects : WorldTest {
  // The node starts inactive and is switched on last, so the component begins with its effect and
  // loops already set.
  Particles& Playing(const Ref<ParticleEffect>& effect, bool loops = false) {
    Node& node = Node::New("effect", nullptr, false);
    auto& particles = node.Add<Particles>();
    particles.effect = effect;
    particles.loops = loops;
    node.SetActive(true);
    return particles;
  }
};

TEST_F(Effects, ComeAndGo) {
  const auto effect = NewAsset<ParticleEffect>();
  effect->bursts = Keys::Parse("0:5 0.25:3");
  effect->rate = 10;
  effect->duration = 0.5;
  effect->life = {0.45f, 0.45f};
  auto& once = Playing(effect);
  auto& looping = Playing(effect, true);
  once.destroysWhenDone = true;
  const Ref<Particles> kept = &once;
  Frames(1);
  // Five from the first burst and one from the rate of 10 a second. After 0.4 s it is 5 + 3 + 4 =
  // 12, none having reached its 0.45 s of life yet.
  EXPECT_EQ(once.Count(), 6u);
  Frames(3);
  EXPECT_EQ(once.Count(), 12u);
  Frames(4);
  ASSERT_TRUE(kept);
  EXPECT_GT(looping.Count(), once.Count());
  Frames(4);
  EXPECT_FALSE(kept) << "its node goes with the last particle";

  looping.Stop();
  // Stop only ends the supply. The effect counts as playing until its last particle has lived out
  // its time, which 0.5 s covers.
  EXPECT_TRUE(looping.IsPlaying());
  Frames(5);
  EXPECT_FALSE(looping.IsPlaying());
  looping.Play();
  effect->limit = 2;
  Frames(1);
  EXPECT_EQ(looping.Count(), 2u);
  looping.GetNode().SetActive(false);
  EXPECT_EQ(looping.Count(), 0u);
}

TEST_F(Effects, VideosKeepTheirTime) {
  auto& player = Node::New("video").Add<VideoPlayer>();
  player.Play();
  Frames(2);
  EXPECT_FALSE(player.IsPrepared()) << "without a clip";
  player.clip = NewAsset<VideoClip>();
  player.clip->length = 0.5;
  int prepared = 0, finished = 0;
  player.prepared.Add([&] { ++prepared; });
  player.finished.Add([&] { ++finished; });
  // Play was called before there was a clip and is not called again, yet the video runs once it is
  // prepared: the wish to play is remembered.
  player.Prepare();
  Frames(1);
  EXPECT_EQ(prepared, 1);
  EXPECT_EQ(player.Frame(), -1);
  Frames(2);
  EXPECT_EQ(player.Frame(), 3);
  Frames(4);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(finished, 1);
}

int allocations = 0;
thread_local bool isCounting = false;  // other threads have work of their own

TEST_F(Effects, WhatRunsAllocatesNothing) {
  const auto effect = NewAsset<ParticleEffect>();
  effect->rate = 200;
  effect->life = {0.2f, 0.3f};
  Playing(effect, true);
  Node& node = Node::New("moving");
  Tween::Move(node, {9, 9}, 9).OnUpdate([] {});
  Tween::ShakeRotation(node, 9, {});
  Sequence::New().Append(Tween::Scale(node, 2, 0.1f)).Call([] {}).Loops(-1, Loop::YoYo);
  auto& animator = node.Add<Animator>();
  animator.animations = Animations::Read(R"(<animator start="a"><state name="a" loops="true">
      <track property="size" keys="0:1,1 0.3:5,5"/></state></animator>)");
  // Half a second lets the first particles die and the loops turn round before counting begins, so
  // storage that grows at the start is not counted.
  Frames(5);
  allocations = 0;
  isCounting = true;
  // The hooks are plain function pointers and can't capture anything, so they work on variables
  // outside the test.
  __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { allocations += isCounting; },
                                            [](const volatile void*) {});
  Frames(20, 0.05);
  // Counting ends before the check, which may allocate memory itself.
  isCounting = false;
  EXPECT_EQ(allocations, 0);
}

}  // namespace
