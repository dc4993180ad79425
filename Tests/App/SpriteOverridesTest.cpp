/*
 * Plays a game against a server whose replies carry sprite overrides and checks that they reach
 * the icons and popups of five events. The overrides are set before the game starts, so the first
 * replies have them. At the end they are taken away and given again while a popup is open, and the
 * views have to follow without being opened anew.
 */
#include "App/Events/EventIcon.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/Elevator/IVSLElevatroService.h"
#include "Features/LiveOps/IVSLLiveOpsService.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Tests/App/PaidActions.h"

namespace Vostrel {
namespace {

// One event with the reply to change and the views that must show it. The icons are given by the
// beginning of their names; an empty list means that only the popup is checked.
struct Reskinned {
  const char *reply, *looks;  // the member of the reply that has the overrides
  const char* picture;        // the id of a picture in its popup
  std::vector<const char*> icons;
  // Services are fetched when this is called, not when the table is built, which happens before a
  // game runs.
  void (*open)();
};
// Chipmaster has to stay last: the test goes on with its popup after the loop.
const Reskinned kReskinned[] = {
    {"live_ops", "liveOp", "storm", {"mission_icon"}, [] { GetService<IVSLLiveOpsService>()->OnIconPressed(); }},
    {"daily_missions_get_data",
     "metadata",
     "background",
     {"TableWidget"},
     [] { GetService<IVSLDailyMissionsService>()->OpenDailyMissions(); }},
    {"get_season_pass_data", "metadata", "pass", {}, [] { GetService<IVSLSeasonPassService>()->ShowPassPurchasePopup({}); }},
    {"get_elevator_data", "metadata", "background", {"LobbyIcon", "TableIcon"}, [] { GetService<IVSLElevatroService>()->OnIconClick(); }},
    {"chipmaster",
     "metadata",
     "cup",
     {"chipmaster_icon_lobby", "chipmaster_icon_table"},
     [] { GetService<IVSLChipmasterService>()->ShowChipmasterPopup(); }},
};

struct SpriteOverridesTest : PlayedGame {
  SpriteOverridesTest() : PlayedGame("chipmaster,elevator,liveops,missions,season") {}

  void Reskin(bool isOn) {
    JsonObject scenario;
    for (const auto& event : kReskinned) {
      JsonArray overrides;
      // When switched off, the list is sent empty instead of being left out, so that the reply
      // states that there are no overrides.
      for (const auto* id : {"icon", event.picture}) {
        if (isOn) overrides.push_back({{"id", id}, {"sprite_name", "gift_icon.png"}});
      }
      scenario[event.reply] = {{"merge", {{event.looks, {{"override_path", "practice"}, {"sprite_overrides", overrides}}}}}};
    }
    With(scenario);
  }
  // Sprites of bundles have names, downloaded ones have none.
  static bool IsReskinned(const Node& view) {
    // One picture without a name is enough, hidden ones included. Images without a sprite are
    // passed over before the name is read.
    return std::ranges::any_of(view.GetAllInChildren<Image>(Inactive::Included),
                               [](const Image* image) { return image->sprite && image->sprite->name.empty(); });
  }
  // In the lobby, or else on the shelf, where the table's icons rest behind their templates.
  static Node* Icon(std::string_view name) {
    auto icons = World::FindAll<EventIcon>();
    // The shelf is added backwards because the search takes the first match, and a template would
    // otherwise come before the icon made from it.
    std::ranges::reverse_copy(World::Shelf().GetAllInChildren<EventIcon>(Inactive::Included), std::back_inserter(icons));
    const auto found = std::ranges::find_if(icons, [=](const EventIcon* icon) { return icon->Name().starts_with(name); });
    return found == icons.end() ? nullptr : &(*found)->GetNode();
  }
  static Node* Opened(const Reskinned& event) {
    GetService<IVSLPopupService>()->DestroyAll();
    // The popup is asked for again at each look until a window is there, since a request may come
    // before the event has its data. The comma expression calls open and counts as not yet open.
    const auto isOpen = [&] { return !Windows().empty() || (event.open(), false); };
    return Until(isOpen) ? Windows().front() : nullptr;
  }
};

TEST_F(SpriteOverridesTest, ReachIconsAndPopupsOfEveryEventAndFollowTheServer) {
  Reskin(true);
  ASSERT_TRUE(StartToLobby()) << Story();
  Ref<Node> popup;
  for (const auto& event : kReskinned) {
    SCOPED_TRACE(event.reply);
    popup = Opened(event);
    ASSERT_TRUE(popup) << Story();
    Frames(2);
    EXPECT_TRUE(IsReskinned(*popup));
    for (const auto* name : event.icons) EXPECT_TRUE(Icon(name) && IsReskinned(*Icon(name))) << name;
  }
  // Popup and icon are used below without a check, so they must have been found.
  if (HasFailure()) return;
  for (const bool isOn : {false, true}) {  // while the last popup is open
    Reskin(isOn);
    GetService<IVSLChipmasterService>()->RequestStatusRefresh();
    // The popup and the icon have to agree in the same look, first without the overrides and then
    // with them.
    EXPECT_TRUE(Until([&] { return IsReskinned(*popup) == isOn && IsReskinned(*Icon("chipmaster_icon_lobby")) == isOn; })) << Story();
  }
}

}  // namespace
}  // namespace Vostrel
