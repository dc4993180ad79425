/*
 * Writes small templates, settings, pictures and bundles, loads them through the asset system and
 * checks both the objects that come out and the texts reported about them. The described types at
 * the top give the loader fields of many kinds to fill. A test writes its files into the fixture's
 * temporary folder first and opens that folder afterwards, while the fixture gathers the reports
 * in a string. Container builds the bytes of a bundle in memory, so the bundle tests can also
 * damage them.
 */
#include <boost/crc.hpp>
#include <filesystem>
#include <fstream>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Render/Picture.h"
#include "Engine/UI/Button.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

// The values are separate bits, so a text can join them: "merry|loud" becomes 2 | 4 = 6.
enum class Mood { calm = 1, merry = 2, loud = 4 };
auto Members(Mood) {
  using enum Mood;
  return Enumerate<calm, merry, loud>();
}

struct Prize {
  std::string kind;
  int amount = 0;
  Color tint;
  static void Describe(Description<Prize>& d) { d.Fields<&Prize::kind, &Prize::amount, &Prize::tint>(); }
};

struct Label : Component {
  std::string text;
  float size = 10;
  Color color;
  static void Describe(Description<Label>& d) { d.Base<Component>().Fields<&Label::text, &Label::size, &Label::color>(); }
};

// Holds one field for each way of filling: references to a component or a node, a list of
// references, flags, records, a map, an optional value and sides. Templates that don't test
// references set _title and _hint to empty texts, which keeps them from being reported.
struct Offer : Component {
  Ref<Label> _title, _missing, _hint;
  Ref<Node> _body;
  std::vector<Ref<Label>> _rows;
  Mood mood = Mood::calm;
  std::vector<Prize> prizes;
  std::map<std::string, int> prices;
  std::optional<Vector2> spot;
  Sides padding;
  int bought = 0;
  void Buy(int count) { bought += count; }
  static void Describe(Description<Offer>& d) {
    d.Methods<&Offer::Buy>();
    // Optional references may stay without a target; the tests never set this one and expect no
    // report about it.
    d.Base<Component>().Field<&Offer::_missing>({.optional = true});
    d.Fields<&Offer::_title, &Offer::_hint, &Offer::_body, &Offer::_rows, &Offer::mood, &Offer::prizes, &Offer::prices, &Offer::spot,
             &Offer::padding>();
  }
};

struct Catalogue : Asset {
  std::string title;
  std::map<std::string, Prize> prizes;
  Ref<Offer> offer;
  static void Describe(Description<Catalogue>& d) { d.Fields<&Catalogue::title, &Catalogue::prizes, &Catalogue::offer>(); }
};

// Makes both components known by name, so that templates can use them as elements. Catalogue is
// not listed, as the tests load it by its C++ type.
const Registered<Label, Offer> registered;

// Built-in assets written by the test itself, and what is reported about them.
struct Templates : WorldTest {
  Templates() {
    std::filesystem::create_directories(folder);
    SetReportSink({[this](std::string_view line, const auto&) { reports += std::string(line) + "\n"; }, {}});
  }
  // The sink writes to a member of this object, so it is taken away before that member goes. The
  // folder is deleted last, after the assets opened from it are closed.
  ~Templates() override {
    Assets::Close();
    SetReportSink({});
    std::filesystem::remove_all(folder);
  }
  // Creates missing folders on the way and replaces an earlier file. The stream is a temporary, so
  // the file is complete and closed when the statement ends.
  void Write(const std::string& file, std::string_view text) {
    std::filesystem::create_directories((folder / file).parent_path());
    std::ofstream(folder / file) << text;
  }
  Node* Load(const std::string& name) {
    Assets::Open(folder);
    return Assets::Load<Node>(name);
  }

  // The process id keeps test runs that go on at the same time out of each other's folder.
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("dravik-assets-" + std::to_string(getpid()));
  std::string reports;
};

