#pragma once

#include "Core/Motion/VSLBasePlayableComponent.h"

namespace Vostrel {

ENUMERATION(VSLSequencePlayOffsetOption, AfterEachOther, Spaced, Together)

// Plays a list of playables, each with a record of its own.
class VSLPlayablesSequencer : public Component {
 public:
  using Records = std::vector<std::shared_ptr<VSLBasePlayableData>>;

  // Playables without a record get a plain one. Only AfterEachOther waits for the effects: Spaced is complete an
  // interval after the last start, Together at once.
  void PlayAll(Callback<> onComplete = {}, Callback<> onAfterEachComplete = {}, Records records = {});
  static void Describe(Description<VSLPlayablesSequencer>& d);

 private:
  struct Run {
    Records records;
    Callback<> onComplete, onAfterEachComplete;
  };

  void Play(const std::shared_ptr<Run>& run, std::size_t index);
  void PlayAfterEachOther(const std::shared_ptr<Run>& run, std::size_t index);
  Routine PlaySpaced(std::shared_ptr<Run> run);

  std::vector<Ref<IVSLPlayableComponent>> playables;
  VSLSequencePlayOffsetOption offsetOption = VSLSequencePlayOffsetOption::AfterEachOther;
  float timeOffsetSeconds = 0;
};

}  // namespace Vostrel
