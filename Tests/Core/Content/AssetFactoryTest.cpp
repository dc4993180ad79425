/*
 * Checks the way from a bundle to objects in use: the factory loads and caches bundles and makes
 * copies of their assets, and the pool service lends such copies out and takes them back. All of
 * it runs on small files that the fixture writes, and loading takes frames, so tests either await
 * a task or let some frames pass before they look. Failures matter as much as successes here,
 * since many are answered with none and a report.
 */
#include "Core/Content/ObjectGenerator.h"
#include "Core/Content/ObjectPooler.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Content/VSLObjectsHolder.h"
#include "Core/Content/VSLPoolService.h"
#include "Core/Services/VSLScreenService.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

struct PoolCard : Component, IVSLPoolable {
  static void Describe(Description<PoolCard>& d) { d.Base<Component>(); }
  // The card switches itself on when lent, and the pool test relies on that.
  void OnGotFromPool() override { GetNode().SetActive(true); }
  void OnReturnedToPool() override { ++returned; }
  int returned = 0;
};
const Registered<PoolCard> registered;

struct Factory : ProgramTest {
  Factory() {
    Boot<VSLAssetFactoryService, VSLPoolService, VSLScreenService>();
    factory = GetService<IVSLAssetFactoryService>();
    pools = GetService<IVSLPoolService>();
  }
  // Clears the nodes before the members go, as the content closes its bundles when destroyed.
  ~Factory() override { World::Clear(); }

  template <class T>
  T Await(const Task<T>& task) {
    // Gives up waiting after 20 frames, so a task that hangs can't hang the test.
    for (int i = 0; i < 20 && !task.IsDone(); ++i) Frames(1);
    return task.Result();
  }
  Ref<PoolCard> Lend(const std::string& key = "album/Card") { return pools->GetPoolable<PoolCard>(key); }

  // As a member it is built before the constructor's body, so it is the current download manager
  // by the time the services boot. "Plain" has no component and "broken" is cut off, both for the
  // failing cases.
  Content content{
      {{"Resources/PoolsHolder.xml", R"(<node><node name="RegularPools"/><node name="UICamPools"/><node name="UIOverlayPools"/></node>)"},
       {"Resources/local.xml", "<node><PoolCard/></node>"},
       {"album/Card.xml", "<node><PoolCard/></node>"},
       {"album/Plain.xml", "<node/>"},
       {"album/prices.json", R"({"chips": 5})"},
       {"album/broken.json", R"({"chips": )"}}};
  Ref<IVSLAssetFactoryService> factory;
  Ref<IVSLPoolService> pools;
};

// The cache goes by name alone: version 4 gets the bundle opened as version 3. Once that is closed
// it is dropped from the cache, and the next request does ask for version 4.
TEST_F(Factory, OpensABundleOnce) {
  const auto album = Await(factory->RequestAndCacheAssetBundle("album", 3));
  EXPECT_EQ(Await(factory->RequestAndCacheAssetBundle("album", 4)), album);
  EXPECT_THAT(content.asked, ElementsAre("album+3"));
  album->Close();
  EXPECT_TRUE(Await(factory->RequestAndCacheAssetBundle("album", 4)));
  EXPECT_THAT(content.asked, ElementsAre("album+3", "album+4"));
  EXPECT_THAT(Logged(), Contains("Cached bundle album is null, removing from cache"));
  for (const std::string none : {"nowhere", ""}) {
    EXPECT_FALSE(Await(factory->RequestAndCacheAssetBundle(none)));
    EXPECT_THAT(Reported().back(), EndsWith("Failed to load bundle " + none));
  }
}

TEST_F(Factory, AnswersWithNoneAndAReport) {
  // What follows the asset's name in the path is ignored, so this loads Card.
  EXPECT_TRUE(Await(factory->RequestAssetLoad<Node>("album/Card/more")));
  EXPECT_THAT(Reported(), IsEmpty());
  EXPECT_FALSE(Await(factory->RequestAssetLoad<Node>("album/None")));
  EXPECT_THAT(Reported().back(), EndsWith("Asset Requested - None, Assets in bundle album: Card, Plain, broken, prices"));
  EXPECT_FALSE(Await(factory->RequestSpriteLoadFromAtlas({"album", "sheet/one"})));
  EXPECT_THAT(Reported(), Contains(EndsWith("Failed to load sprite sheet/one from bundle album")));
  EXPECT_FALSE(Await(factory->RequestSpriteLoadFromAtlas({"nowhere", "one"})));
  // A path without an asset's name throws, unlike an asset that can't be found.
  EXPECT_ANY_THROW(Await(factory->RequestAssetLoad<Node>("album")));
}

TEST_F(Factory, MakesCopies) {
  Node& parent = Node::New("parent");
  const auto card = Await(factory->RequestAssetCreate<PoolCard>("album/Card", 1, &parent));
  EXPECT_EQ(card->GetNode().Parent(), &parent);
  EXPECT_TRUE(factory->RequestResourcesAssetCreate<IVSLPoolable>("local"));
  EXPECT_FALSE(Await(factory->RequestAssetCreate<PoolCard>("album/Plain", 1, &parent)));
  EXPECT_THAT(Reported().back(), EndsWith("RequestAssetCreate failed to get component of type PoolCard for album/Plain 1"));
  // The copy of Plain stays under the parent although the caller got none, which makes two
  // children with the card.
  EXPECT_EQ(parent.ChildCount(), 2u);
}