TEST_F(Templates, FillFieldsOfEveryKindAndFindTheirReferences) {
  // Styles build on each other: "louder" takes the text "!" from "loud" and replaces the size 12,
  // meant for every Label, by "big", which is 60. The style "Title" also serves as an element name
  // further down.
  Write("Theme.xml", R"(<theme>
    <color name="gold" value="#FF8000"/> <size name="big" value="60"/>
    <style for="Label" color="gold 50%" size="12"/>
    <style name="loud" for="Label" text="!"/>
    <style name="louder" base="loud" size="big"/>
    <style name="Title" for="Label" text="Title"/>
  </theme>)");
  Write("offer.xml", R"(<node>
    <Offer mood="merry|loud" prices="chips: 5, gems: 7" spot="3 4" padding="8" hint="far/_hint">
      <prizes><item kind="chips" amount="5" tint="#0000ff80"/><item kind="gems"/></prizes>
    </Offer>
    <node name="_body"><node name="title"><Label style="louder"/></node></node>
    <node name="_rows"><node><Label/></node><node/><node><Title text="One\nTwo"/></node></node>
    <node name="far"><node name="_hint"><Label/></node></node>
  </node>)");
  Node* node = Load("offer");
  ASSERT_TRUE(node);
  EXPECT_EQ(reports, "");
  EXPECT_EQ(node->name, "offer");

  // The references are checked on a copy, where they have to lead to the copy's own nodes and not
  // to those of the loaded template.
  Node& copy = node->Copy();
  auto& offer = *copy.Get<Offer>();
  EXPECT_EQ(offer._title, copy.Find("_body/title")->Get<Label>());
  EXPECT_EQ(offer._hint, copy.Find("far/_hint")->Get<Label>());
  EXPECT_EQ(offer._body, copy.Find("_body"));
  // Three nodes are below _rows, but the middle one has no Label and is left out.
  ASSERT_EQ(offer._rows.size(), 2u);
  // The raw string holds a backslash and an n; the loader has to turn them into a line break.
  EXPECT_EQ(offer._rows[1]->text, "One\nTwo");
  EXPECT_EQ(offer._rows[0]->size, 12);
  EXPECT_EQ(offer._title->size, 60);
  EXPECT_EQ(offer._title->text, "!");
  // The green of #FF8000 is 128 / 255, about 0.502, hence the tolerance. The 50% of the style only
  // changes the alpha.
  EXPECT_NEAR(offer._title->color.g, 0.5, 0.01);
  EXPECT_NEAR(offer._title->color.a, 0.5, 0.01);
  EXPECT_EQ(static_cast<int>(offer.mood), 6);
  EXPECT_EQ(offer.prizes.at(0).amount, 5);
  EXPECT_NEAR(offer.prizes.at(0).tint.a, 0.5, 0.01);
  EXPECT_EQ(offer.prizes.at(1).kind, "gems");
  EXPECT_EQ(offer.prices.at("gems"), 7);
  EXPECT_EQ(offer.spot, (Vector2{3, 4}));
  // A single number goes for all four sides.
  EXPECT_EQ(offer.padding, (Sides{8, 8, 8, 8}));
}

TEST_F(Templates, AreUsedWithParameters) {
  Write("ui/button.xml", R"(<node name="button" size="200 96">
    <parameters text="OK" wide="1"/>
    <Label text="{text} {0} {wide}"/>
  </node>)");
  Write("dialog.xml", R"(<node>
    <use template="ui/button"/>
    <use template="ui/button" name="_buy" text="Buy" anchor="bottom-right" margin="0 0 20 30"><Label size="50"/>
      <node name="badge"/></use>
  </node>)");
  Node& dialog = *Load("dialog");
  EXPECT_EQ(reports, "");
  // The parameters fall back to their defaults "OK" and "1". {0} names no parameter, so it stays
  // for later formatting.
  EXPECT_EQ(dialog.Child(0).Get<Label>()->text, "OK {0} 1");
  Node& buy = *dialog.Find("_buy");
  EXPECT_EQ(buy.Get<Label>()->text, "Buy {0} 1");
  EXPECT_EQ(buy.Get<Label>()->size, 50);
  // The Label given inside the use element changes the one the template already has instead of
  // adding a second, while the node given there becomes a further child.
  EXPECT_EQ(buy.Components().size(), 1u);
  EXPECT_TRUE(buy.Find("badge"));
  EXPECT_EQ(buy.Size(), (Vector2{200, 96}));
  // Margins are left, top, right, bottom. At the bottom right corner the 20 leads back to the left
  // and the 30 upwards.
  EXPECT_EQ(buy.AnchoredPosition(), (Vector2{-20, 30}));
}

TEST_F(Templates, BindEventsToTheNearestThatHasTheMethod) {
  // The handler's name arrives as a parameter, so the button's template doesn't know who will
  // answer the click.
  Write("part.xml", R"(<node name="part"><parameters click=""/><Button onClick="{click}"/></node>)");
  Write("shop.xml", R"xml(<node><Offer _title="" _hint="" _body="."/>
    <node><use template="part" name="_buy" click="Buy(3)"/></node>
    <use template="part" click="Sell"/></node>)xml");
  Node& shop = Load("shop")->Copy();
  // The button's own node and its parent have no Buy, so the search goes up to the Offer at the
  // root, which gets the 3.
  shop.FindDescendant("_buy")->Get<Button>()->Click();
  EXPECT_EQ(shop.Get<Offer>()->bought, 3);
  // The click acted on the copy; the loaded template must not change with it.
  EXPECT_EQ(Assets::Load<Offer>("shop")->bought, 0);
  // The report names the file and line where onClick stands, not those of the template that passed
  // "Sell" in.
  EXPECT_TRUE(reports.starts_with("part.xml:1: Button.onClick: Sell leads to no")) << reports;
}

