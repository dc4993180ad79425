/*
 * Shows a coupon as a bar, a ticket or a badge, and the store items whose amounts it raises.
 * CouponNotice grows and shrinks its node and keeps _shown; CouponCountdown adds a timer of
 * VSLTimeManager, whose ticks reach the bar and the ticket through Write. A StoreDialogItem holds
 * plain and coupon texts side by side and fades between them. Its Initialize has to run before
 * InitCoupon, which calculates with the product stored there.
 */
#include "Features/Store/CouponNotices.h"

#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<CouponBar, CouponTicket, CouponBadge, StoreDialogItem> couponNoticesRegistered;

constexpr float kGrowing = 0.33f, kBuyAgainAfter = 1;

// Splits seconds into hours, minutes and seconds: 3725 gives 1, 2 and 5. Hours aren't wrapped at a
// day, so 90000 gives 25, 0 and 0.
std::string CouponTime(const char* format, std::int64_t seconds) { return Format(format, seconds / 3600, seconds / 60 % 60, seconds % 60); }
bool IsUpTo(const VSLBannerInfo& banner) { return banner.extra && banner.extra->isDifferentAmounts; }
float MostPercents(const VSLBannerInfo& banner) { return banner.extra ? banner.extra->GetMaxCouponAmountMorePercents() : 0; }

}  // namespace

void CouponNotice::Describe(Description<CouponNotice>& d) { d.Base<Component>(); }

void CouponCountdown::Describe(Description<CouponCountdown>& d) { d.Base<CouponNotice>(); }

// ---- Showing

void CouponNotice::HideNow() {
  // A growth still under way would otherwise finish later and set _shown again.
  _growing.Kill();
  GetNode().SetScale({0, 0, 0});
  _shown = false;
}

void CouponNotice::Grow(bool isShown) {
  _growing.Kill();
  // Showing runs the scale from 0 to 1, hiding from 1 to 0; the target is always 1 - from.
  const float from = isShown ? 0 : 1;
  GetNode().SetScale({from, from, from});
  _growing = Tween::Scale(GetNode(), 1 - from, kGrowing).Ease(isShown ? Ease::OutCubic : Ease::InCubic);
  _growing.OnComplete(this, [this, isShown] {
    // Changes only when the growth is over, and before OnGrown, which can therefore rely on it. A
    // notice that is still shrinking counts as shown.
    _shown = isShown;
    OnGrown();
  });
}

// Starts hidden, with the full time written at once rather than at the first tick. Without a
// banner it stays hidden and starts no timer; an inactive node gets its text but no timer either.
// `expire` is used as a span in seconds, not as a date.
void CouponCountdown::Init(std::shared_ptr<const VSLBannerInfo> banner) {
  _bannerInfo = std::move(banner);
  HideNow();
  if (!_bannerInfo) return;
  Write(_bannerInfo->expire);
  if (!GetNode().IsActiveInHierarchy()) return;
  VSLTimeManager::OnUpdateTimer tick;
  tick.Add(this, [this](const std::string&, std::int64_t left) { Write(left); });
  VSLTimeManager::OnExpireTimer end;
  end.Add(this, [this](const std::string&) {
    Write(0);
    // A notice that isn't shown runs out silently.
    if (_shown) OnExpired.SafeInvoke();
  });
  VSLTimeManager::Instance()->StopTimer(TimerId());  // drops the old timer's listeners too
  VSLTimeManager::Instance()->StartTimer(_bannerInfo->expire, TimerId(), tick, end);
}

// ---- Bar

FIELDS_OF(CouponCountdown, CouponBar, &T::titleText, &T::_textFormat)

void CouponBar::Init(std::shared_ptr<const VSLBannerInfo> banner) {
  // The texts have to be ready before the base's Init, which calls Write, and the banner is moved
  // away in that call.
  if (banner) {
    _couponText = IsUpTo(*banner) ? "COUPON UP TO" : "COUPON";
    _amountValue = MostPercents(*banner);
  }
  CouponCountdown::Init(std::move(banner));
}

// Skips the growth, and with it the call of OnGrown.
void CouponBar::ShowInstant() {
  GetNode().SetScale({1, 1, 1});
  _shown = true;
}

void CouponBar::SetCouponAmount(float percents) {
  _couponText = "COUPON";
  _amountValue = percents;
  // A negative value is taken to mean that no timer runs, and the banner's full time is written
  // instead.
  const auto left = VSLTimeManager::Instance()->GetTimerValue(TimerId());
  if (_bannerInfo) Write(left < 0 ? _bannerInfo->expire : left);
}

void CouponBar::Write(std::int64_t secondsLeft) {
  titleText->text = Format(_textFormat, _couponText, _amountValue, CouponTime("{0:00}:{1:00}:{2:00}", secondsLeft));
}

// ---- Ticket

void CouponTicket::Describe(Description<CouponTicket>& d) {
  using T = CouponTicket;
  d.Base<CouponCountdown>().Fields<&T::factorText, &T::timerText, &T::applyButton>().Methods<&T::Apply>();
}

