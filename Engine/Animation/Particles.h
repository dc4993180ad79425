#pragma once

#include <vector>

#include "Engine/Animation/Keys.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

// How particles come, fly and go; a JSON file in Effects/. Pairs are the least and the most of what each particle
// gets; curves run over its life, from 0 to 1.
class ParticleEffect : public Asset {
 public:
  std::vector<Ref<Sprite>> sprites;  // each particle shows one of them; none: squares
  float rate = 0;                    // particles a second
  Keys bursts;                       // time:count
  float duration = 1;                // seconds during which particles are emitted
  Rect area{0.5f, 0.5f, 0, 0};       // where particles appear, as fractions of the node's rectangle
  int limit = 200;                   // the most particles alive at once

  Vector2 life{1, 1};  // seconds
  Vector2 speed{100, 200};
  Vector2 direction{0, 360};  // degrees, 90 is up
  Vector2 gravity;            // added to the speed every second
  float drag = 0;             // part of the speed lost every second
  bool staysBehind = false;   // particles stay in place when the node moves

  Vector2 size{32, 32};       // of the longer side
  Keys growth;                // factor of the size
  std::vector<Color> colors;  // each gets one of them
  Keys tint;                  // colour on top of its own
  Vector2 rotation;           // degrees at the start
  Vector2 spin;               // degrees a second
  Vector2 tumble;             // turning over, degrees a second

  static void Describe(Description<ParticleEffect>& d);
};

// Plays an effect at its node, by default above everything else on the screen.
class Particles : public Graphic {
 public:
  Particles() { touchable = false; }

  Ref<ParticleEffect> effect;
  bool loops = false;
  bool playsWhenEnabled = true;
  bool emits = true;              // off: no new particles come while it plays
  bool destroysWhenDone = false;  // destroys its node after the last particle
  int order = 1000;               // drawn at least as high as canvases of this order

  void Play();  // from the beginning, unless it is under way
  void Stop();  // particles on their way finish
  void Clear();
  // Whether particles are to be seen, also while the last ones are on their way.
  bool IsPlaying() const { return _emitting || !_particles.empty(); }
  std::size_t Count() const { return _particles.size(); }

  bool IsHit(Vector2) const override { return false; }
  void OnEnabled() override;
  void OnDisabled() override { Clear(); }
  void OnUpdate() override;
  void Draw(Painter& painter) override;
  static void Describe(Description<Particles>& d);

 private:
  struct Particle {
    Vector2 at, speed;  // about the node's pivot, or in the world when they stay behind
    float age, life, size, angle, spin, turn, tumble;
    Color color;
    std::size_t sprite;  // index into the effect's sprites
  };

  void Emit(float seconds);
  void Add(int count);

  std::vector<Particle> _particles;
  bool _emitting = false;
  float _time = 0, _due = 0;
};

}  // namespace Engine
