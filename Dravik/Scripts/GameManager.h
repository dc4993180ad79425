#pragma once

#include "Dravik/Scripts/BaseScreen.h"

namespace Vostrel {

// What others use of the table's screen.
class GameManager : public BaseScreen {
 public:
  static void Describe(Description<GameManager>& d) { d.Base<BaseScreen>(); }
  // None away from a table.
  static Ref<GameManager> Instance() { return _instance; }

  // Where the player sits, in the world.
  virtual Vector3 LocalPlayerPosition() const = 0;
  // Shows the table's top bar, or hides it; calls back when that is done.
  virtual void SetTopBarVisible(bool isVisible, Callback<> done) = 0;

  void OnCreated() override { _instance = this; }

 private:
  static inline Ref<GameManager> _instance;
};

}  // namespace Vostrel
