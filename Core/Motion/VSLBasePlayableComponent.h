#pragma once

#include <memory>
#include <optional>

#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// What a playable gets to play. Its own kind of record may tell more.
struct VSLBasePlayableData {
  virtual ~VSLBasePlayableData() = default;
  Callback<> OnComplete;
};

// Plays one short effect and tells its record when that is over.
class IVSLPlayableComponent {
 public:
  virtual ~IVSLPlayableComponent() = default;
  virtual void Play(std::shared_ptr<VSLBasePlayableData> data) = 0;
};

template <std::derived_from<VSLBasePlayableData> T>
class VSLBasePlayableComponent : public Component, public IVSLPlayableComponent {
 public:
  // A record of another kind is reported, and nothing plays.
  void Play(std::shared_ptr<VSLBasePlayableData> data) final {
    PlayableData = std::dynamic_pointer_cast<T>(data);
    if (PlayableData) return Begin();
    VSLLogger::LogException(Name() + " can't play this record: it needs a " + ShortNameOf(typeid(T)));
  }
  static void Describe(Description<VSLBasePlayableComponent>& d) {
    d.template Base<Component>().template Implements<IVSLPlayableComponent>();
  }

 protected:
  virtual void Begin() = 0;

  std::shared_ptr<T> PlayableData;
};

// Moves one property from a start to an end.
template <class T>
class VSLBasePlayableTweenComponent : public VSLBasePlayableComponent<T> {
 public:
  static void Describe(Description<VSLBasePlayableTweenComponent>& d) {
    d.template Base<VSLBasePlayableComponent<T>>()
        .template Fields<&VSLBasePlayableTweenComponent::easeCurve, &VSLBasePlayableTweenComponent::duration>();
  }

 protected:
  // Tweens a property. A start or end given by a record is kept for later records that give none.
  template <class V, class Target, class Set>
  void PlayProperty(V& start, V& end, const std::optional<V>& newStart, const std::optional<V>& newEnd, Target* target, Set set) {
    start = newStart.value_or(start);
    end = newEnd.value_or(end);
    const auto show = [target = Ref(target), set](const V& now) {
      if (target) set(*target, now);
    };
    show(start);
    Tween::Value(start, end, duration, show).Ease(easeCurve).OnComplete(this, [data = this->PlayableData] {
      data->OnComplete.SafeInvoke();
    });
  }

 private:
  AnimationCurve easeCurve = AnimationCurve::EaseInOut();
  float duration = 1;
};

}  // namespace Vostrel
