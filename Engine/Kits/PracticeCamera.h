#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

class Animator;

// Takes the place of a camera: a painted person who also smiles and talks now and then. It stands on a portrait.
class PracticeCamera : public Component {
 public:
  static void Describe(Description<PracticeCamera>& d);
  void Show(const std::string& person);  // "7"; an unknown one leaves who is there
  void OnEnabled() override;

 private:
  Routine Live();
  Ref<Animator> animator;
};

}  // namespace Engine
