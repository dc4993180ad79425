/*
 * Emits, moves and draws the particles of an effect. Play starts the emission; each OnUpdate then
 * ages and moves the living particles before Emit works out from the rate and the bursts how many
 * Add has to create. Particles live in the node's space, or in world space when the effect stays
 * behind, and Add and Draw must agree on which. After Stop the updates go on until the last
 * particle has died.
 */
#include "Engine/Animation/Particles.h"

#include <numbers>

#include "Engine/Animation/Random.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Painter.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

const Registered<ParticleEffect, Particles> registered;

constexpr float kRadians = std::numbers::pi_v<float> / 180;

float Between(Vector2 range) { return RandomBetween(range.x, range.y); }

std::size_t AnyOf(std::size_t count) {
  // The remainder turns a draw of count itself into 0, and the max avoids dividing by 0 for an
  // empty list, which gives index 0.
  return static_cast<std::size_t>(RandomBetween(0, static_cast<float>(count))) % std::max<std::size_t>(count, 1);
}

}  // namespace

void ParticleEffect::Describe(Description<ParticleEffect>& d) {
  using E = ParticleEffect;
  d.Fields<&E::sprites, &E::rate, &E::bursts, &E::duration, &E::area, &E::limit, &E::life, &E::speed, &E::direction, &E::gravity, &E::drag,
           &E::staysBehind, &E::size, &E::growth, &E::colors, &E::tint, &E::rotation, &E::spin, &E::tumble>();
}

void Particles::Play() {
  // After Stop a new round can begin while old particles still fly; they are kept.
  if (_emitting || !effect) return;
  _emitting = true;
  _time = _due = 0;
  _particles.reserve(static_cast<std::size_t>(std::max(0, effect->limit)));
}

void Particles::Stop() { _emitting = false; }

void Particles::Clear() {
  _emitting = false;
  _particles.clear();
}

void Particles::OnEnabled() {
  if (playsWhenEnabled) Play();
}

void Particles::OnUpdate() {
  if (!IsPlaying()) return;
  if (!effect) return Clear();
  const float seconds = Clock::Delta();
  // Kept at 0 or above, or a strong drag in a long frame would turn particles round: a drag of 20
  // over 0.1 seconds would give -1.
  const float kept = std::max(0.f, 1 - effect->drag * seconds);
  std::erase_if(_particles, [&](Particle& one) { return (one.age += seconds) >= one.life; });
  for (auto& one : _particles) {
    one.speed = (one.speed + effect->gravity * seconds) * kept;
    one.at += one.speed * seconds;
    one.angle += one.spin * seconds;
    one.turn += one.tumble * seconds;
  }
  // Comes after the movement, so new particles are first drawn where they appeared, at age 0.
  if (_emitting) Emit(seconds);
  if (destroysWhenDone && !IsPlaying()) Destroy(&GetNode());
}

void Particles::Emit(float seconds) {
  // A long frame may hold the ends of several rounds.
  do {
    const float end = std::min(_time + seconds, effect->duration);
    for (const auto& burst : effect->bursts.List()) {
      // The end is left out so that a burst on the border of two frames fires once, in the later
      // one. At the end of the duration it is included, as no later step of this round would fire
      // it.
      const bool isDue = burst.time < end || (burst.time == end && end == effect->duration);
      if (burst.time >= _time && isDue) Add(static_cast<int>(burst.value[0]));
    }
    _due += effect->rate * (end - _time);
    seconds -= end - _time;
    _time = end;
    if (_time < effect->duration) break;
    _time = 0;
    // With a duration of 1, a frame of 0.25 seconds from 0.9 spends 0.1 on this round; if the
    // effect loops, the other 0.15 go to the next.
    _emitting = loops;
  } while (_emitting && seconds > 0 && effect->duration > 0);
  Add(static_cast<int>(_due));
  // The fraction is carried over: 25 a second at 0.02 seconds a frame is 0.5 each time, so one
  // particle every second frame. What Add turns down because of the limit isn't made up for.
  _due -= std::floor(_due);
}