TEST_F(Templates, PlaceTheirNodes) {
  // The rectangles count from the parent's lower left corner, with y going up. Without an anchor a
  // node is centred: (1000 - 100) / 2 = 450 and (2000 - 50) / 2 = 975. Margins of 10 20 30 40
  // leave 1000 - 10 - 30 = 960 by 2000 - 20 - 40 = 1940. Two margins stand for the horizontal and
  // the vertical sides, so the top strip starts at 2000 - 30 - 120 = 1850. A pivot in the middle
  // puts half of the node below the bottom edge, at -25. Four anchor numbers are the least x and
  // y, then the greatest.
  const struct {
    const char* place;
    Rect rect;  // within a parent of 1000 x 2000
  } cases[] = {
      {R"(size="100 50")", {450, 975, 100, 50}},
      {R"(size="100 50" position="10 20")", {460, 995, 100, 50}},
      {R"(anchor="stretch")", {0, 0, 1000, 2000}},
      {R"(anchor="stretch" margin="10 20 30 40")", {10, 40, 960, 1940}},
      {R"(anchor="stretch-top" height="120" margin="20 30")", {20, 1850, 960, 120}},
      {R"(anchor="top-left" size="96" margin="5 6 0 0")", {5, 1898, 96, 96}},
      {R"(anchor="bottom" size="100 50" pivot="0.5 0.5")", {450, -25, 100, 50}},
      {R"(anchor="0 0.5 0.5 1")", {0, 1000, 500, 1000}},
  };
  std::string nodes;
  for (const auto& one : cases) nodes += "<node " + std::string(one.place) + "/>";
  Write("places.xml", "<node size='1000 2000'>" + nodes + "</node>");
  Node& parent = Load("places")->Copy();
  EXPECT_EQ(reports, "");
  // Puts the parent's lower left corner at the world's origin, so that world corners can be
  // compared with the rectangles directly.
  parent.SetPosition({500, 1000});
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    const auto corners = parent.Child(i).WorldCorners();
    // Corners 0 and 2 lie opposite each other, lower left and upper right.
    const Vector2 size = corners[2] - corners[0];
    EXPECT_EQ((Rect{corners[0].x, corners[0].y, size.x, size.y}), cases[i].rect) << cases[i].place;
  }
}

TEST_F(Templates, ReportWhatIsWrongByFileAndLine) {
  Write("part.xml", "<node>\n<Offer _hint='' _body='.'/></node>");
  Write("bad.xml", R"(<node colour="red">
    <Label size="wide" colr="1"/>
    <Labell/>
    <use template="nowhere"/>
    <use template="part" txt="1"/>
    <Label style="none"/>
    <use template="bad"/>
  </node>)");
  Write("broken.xml", "<node>\n<node></nod>");
  // A mistake in one place doesn't stop the rest: the node still loads, and the later lines are
  // reported too.
  ASSERT_TRUE(Load("bad"));
  for (const auto* wanted : {"bad.xml:1: nodes have no attribute \"colour\"", "bad.xml:2: Label.size: \"wide\" is not a number",
                             "bad.xml:2: Label has no field \"colr\"", "bad.xml:3: there is no component or style Labell",
                             "bad.xml:4: there is no template \"nowhere\"", "bad.xml:5: part has no parameter \"txt\"",
                             "part.xml:2: Offer._title is not set, and no Label of that name is below",
                             "bad.xml:6: Label has no style \"none\"", "bad.xml:7: bad uses itself"}) {
    EXPECT_NE(reports.find(wanted), std::string::npos) << wanted << " is missing in\n" << reports;
  }
  EXPECT_EQ(reports.find("_hint"), std::string::npos) << "it was left empty on purpose";
  // Text that isn't well-formed XML gives no node at all, unlike the mistakes above.
  EXPECT_FALSE(Assets::Load<Node>("broken"));
  EXPECT_NE(reports.find("broken: line 2:"), std::string::npos) << reports;
}

