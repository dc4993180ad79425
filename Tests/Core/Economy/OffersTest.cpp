/*
 * Drives one store offer card from a settings object and checks what its nodes show and what its
 * clicks report. A test edits the shared settings, calls Shown() to send them to the card as an
 * update action, then reads images, texts and active flags. The card reuses its nodes between
 * updates, so a node found once serves for later checks in the same test. Both callbacks write to
 * one list, so the order of a click and the end of its animation is checked too.
 */
#include "Core/Economy/VSLCurrenciesLayoutView.h"
#include "Core/Economy/VSLStoreOfferView.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

using enum StoreOfferDecorationType;
using testing::ElementsAre;

class OffersTest : public TemplatesTest {
 protected:
  // The default member initializers have run before this body, so the settings and their price
  // object already exist here.
  OffersTest() {
    settings->UniqueCashierOfferId = "7_2";
    settings->OfferPriceSettings->Amount = "$4.99";
    settings->OnPurchaseClickCallback = [this](const std::string& id) { told.push_back("click " + id); };
    settings->OnEndPurchaseClickAnimationCallback = [this](const std::string& id) { told.push_back("end " + id); };
  }
  const Node& Shown() {
    VSLUIComponentsEvents::InvokeAction(typeid(VSLStoreOfferView), UIComponentActionType::update, card.GetNode(), settings);
    Frames(1);
    return card.GetNode();
  }

  VSLStoreOfferView& card = Make<VSLStoreOfferView>("Prefabs/store/offer", false);
  std::shared_ptr<VSLStoreOfferViewSettings> settings = [] {
    auto made = std::make_shared<VSLStoreOfferViewSettings>();
    made->OfferPriceSettings = std::make_shared<OfferPriceViewSettings>();
    return made;
  }();
  std::vector<std::string> told;
};

TEST_F(OffersTest, MoneyIsATextAndACurrencyHasItsIcon) {
  EXPECT_FALSE(card.GetNode().IsActive()) << "nothing to show yet";
  const Node& price = *Shown().FindDescendant("price");
  EXPECT_TRUE(price.Find("row/money")->IsActive());
  EXPECT_FALSE(price.Find("row/icon")->IsActive());
  EXPECT_FALSE(price.Find("row/was")->IsActive());
  settings->OfferPriceSettings->Icon = Assets::Load<Sprite>("currency/diamond");
  settings->OfferPriceSettings->WasAmount = "300";
  // With an icon the amount moves from row/money to row/amount, and row/was fills because an old
  // amount is set.
  settings->OfferPriceSettings->Amount = "250";
  Shown();
  EXPECT_FALSE(price.Find("row/money")->IsActive());
  EXPECT_EQ(price.Find("row/amount")->Get<Text>()->text, "250");
  EXPECT_EQ(price.Find("row/was")->Get<Text>()->text, "300");
}

TEST_F(OffersTest, EachCurrencyGoesToTheViewOfItsNumber) {
  const auto layout = std::make_shared<VSLCurrenciesLayoutViewSettings>();
  // The first currency has a node of its own and the others fill the children of "more" from 0, so
  // "20", second in the list, lands in Child(0).
  for (const char* value : {"500K", "20"}) {
    layout->Currencies.push_back(std::make_shared<VSLCurrencyViewSettings>());
    layout->Currencies.back()->CurrencyValue = value;
  }
  settings->CurrencyLayoutSettings = layout;
  const Node& currencies = *Shown().FindDescendant("currencies");
  EXPECT_EQ(currencies.Find("first/value")->Get<Text>()->text, "500K");
  EXPECT_EQ(currencies.Find("more")->Child(0).Find("value")->Get<Text>()->text, "20");
  EXPECT_FALSE(currencies.Find("more")->Child(1).IsActive());
  // The settings share this layout by pointer, so the next update sees one currency. The node that
  // held "20" has to be hidden, or it would go on showing an amount the offer no longer has.
  layout->Currencies.pop_back();
  Shown();
  EXPECT_FALSE(currencies.Find("more")->Child(0).IsActive()) << "the offer has only one now";
}

TEST_F(OffersTest, DecorationsShowByTheirFlags) {
  // 9 is 8 + 1, two flags in one value. Decorations whose flag isn't in it must stay inactive.
  settings->DecorationType = static_cast<StoreOfferDecorationType>(9);  // most popular, sale
  settings->SalePercentageText = "-30%";
  settings->DecorationColor = StoreOfferDecorationColor::BLUE;
  const Node& face = *Shown().Find("card");
  EXPECT_TRUE(face.Find("popular")->IsActive());
  EXPECT_FALSE(face.Find("value")->IsActive());
  EXPECT_FALSE(face.Find("dynamic")->IsActive());
  EXPECT_EQ(face.Find("sale/text")->Get<Text>()->text, "-30%");
  EXPECT_EQ(face.Find("popular")->Get<Image>()->color, Assets::Load<StoreOfferDecorationColorsDictionary>("Settings/OfferColors")
                                                           ->GetColorByStoreOfferDecorationColor(StoreOfferDecorationColor::BLUE));
}

TEST_F(OffersTest, AClickIsToldAtOnceAndAgainAfterItsAnimation) {
  Shown();
  Input::Tap(card.GetNode());
  Frames(2);
  EXPECT_THAT(told, ElementsAre("click 7_2"));
  // This tap comes before any end has been told. Both taps report a click, but one end follows for
  // the two.
  Input::Tap(card.GetNode());
  Frames(10);
  EXPECT_THAT(told, ElementsAre("click 7_2", "click 7_2", "end 7_2"));
  card.SetClickBlock(true);
  Input::Tap(card.GetNode());
  Frames(10);
  EXPECT_EQ(told.size(), 3u);
}

TEST_F(OffersTest, ASoldOutOfferIsNotBoughtAgain) {
  settings->AvailablePurchases = 3;
  settings->AlreadyPurchasedAmount = 2;
  EXPECT_EQ(Label(card, "left").text, "") << "not shown yet";
  Shown();
  EXPECT_EQ(Label(card, "left").text, "1 left");
  // 3 - 5 would be -2, and the label stops at 0. A tap then tells nothing at all, not even the
  // click.
  settings->AlreadyPurchasedAmount = 5;
  Shown();
  EXPECT_EQ(Label(card, "left").text, "0 left");
  Input::Tap(card.GetNode());
  Frames(10);
  EXPECT_THAT(told, ElementsAre());
}

}  // namespace
}  // namespace Vostrel
