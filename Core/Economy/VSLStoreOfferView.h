#pragma once

#include "Core/Economy/VSLCurrencyView.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Items/VSLBaseItemView.h"

namespace Vostrel {

struct OfferPriceViewSettings : VSLUIComponentSettingsBase {
  std::string Amount, WasAmount;  // WasAmount is empty without a former price
  Ref<Sprite> Icon;               // of the currency to pay with; none: real money
  std::vector<VSLItemBaseData> AdditionalItems;
};

class VSLOfferPriceView : public VSLUIComponentBase {
 public:
  void Initialize(const UIComponentSettings& settings) override;
  static void Describe(Description<VSLOfferPriceView>& d);

 private:
  Ref<Text> _priceText, _specialCurrencyText, _wasPriceText;  // special: beside the icon
  Ref<Image> _icon;
  Ref<Node> _crossOutContainer;
  std::vector<Ref<VSLBaseItemView>> _additionalItemView;
};

struct VSLStoreOfferViewSettings : VSLUniqueKeyUIComponentSettings {
  std::string UniqueCashierOfferId;  // what the callbacks are called with
  Callback<std::string> OnPurchaseClickCallback, OnEndPurchaseClickAnimationCallback;
  StoreOfferDecorationType DecorationType = StoreOfferDecorationType::NONE;
  StoreOfferDecorationColor DecorationColor = StoreOfferDecorationColor::RED;
  std::string SalePercentageText, DynamicDecoratorText;
  std::int32_t AlreadyPurchasedAmount = 0, AvailablePurchases = 0;  // available: 0 means any number
  std::shared_ptr<VSLInfoToggleViewSettings> InfoToggleSettings;
  UIComponentSettings CurrencyLayoutSettings;
  std::shared_ptr<OfferPriceViewSettings> OfferPriceSettings;
};

// A ribbon, a badge or the like, shown for one kind of decoration; for NONE always.
struct StoreOfferDecorationSet {
  StoreOfferDecorationType type = StoreOfferDecorationType::NONE;
  Ref<Node> element;
  Ref<Image> image;  // takes the decoration's colour
  Ref<Text> text;
  static void Describe(Description<StoreOfferDecorationSet>& d);
};

// The card of an offer, which as a whole is the button to buy it. It hands their settings to the views within it.
class VSLStoreOfferView : public VSLUniqueKeyUIComponentBase {
 public:
  using VSLUniqueKeyUIComponentBase::Initialize;
  using VSLUniqueKeyUIComponentBase::UpdateComponent;
  void Initialize(const VSLUniqueKeyUIComponentSettings& settings) override;
  void UpdateComponent(const VSLUniqueKeyUIComponentSettings& settings) override;

  void OnClick();
  void SetClickBlock(bool isBlocked) { _clickBlock = isBlocked; }
  static void Describe(Description<VSLStoreOfferView>& d);

 private:
  void Send(UIComponentActionType action, std::type_index view, const UIComponentSettings& settings) const;
  void UpdateAvailablePurchases(std::int32_t alreadyPurchased, std::int32_t maxPurchases);
  void UpdateDecorations(const VSLStoreOfferViewSettings& settings);
  void Play(const std::string& animation, const Callback<>& done);

  Ref<Text> _availablePurchasesText;
  std::vector<StoreOfferDecorationSet> _decorationSets;
  Ref<StoreOfferDecorationColorsDictionary> _storeOfferDecorationColorsDictionary;
  Ref<Animator> _animator;
  // "AvailablePurchases", a format of what is left and the most; the animator's states "AnimationClicked" and
  // "AnimationReachedLimit".
  Ref<SerializedDictionaryStringToString> stringsDictionary;

  Callback<std::string> _onClickCallback, _onEndClickAnimationCallback;
  std::string _uniqueCashierOfferId;
  bool _clickBlock = false;
};

}  // namespace Vostrel
