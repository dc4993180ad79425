#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Sells the look at the cards that would have come. Its animator has the triggers "Free" and "Disabled".
class VSLRabbitHuntButtonComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLRabbitHuntButtonComponent>& d);
  static bool IsAmount(const std::string& priceText);  // "2.5K", but not "FREE"

  void SetRabbitHuntPrice(bool isFreeUse, const std::string& text);
  void SetPurchaseButtonInteractable(bool value);
  Callback<> OnButtonClicked;

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Ref<Button> button;
  Ref<Text> priceText;
  Ref<Node> notInteractableImage, currencyIcon;
  Ref<Animator> animator;
  bool _isFreeUse = false;
};

}  // namespace Vostrel