TEST_F(Templates, SettingsAreRecordsWithReferencesToAssets) {
  Write("offer.xml", R"(<node><Offer _title="" _hint="" _body="."/></node>)");
  Write("Shop/Catalogue.json", R"({"title": "Shop", "prizes": {"a": {"kind": "chips", "amount": 3, "tint": "#ff0000"}},
    "offer": "offer", "extra": 1})");
  Assets::Open(folder);
  // Case doesn't matter in paths, but the asset's name keeps the spelling of the file.
  const auto* catalogue = Assets::Load<Catalogue>("shop/catalogue");
  ASSERT_TRUE(catalogue);
  EXPECT_EQ(catalogue->name, "Catalogue");
  EXPECT_EQ(catalogue->prizes.at("a").amount, 3);
  EXPECT_EQ(catalogue->offer, Assets::Load<Offer>("offer"));
  // The unknown field is reported while the others are still filled, so a spare entry doesn't cost
  // the whole record.
  EXPECT_EQ(reports, "Shop/Catalogue.json: Catalogue has no field \"extra\"\n");
  EXPECT_EQ(Assets::Load<TextAsset>("shop/CATALOGUE")->text.substr(0, 9), "{\"title\":");
  EXPECT_FALSE(Assets::Load<Catalogue>("shop/other"));

  reports.clear();
  // Paths that start at the root or climb out of the folder are refused, each with one line in the
  // reports.
  for (const auto* path : {"../secret", "/etc/passwd", "shop/../../x"}) EXPECT_FALSE(Assets::Load<TextAsset>(path));
  EXPECT_EQ(std::ranges::count(reports, '\n'), 3);
}

TEST_F(Templates, PicturesAreDecodedAsideForWhatLoadsInTheBackground) {
  const auto png = EncodePng(Picture(6, 4));
  Write("Sprites/ui.png", {reinterpret_cast<const char*>(png.data()), png.size()});
  // The second sheet is valid JSON, but its page can't be decoded, which tests the failure next to
  // a load that succeeds.
  Write("Sprites/bad.png", "no picture");
  for (const std::string name : {"ui", "bad"}) {
    Write("Sprites/" + name + ".json", R"({"pages": [")" + name + R"(.png"],
      "sprites": {"dot": {"page": 0, "x": 1, "y": 1, "w": 2, "h": 3}}})");
  }
  Assets::Open(folder);
  const auto sprite = Assets::LoadAsync<Sprite>("ui/dot"), bad = Assets::LoadAsync<Sprite>("bad/dot");
  // Loading alternates between frames and work done aside: a frame to get going, a wait for the
  // decoding, then frames to finish.
  Frames(1);
  WaitForAside();
  Frames(3);
  ASSERT_TRUE(sprite.IsDone());
  EXPECT_EQ(sprite.Result()->texture->width, 6);
  // The size comes from the sprite's w and h in the sheet, not from the 6 by 4 picture.
  EXPECT_EQ(sprite.Result()->Size(), (Vector2{2, 3}));
  EXPECT_EQ(reports, "Sprites/bad: the file holds no picture\nSprites/bad.json: the page bad.png is missing\n");
}

// ---- Bundles

std::string Container(const std::vector<std::pair<std::string, std::string>>& files) {
  // Builds a bundle: an eight-byte mark, the length of the index in four bytes, the index as JSON,
  // then the contents one after another.
  JsonObject places;
  std::string content;
  for (const auto& [path, text] : files) {
    // A place is an offset into the contents and a size, so a first file "hello" gets [0, 5] and
    // the next one starts at 5.
    places[path] = JsonArray{content.size(), text.size()};
    content += text;
  }
  auto index = boost::json::serialize(JsonObject{{"crc", "00000000"}, {"files", places}});
  boost::crc_32_type sum;
  // The index begins with the crc entry, whose eight digits take up positions 8 to 15. The sum
  // covers what follows from 16 on and the contents, so writing the digits in afterwards changes
  // neither the sum nor the length.
  const auto checked = index.substr(16) + content;
  sum.process_bytes(checked.data(), checked.size());
  index.replace(8, 8, Format("{0:x8}", std::int64_t(sum.checksum())));
  std::string length;
  // Lowest byte first: a length of 300 is written as 44, 1, 0, 0.
  for (int i = 0; i < 4; ++i) length += static_cast<char>(index.size() >> (8 * i));
  return "DRVKBNDL" + length + index + content;
}

