#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct VSLOnCurrencyChangeEvent;

// The wheel's icon in the lobby: how many spins the player has, or how long he waits for the next one.
class LuckyWheelIconItem : public Component {
 public:
  static void Describe(Description<LuckyWheelIconItem>& d);

  Callback<> Click;  // only when there is something to spin

  void Refresh();  // when the server has told of the wheel
  void SetAnimatorPaused(bool paused);
  void SetIconState();  // shown when the server has the wheel on
  void UpdateTimer();
  void EnableLuckyBonus(bool on);
  void AdjustParticlesBySpinsAmount(bool on);
  void AdjustUIBySpinsAmount();
  void Clear();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override { Clear(); }

 private:
  void OnBalance(const VSLOnCurrencyChangeEvent& event);
  void OnLuckyWheelButtonClick();
  void SetLuckyWheelTimer(std::string id, std::int64_t seconds);
  void ClearTimer(std::string id) { SetLuckyWheelTimer(id, 0); }

  float animatorSpeed = 1;
  Ref<Animator> iconAnimator;
  Ref<Node> iconParticles, luckyWheelButton;
  Ref<Particles> luckyWheelParticleOn;
  Ref<Text> luckBonusAmountLabel, luckBonusReadyInLabel, luckSpinIndicatorlabel;
};

}  // namespace Vostrel
