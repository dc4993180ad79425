#pragma once

#include <atomic>

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Hands actions of other threads to the main thread, which runs them in the next frame, in their order. Code that needs
// none of its log lines calls PostToMainThread.
class MainThreadDispatcher : public Component {
 public:
  // The dispatcher; main thread only.
  static Ref<MainThreadDispatcher> Instance();
  static bool Exists() { return _exists; }
  // Any thread may call it, whether there is an instance yet or not.
  static void Enqueue(std::function<void()> action);
  static bool IsMainThread();

  void OnCreated() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  static inline Ref<MainThreadDispatcher> _instance;
  static inline std::atomic<bool> _exists = false;  // for the other threads
};

}  // namespace Vostrel
