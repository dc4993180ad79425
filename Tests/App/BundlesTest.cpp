/*
 * Checks which bundle version suits a client and how bundles are fetched, stored, replaced and
 * refused. The Bundles fixture plays a device: EndGame followed by StartGame is a restart, while
 * the scratch data and the content server live on, so a later start finds what an earlier one
 * stored. A fresh start knows just the metadata. A stored copy is handed out once the versions are
 * known too, which is why tests set them after a restart.
 */
#include "App/Content/DownloadManager.h"
#include "Engine/Data/Settings.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;

TEST(BundleVersions, AreTheNewestForThisClient) {
  using Infos = std::vector<BundleInfo>;
  // The first number of an info is the client it needs, the second its version; -1 stands for no
  // match. For client 57 the entry for 60 is too new, and of the two for 57 the first listed wins,
  // which gives 4. Client 99 gets 4 and not 9, because the higher client number decides and not
  // the higher version.
  const struct {
    Infos infos;
    int client, version;
  } cases[] = {{{{50, 3}, {57, 4}, {57, 5}, {60, 6}}, 57, 4},
               {{{60, 6}, {57, 4}, {50, 3}}, 58, 4},
               {{{50, 9}, {57, 4}}, 99, 4},
               {{{50, 3}}, 10, -1},
               {{}, 10, -1}};
  for (const auto& [infos, client, version] : cases) {
    const auto* chosen = AssetBundleService::GetSuitableBundleInfo(infos, client);
    EXPECT_EQ(chosen ? chosen->Version : -1, version) << client;
  }
}

TEST(BundleVersions, ComeWithTheRuleForTheEssentialOnes) {
  const auto data = FieldNameJson().Read<ServerEssentialBundlesData>(
      R"({"bundles":[{"name":"currencies","version":7},{"name":"other","version":2}],"rule":{"endpoint":1,"method":0}})");
  EXPECT_EQ(data.GetVersionForBundle("currencies"), 7);
  // The data lists version 2 for this name, but it isn't an essential bundle, so the answer is 0.
  EXPECT_EQ(data.GetVersionForBundle("other"), 0);
  EXPECT_EQ(data.rule.endpoint, AssetDownloadEndpoint::AmazonWebService);
  EXPECT_EQ(data.rule.method, AssetDownloadMethod::Fifo);
}

// A device that starts the game, perhaps again and again, against a content server.
struct Bundles : ProgramTest {
  static constexpr auto kBundle = "layering_system_1";

  Bundles() {
    // Both roots lead to the local server, whichever of them is in use. They have to be set before
    // StartGame.
    for (const auto* root : {"content.DEV", "content.PRO"}) Settings::Set(root, Json(server.Url("")));
    StartGame();
  }
  // The game ends while its settings still hold. The download rule is static and would otherwise
  // carry over into the next test.
  ~Bundles() override {
    EndGame();
    Settings::Reset();
    StorageManager::assetDownloadRule = {};
  }

  // A time stamp that differs from the one of the stored copy makes that copy outdated.
  void StartGame(const std::string& timeStamp = "monday") {
    AssetBundleService::Reset();
    downloads = DownloadManager::Instance();
    downloads->SetServerBundlesMetadata({{"layering_system_1+1", {{"timeStamp", timeStamp}, {"size", "84"}}}});
  }
  void EndGame() {
    // The bundle is closed first, while the manager can still be asked for it; there may be none.
    if (const auto bundle = downloads->GetAssetBundle(kBundle)) bundle->Close();
    World::Clear();
  }
  template <class T>
  T Await(const Task<T>& task) {
    // Runs the game until the task is done, for 3000 frames at most, so that a stuck download
    // can't hang the tests.
    for (int i = 0; i < 3000 && !task.IsDone(); ++i) Frames(1);
    return task.Result();
  }

  // Declared first, so the scratch data is there before the server and goes after it.
  const ScratchData device;
  Testing::PracticeServer server{{"--content", SOURCE_DIR "/build/assets/Bundles"}};
  Ref<DownloadManager> downloads;
};

TEST_F(Bundles, AreFetchedOnceAndKeptOnTheDevice) {
  // The second request is made while the first is still under way, and both must give the same
  // bundle.
  const auto request = downloads->RequestAssetBundle(kBundle), same = downloads->RequestAssetBundle(kBundle);
  const auto bundle = Await(request);
  ASSERT_TRUE(bundle);
  EXPECT_EQ(Await(same), bundle);
  EXPECT_TRUE(downloads->GetAssetFromBundle<Node>("MainCanvas", kBundle));
  EXPECT_TRUE(downloads->BundlesDownloadedLocally({kBundle}));
  // One missing name is enough for the whole list to count as not downloaded.
  EXPECT_FALSE(downloads->BundlesDownloadedLocally({kBundle, "General"}));

  Frames(60);  // the list of stored bundles is written after a delay
  EndGame();
  StartGame();
  // From here on the copy on the device is the one source left.
  server.Stop();
  const auto stored = downloads->GetAssetBundle(kBundle);
  EXPECT_FALSE(stored) << "its version isn't known yet";
  downloads->SetServerBundlesVersions({{{kBundle, {{1, 1}}}}});
  // Done without a single frame in between, so the stored copy was used and no download begun.
  EXPECT_TRUE(downloads->RequestAssetBundle(kBundle).IsDone());
  EXPECT_FALSE(downloads->IsAssetBundleDirty(kBundle));
}

