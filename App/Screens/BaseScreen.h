#pragma once

#include "Engine/Data/Boxed.h"
#include "Engine/Scene/Component.h"
#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The base of the lobby, the table and the other screens. HUDManager initialises and clears it; when its own set-up is
// done, the screen calls OnReady.
class BaseScreen : public Component {
 public:
  static void Describe(Description<BaseScreen>& d) { d.Base<Component>(); }
  template <class T>
  static void FillHooks(T* none, TypeInfo& info) {
    Component::FillHooks(none, info);
    DescribeAsBase<T>(info);
  }

  virtual void Initialize(const Boxed& data = {});
  virtual void OnReady();
  virtual void Clear();
  // A screen that animates calls back when it is done.
  virtual void EnableUI(bool value = true, bool animate = false, Callback<> onCompletion = {}) { isEnableUI = value; }
  virtual void UpdateData(const Boxed& data = {}) {}
  virtual void EnableTouch(bool value) {}
  virtual Node* GetView() { return nullptr; }

  bool IsInit() const { return isInit; }
  bool IsReady() const { return isReady; }
  bool IsEnableUI() const { return isEnableUI; }

 protected:
  bool isInit = false, isReady = false, isEnableUI = true;
};

}  // namespace Vostrel
