/*
 * Covers the edge cases of UDictionary, which keeps its pairs in lists that may hold repeated or
 * null keys while lookups see one pair per key, and of small helpers for null checks, settings
 * tables, amounts and collections. The dictionary tests compare the two sides: Count, Keys and
 * Values show the lists, whereas iteration and indexing go by the lookup.
 */
#include <gmock/gmock.h>

#include "Core/Data/SettingsTables.h"
#include "Core/Data/UDictionary.h"
#include "Core/Data/VSLItemIDAmountPair.h"
#include "Core/Helpers/Collections.h"
#include "Core/Helpers/Guards.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Vostrel;
using testing::ElementsAre;
using testing::Pair;

using Numbers = UDictionary<std::string, int>;

// Collects by iteration and not through Keys(), because iteration passes over repeated keys: a=1,
// b=2, a=3 gives two pairs although Count is 3.
std::vector<std::pair<std::string, int>> PairsOf(const Numbers& numbers) {
  std::vector<std::pair<std::string, int>> pairs;
  for (const auto& [key, value] : numbers) pairs.emplace_back(key, value);
  return pairs;
}

TEST(UDictionary, FindsTheFirstOfSeveralKeys) {
  Numbers numbers{{"a", 1}, {"b", 2}, {"a", 3}};
  EXPECT_EQ(numbers.Count(), 3u);
  EXPECT_EQ(numbers["a"], 1);
  EXPECT_THAT(PairsOf(numbers), ElementsAre(Pair("a", 1), Pair("b", 2)));

  // Changes the first "a" only; the 3 of the second one stays in the lists.
  numbers.Set("a", 5);
  EXPECT_THAT(numbers.Values(), ElementsAre(5, 2, 3));

  // Takes out the first "a" and shifts "b" to the front, so the lookup of "b" has to follow. The
  // second "a" stays listed but can't be found until Rebuild makes the lookup anew from the lists.
  EXPECT_TRUE(numbers.Remove("a"));
  EXPECT_FALSE(numbers.ContainsKey("a"));
  EXPECT_EQ(numbers["b"], 2);
  EXPECT_THAT(numbers.Keys(), ElementsAre("b", "a"));
  numbers.Rebuild();
  EXPECT_EQ(numbers["a"], 3);
}

TEST(UDictionary, KeepsAKeyThatWasAddedTwiceInItsLists) {
  Numbers numbers{{"a", 1}, {"b", 2}};
  // Add throws for a known key, yet the pair is in the lists afterwards: Count goes from 2 to 3
  // while the lookup still gives 1.
  EXPECT_THROW(numbers.Add("a", 9), std::invalid_argument);
  EXPECT_EQ(numbers.Count(), 3u);
  EXPECT_EQ(numbers["a"], 1);
  // The lists now hold one pair more than the lookup knows, and a new key must nevertheless lead
  // to its own value.
  numbers.Set("c", 4);
  EXPECT_EQ(numbers["c"], 4);
  EXPECT_EQ(numbers.TryGetValue("d"), nullptr);
  EXPECT_THROW(numbers["d"], std::out_of_range);
  EXPECT_FALSE(numbers.Remove("d"));
}

class SceneKeys : public WorldTest {};

TEST_F(SceneKeys, OfObjectsThatAreGoneAreSkipped) {
  Node &one = Node::New("one"), &two = Node::New("two");
  // Count includes the pair with the null key, but no lookup finds it. Once "one" is destroyed its
  // pair is skipped as well, so the sum is 3 and not 6, while Count stays 3.
  UDictionary<Ref<Node>, int> numbers{{&one, 1}, {nullptr, 2}, {&two, 3}};
  EXPECT_EQ(numbers[&two], 3);
  EXPECT_FALSE(numbers.ContainsKey(nullptr));
  Destroy(&one);
  int sum = 0;
  for (const auto& [key, value] : numbers) sum += value;
  EXPECT_EQ(sum, 3);
  EXPECT_EQ(numbers.Count(), 3u);
}

