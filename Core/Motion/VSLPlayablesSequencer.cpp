/*
 * Starts a list of playables in one of three timings, chosen by offsetOption. PlayAll pairs
 * playables and records by index and puts the records and callbacks in a shared Run, which
 * listeners and the spaced routine still hold after PlayAll has returned. Whatever the timing, the
 * end of an effect is heard through its record's OnComplete.
 */
#include "Core/Motion/VSLPlayablesSequencer.h"

namespace Vostrel {

const Registered<VSLPlayablesSequencer> registered;

void VSLPlayablesSequencer::PlayAll(Callback<> onComplete, Callback<> onAfterEachComplete, Records records) {
  // With three playables and one record, this adds two null entries for the loop to fill; surplus
  // records are cut off.
  records.resize(playables.size());
  for (auto& record : records) {
    if (!record) record = std::make_shared<VSLBasePlayableData>();
  }
  const auto run = std::make_shared<Run>(Run{std::move(records), std::move(onComplete), std::move(onAfterEachComplete)});
  switch (offsetOption) {
    case VSLSequencePlayOffsetOption::AfterEachOther: return PlayAfterEachOther(run, 0);
    case VSLSequencePlayOffsetOption::Spaced: StartRoutine(PlaySpaced(run)); return;
    case VSLSequencePlayOffsetOption::Together:
      for (std::size_t i = 0; i < run->records.size(); ++i) Play(run, i);
      run->onComplete.SafeInvoke();
  }
}

void VSLPlayablesSequencer::Play(const std::shared_ptr<Run>& run, std::size_t index) {
  const auto& record = run->records[index];
  // The listener removes itself, so that the record can be played again.
  const auto id = std::make_shared<CallbackId>();
  *id = record->OnComplete.Add(this, [this, run, index, id] {
    run->records[index]->OnComplete.Remove(*id);
    run->onAfterEachComplete.SafeInvoke();
    if (offsetOption == VSLSequencePlayOffsetOption::AfterEachOther) PlayAfterEachOther(run, index + 1);
  });
  // The listener is added before this call, so an effect that ends at once is still heard.
  playables[index]->Play(record);
}

void VSLPlayablesSequencer::PlayAfterEachOther(const std::shared_ptr<Run>& run, std::size_t index) {
  if (index < run->records.size()) Play(run, index);
  else run->onComplete.SafeInvoke();
}

Routine VSLPlayablesSequencer::PlaySpaced(std::shared_ptr<Run> run) {
  const Ref self(this);
  for (std::size_t i = 0; i < run->records.size(); ++i) {
    self->Play(run, i);
    // With three playables and 0.5 seconds, the starts fall at 0, 0.5 and 1, and the completion at
    // 1.5.
    co_await Seconds(self->timeOffsetSeconds);
  }
  run->onComplete.SafeInvoke();
}

FIELDS_OF(Component, VSLPlayablesSequencer, &T::playables, &T::offsetOption, &T::timeOffsetSeconds)

}  // namespace Vostrel
