/*
 * Checks the texts and countdowns of the coupon notices and of a single product tile. The tests
 * build their views from prefabs, hand them plain data and read the labels back, without a server
 * or a store dialog. Time is moved on by running frames.
 */
#include "Core/Helpers/TextHelper.h"
#include "Features/Store/CouponNotices.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

struct CouponNoticesTest : TemplatesTest {
  static std::shared_ptr<VSLBannerInfo> Coupon(std::int32_t seconds) {
    const auto banner = std::make_shared<VSLBannerInfo>();
    banner->expire = seconds;
    banner->extra.emplace();
    banner->extra->maxCouponAmount = 1.25f;
    return banner;
  }
};

TEST_F(CouponNoticesTest, TheyCountDownAndTellTheEndOnlyWhileShown) {
  auto& bar = Make<CouponBar>("Prefabs/store/coupon_bar");
  auto& ticket = Make<CouponTicket>("Prefabs/store/coupon_ticket");
  int bars = 0, tickets = 0;
  bar.OnExpired.Add([&] { ++bars; });
  ticket.OnExpired.Add([&] { ++tickets; });
  // 90,061 seconds are 25 hours, 1 minute and 1 second: the hours run past 24 instead of turning
  // into days. The factor 1.25 reads as 25%.
  bar.Init(Coupon(90'061));
  EXPECT_EQ(Label(bar, "title").text, "COUPON <color=#FDC21D>25%</color> MORE <color=#FDC21D>25:01:01</color>");
  bar.Init(Coupon(3));
  ticket.Init(Coupon(3));
  EXPECT_EQ(Label(ticket, "factorText").text, "Exclusive coupon 25%\nmore chips");
  EXPECT_EQ(Label(ticket, "timerText").text, "Expires in: 00:00:03");
  bar.AnimatedShow();
  // Fifty frames of 0.1 make 5 seconds, past the 3 of both notices, and the bar must not report
  // its end again in the frames left over.
  Frames(50, 0.1);
  EXPECT_TRUE(bar.Shown());
  EXPECT_EQ(bars, 1);
  EXPECT_EQ(tickets, 0) << "hidden";
}

TEST_F(CouponNoticesTest, AProductShowsWhatItHasAndItsCouponAdds) {
  TextHelper::currencySign = "$";
  auto& item = Make<StoreDialogItem>("Prefabs/store/product");
  struct Case {
    ProductData product;
    const char *title, *middle, *coins, *before;
  };
  const Case cases[]{{{.coins = 100'000}, "", "$100K", "", ""},
                     {{.title = "Starter", .coins = 100'000}, "Starter", "", "$100K", ""},
                     {{.index = 7, .coins = 100'000, .factor = 150'000}, "", "", "$150K", "$100K"}};
  // One item serves all the cases, so an empty text also proves that a label filled by the case
  // before is cleared.
  for (const auto& [product, title, middle, coins, before] : cases) {
    item.Initialize(product, "chips_1");
    EXPECT_EQ(Label(item, "titleLabel").text, title);
    EXPECT_EQ(Label(item, "centerCoinsLabel").text, middle);
    EXPECT_EQ(Label(item, "coinsLabel").text, coins);
    EXPECT_EQ(Label(item, "factorLabel").text, before);
  }
  // The item still holds the last product: 100,000 times 1.5 gives $150K, counted from its plain
  // coins and not from the 150,000 it was raised to.
  item.InitCoupon(VSLCouponSkuData{.factor = 1.5f});
  EXPECT_EQ(Label(item, "coinsCouponLabel").text, "$150K");
  EXPECT_EQ(Label(item, "factorText").text, "50% MORE");
}

}  // namespace
}  // namespace Vostrel
