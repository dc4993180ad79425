#pragma once

#include <algorithm>

#include "Core/Base/VSLBaseMono.h"

namespace Vostrel {

namespace Detail {
Component* MakeSingleton(const TypeInfo& type);
void LogSingletonGone(const TypeInfo& type);
void LogSingletonFound(const Component& found, std::size_t count);
void EndSecondSingleton(Component& second);
void OnSingletonQuits();
}  // namespace Detail

// A manager: a component with one instance, which stands in the scene or is made when first asked for.
//
//   class DialogsManager : public VSLSingleton<DialogsManager> {
//     void Init() override { World::SurviveScenes(GetNode()); ... }   // if it shall outlive the scene
//   };
//   DialogsManager::Instance()->CloseAll();
template <class T>
class VSLSingleton : public VSLBaseMono {
 public:
  static void Describe(Description<VSLSingleton>& d) { d.template Base<VSLBaseMono>(); }

  // The only one, made when it is first asked for; none once the application quits.
  static Ref<T> Instance() {
    if (applicationIsQuitting) {
      Detail::LogSingletonGone(TypeOf<T>());
      return {};
    }
    if (_instance) return _instance;
    const auto found = World::FindAll<T>();
    if (found.empty()) {
      _instance = dynamic_cast<T*>(Detail::MakeSingleton(TypeOf<T>()));
    } else {
      _instance = found.front();
      Detail::LogSingletonFound(*found.front(), found.size());
    }
    return _instance;
  }
  static bool IsInitiated() { return Instance() && _isInitiated; }

  void Init() override = 0;

  void OnCreated() override {
    if (World::FindAll<T>().size() > 1) return Detail::EndSecondSingleton(*this);
    VSLBaseMono::Init();
    _isInitiated = true;
    Init();
  }
  void OnEnabled() override { applicationIsQuitting = false; }
  void OnDestroyed() override {
    if (std::ranges::all_of(World::FindAll<T>(), [this](T* one) { return one == this; })) _isInitiated = false;
  }
  void OnApplicationQuit() override {
    applicationIsQuitting = true;
    Detail::OnSingletonQuits();
  }

 private:
  static inline Ref<T> _instance;
  static inline bool _isInitiated = false, applicationIsQuitting = false;
};

}  // namespace Vostrel
