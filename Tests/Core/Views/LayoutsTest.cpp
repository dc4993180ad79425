/*
 * Checks that a horizontal row scales itself down to the width available, and only when asked to.
 */
#include "Core/Views/ScaledHorizontalLayoutGroup.h"
#include "Tests/Engine/UI/Stage.h"

namespace Vostrel {
namespace {

struct LayoutsTest : StageTest {};

TEST_F(LayoutsTest, ARowShrinksToFit) {
  Node& parent = Place("parent", {0, 0, 480, 100});
  Node& row = Place("row", {0, 0, 600, 100}, &parent);
  auto& group = row.Add<ScaledHorizontalLayoutGroup>();
  // Writes a field by its name through the type description, starting from the address of the
  // whole object.
  const auto set = [&]<class T>(std::string_view name, const T& value) {
    void* start = dynamic_cast<void*>(&group);
    const auto* field = group.Type().FindField(name, start);
    *static_cast<T*>(field->In(start)) = value;
  };
  Frames(1);
  EXPECT_EQ(row.Scale(), Vector3(1, 1, 1));
  set("_fitToScreen", true);
  Frames(1);
  // 480 / 600 = 0.8; at width 400 the row fits and is never enlarged.
  EXPECT_EQ(row.Scale(), Vector3(0.8f, 0.8f, 0.8f));
  row.SetSize({400, 100});
  Frames(1);
  EXPECT_EQ(row.Scale(), Vector3(1, 1, 1));
  set("_parentTransform", Ref<Node>(&Place("narrow", {0, 0, 100, 100})));
  Frames(1);
  EXPECT_EQ(row.Scale(), Vector3(0.25f, 0.25f, 0.25f));
}

}  // namespace
}  // namespace Vostrel