// A missing file gives none without a report, while one that can't be parsed is reported.
TEST_F(Factory, ReadsJson) {
  using Prices = std::map<std::string, std::int32_t>;
  EXPECT_EQ(Await(factory->RequestJsonAsset<Prices>({"album", "prices"})), (Prices{{"chips", 5}}));
  EXPECT_FALSE(Await(factory->RequestJsonAsset<Prices>({"album", "none"})));
  EXPECT_THAT(Reported(), IsEmpty());
  EXPECT_FALSE(Await(factory->RequestJsonAsset<Prices>({"album", "broken"})));
  EXPECT_THAT(Reported().front(), EndsWith("Failed to load asset broken from bundle album"));
}

// The second InitPool changes nothing, so the pool has 3 + 2 = 5 cards, numbered "0" to "4" and
// lent in that order.
TEST_F(Factory, PoolsLendAndTakeBack) {
  const VSLAssetConfigData asset("album", "Card");
  pools->InitPool(asset, 3);
  Frames(5);
  pools->InitPool(asset, 9);
  pools->AddMorePoolablesToPool("album/Card", 2, 1);
  Frames(5);
  EXPECT_EQ(pools->TotalObjectCount("album/Card"), 5);

  const auto cards = pools->GetPoolables<PoolCard>(asset, 4);
  EXPECT_EQ(cards.back()->PooledObjectID, "3");
  EXPECT_TRUE(cards.back()->GetNode().IsActiveInHierarchy());
  // A request is met in full or not at all: with one card left, asking for two gives none and
  // leaves that one in the pool.
  EXPECT_THAT(pools->GetPoolables<PoolCard>(asset, 2), IsEmpty());
  EXPECT_EQ(pools->ArchivedObjectCount("album/Card"), 1);
  EXPECT_EQ(Lend()->PooledObjectID, "4");
  EXPECT_FALSE(Lend());

  pools->ReturnPoolables(cards);
  // Returning a card twice tells it twice, but it is archived once: 4 are back while "4" is still
  // lent.
  pools->ReturnPoolable(*cards[0]);
  EXPECT_EQ(cards[0]->returned, 2);
  EXPECT_EQ(pools->ArchivedObjectCount("album/Card"), 4);
  EXPECT_FALSE(cards[0]->GetNode().IsActiveInHierarchy());

  const auto lent = Lend();
  Node& node = lent->GetNode();
  // Taken out of the pool's nodes, the card's node outlives the pool, and only the component on it
  // is destroyed.
  node.SetParent(nullptr);
  pools->ClearAllPoolsByTag("");
  EXPECT_FALSE(lent);
  EXPECT_FALSE(node.IsRetired());
  EXPECT_FALSE(pools->IsPoolExist("album/Card"));
}

// A pool whose bundle wasn't found is forgotten, which lets the same key be set up again once the
// file exists.
TEST_F(Factory, APoolThatFailedCanBeAskedForAgain) {
  pools->InitPool("late/Card", 2, 1);
  Frames(5);
  EXPECT_FALSE(pools->IsPoolExist("late/Card"));
  content.Add("late/Card.xml", "<node><PoolCard/></node>");
  pools->InitPool("late/Card", 2, 1);
  Frames(5);
  EXPECT_TRUE(Lend("late/Card"));
}

// The six cards are all lent, and adding the sixth makes the holder give back the first, so Lend
// finds "0". After the holder returns the rest, only that one is still out.
TEST_F(Factory, AHolderGivesTheOldestBack) {
  pools->InitPool("album/Card", 6, 1);
  Frames(5);
  auto& holder = Node::New("holder").Add<VSLObjectsHolder>();
  for (int i = 0; i < 6; ++i) {
    const auto card = Lend();
    holder.Add(*card);
    // Adding a card that is already held.
    if (i == 3) holder.Add(*card);
  }
  EXPECT_EQ(Lend()->PooledObjectID, "0");
  holder.ReturnAllPoolables();
  EXPECT_EQ(pools->ActiveObjectCount("album/Card"), 1);
}

// The old screen's root has to be gone after the change, and so does the loader that covered it.
TEST_F(Factory, AScreenComesWithItsLoader) {
  content.Add("General/ScreenDefaultLoader.xml", "<node><VSLScreenLoader/></node>");
  content.Add("Resources/Scenes/Lobby.xml", "<scene><node name='lobby'/></scene>");
  Assets::Open(content.Folder() / "Resources");
  Node::New("old screen");
  GetService<IVSLScreenService>()->ChangeScreen(VSLScreenType::Lobby);
  Frames(20);
  std::string roots;
  for (const auto& root : World::Roots()) roots += root->name + " ";
  EXPECT_THAT(roots, testing::HasSubstr("lobby"));
  EXPECT_THAT(roots, testing::Not(testing::HasSubstr("old screen")));
  EXPECT_FALSE(World::Find<VSLScreenLoader>());
}

TEST_F(Factory, SmallHelpersReuseWhatTheyMade) {
  struct Batch {
    void Clear() { size = 0; }
    int size = 0;
  };
  ObjectPooler<Batch> pooler(1);
  for (int i = 1; i < 3; ++i) pooler.Enqueue(std::make_unique<Batch>(Batch{i}));
  EXPECT_EQ(pooler.Dequeue()->size, 0);

  Node& original = Node::New("cell");
  Node& list = Node::New("list");
  ObjectGenerator<Node> cells(original, &list);
  Ref<Node> cell, same;
  bool wasCreated = false;
  // An index past the end makes just one cell, the next in line, so index 0 then finds the same
  // cell. A negative index is refused.
  EXPECT_TRUE(cells.TryGet(5, cell, true, wasCreated));
  EXPECT_TRUE(wasCreated);
  EXPECT_TRUE(cells.TryGet(0, same, true, wasCreated));
  EXPECT_FALSE(wasCreated);
  EXPECT_EQ(cell, same);
  EXPECT_FALSE(cells.TryGet(-1, cell, true));
  cells.Dispose();
  EXPECT_FALSE(same);
}

}  // namespace
}  // namespace Vostrel
