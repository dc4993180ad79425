#pragma once

#include "App/Server/LobbyResponses.h"
#include "Core/Views/Tooltip.h"
#include "Core/Views/VSLNumberLabels.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// The player's reboosts, which bring chips to the table between two hands, and whether they are used by themselves.
class ProfileReboost : public Component {
 public:
  static void Describe(Description<ProfileReboost>& d);

  void Show();
  void Hide();
  void Refresh();
  void OnReboost(const ReboostResponse& response);
  Callback<> Used;  // after the use of a reboost has been shown

  void OnDisabled() override;

 private:
  void OnReboostClick();
  void OnAutoReboostToggle();
  void ShowTooltip(const std::string& text, float seconds);
  bool IsAutomatic() const;
  void OfferChips();

  Ref<Node> reboostHolder, autoReboostHolder, reboostCount, reboostInfiniteImg;
  Ref<Button> reboostButton;
  Ref<Tooltip> reboostTooltip;
  Ref<VSLTextNumberLimited> reboostCountTextNumber;
  Ref<Animator> reboostAnimator;
  Ref<Toggle> autoReboostToggle;
  bool waitingForReboostResponse = false;
  Tween _patience, _activation;
};

}  // namespace Vostrel