void CouponTicket::Init(std::shared_ptr<const VSLBannerInfo> banner) {
  // Read before the move below, after which `banner` is empty.
  if (banner) {
    factorText->text = Format("Exclusive {0} {1}%\nmore chips", IsUpTo(*banner) ? "coupon up to" : "coupon", MostPercents(*banner));
  }
  CouponCountdown::Init(std::move(banner));
}

void CouponTicket::AnimatedShow() {
  // Keeps a tap on the growing ticket from applying the coupon.
  applyButton->interactable = false;
  Grow(true);
}

void CouponTicket::AnimatedHide() {
  applyButton->interactable = false;
  Grow(false);
}

void CouponTicket::Write(std::int64_t secondsLeft) { timerText->text = CouponTime("Expires in: {0:00}:{1:00}:{2:00}", secondsLeft); }

// ---- Badge

FIELDS_OF(CouponNotice, CouponBadge, &T::factorText)

void CouponBadge::Init(const std::optional<VSLCouponSkuData>& sku) {
  HideNow();
  // Without a coupon the old text may stay, since the badge has just been hidden.
  if (sku) factorText->text = Format("{0}% MORE", sku->GetPercentageMoreAmount());
}

// ---- Item of a plain list

FIELDS_OF(Component, StoreDialogItem, &T::titleLabel, &T::priceLabel, &T::coinsLabel, &T::factorLabel, &T::centerCoinsLabel,
          &T::coinsCouponLabel, &T::factorCouponLabel, &T::extraObject, &T::icon, &T::iconsSprites, &T::buyButton, &T::regularTexts,
          &T::couponTexts, &T::couponBadge)

void StoreDialogItem::Initialize(const ProductData& product, const std::string& id) {
  _data = product;
  productId = id;
  const auto coins = TextHelper::CurrencyString(product.coins);
  // Three layouts. With a bonus, say coins 1000 and factor 1500, coinsLabel gets 1500, factorLabel
  // gets 1000 and the title is left out. Without one, a titled product shows its title and coins;
  // an untitled one shows the coins alone in the centre.
  const bool hasBonus = product.factor >= 1, hasTitle = !product.title.empty();
  titleLabel->text = hasBonus ? "" : product.title;
  centerCoinsLabel->text = hasBonus || hasTitle ? "" : coins;
  coinsLabel->text = hasBonus ? TextHelper::CurrencyString(product.factor) : hasTitle ? coins : "";
  factorLabel->text = hasBonus ? coins : "";
  extraObject->SetActive(product.spins > 0);
  // An item can be initialized again, and a second listener would make one tap buy twice.
  buyButton->onClick.RemoveAllListeners();
  buyButton->onClick.Add(this, &StoreDialogItem::Buy);
  if (!iconsSprites.empty()) {
    // Keeps the index within the list: with four sprites, -2 takes the first and 9 the last. The
    // test for an empty list has to come first, because size() - 1 would wrap round at zero.
    icon->sprite = iconsSprites[std::clamp<std::size_t>(std::max(0, product.index), 0, iconsSprites.size() - 1)];
  }
}

void StoreDialogItem::Buy() {
  if (productId.empty()) return;
  // The item doesn't buy anything itself; it hands its product's id to the store dialog.
  DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::store, Boxed(productId));
  // Off for one second, so that a double tap counts once.
  buyButton->interactable = false;
  Tween::Call(kBuyAgainAfter, this, [this] { buyButton->interactable = true; });
}

void StoreDialogItem::InitCoupon(const std::optional<VSLCouponSkuData>& sku) {
  skuData = sku;
  if (sku) {
    // With a factor of 1.5, 1000 coins become 1500, and the plain 1000 goes to the other label.
    // Fractions are cut off: 1.25 times 1001 gives 1251. The product is formed in double, as float
    // can't hold every whole number above 16777216.
    coinsCouponLabel->text = TextHelper::CurrencyString(static_cast<std::int64_t>(double{sku->factor} * static_cast<double>(_data.coins)));
    factorCouponLabel->text = TextHelper::CurrencyString(_data.coins);
  }
  // Called without a coupon as well, which hides a badge left from before.
  couponBadge->Init(sku);
}

void StoreDialogItem::ShowCouponBadge() {
  // Without a coupon the coupon texts were not filled in, so the plain ones must stay visible.
  if (!skuData) return;
  couponBadge->AnimatedShow();
  FadeTexts(true);
}

void StoreDialogItem::HideCouponBadge() {
  couponBadge->AnimatedHide();
  FadeTexts(false);
}

void StoreDialogItem::HideCouponBadgeInstant() {
  couponBadge->HideInstant();
  couponTexts->alpha = 0;
  regularTexts->alpha = 1;
}

// Fades the two groups in opposite directions, in the same time that a notice takes to grow, so
// texts and badge change together.
void StoreDialogItem::FadeTexts(bool isCoupon) {
  Tween::Fade(*couponTexts, isCoupon ? 1 : 0, kGrowing);
  Tween::Fade(*regularTexts, isCoupon ? 0 : 1, kGrowing);
}

}  // namespace Vostrel
