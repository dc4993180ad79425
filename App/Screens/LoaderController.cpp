/*
 * Keeps a set of open waits, and the loader stays up until the last one has gone. Show hands out
 * the number that End needs.
 */
#include "App/Screens/LoaderController.h"

#include "Engine/Render/Texture.h"

namespace Vostrel {

void LoaderController::Describe(Description<LoaderController>& d) {
  d.Base<VSLSingleton<LoaderController>>().Fields<&LoaderController::_animator>();
}

const Registered<LoaderController> registered;

namespace {

constexpr double kComingIn = 0.5;

// The loader fades out only once the pictures behind it have come.
Routine AfterPictures(std::function<void()> then) {
  while (TexturesAreComing()) co_await NextFrame();
  then();
}

}  // namespace

std::uint64_t LoaderController::Show(VSLLoaderType type) {
  _animator->SetInteger("Type", static_cast<int>(type));
  _animator->SetBool("Show", true);
  // A wait that joins others doesn't restart the clock, as the loader is already coming in.
  if (_waiting.empty()) _shownSince = Clock::Time();
  _waiting.insert(++_last);
  _shown = this;
  return _last;
}

// Shown at 10.0 and asked at 10.2, this gives 0.3; from 10.5 on it gives 0.
double LoaderController::SecondsToComeIn() const { return std::max(0.0, _shownSince + kComingIn - Clock::Time()); }

void LoaderController::End(std::uint64_t wait) {
  // A number that has already ended or was cleared changes nothing.
  if (_waiting.erase(wait) > 0 && _waiting.empty()) Clear();
}

void LoaderController::Clear() {
  _waiting.clear();
  _shown = nullptr;
  StartRoutine(AfterPictures([this] {
    // A new wait may have begun while the pictures were coming; then the loader stays.
    if (_waiting.empty()) _animator->SetBool("Show", false);
  }));
}

}  // namespace Vostrel
