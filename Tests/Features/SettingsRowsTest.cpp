/*
 * Checks single rows of the settings without the whole game, by copying their prefabs from the
 * built assets and tapping them. The constructor must open the assets before Make() can load a
 * row, and the destructor clears input and nodes before it closes the assets they came from.
 */
#include "App/Boot/GeoManager.h"
#include "App/Session/ModelsManager.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Input/Input.h"
#include "Features/Settings/SettingsRows.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

struct SettingsRows : ProgramTest {
  SettingsRows() { Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources"); }
  ~SettingsRows() override {
    Input::Clear();
    World::Clear();
    Assets::Close();
  }
  template <class Row>
  static Row& Make(const std::string& name) {
    // Works on a copy, so that a test changes its own row and not the loaded prefab.
    Row& row = *Assets::Load<Row>("Prefabs/settings/" + name)->GetNode().Copy().template Get<Row>();
    Frames(1);
    return row;
  }
};

TEST_F(SettingsRows, ASwitchIsRememberedWhenThePlayerTurnsIt) {
  Boot();
  auto& row = Make<SettingsToggle>("SettingsToggle");
  std::vector<int> saved;
  Preferences::SetInt("MUSIC_SETTINGS", 7);
  row.Initialize("Music", "MUSIC_SETTINGS", true, [&] { saved.push_back(Preferences::GetInt("MUSIC_SETTINGS")); });
  // Setting the state from code must not save: the 7 stays until a tap. From the on state, two
  // taps then store 0 and 1.
  row.UpdateState(false);
  row.UpdateState(true);
  EXPECT_EQ(Preferences::GetInt("MUSIC_SETTINGS"), 7);
  for (int i = 0; i < 2; ++i) {
    Input::Tap(*row.GetNode().FindDescendant("toggle"));
    Frames(1);
  }
  EXPECT_EQ(saved, (std::vector{0, 1}));
}

TEST_F(SettingsRows, TheFlagFollowsTheCountry) {
  const auto countries = GeoManager::Instance();
  countries->countryFlag = nullptr;
  auto& row = Make<SettingsCountry>("SettingsCountry");
  row.Initialize("Country");
  const auto& flag = *row.GetNode().FindDescendant("flagIcon")->Get<Image>();
  EXPECT_FALSE(flag.IsEnabled());
  countries->countryFlag = GeoManager::FlagOf("AT");
  row.UpdateCountry();
  EXPECT_TRUE(flag.IsEnabled());
}

TEST_F(SettingsRows, LinksCallAndTitlesNeedNoButton) {
  int calls = 0;
  for (const auto* name : {"SettingsLink", "SettingsTitle", "SettingsFooter"}) {
    auto& row = Make<SettingsRow>(name);
    row.Initialize("Rules", [&] { ++calls; });
    EXPECT_EQ(row.GetNode().FindDescendant("title")->Get<Text>()->text, "Rules");
    Input::Tap(row.GetNode());
    Frames(1);
    // Removes the row at once, so that it can't take the tap meant for the next.
    DestroyNow(&row.GetNode());
  }
  // One of the three kinds of row accepts the callback but doesn't call it.
  EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Vostrel
