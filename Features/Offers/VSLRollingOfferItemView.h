#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Core/Views/Tooltip.h"
#include "Core/Views/VSLTextComponent.h"
#include "Engine/Animation/Animator.h"
#include "Features/Banners/VSLBannerPopupData.h"

namespace Vostrel {

// What the server calls the colours of tiles.
class RollingOfferColorsDefinitions : public Asset {
 public:
  // A colour by the server's name; none, with a report, when nobody knows it.
  std::optional<Engine::Color> GetColor(const std::string& name) const;
  static void Describe(Description<RollingOfferColorsDefinitions>& d);

 private:
  std::map<std::string, Engine::Color> colors;
};

// What rises from a tile when it is taken: "+100K".
class VSLCurrencyFXView : public Component {
 public:
  void Initialize(Ref<Sprite> sprite, const std::string& amount);
  static void Describe(Description<VSLCurrencyFXView>& d);

 private:
  Ref<Image> icon;
  Ref<Text> label;
};

// One offer of the chain. Its animator has the states FirstOfferIntro, IntroColored, IntroColoredSmooth, Unlock, Unlocked,
// Clicked and Consume.
class VSLRollingOfferItemView : public Component {
 public:
  static void Describe(Description<VSLRollingOfferItemView>& d);

  Task<> Initialize(VSLPricingOfferData offer, VSLRollingOfferDialogSettings settings);
  void UpdateAvailablePurchases(std::int32_t purchased, std::int32_t available);  // available: 0 means any number
  void SetInteractable(bool isInteractable) { buyButton->interactable = isInteractable; }
  void ShowTooltip(std::int32_t seconds);

  // Plays a state, and ends when it has been seen.
  Task<> Play(std::string state);

  Callback<VSLRollingOfferItemView&> OnClicked;
  void OnClick() { OnClicked.SafeInvoke(*this); }

 private:
  Ref<VSLTextComponent> availablePurchasesText, salePercentageText;
  Ref<Animator> animator;
  Ref<VSLCurrencyFXView> currencyFX;  // copied for each currency
  Ref<Button> buyButton;
  Ref<Tooltip> tooltip;
  Ref<Image> coloredBackground;
  Ref<RollingOfferColorsDefinitions> offerColorsDefinitions;
  Ref<Node> saleBadge;
};

}  // namespace Vostrel
