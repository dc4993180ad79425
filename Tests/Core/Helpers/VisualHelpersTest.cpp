/*
 * Checks components that change what is seen: flying copies, tinted images, copied sizes and the
 * reward card. Nodes are built by hand, or from a template for the card, and Frames moves their
 * animations on.
 */
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Helpers/VisualHelpers.h"
#include "Features/Friends/RewardCard.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

class VisualHelpersTest : public TemplatesTest {};

TEST_F(VisualHelpersTest, CopiesFlyFromAToBAndAreUsedAgain) {
  auto& flight = Node::New("flight").Add<MoveAToB>();
  flight.prefabToMove = &Node::New("coin", nullptr, false);
  flight.delayBeforeMoveAgain = 0.5f;
  const auto flying = [&] {
    return std::ranges::count_if(flight.GetNode().Children(), [](const auto& child) { return child->IsActive(); });
  };
  flight.Move({0, 0}, {100, 0}, 25);
  flight.Move({0, 0}, {100, 0}, 25);
  // Of 25 requested copies 10 fly, and the second call adds none because it comes within the delay
  // of 0.5 seconds.
  EXPECT_EQ(flying(), 10);
  Frames(3);
  EXPECT_GT(flight.GetNode().Child(0).Position().x, 0);
  Frames(9);
  EXPECT_EQ(flying(), 0);
  flight.Move({0, 0}, {100, 0}, 4);
  EXPECT_EQ(flying(), 4);
  // Landed copies are switched off and kept, so the new flight reuses four of the ten instead of
  // adding children.
  EXPECT_EQ(flight.GetNode().ChildCount(), 10u);
  flight.SetEnabled(false);
  EXPECT_EQ(flying(), 0);
}

TEST_F(VisualHelpersTest, ColoursAreOverriddenForAWhile) {
  auto& image = Node::New("image").Add<Image>();
  // Inactive at first, so that the colour is set before the component starts and applies it.
  auto& overrider = Node::New("tint", nullptr, false).Add<MaterialPropertyOverrider>();
  image.GetNode().SetParent(&overrider.GetNode());
  overrider.imagesPropertyColor = {1, 0, 0, 1};
  overrider.GetNode().SetActive(true);
  ASSERT_TRUE(image.material);
  EXPECT_EQ(image.material->GetColor("_Color"), (Color{1, 0, 0, 1}));
  overrider.SetEnabled(false);
  // Disabling takes the material away again, leaving the image as it was.
  EXPECT_FALSE(image.material);
}

TEST_F(VisualHelpersTest, OnlyTheWantedSideFollows) {
  Node& model = Node::New("model");
  model.SetSize({300, 200});
  auto& copy = Node::New("copy").Add<CopyRectSize>();
  copy.target = &model;
  copy.copyWidth = true;
  Frames(1);
  // Just the width follows the target; the height keeps the 100 the node had.
  EXPECT_EQ(copy.GetNode().Size(), (Vector2{300, 100}));
}

TEST_F(VisualHelpersTest, ARewardCardTellsFromWhomAndTurnsOver) {
  auto& card = Make<RewardCard>("Prefabs/UI/CollectRewardCard");
  card.Init({.sender = "amelia", .reward = 12000, .type = "invite", .displayName = "Amelia Stone"});
  // The card shows the first name alone, while collecting goes by the sender's id and the type.
  EXPECT_EQ(Label(card, "nameText").text, "Amelia");
  EXPECT_EQ(Label(card, "rewardText").text, "12K");
  EXPECT_EQ(card.GetCollectData(), std::pair(std::string("amelia"), std::string("invite")));
  Frames(1);
  // The front stays hidden until RevealAnimation has turned the card.
  EXPECT_FALSE(card.GetNode().Find("front")->IsActive());
  card.RevealAnimation();
  Frames(8);
  EXPECT_TRUE(card.GetNode().Find("front")->IsActive());
}

}  // namespace
}  // namespace Vostrel
