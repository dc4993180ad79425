/*
 * Checks number texts, digit lists, nearest values and random picks on plain values, without
 * booting the program. The tables hold values on both sides of a change of unit, to fix where
 * digits are cut, where they are rounded and what the largest number gives.
 */
#include "Core/Helpers/Numbers.h"

#include <gmock/gmock.h>

#include <limits>

#include "Core/Helpers/Random.h"

namespace {

using namespace Vostrel;
using namespace Vostrel::VSLGeneralUtils;
using testing::ElementsAre;

TEST(Numbers, AreCutToTheirUnit) {
  const struct {
    std::int64_t number;
    std::string_view text;
    // The most digits the whole part may have and still be followed by a decimal: 12'345 is 12K
    // with 1 and 12.3K with 2. An even 1500 keeps its .5 even with 0. Decimals are cut, so 1999 is
    // 1.9K, but 99'999'999 goes up to 100M. T is the last unit and just grows.
    int cutDecimalAfter = 1;
  } cases[] = {
      {-5000, "-5000"},
      {999, "999"},
      {1000, "1K"},
      {1050, "1.0K"},
      {1500, "1.5K"},
      {1999, "1.9K"},
      {12'345, "12K"},
      {12'345, "12.3K", 2},
      {123'456, "123K", 2},
      {1234, "1K", 0},
      {1500, "1.5K", 0},
      {999'999, "999K"},
      {1'234'567, "1.2M"},
      {9'999'999, "9.9M"},
      {12'500'000, "12M"},
      {99'999'999, "100M"},
      {999'999'999, "1000M"},
      {1'234'567'890, "1.2B"},
      {2'500'000'000'000, "2.5T"},
      {1'000'000'000'000'000, "1000T"},
      {std::numeric_limits<std::int64_t>::max(), "9223372T"},
  };
  for (const auto& one : cases) EXPECT_EQ(RoundAndAddSuffix(one.number, one.cutDecimalAfter), one.text) << one.number;
}

TEST(Numbers, SizesOfFiles) {
  // Units step by 1024, with up to two rounded decimals and no trailing zeros: 1'600'000 /
  // 1'048'576 is 1.526, shown as 1.53.
  const std::pair<std::int64_t, std::string_view> cases[] = {{-1, "-1 B"},
                                                             {1023, "1023 B"},
                                                             {1024, "1 KB"},
                                                             {1536, "1.5 KB"},
                                                             {1'600'000, "1.53 MB"},
                                                             {1'048'576, "1 MB"},
                                                             {std::numeric_limits<std::int64_t>::max(), "8 EB"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(FormatBytes(bytes), text);
}

TEST(Numbers, DigitsAndNeighbours) {
  EXPECT_THAT(GetIntArray(507), ElementsAre(5, 0, 7));
  // Zero has no digits here, so a caller that shows them gets an empty list and not a single 0.
  EXPECT_THAT(GetIntArray(0), ElementsAre());

  std::int32_t index = 7;
  const float items[] = {1, 3, 5};
  // 4 is as far from 3 as from 5, and the earlier item wins.
  EXPECT_EQ(GetNearest(items, 4, index), 3);
  EXPECT_EQ(index, 1);
  // Without items the wanted value itself comes back. The index is then 0 although no item has it.
  EXPECT_EQ(GetNearest({}, 4, index), 4);
  EXPECT_EQ(index, 0);
}

TEST(Random, StaysInItsRange) {
  std::vector<bool> drawn(3);
  // The upper bound is left out: draws are 5 to 7, and an 8 would make at() throw. An empty range
  // at 5 still gives 5, while a reversed one throws.
  for (int i = 0; i < 200; ++i) drawn.at(GetRandom(5, 8) - 5) = true;
  EXPECT_THAT(drawn, ElementsAre(true, true, true));
  EXPECT_EQ(GetRandom(5, 5), 5);
  EXPECT_THROW(GetRandom(5, 4), std::out_of_range);

  const auto id = GetRandomAlphaNumericString(500);
  EXPECT_EQ(id.size(), 500u);
  // isalnum is undefined for negative values, hence the unsigned char.
  EXPECT_TRUE(std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c); }));
}

TEST(Random, LeavesOutExceptionsWhileItCan) {
  using VSLCollectionsExtensions::GetRandom;
  const std::vector<std::string> all{"a", "b", "c"}, two{"a", "b"}, none;
  for (int i = 0; i < 50; ++i) {
    EXPECT_EQ(GetRandom(all, two), "c");
    // When the exceptions cover the whole list they are ignored, and any item may come.
    EXPECT_THAT(all, testing::Contains(GetRandom(all, all)));
  }
  // An empty list gives an empty text when exceptions are passed, but throws without them.
  EXPECT_EQ(GetRandom(none, all), "");
  EXPECT_THROW(GetRandom(none), std::out_of_range);
}

}  // namespace
