/*
 * Checks which event icon the tray shows at the table and how long it stays there. Icons are
 * copies of one prefab that reach the tray through ShowTableIcon; the tests read their names under
 * "place" while it is closed and under "row" while it is open. Turns are measured in frames, so a
 * changed turn length needs new numbers here.
 */
#include "Features/Table/Panels/EventTray.h"

#include "App/Events/EventIcon.h"
#include "Engine/Assets/Assets.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct EventTrayTest : PlayerTest {
  Node& Add(const std::string& name) {
    Node& icon = Assets::Load<Node>("ui/event_icon")->Copy();
    icon.name = name;
    ShowTableIcon(icon);
    return icon;
  }
  std::vector<std::string> In(const std::string& place) {
    std::vector<std::string> names;
    for (const auto& icon : tray.GetNode().FindDescendant(place)->Children()) {
      // A removed icon may still be a child for a while, and the tests look without running a
      // frame in between.
      if (!icon->IsRetired()) names.push_back(icon->name);
    }
    return names;
  }

  EventTray& tray = Make<EventTray>("Prefabs/game/panels/events");
};

TEST_F(EventTrayTest, IconsTakeTurnsUntilOneWantsSomething) {
  Node &vault = Add("vault"), &album = Add("album"), &pachinko = Add("pachinko");
  EXPECT_THAT(In("place"), ElementsAre("vault"));
  Frames(65);
  EXPECT_THAT(In("place"), ElementsAre("album"));
  pachinko.Get<EventIcon>()->SetDot(true);
  Frames(130);
  EXPECT_THAT(In("place"), ElementsAre("pachinko"));
  for (Node* icon : {&vault, &album, &pachinko}) RemoveEventIcon(*icon);
  EXPECT_THAT(In("place"), IsEmpty());
}

TEST_F(EventTrayTest, IconsWithSomethingToPlayComeOneAfterTheOtherAndAreNotCutOff) {
  Node &album = Add("album"), &elevator = Add("elevator"), &ranking = Add("ranking");
  album.Get<EventIcon>()->SetDot(true);
  Frames(55);  // the album's turn is nearly over
  AskForTurn(elevator);
  AskForTurn(ranking);
  tray.GetNode().SetActive(false);  // by the top bar
  Frames(50);
  tray.GetNode().SetActive(true);
  // Each asked turn is seen after 2 frames and still after 28, and by the second frame after the
  // 31st the next icon is there. The 50 frames while hidden use up none of it.
  for (const auto* expected : {"elevator", "ranking"}) {
    Frames(2);
    EXPECT_THAT(In("place"), ElementsAre(expected));
    Frames(26);
    EXPECT_THAT(In("place"), ElementsAre(expected));
    Frames(3);
  }
  Frames(60);
  EXPECT_THAT(In("place"), ElementsAre("album"));
}

TEST_F(EventTrayTest, AnEventMayEndWhileAllAreShown) {
  Node &vault = Add("vault"), &album = Add("album"), &pachinko = Add("pachinko");
  album.Get<EventIcon>()->SetDot(true);
  tray.Open();
  // The icon with a dot goes first, the others follow in the order they were added.
  EXPECT_THAT(In("row"), ElementsAre("album", "vault", "pachinko"));
  RemoveEventIcon(vault);
  EXPECT_THAT(In("row"), ElementsAre("album", "pachinko"));
  RemoveEventIcon(album);
  tray.Close();
  Frames(10);
  EXPECT_THAT(In("place"), ElementsAre("pachinko"));
  EXPECT_FALSE(tray.GetNode().FindDescendant("all")->IsActive());  // a touch goes to the icon itself
  tray.Open();
  RemoveEventIcon(pachinko);
  EXPECT_FALSE(tray.IsOpen());
}

}  // namespace
}  // namespace Vostrel