TEST_F(SceneKeys, GuardsSeeWhatIsGone) {
  using VSLGeneralUtils::IsAnyNull;
  Node& node = Node::New("node");
  const Ref<Node> held = &node;
  // Without arguments the answer is true. A destroyed node counts as null both through a Ref and
  // through a plain pointer.
  EXPECT_TRUE(IsAnyNull());
  EXPECT_FALSE(IsAnyNull(&node, held, std::make_shared<int>(0)));
  EXPECT_TRUE(IsAnyNull(&node, std::shared_ptr<int>()));
  Destroy(&node);
  EXPECT_TRUE(IsAnyNull(held));
  EXPECT_TRUE(IsAnyNull(&node));
}

TEST(UDictionary, IsFilledAndCopiedAsAMap) {
  const auto& type = ValueTypeOf<Numbers>();
  Numbers numbers;
  const std::string key = "a";
  // insert returns the place of the key's value. The second round must get the same place: a
  // further pair would leave 1 as the value that iteration finds.
  for (const int value : {1, 2}) *static_cast<int*>(type.insert(&numbers, &key)) = value;
  EXPECT_THAT(PairsOf(numbers), ElementsAre(Pair("a", 2)));
}

TEST(SettingsTables, GiveTheFirstColour) {
  StoreOfferDecorationColorsDictionary table;
  void* start = &table;
  const auto* field = TypeOf<StoreOfferDecorationColorsDictionary>().FindField("_storeOfferDecorationColorsByEnum", start);
  using enum StoreOfferDecorationColor;
  *static_cast<std::vector<StoreOfferDecorationColorByEnum>*>(field->In(start)) = {{BLUE, {1, 0, 0}}, {BLUE, {0, 1, 0}}};
  EXPECT_EQ(table.GetColorByStoreOfferDecorationColor(BLUE), (Color{1, 0, 0}));
  EXPECT_EQ(table.GetColorByStoreOfferDecorationColor(RED), Color::White());
}

TEST(ItemAmounts, AreTakenFromTheSameItemOnly) {
  VSLItemIDAmountPair chips{"chips", 10};
  chips -= {"chips", 3};
  // The id differs in case, so nothing is taken: 10 - 3 leaves 7, not 4.
  chips -= {"Chips", 3};
  EXPECT_EQ(chips, (VSLItemIDAmountPair{"chips", 7}));
}

TEST(Collections, MediansAndDistinctElements) {
  using namespace VSLGeneralExtensions;
  EXPECT_EQ(Median(std::vector{3, 1, 2}), 2);
  // With an even count the two middle values are averaged in the element type: (2 + 3) / 2 is 2
  // for integers, (-3 - 2) / 2 is cut towards zero to -2, and floats give 2.5.
  EXPECT_EQ(Median(std::vector{1, 2, 3, 4}), 2);
  EXPECT_EQ(Median(std::vector{-3, -2}), -2);
  EXPECT_EQ(Median(std::vector{1.f, 2.f, 3.f, 4.f}), 2.5f);
  const std::vector<std::string> fruits{"apple", "avocado", "banana"};
  // Keeps the first element for each key; avocado shares its first letter with apple and is
  // dropped.
  EXPECT_THAT(DistinctBy(fruits, [](const std::string& fruit) { return fruit[0]; }), ElementsAre("apple", "banana"));
}

TEST(Collections, TextsGoAsFarAsThereAreSetters) {
  // A local type is enough here, as SetTexts only needs elements with a fitting SetText. Three
  // setters and two texts leave the third setter untouched.
  struct Setter {
    std::string text;
    void SetText(const Boxed& value, bool, std::nullptr_t) { text = value.ToString(); }
  } setters[3];
  VSLTextsExtensions::SetTexts(std::vector{&setters[0], &setters[1], &setters[2]}, std::vector<std::string>{"a", "b"});
  EXPECT_EQ(setters[0].text + setters[1].text + setters[2].text, "ab");
  // The index equal to the size is already outside, and so is a negative one.
  EXPECT_TRUE(VSLCollectionsExtensions::IsOutOfBounds(std::vector{1, 2}, 2));
  EXPECT_TRUE(VSLCollectionsExtensions::IsOutOfBounds(std::vector{1, 2}, -1));
  EXPECT_FALSE(VSLCollectionsExtensions::IsOutOfBounds(std::vector{1, 2}, 1));
}

}  // namespace
