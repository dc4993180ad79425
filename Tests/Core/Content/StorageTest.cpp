/*
 * Tests file storage, downloads, asset bundles, sprite overrides and screenshots against a scratch
 * directory, a local socket peer and an in-memory content store. Asynchronous calls return tasks,
 * so a test usually pumps frames until the task is done, then checks its result, the files on disk
 * and the texts gathered by Reported() and Logged(). Failures are expected to come back as false,
 * empty or null values along with a report, while a failed download throws from its task. Several
 * tests build up state step by step, so the order of their statements matters.
 */
#include <boost/asio/write.hpp>

#include "Core/Content/AssetBundlesUtils.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Core/Content/IVSLContentStore.h"
#include "Core/Content/ScreenShotUtility.h"
#include "Core/Views/VSLSpriteOverrides.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Render/Screen.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/Net/PracticeServer.h"
#include "Tests/Engine/Net/RawPeer.h"

namespace Vostrel {
namespace {

using namespace DravikStorageUtils;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

// Gives the encoded file as a string, so that it can serve both as content to save and as an
// answer of the store. The size is what tells pictures apart later, such as 20 wide for gold and
// 30 for blue.
std::string Png(int width, int height) {
  const auto bytes = EncodePng(Picture(width, height));
  return {bytes.begin(), bytes.end()};
}

// Backdates the last write time, which is how a file made a moment ago can pass for an old one.
// The unqualified call is found through the namespace of the path argument.
void Age(const std::filesystem::path& file, std::chrono::hours age) {
  last_write_time(file, std::filesystem::file_time_type::clock::now() - age);
}

// Fixture whose scratch directory is also the default root of local storage: what is saved without
// a root is found again under data.
class Storage : public ProgramTest {
 protected:
  // Runs one frame before each look at the condition, because tasks make progress in frames. A
  // larger step moves the clock further per frame, which suits waits that are long in game time.
  static bool Until(const std::function<bool()>& condition, double step = 0.01) {
    return Testing::RunUntil([&] {
      Frames(1, step);
      return condition();
    });
  }
  // As a member of the derived fixture it is constructed after ProgramTest and destroyed before
  // it.
  ScratchData data;
};

TEST_F(Storage, KeepsFilesInsideOfTheirFolder) {
  EXPECT_TRUE(SaveBytesToLocalStorage("one", "manifest"));
  // Saving under a name that is taken replaces the content, so the later "two" is what gets
  // loaded.
  EXPECT_TRUE(SaveBytesToLocalStorage("two", "manifest"));
  EXPECT_EQ(LoadBytesFromLocalStorage("manifest"), "two");
  EXPECT_EQ(LoadBytesFromLocalStorage("nothing"), std::nullopt);

  // Three names that don't denote a file inside the folder: the empty one is the folder itself,
  // "../x" would resolve to x beside banners, and an absolute path replaces everything before it
  // when std::filesystem joins paths. Saving and loading must both refuse them.
  for (const auto name : {"", "../x", "/etc/passwd"}) {
    EXPECT_FALSE(SaveBytesToLocalStorage("x", "banners", name)) << name;
    EXPECT_EQ(LoadBytesFromLocalStorage("banners", name), std::nullopt) << name;
  }
  EXPECT_THAT(Reported(), Contains(HasSubstr("Wrong path: banners ../x")));
  // This is where banners/../x would have ended up, so its absence shows that the refused save
  // wrote nothing there.
  EXPECT_FALSE(exists(data / "x"));
}

// Loading also checks the content: what doesn't count as a picture gives an empty sprite and its
// file is removed. A valid PNG of 8 by 8 is rejected just like the HTML text.
TEST_F(Storage, PicturesThatAreNoneAreDeleted) {
  const auto root = data / "banners";
  const std::pair<std::string, bool> files[] = {{Png(20, 10), true}, {Png(8, 8), false}, {"<html>", false}};
  for (const auto& [bytes, isPicture] : files) {
    // The three rounds share one path. The first leaves its file behind, so the second also has to
    // overwrite a good picture before its own content is found wanting and deleted.
    SaveBytesToLocalStorage(bytes, "a", "b.png", root);
    const auto loading = LoadSpriteFromLocalStorage("a", "b.png", root);
    // Both the sprite and the deletion are results of the load, so neither may be checked before
    // the task is done.
    ASSERT_TRUE(Until([&] { return loading.IsDone(); }));
    const auto sprite = loading.Result();
    EXPECT_EQ(bool(sprite), isPicture);
    EXPECT_EQ(exists(root / "a/b.png"), isPicture);
    if (isPicture) {
      EXPECT_EQ(sprite->area.Size(), (Vector2{20, 10}));
    }
  }
}

TEST_F(Storage, ClearsWhatIsOlderThanADay) {
  for (const auto folder : {"a", "a/b"}) {
    // 25 and 1 lie on either side of a day, so of each three files only "1" may survive. The same
    // ages are used one level down to show that subfolders are cleared too.
    for (const int hours : {72, 25, 1}) {
      SaveBytesToLocalStorage("x", folder, std::to_string(hours));
      Age(data / folder / std::to_string(hours), std::chrono::hours(hours));
    }
  }
  ClearDirectory(data / "a");
  // A directory that doesn't exist must be accepted without an exception.
  ClearDirectory(data / "missing");
  std::vector<std::string> left;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(data / "a")) {
    left.push_back(entry.path().lexically_relative(data / "a"));
  }
  // The subfolder b remains although files were deleted from it.
  EXPECT_THAT(left, UnorderedElementsAre("1", "b", "b/1"));
}

TEST_F(Storage, DownloadsTryThreeTimesAndFiveAtOnce) {
  std::atomic<int> asked = 0;
  Testing::RawPeer peer([&](auto& socket) {
    char request[4096];
    socket.read_some(boost::asio::buffer(request));
    // Requests one and two get the 404 and the third gets the 200, so the task can succeed only if
    // it tries three times.
    const bool fails = ++asked < 3;
    // Each Content-Length equals the length of its body, 4 for "lost" and 5 for "bytes", so the
    // client can tell where the answer ends.
    boost::asio::write(socket, boost::asio::buffer(std::string(fails ? "HTTP/1.1 404 Gone\r\nContent-Length: 4\r\n\r\nlost"
                                                                     : "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nbytes")));
  });
  const auto task = DownloadFile(peer.Url("/file"));
  // Steps of 0.5 instead of 0.01 take the clock through the pauses between attempts in far fewer
  // frames.
  const auto until = [](const auto& condition) { return Until(condition, 0.5); };
  ASSERT_TRUE(until([&] { return task.IsDone(); }));
  EXPECT_EQ(task.Result(), "bytes");
  EXPECT_THAT(Logged(), Contains("Retrying in 2000ms..."));

  std::vector<Task<std::string>> six;
  // Nothing is expected to listen on port 1, so these downloads fail. Six of them is one more than
  // may run at once.
  for (int i = 0; i < 6; ++i) six.push_back(DownloadFile("http://127.0.0.1:1/"));
  // Counts first attempts only, so the retries of the first five don't raise the number.
  const auto started = [&] { return std::ranges::count(Logged(), "Attempt 1 - Start downloading http://127.0.0.1:1/"); };
  // No frame has run since the calls, so five downloads start right in the call and the sixth
  // waits for a place.
  EXPECT_EQ(started(), 5);
  ASSERT_TRUE(until([&] { return six[5].IsDone(); }));
  EXPECT_EQ(started(), 6);
  for (const auto& one : six) EXPECT_THROW(one.Result(), std::runtime_error);
}

using namespace AssetBundlesUtils;

TEST_F(Storage, BundlesReplaceTheirOtherVersionsOnly) {
  // Has to come before the files are written below, as it needs the directory to be missing. That
  // case gives an empty list and a log line, not an exception.
  EXPECT_TRUE(GetFilesFromLocalStorage().empty());
  EXPECT_THAT(Logged(), Contains(HasSubstr("GetFilesFromLocalStorage directory missing - ")));

  // The saved name is name, plus sign, version, ampersand and checksum. The web name has its plus
  // sign percent-encoded as %2B.
  EXPECT_EQ(GetSavedNameWithCrc("chips", 7, 99), "chips+7&99.bundle");
  EXPECT_EQ(GetPartialWebName("chips", 7), "chips%2B7");
  // The first two are versions of chips, without and with a checksum. The other two contain the
  // word but not as the full name before the plus sign, so replacing chips must leave them alone.
  for (const auto name : {"chips+7.bundle", "chips+7&99.bundle", "chipsbig+7.bundle", "+chips.bundle"}) {
    WriteFile(LocalStoragePath() / name, name);
  }
  // Performs the save and doesn't merely ask about it. The result is read only when the task has
  // finished in time, thanks to the short circuit.
  const auto isSaved = [](const std::string& name) {
    const auto saving = SavePersistentBundle("new", name, "chips");
    return Until([&] { return saving.IsDone(); }) && saving.Result();
  };
  // Names that contain a folder are refused, and the refusal must come before old versions are
  // deleted: all four files are still there afterwards.
  EXPECT_FALSE(isSaved("../chips+8.bundle"));
  EXPECT_FALSE(isSaved("a/chips+8.bundle"));
  EXPECT_EQ(GetFilesFromLocalStorage().size(), 4u);
  EXPECT_TRUE(isSaved("chips+8.bundle"));
  std::vector<std::string> names;
  for (const auto& file : GetFilesFromLocalStorage()) names.push_back(file.filename());
  // Of the four files the two versions of chips are gone and the new one has been added, which
  // makes three.
  EXPECT_THAT(names, UnorderedElementsAre("chips+8.bundle", "chipsbig+7.bundle", "+chips.bundle"));
}

TEST_F(Storage, BundlesAreFoundByTheirExactVersion) {
  WriteFile(LocalStoragePath() / "art+12.bundle", "12");
  WriteFile(LocalStoragePath() / "big_art+1.bundle", "big");
  // Neither file is art in version 1: "art+12" merely starts with "art+1", and "big_art+1" merely
  // ends with it.
  EXPECT_EQ(GetBundleDataFromLocalStorageContains("art", 1), std::nullopt);
  // The search goes into subfolders and accepts a checksum after the version.
  WriteFile(LocalStoragePath() / "old/art+1&2212294583.bundle", "1");
  EXPECT_EQ(GetBundleDataFromLocalStorageContains("art", 1), "1");
  EXPECT_EQ(GetAssetAsDataFromLocalPath("art+12.bundle", LocalStoragePath()), "12");
  // The name is compared with its case, so a capital letter is enough to miss the file.
  EXPECT_EQ(GetAssetAsDataFromLocalPath("Art+12.bundle", LocalStoragePath()), std::nullopt);
  // The file is found, but its content "1" is no bundle, so the answer is null.
  EXPECT_EQ(TryLoadAcceptableBundleFromStorage("art", 1), nullptr);
}

// Has the files that it is told of.
class Pictures : public Object, public IVSLContentStore {
 public:
  std::string RootLocation() const override { return "root"; }
  // Notes the request before looking for the file, so failed requests are listed too. As this is a
  // coroutine, the exception goes to the task's promise, and the strings are taken by value so
  // that the coroutine keeps its own copies.
  Task<std::string> GetBytesTask(std::string path, std::string file) override {
    asked.push_back(path + "/" + file);
    if (!files.contains(file)) throw std::runtime_error("There is no " + file);
    co_return files[file];
  }
  // Looked up by the bare file name; the path is recorded in asked but doesn't affect the answer.
  std::map<std::string, std::string> files;
  std::vector<std::string> asked;
};

// Makes the in-memory store the current one for each test, as every test gets a fixture of its
// own.
class Overrides : public Storage {
 protected:
  Overrides() { IVSLContentStore::Current = &store; }
  Pictures store;
};

TEST_F(Overrides, FetchesEachPictureOnceAndGoesOnAfterFailures) {
  store.files = {{"gold.png", Png(20, 10)}, {"text.png", "text"}, {"blue.png", Png(30, 10)}};
  IVSLSpriteOverridable model;
  int completed = 0;
  // Five entries lead to four requests, since gold.png is fetched once and serves both "a" and
  // "b". A missing file and one that is no picture are passed over without ending the run. The
  // last entry is fetched too, but "a" is already taken, so the width stays 20 and doesn't become
  // 30.
  const std::vector<VSLSpriteOverrideData> data{
      {"x", "missing.png"}, {"a", "gold.png"}, {"y", "text.png"}, {"b", "gold.png"}, {"a", "blue.png"}};
  PopulateSpriteOverrides("skin", data, &model, [&] { ++completed; });
  EXPECT_TRUE(Until([&] { return completed == 1; }));
  EXPECT_THAT(store.asked, ElementsAre("skin/missing.png", "skin/gold.png", "skin/text.png", "skin/blue.png"));
  EXPECT_THAT(model.SpriteOverrides.Keys(), ElementsAre("a", "b"));
  EXPECT_EQ(model.SpriteOverrides["a"]->area.width, 20);
  EXPECT_THAT(Logged(), Contains("Sprite override already exists: a"));

  // With nothing to fetch the callback runs within the call itself, so the count reaches 2 without
  // another frame.
  PopulateSpriteOverrides("skin", {}, &model, [&] { ++completed; });
  EXPECT_EQ(completed, 2);
}

TEST_F(Overrides, FetchedPicturesAreKept) {
  store.files = {{"gold.png", Png(20, 10)}};
  const auto gold = FetchSpriteAndSave(data / "banners", "offer", "gold.png");
  ASSERT_TRUE(Until([&] { return gold.IsDone(); }));
  EXPECT_TRUE(gold.Result());
  EXPECT_TRUE(exists(data / "banners/offer/gold.png"));
  // The store fails at once, so the result can be read without running frames. The caller gets an
  // empty sprite, and the exception's text ends up in the report.
  EXPECT_FALSE(FetchSpriteAndSave(data / "banners", "offer", "none.png").Result());
  EXPECT_THAT(Reported(), Contains(HasSubstr("Failed to save image to local storage offer/none.png: There is no none.png")));
}

TEST_F(Overrides, ChangeTheImagesOfTheirIds) {
  Node &root = Node::New("popup"), &child = Node::New("title", &root, false);
  auto& image = child.Add<Image>();
  auto& object = child.Add<VSLSpriteOverrideObject>();
  auto& manager = root.Add<VSLSpriteOverrideManager>();
  void* start = &object;
  // The id is written through the type's field description, so this text has to match the name
  // under which the field is described.
  const auto* id = TypeOf<VSLSpriteOverrideObject>().FindField("_overrideId", start);
  *static_cast<std::string*>(id->In(start)) = "a";

  const auto loading = CreateAndLoadSprite(Png(20, 10));
  ASSERT_TRUE(Until([&] { return loading.IsDone(); }));
  const auto sprite = loading.Result();
  // No object has the id "b", so the image must stay empty. The second Init shows that the manager
  // can be given new sprites later.
  manager.Init({{"b", sprite}});
  EXPECT_FALSE(image.sprite);
  manager.Init({{"a", sprite}});
  EXPECT_EQ(image.sprite, sprite);
}

TEST_F(Storage, AFailedScreenShotLeavesTheScreenAsItWas) {
  auto& utility = Node::New("shots").Add<ScreenShotUtility>();
  Node& card = Node::New("card");
  std::vector<bool> marks;
  int answers = 0;
  // No screen is opened in this test, so there is nothing to capture. The card is hidden within
  // the call and shown again a frame later, the marks are switched on and then off, and the
  // callback still comes exactly once, with an empty texture.
  utility.TakeScreenShot(
      {}, [&](bool on) { marks.push_back(on); }, &card, true,
      [&](Ref<Texture> texture) {
        EXPECT_FALSE(texture);
        ++answers;
      });
  EXPECT_FALSE(card.IsActive());
  Frames(1);
  EXPECT_TRUE(card.IsActive());
  EXPECT_THAT(marks, ElementsAre(true, false));
  EXPECT_EQ(answers, 1);

  Clock::SetUtcMs(DateTime(2025, 3, 5, 7, 4, 9).UnixMs());
  // Day comes before month and nothing is padded with zeros: 5 March 2025, 07:04:09 becomes
  // "5-3-2025--7-4-9".
  EXPECT_EQ(ScreenShotUtility::GetFormattedDateTime(), "5-3-2025--7-4-9");
}

TEST_F(Storage, ScreenShotsAreUploaded) {
  ASSERT_TRUE(Screen::Open({Screen::Kind::Memory, 54, 96, ""}));
  StandIn kits;
  // Number of uploads still to be refused. With 3, the fourth attempt succeeds.
  int refused = 3;
  kits.AnswerWith("remoteFiles.upload",
                  [&](const JsonObject&) -> Json { return refused-- > 0 ? JsonObject{{"error", "busy"}} : JsonObject(); });
  // Answers with the path of the upload itself, so the address received below reveals the name
  // that was generated.
  kits.AnswerWith("remoteFiles.getUrl", [](const JsonObject& file) -> Json { return JsonObject{{"value", file.at("path")}}; });
  Clock::SetUtcMs(DateTime(2025, 3, 5, 7, 4, 9).UnixMs());

  auto& utility = Node::New("shots").Add<ScreenShotUtility>();
  std::vector<std::string> addresses;
  const auto save = [&](Ref<Texture> texture) {
    EXPECT_EQ(texture->width, 20);
    EXPECT_EQ(texture->height, 30);
    utility.SaveScreenShot(texture, [&](const std::string& address) { addresses.push_back(address); });
  };
  // The requested size differs from the 54 by 96 screen, and the texture must come in the
  // requested one.
  utility.TakeScreenShot({20, 30}, {}, {}, false, save);
  // Frames without any passing time are enough for the capture and the attempts, so the retries
  // don't wait for the clock.
  Frames(7, 0);
  // Set anew because the counter went below zero in the first round. Four refusals use up the
  // attempts, and the callback then gets "Empty URL".
  refused = 4;
  utility.TakeScreenShot({20, 30}, {}, {}, false, save);
  Frames(7, 0);
  // Reports of the same second don't overwrite each other's picture.
  EXPECT_THAT(addresses, ElementsAre(testing::MatchesRegex("screenshots/screenshot5-3-2025--7-4-9-[A-Za-z0-9]{8}.jpg"), "Empty URL"));
  // Leaves no open screen behind, since a test such as the failed screenshot depends on there
  // being none.
  Screen::Close();
}

}  // namespace
}  // namespace Vostrel