TEST_F(Bundles, ADamagedCopyIsFetchedAnew) {
  ASSERT_TRUE(Await(downloads->RequestAssetBundle(kBundle)));
  EndGame();
  const auto files = AssetBundlesUtils::GetFilesFromLocalStorage();
  ASSERT_EQ(files.size(), 1u);
  auto bytes = *ReadFile(files[0]);
  // Flipping one bit in the middle keeps the file's length, so the damage shows in the content
  // alone.
  bytes[bytes.size() / 2] ^= 1;
  WriteFile(files[0], bytes);
  StartGame();
  downloads->SetServerBundlesVersions({{{kBundle, {{1, 1}}}}});
  EXPECT_FALSE(downloads->GetAssetBundle(kBundle));
  EXPECT_TRUE(Await(downloads->RequestAssetBundle(kBundle)));
}

TEST_F(Bundles, WithoutTheServerTheLastVersionsCount) {
  const auto service = [] { return AssetBundleService::Instance(); };
  ASSERT_TRUE(Await(service()->Initialize()));
  const auto version = service()->GetBundleVersion(kBundle);
  // The first entry needs client 1 << 30, far above this one, so no version of it fits and the
  // answer is -1.
  downloads->SetServerBundlesVersions({{{"essential_prefabs", {{1 << 30, 1}}}, {"currencies", {{1, 1}}}}});
  EXPECT_EQ(downloads->GetBundleVersionFromManifest("essential_prefabs"), -1) << "it is for newer clients";
  ASSERT_TRUE(Await(downloads->RequestAssetBundle("currencies")));
  EndGame();
  // The manifest's address now answers with a web page instead of JSON. Initialize must still
  // succeed and fall back on the versions of the earlier start.
  server.Scenario(JsonObject{{"/AssetBundles/Versions/GlobalManifest/manifest.json", {{"replace", "<html>Log in</html>"}}}});
  StartGame();
  ASSERT_TRUE(Await(service()->Initialize()));
  EXPECT_EQ(service()->GetBundleVersion(kBundle), version);
  // This bundle was downloaded before the restart, so there is a copy to fall back on; lobby_art
  // was never fetched.
  EXPECT_TRUE(downloads->UseOtherVersion("currencies"));
  EXPECT_FALSE(downloads->UseOtherVersion("lobby_art"));
}

TEST_F(Bundles, OldOnesServeUntilTheNewAreThere) {
  ASSERT_TRUE(Await(downloads->RequestAssetBundle(kBundle)));
  EndGame();
  StartGame("tuesday");
  downloads->SetServerBundlesVersions({{{kBundle, {{1, 1}}}}});
  const auto old = downloads->GetAssetBundle(kBundle);
  ASSERT_TRUE(old);
  EXPECT_TRUE(downloads->IsAssetBundleDirty(kBundle));
  server.Stop();
  // A failed fetch gives the outdated bundle back, not null.
  EXPECT_EQ(Await(downloads->RequestAssetBundle(kBundle)), old);
  server.Start();
  const auto latest = Await(downloads->RequestAssetBundle(kBundle));
  EXPECT_TRUE(latest);
  // The reference turns empty because the old bundle goes once the new one is there.
  EXPECT_FALSE(old);
  EXPECT_FALSE(downloads->IsAssetBundleDirty(kBundle));
}

TEST_F(Bundles, WhatCantBeHadIsReported) {
  const auto outside = Await(downloads->DownloadAssetBundle("../secrets"));
  EXPECT_EQ(outside.status, VSLDownloadStatus::failure);
  EXPECT_FALSE(Await(downloads->RequestAssetBundle("no_such_bundle")));
  EXPECT_THAT(Reported(), Contains(EndsWith("Could not find bundle: no_such_bundle in the manifest")));
  // A size beyond what the device can hold must end the download with a reason. Its progress still
  // reads 1, so nobody waits for it forever.
  downloads->SetServerBundlesMetadata({{"layering_system_1+1", {{"size", "1e18"}}}});
  EXPECT_THAT(Await(downloads->DownloadAssetBundle(kBundle)).info, HasSubstr("Not enough space"));
  EXPECT_EQ(downloads->GetDownloadProgress(kBundle), 1);
}

TEST_F(Bundles, TheServersRuleSaysFromWhere) {
  downloads->SetServerBundlesVersions({{{kBundle, {{1, 1}}}}});
  EXPECT_THROW(Await(IVSLContentStore::Current->GetBytesTask("AssetBundles", "x.png")), std::runtime_error);
  StorageManager::assetDownloadRule.endpoint = AssetDownloadEndpoint::AmazonWebService;
  EXPECT_EQ(Await(downloads->UpdateAssetBundleData({kBundle})).status, VSLDownloadStatus::success);
  // The new data is on the device but not yet in use. Requesting the bundle takes it up, and a
  // further update finds nothing newer.
  EXPECT_TRUE(downloads->IsAssetBundleDirty(kBundle));
  ASSERT_TRUE(Await(downloads->RequestAssetBundle(kBundle)));
  Await(downloads->UpdateAssetBundleData({kBundle}));
  EXPECT_FALSE(downloads->IsAssetBundleDirty(kBundle));
}

}  // namespace
}  // namespace Vostrel
