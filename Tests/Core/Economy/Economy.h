/*
 * Provides the fixture for tests of currencies and items: real packed assets, a wallet in memory
 * and the services a signed-in player needs. Its constructor opens the resources, boots the
 * services, subscribes to reward and currency events and only then signs the player in. The events
 * are written into one text, which a test takes and compares after each step.
 */
#pragma once

#include "Core/Content/IVSLDownloadManager.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Economy/VSLPendingRewardsService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Items/VSLItemsService.h"
#include "Core/Items/VSLOnItemsRewardEvent.h"
#include "Core/Popups/VSLPopupService.h"
#include "Core/Services/VSLFeaturesToggleService.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Loop/Aside.h"
#include "Tests/Core/Program.h"
#include "Tests/Core/Server/Socket.h"

namespace Vostrel {

// Needs the assets to have been packed into the build folder before the tests run.
inline const std::filesystem::path kPacked = std::filesystem::path(SOURCE_DIR) / "build/assets";

// The game's own bundles, as they were packed.
struct PackedBundles : Object, IVSLDownloadManager {
  PackedBundles() { Current = this; }
  // Closes what was opened for the test; an entry may be empty, hence the check.
  ~PackedBundles() override {
    for (const auto& bundle : opened) {
      if (bundle) bundle->Close();
    }
  }
  // Opens the bundle anew on each request, under a name such as "art+2" for version 2. The handle
  // is copied out of the list before the wait, as another request could make the list grow in the
  // meantime and move its elements. With isSlow the caller gets to see a frame in which the bundle
  // is still loading.
  Task<Ref<Bundle>> RequestAssetBundle(std::string name, std::int32_t version) override {
    opened.push_back(Bundle::Open(kPacked / "Bundles/AssetBundles/Android" / (name + "+" + std::to_string(version))));
    const auto bundle = opened.back();
    if (isSlow) co_await NextFrame();
    co_return bundle;
  }
  std::vector<Ref<Bundle>> opened;
  bool isSlow = false;
};

struct Wallet : Object, IVSLPlayerState {
  Wallet() { Current = this; }
  std::string PlayerId() const override { return "u7"; }
  // Hands out the map itself, so the service's changes are visible in balances, and a test can
  // write there without raising an event.
  VSLCurrenciesModel* CurrenciesModel() override { return &balances; }
  std::optional<std::int32_t> FtueState(const std::string&) const override { return {}; }
  void TryUpdateFeatureFTUEState(const std::string&, std::int32_t) override {}
  VSLCurrenciesModel balances;
};

// A player who has signed in, with the services that give him things.
struct EconomyTest : ProgramTest {
  // The order matters: services find the resources open when they boot, and the listeners exist
  // before the sign-in. The members declared below are already constructed here, so the wallet and
  // the download manager are in place.
  EconomyTest() {
    Assets::Open(kPacked / "Resources");
    Boot<Socket, VSLAssetFactoryService, VSLPopupService, VSLItemsService, VSLFeaturesToggleService, VSLPendingRewardsService>();
    items = GetService<IVSLItemsService>();
    events->AddEventListener<VSLOnItemsRewardEvent>([this](const VSLOnItemsRewardEvent& event) {
      for (const auto& item : event.ItemsData) Seen(EnumName(item.ItemType) + " " + std::to_string(item.ItemAmount));
    });
    events->AddEventListener<VSLOnCurrencyChangeEvent>(
        [this](const VSLOnCurrencyChangeEvent& event) { Seen(EnumName(event.CurrencyType) + "=" + std::to_string(event.Amount)); });
    events->InvokeVSLEvent(VSLOnUserLoggedInEvent("u7", {}));
    Frames(3);
  }
  // The world is cleared while assets and bundles are still open, since members are destroyed only
  // after this body. The provider is reset so that the next test doesn't inherit its state.
  ~EconomyTest() override {
    World::Clear();
    Assets::Close();
    VSLCurrenciesAssetsProvider::Reset();
  }
  // Assets are read on other threads.
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      WorldTest::Frames(1);
      WaitForAside();
    }
  }
  void Seen(const std::string& what) { (seen += seen.empty() ? "" : ", ") += what; }
  // Leaves the text empty, so the next comparison covers only what came after this one.
  std::string TakeSeen() { return std::exchange(seen, {}); }

  StandIn kits;
  PackedBundles bundles;
  Wallet wallet;
  Ref<IVSLItemsService> items;
  std::string seen;
};

}  // namespace Vostrel
