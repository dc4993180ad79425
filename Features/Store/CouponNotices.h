/*
 * Notices for a coupon that grow in and shrink away, and the item by which a plain store list
 * sells a product. CouponNotice carries the growing and shrinking; CouponCountdown adds the banner
 * and its clock, and leaves to the bar and the ticket which timer they use and how they write the
 * seconds left. The badge has no clock: it is set up from a coupon's data and sits on a
 * StoreDialogItem, which also fades between its regular and its coupon texts.
 */
#pragma once

#include "Engine/Animation/Tween.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"
#include "Features/Banners/VSLBannerInfo.h"

// Small parts for screens that announce coupons, or sell from a plain list.
namespace Vostrel {

// Grows and shrinks, and is hidden to begin with.
class CouponNotice : public Component {
 public:
  static void Describe(Description<CouponNotice>& d);

  virtual void AnimatedShow() { Grow(true); }
  virtual void AnimatedHide() { Grow(false); }
  bool Shown() const { return _shown; }

 protected:
  void HideNow();
  void Grow(bool isShown);
  // A hook for what has to wait until the notice has grown; the ticket enables its button here.
  virtual void OnGrown() {}
  bool _shown = false;  // once it has grown

 private:
  Tween _growing;
};

// A notice that counts down to a coupon's end.
class CouponCountdown : public CouponNotice {
 public:
  static void Describe(Description<CouponCountdown>& d);

  virtual void Init(std::shared_ptr<const VSLBannerInfo> banner);
  Callback<> OnExpired;  // only while it is shown

 protected:
  // The id belongs to the class, not to the object: every bar gives "couponBar" and every ticket
  // "couponTicket", so the two kinds don't share one.
  virtual std::string TimerId() const = 0;
  virtual void Write(std::int64_t secondsLeft) = 0;
  // Held together with its other owners, so the banner outlives whoever passed it in; const, as a
  // notice just reads it.
  std::shared_ptr<const VSLBannerInfo> _bannerInfo;
};

class CouponBar : public CouponCountdown {
 public:
  static void Describe(Description<CouponBar>& d);
  void Init(std::shared_ptr<const VSLBannerInfo> banner) override;
  void ShowInstant();
  void SetCouponAmount(float percents);

 private:
  std::string TimerId() const override { return "couponBar"; }
  void Write(std::int64_t secondsLeft) override;
  Ref<Text> titleText;
  std::string _textFormat;  // filled with the coupon's text, its percents and the time
  std::string _couponText;
  float _amountValue = 0;  // percent
};

class CouponTicket : public CouponCountdown {
 public:
  static void Describe(Description<CouponTicket>& d);
  void Init(std::shared_ptr<const VSLBannerInfo> banner) override;
  void AnimatedShow() override;
  void AnimatedHide() override;
  Callback<> OnApply;

 private:
  std::string TimerId() const override { return "couponTicket"; }
  void Write(std::int64_t secondsLeft) override;
  // Until then the player can't apply a coupon on a ticket that is still moving.
  void OnGrown() override { applyButton->interactable = true; }
  void Apply() { OnApply.SafeInvoke(); }
  Ref<Text> factorText, timerText;
  Ref<Button> applyButton;
};

class CouponBadge : public CouponNotice {
 public:
  static void Describe(Description<CouponBadge>& d);
  // Takes an optional, so a product without a coupon can be passed as it is.
  void Init(const std::optional<VSLCouponSkuData>& sku);
  void HideInstant() { HideNow(); }

 private:
  Ref<Text> factorText;
};

struct ProductData {
  std::int32_t index = 0;  // of its icon
  std::string title;
  std::int64_t coins = 0;
  std::int32_t spins = 0;
  // Zero by default, so a product that leaves it out has no bonus.
  std::int64_t factor = 0;  // coins with the bonus; below 1: there is none
};

class StoreDialogItem : public Component {
 public:
  static void Describe(Description<StoreDialogItem>& d);

  void Initialize(const ProductData& product, const std::string& productId);
  Text& PriceLabel() const { return *priceLabel; }
  // Takes off listeners that others added to the button as well, not just the item's own.
  void Clear() { buyButton->onClick.RemoveAllListeners(); }

  void InitCoupon(const std::optional<VSLCouponSkuData>& sku);
  void ShowCouponBadge();
  void HideCouponBadge();
  void HideCouponBadgeInstant();
  void ShowCouponTexts() { FadeTexts(true); }
  void HideCouponTexts() { FadeTexts(false); }

 private:
  void Buy();
  // True brings in the coupon texts, false the regular ones.
  void FadeTexts(bool isCoupon);

  Ref<Text> titleLabel, priceLabel, coinsLabel, factorLabel, centerCoinsLabel, coinsCouponLabel, factorCouponLabel;
  Ref<Node> extraObject;
  Ref<Image> icon;
  std::vector<Ref<Sprite>> iconsSprites;
  Ref<Button> buyButton;
  Ref<Group> regularTexts, couponTexts;
  Ref<CouponBadge> couponBadge;
  std::string productId;
  ProductData _data;
  std::optional<VSLCouponSkuData> skuData;
};

}  // namespace Vostrel