void Particles::Add(int count) {
  const Node& node = GetNode();
  const Rect rect = node.GetRect(), area = effect->area;
  // World particles don't inherit the node's scale, so the length of its x axis in the world is
  // applied to speed and size once, at birth.
  const float scale = effect->staysBehind ? std::hypot(node.ToWorld().a, node.ToWorld().b) : 1;
  for (; emits && count > 0 && Count() < static_cast<std::size_t>(effect->limit); --count) {
    Particle one{};
    one.at = {rect.x + rect.width * (area.x + area.width * RandomBetween(0, 1)),
              rect.y + rect.height * (area.y + area.height * RandomBetween(0, 1))};
    if (effect->staysBehind) one.at = node.ToWorld()(one.at);
    const float direction = Between(effect->direction) * kRadians;
    one.speed = Vector2{std::cos(direction), std::sin(direction)} * Between(effect->speed) * scale;
    one.life = Between(effect->life);
    one.size = Between(effect->size) * scale;
    one.angle = Between(effect->rotation);
    one.spin = Between(effect->spin);
    one.tumble = Between(effect->tumble);
    if (!effect->colors.empty()) one.color = effect->colors[AnyOf(effect->colors.size())];
    one.sprite = AnyOf(effect->sprites.size());
    _particles.push_back(one);
  }
}

void Particles::Draw(Painter& painter) {
  if (!effect) return;
  const int before = painter.Order();
  // Only ever raises the order; the previous one is put back after the last particle.
  painter.SetOrder(std::max(before, order));
  // World positions are taken back into the node's space, so the node's movement since their birth
  // cancels out.
  const Affine place = effect->staysBehind ? GetNode().ToWorld().Inverse() : Affine();
  for (const auto& one : _particles) {
    const float part = one.age / one.life;
    Color shown = one.color * color;
    if (!effect->tint.IsEmpty()) shown = shown * FromNumbers<Color>(effect->tint.At(part));
    const float size = effect->growth.IsEmpty() ? one.size : one.size * static_cast<float>(effect->growth.At(part)[0]);

    Vector2 half{size / 2, size / 2};
    Rect uv{0, 0, 1, 1};
    // The index was chosen at birth, so it is checked against the present list. Without a sprite a
    // plain square is drawn.
    const Sprite* sprite = one.sprite < effect->sprites.size() ? effect->sprites[one.sprite].Get() : nullptr;
    Texture* texture = sprite ? sprite->texture.Get() : nullptr;
    if (texture && texture->width && texture->height) {
      const Rect& area = sprite->area;
      // Makes the longer side equal to size: an area of 64 by 32 at size 32 gives halves of 16 and
      // 8. The 1 prevents a division by 0.
      half = area.Size() * (size / 2 / std::max({area.width, area.height, 1.f}));
      const Vector2 whole{static_cast<float>(texture->width), static_cast<float>(texture->height)};
      uv = {area.x / whole.x, area.y / whole.y, area.width / whole.x, area.height / whole.y};
    }
    const float c = std::cos(one.angle * kRadians), s = std::sin(one.angle * kRadians);
    // Turning over squeezes the height before the rotation is applied: half at 60 degrees, nothing
    // at 90, and upside down beyond that.
    half.y *= std::cos(one.turn * kRadians);
    const auto corner = [&](float x, float y) {
      const Vector2 from = half * Vector2{x, y};
      return Painter::Corner{place(one.at + Vector2{c * from.x - s * from.y, s * from.x + c * from.y}),
                             {x < 0 ? uv.x : uv.Right(), y > 0 ? uv.y : uv.Top()},
                             shown};
    };
    painter.Draw(texture, {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)});
  }
  painter.SetOrder(before);
}

void Particles::Describe(Description<Particles>& d) {
  d.Base<Graphic>()
      .Fields<&Particles::effect, &Particles::loops, &Particles::playsWhenEnabled, &Particles::emits, &Particles::destroysWhenDone,
              &Particles::order>()
      .Methods<&Particles::Play, &Particles::Stop, &Particles::Clear>();
}

}  // namespace Engine
