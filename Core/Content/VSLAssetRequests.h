#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"

namespace Vostrel {

// A view's way to its assets. Each is applied once it is there, unless the view is gone by then or has begun anew:
//
//   _requests.Restart();
//   _requests.Show(*this, _factory->RequestSpriteLoadFromAtlas(config), [this](const Ref<Sprite>& sprite) {...}, loaded);
//
// What could not be had changes nothing and isn't reported as loaded. It must be a field of the view itself.
class VSLAssetRequests {
 public:
  void Restart() { ++_current; }

  template <class T>
  void Show(const Component& view, Task<Ref<T>> loading, std::type_identity_t<std::function<void(const Ref<T>&)>> apply,
            Callback<> loaded = {}) {
    Wait<T>(Guard(view), this, _current, std::move(loading), std::move(apply), std::move(loaded));
  }

 private:
  template <class T>
  static Task<> Wait(Guard view, const VSLAssetRequests* requests, int request, Task<Ref<T>> loading,
                     std::function<void(const Ref<T>&)> apply, Callback<> loaded) {
    const Ref<T> asset = co_await loading;
    if (!asset) co_return;
    if (view.Holds() && request == requests->_current) {
      apply(asset);
      loaded.SafeInvoke();
    } else if constexpr (std::is_same_v<T, Node>) {
      Engine::Destroy(asset.Get());  // the copy is no longer wanted
    }
  }

  int _current = 0;
};

}  // namespace Vostrel
