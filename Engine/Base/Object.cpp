/*
 * Counts the holders of a life state, the object itself being one, so that the state is freed
 * after the object and its last Ref or Guard.
 */
#include "Engine/Base/Object.h"

namespace Engine {

void Detail::Life::Release() {
  --holders;
  if (holders == 0) {
    delete this;
    return;
  }
  if (holders == 1 && endsWithLastRef && object) {
    // Cleared first, since a Ref made and dropped during destruction would otherwise delete the
    // object again.
    endsWithLastRef = false;
    delete object;
  }
}

Object::~Object() {
  _life->alive = false;
  _life->object = nullptr;
  _life->endsWithLastRef = false;
  _life->Release();
}

std::uint64_t Object::NextInstanceId() {
  static std::uint64_t last = 0;
  return ++last;
}

}  // namespace Engine