TEST_F(Templates, ABundleOpensFromMemoryAndCloses) {
  Write("ui/own.xml", "<node><Label text='built in'/></node>");
  Assets::Open(folder);
  const auto bytes =
      Container({{"Views/card.xml", "<node><use template='ui/own'/></node>"}, {"notes.txt", "hello"}, {"Deep/notes2.txt", "deep"}});
  Ref<Bundle> bundle = Bundle::Open("cards", bytes);
  ASSERT_TRUE(bundle);
  // The names come without extensions and in byte order, which puts capitals before small letters.
  EXPECT_EQ(bundle->Names(), (std::vector<std::string>{"Deep/notes2", "Views/card", "notes"}));
  // The last part of a path is enough to find an asset, in either case.
  const Ref<Node> card = bundle->Load<Node>("Card");
  ASSERT_TRUE(card);
  EXPECT_EQ(card->Child(0).Get<Label>()->text, "built in");
  Ref<TextAsset> kept = bundle->Load<TextAsset>("notes");
  EXPECT_EQ(kept->text, "hello");

  // Kept lets go of the bundle alone; what was loaded from it lives on.
  bundle->Close(Bundle::Objects::Kept);
  EXPECT_FALSE(bundle);
  EXPECT_TRUE(card);
  EXPECT_EQ(kept->text, "hello");

  bundle = Bundle::Open("cards", bytes);
  kept = bundle->Load<TextAsset>("notes");
  const Ref<Node> other = bundle->Load<Node>("views/card");
  // A plain Close takes the loaded objects along, but not card, which came from the earlier
  // opening.
  bundle->Close();
  EXPECT_FALSE(kept);
  EXPECT_FALSE(other);
  EXPECT_TRUE(card);
  EXPECT_EQ(reports, "");
}

TEST_F(Templates, DamagedBundlesDoNotOpen) {
  const auto whole = Container({{"a.txt", "hello"}});
  std::string changed = whole, renamed = whole;
  // One flipped bit makes "hello" end in n. The sizes still fit, so only the checksum can tell.
  changed.back() ^= 1;
  renamed[whole.find("a.txt")] = 'b';
  // Besides the two changed copies: nothing at all, a foreign file, an index cut off after two
  // bytes, contents one byte short, and an index length far beyond the data.
  for (const std::string& bytes : {changed, renamed, std::string(), std::string("<html>"), whole.substr(0, 14),
                                   whole.substr(0, whole.size() - 1), "DRVKBNDL" + std::string(4, '\xff') + whole.substr(12)}) {
    reports.clear();
    EXPECT_FALSE(Bundle::Open("bad", bytes)) << bytes;
    EXPECT_NE(reports, "");
  }
}

// ---- Scenes

TEST_F(Templates, ASceneWaitsToTakeThePlaceOfTheOneBefore) {
  // The references of Offer lead into another root, so they can only be resolved across the whole
  // scene.
  Write("Scenes/Lobby.xml", R"(<scene><node name="a"><Offer _title="t" _hint="t" _body="b"/></node>
    <node name="b"><node name="t"><Label/></node></node><node name="off" active="false"/></scene>)");
  Assets::Open(folder);
  Node::New("old");
  const Ref<Node> survivor = &Node::New("survivor");
  World::SurviveScenes(*survivor);
  std::string loaded;
  const auto id = Scenes::OnLoaded().Add([&](const std::string& name) { loaded = name; });

  const auto loading = Scenes::Load("Lobby");
  // Holds the finished scene back: progress stops at 0.9 and the old roots stay until this is set
  // to true.
  loading->mayActivate = false;
  for (int i = 0; i < 5; ++i) {
    WaitForAside();
    Frames(1);
  }
  EXPECT_FLOAT_EQ(loading->progress, 0.9f);
  EXPECT_EQ(World::Roots().size(), 2u);
  loading->mayActivate = true;
  Frames(2);
  EXPECT_TRUE(loading->isDone);
  EXPECT_EQ(loaded, "Lobby");
  EXPECT_EQ(World::SceneName(), "Lobby");
  // The survivor comes first, followed by the scene's three roots in the order of the file; "old"
  // is gone.
  ASSERT_EQ(World::Roots().size(), 4u);
  EXPECT_TRUE(survivor);
  Node& a = *World::Roots()[1];
  EXPECT_EQ(a.name, "a");
  EXPECT_TRUE(a.IsActiveInHierarchy());
  EXPECT_EQ(a.Get<Offer>()->_body, World::Roots()[2].get());
  EXPECT_FALSE(World::Roots()[3]->IsActive());

  EXPECT_EQ(reports, "");
  const auto none = Scenes::Load("Nowhere");
  Frames(3);
  // A missing scene is reported and still counts as done, so that nobody waits for it forever.
  EXPECT_TRUE(none->isDone);
  EXPECT_EQ(reports, "There is no scene Nowhere\n");
  // The handler writes to a local string, so it has to go before that does.
  Scenes::OnLoaded().Remove(id);
}

}  // namespace
