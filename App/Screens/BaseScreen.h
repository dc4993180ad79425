#pragma once

#include <optional>

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Math.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// The base of the lobby, the table and the other screens. HUDManager initialises and clears it; when its own set-up is
// done, the screen calls OnReady.
class BaseScreen : public Component {
 public:
  static void Describe(Description<BaseScreen>& d);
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
  // The device's back key, when no dialog or popup takes it.
  virtual void OnBackKey();
  // Where rewards fly when no top bar shows them; none: nowhere special.
  virtual std::optional<Vector3> LocalPlayerPosition() const { return std::nullopt; }
  // Shows a top bar that comes only for a reward, or hides it again; calls back when that is done.
  virtual void SetTopBarVisible(bool isVisible, Callback<> done) { done.SafeInvoke(); }

  // While this is false, popups and notices that open by themselves wait; the screen then calls DialogsManager::ShowWaiting.
  virtual bool MayBeInterrupted() const { return true; }
  // Where notices lie, in the world; none: they slide in at the top.
  virtual std::optional<Vector3> NoticePlace() const { return std::nullopt; }

  bool IsInit() const { return isInit; }
  bool IsReady() const { return isReady; }
  bool IsEnableUI() const { return isEnableUI; }

 protected:
  bool isInit = false, isReady = false, isEnableUI = true;
};

}  // namespace Vostrel
