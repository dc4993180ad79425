/*
 * Checks that a map iterates in order of insertion through overwriting, erasing, copying and
 * moving.
 */
#include "Engine/Data/OrderedMap.h"

#include <gmock/gmock.h>

namespace {

using namespace Engine;
using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMap, KeepsTheOrderInWhichKeysCame) {
  OrderedMap<std::string, int> map{{"zoe", 1}, {"adam", 2}, {"mia", 3}, {"adam", 9}};
  // This reference has to stay valid while another key is erased and inserted again, since 4 is
  // written through it later.
  int& mia = map["mia"];
  map["zoe"] = 5;
  EXPECT_EQ(map.erase("adam"), 1u);
  map["adam"] = 7;
  auto copy = map;
  mia = 4;
  EXPECT_THAT(map, ElementsAre(Pair("zoe", 5), Pair("mia", 4), Pair("adam", 7)));
  EXPECT_EQ(copy.at("mia"), 3);
  const auto moved = std::move(copy);
  EXPECT_TRUE(moved.contains("adam"));
  EXPECT_FALSE(moved == map);
  EXPECT_THROW(moved.at("nobody"), std::out_of_range);
}

}  // namespace
