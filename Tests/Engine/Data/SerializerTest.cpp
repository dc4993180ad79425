/*
 * Reads JSON into described structs and writes it back, with fields that cover numbers,
 * enumerations, nested records, containers, shared pointers and times. The plain serializer is
 * lenient about names and kinds of values, while FieldNameJson and EnumNameJson follow rules of
 * their own. Converters can take over single types, and one of them picks the class of a shared
 * record from a member of the JSON. The same descriptions also drive DeepCopy and SameData, which
 * are tested last.
 */
#include "Engine/Data/Serializer.h"

#include <gmock/gmock.h>

#include "Engine/Base/Report.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/Copy.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/OrderedMap.h"

namespace {

using namespace Engine;
using testing::ElementsAre;

enum class Suit { clubs = 1, hearts = 2 };
inline auto Members(Suit) { return Enumerate<Suit::clubs, Suit::hearts>(); }

struct Seat {
  std::string name = "nobody";
  std::int64_t chips = 0;
  float luck = 0;
  static void Describe(Description<Seat>& d) { d.Fields<&Seat::name, &Seat::chips, &Seat::luck>(); }
};

struct Reply {
  std::int64_t server_ts = 0;
  static void Describe(Description<Reply>& d) { d.Field<&Reply::server_ts>(); }
};

// Has a field for each kind of value under test. The defaults that differ from zero, such as 7 for
// gameId, let a test tell a field that was left alone from one that was read as zero.
struct TableReply : Reply {
  std::int32_t gameId = 7;
  bool open = false;
  double pot = 0;
  Suit suit = Suit::clubs;
  Seat dealer;
  std::vector<Seat> seats;
  std::shared_ptr<Seat> winner;
  std::optional<std::string> note;
  OrderedMap<Suit, std::int32_t> odds;
  std::map<std::int32_t, std::vector<std::int32_t>> sidePots;
  Json extra;
  Vector2 place;
  std::map<std::string, Boxed> options;
  DateTime until;
  std::int32_t secret = 5;

  static void Describe(Description<TableReply>& d) {
    d.Base<Reply>();
    // In JSON this field goes by another name than in C++, which is what separates JsonSerializer
    // from FieldNameJson in the tests below.
    d.Wire<&TableReply::gameId>("game_id");
    d.Fields<&TableReply::open, &TableReply::pot, &TableReply::suit, &TableReply::dealer, &TableReply::seats, &TableReply::winner,
             &TableReply::note, &TableReply::odds, &TableReply::sidePots, &TableReply::extra, &TableReply::place, &TableReply::options,
             &TableReply::until>();
    d.Field<&TableReply::secret>({.notSerialized = true});
  }
};

// Written exactly as the serializer writes it, because the round trip compares whole texts:
// members of the base come first, hearts stay before clubs in odds, and whole floating-point
// values keep their ".0".
constexpr std::string_view kTable = R"({"server_ts":1700000000000,"game_id":12,"open":true,"pot":0.1,"suit":2,)"
                                    R"("dealer":{"name":"Ann","chips":5,"luck":0.1},"seats":[{"name":"Bo\n\"é","chips":1,"luck":0.0}],)"
                                    R"("winner":{"name":"Cy","chips":2,"luck":2.5},"note":"hi","odds":{"hearts":3,"clubs":4},)"
                                    R"("sidePots":{"-3":[1,2]},"extra":{"b":[null,1.5],"a":{}},"place":{"x":1.0,"y":-2.5},)"
                                    R"("options":{"a":1,"b":"x"},"until":"2024-05-17T10:00:00Z"})";

TEST(JsonSerializer, ReadsAndWritesEveryKindOfField) {
  const JsonSerializer json;
  const auto table = json.Read<TableReply>(kTable);
  EXPECT_EQ(table.gameId, 12);
  EXPECT_EQ(table.dealer.name, "Ann");
  EXPECT_EQ(table.seats.at(0).name, "Bo\n\"é");
  EXPECT_EQ(table.odds.at(Suit::hearts), 3);
  EXPECT_THAT(table.sidePots.at(-3), ElementsAre(1, 2));
  EXPECT_EQ(table.until, DateTime(2024, 5, 17, 10));
  // A float of 0.1 must come back as 0.1 and not with the digits of its double value.
  EXPECT_EQ(json.Text(table), kTable);
}

TEST(JsonSerializer, MissingNullAndUnknownMembersLeaveFieldsAlone) {
  TableReply table;
  table.note = "kept";
  // The nested dealer is filled in place: chips is read, while name keeps its default because the
  // text doesn't mention it.
  EXPECT_TRUE(JsonSerializer().Read(R"({"note":null,"dealer":{"chips":3},"what":{"x":[1]}})", table));
  EXPECT_EQ(table.note, "kept");
  EXPECT_EQ(table.dealer.name, "nobody");
  EXPECT_EQ(table.gameId, 7);
  // Null and blank text are no errors, but the result tells that nothing was read.
  EXPECT_FALSE(JsonSerializer().Read("null", table));
  EXPECT_FALSE(JsonSerializer().Read("  ", table));

  const auto text = JsonSerializer().Text(TableReply());
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("winner")));
  EXPECT_THAT(text, testing::Not(testing::HasSubstr("secret")));
}

TEST(JsonSerializer, ConvertsWhatTheTextAllows) {
  // Member and enumeration names match in any case, numbers may come as text with spaces around
  // them, and a number may fill a string. A fraction for an integer field is rounded, so 1.5 chips
  // become 2.
  const auto table = JsonSerializer().Read<TableReply>(
      R"({"GAME_ID":" 5 ","open":1,"pot":"2.5","suit":"Hearts","dealer":{"name":12,"chips":1.5,"luck":""},"server_ts":3e9})");
  EXPECT_EQ(table.gameId, 5);
  EXPECT_TRUE(table.open);
  EXPECT_EQ(table.pot, 2.5);
  EXPECT_EQ(table.suit, Suit::hearts);
  EXPECT_EQ(table.dealer.name, "12");
  EXPECT_EQ(table.dealer.chips, 2);
  EXPECT_EQ(table.server_ts, 3'000'000'000);
}

// The message gives the kind and size of the token, the wanted type and the path to it, but not
// the value itself: "many" appears just as a String of 4 bytes. For the root there is no path.
TEST(JsonSerializer, TellsWhatDoesNotFitAndWhere) {
  const struct {
    std::string_view text, message;
  } cases[] = {
      {R"({"seats":[{},{"chips":"many"}]})", "String (4 bytes) is no Int64, at seats[1].chips"},
      {R"({"game_id":3000000000})", "Integer (10 bytes) is no Int32, at game_id"},
      {R"({"game_id":1e300})", "Float (6 bytes) is no Int32, at game_id"},
      {R"({"suit":[]})", "StartArray (2 bytes) is no Suit, at suit"},
      {R"({"sidePots":{"1":[[]]}})", "StartArray (2 bytes) is no Int32, at sidePots.1[0]"},
      {R"([1])", "StartArray (3 bytes) is no TableReply"},
  };
  for (const auto& one : cases) {
    try {
      JsonSerializer().Read<TableReply>(one.text);
      ADD_FAILURE() << one.text;
    } catch (const JsonError& error) {
      EXPECT_EQ(error.what(), one.message);
    }
  }
  // These are cut off, followed by more text, not JSON at all, and nested 100,000 deep. The last
  // one has to end in an exception and not in an exhausted stack.
  for (const auto& text : std::vector<std::string>{"{\"a\":", "{}x", "hello", std::string(100'000, '[')}) {
    EXPECT_THROW(ParseJson(text), JsonError);
  }
}

TEST(JsonSerializer, ANameCutWithinAnEmojiSpoilsNothingElse) {
  // In this raw string the first two escapes form one emoji, the doubled backslash stays as plain
  // text, and the lone half of a pair at the end becomes the replacement character.
  const auto seat = JsonSerializer().Read<Seat>(R"({"name":"Al \ud83d\ude00 \\ud83d \ud83d","chips":3})");
  EXPECT_EQ(seat.name, "Al 😀 \\ud83d \uFFFD");
  EXPECT_EQ(seat.chips, 3);
}

TEST(JsonSerializer, UnknownNamesOfEnumerationsSpoilNothingElse) {
  std::string reports;
  // The sink writes to a local string by reference, so it has to be replaced before the test ends.
  SetReportSink({[&](std::string_view line, const auto&) { reports.append(line).append("\n"); }, {}});
  const auto table = JsonSerializer().Read<TableReply>(R"({"suit":"stars","odds":{"clubs":1,"stars":2},"open":true})");
  SetReportSink({});
  EXPECT_EQ(table.suit, Suit::clubs);
  EXPECT_EQ(table.odds.at(Suit::clubs), 1);
  EXPECT_EQ(table.odds.size(), 1u);
  EXPECT_TRUE(table.open);
  // One report comes from the suit, which keeps its default, and one from the key in odds, whose
  // entry is dropped. Each tells the length of the name and not the name.
  EXPECT_EQ(reports, "An unknown Suit of 5 letters\nAn unknown Suit of 5 letters\n");
  // The same unknown name is an error for this serializer.
  EXPECT_THROW(EnumNameJson().Read<TableReply>(R"({"suit":"stars"})"), JsonError);
}

TEST(FieldNameJson, UsesFieldNamesExactlyAndPassesOverMisfits) {
  const auto& json = FieldNameJson();
  // The wire name game_id and the wrongly cased Open are unknown here, so gameId becomes 2 and
  // open stays false. The array for pot and the text for chips are skipped without losing the
  // members around them.
  const auto table = json.Read<TableReply>(R"({"game_id":1,"gameId":2,"Open":true,"pot":[],"seats":[{"chips":"x","name":"Di"}],"suit":2})");
  EXPECT_EQ(table.gameId, 2);
  EXPECT_FALSE(table.open);
  EXPECT_EQ(table.seats.at(0).name, "Di");
  EXPECT_EQ(table.suit, Suit::hearts);
  // An optional string without a value is written as empty text here, where EnumNameJson writes
  // null.
  EXPECT_THAT(json.Text(table), testing::AllOf(testing::HasSubstr(R"("gameId":2)"), testing::HasSubstr(R"("note":"")")));
}

TEST(EnumNameJson, WritesNamesAndNulls) {
  // There is no name for 9, so its digits are written, still as a string.
  EXPECT_EQ(EnumNameJson().Text(std::vector{Suit::hearts, static_cast<Suit>(9)}), R"(["hearts","9"])");
  EXPECT_EQ(EnumNameJson().Text(std::map<std::string, std::optional<std::int32_t>>{{"a", {}}}), R"({"a":null})");
  // Keys of an enumeration can be read by number as well, although they are written by name.
  EXPECT_EQ((EnumNameJson().Read<std::map<Suit, std::string>>(R"({"2":"x"})").at(Suit::hearts)), "x");
}

// ---- Converters

class OneAndZero : public ConverterOf<bool> {
  bool Read(const Json& token, bool& value, const JsonSerializer&) const override {
    // The comma keeps the two results apart: value gets the comparison, while the function returns
    // true for "handled". Any integer other than 1 means false, so 2 is read as false.
    if (token.is_int64()) return value = token.get_int64() == 1, true;
    if (!token.is_string()) return false;
    const auto& text = token.get_string();
    // Throwing ends the whole read, whereas returning false declines the token.
    if (text != "0" && text != "1") throw JsonError("Unmatched value");
    return value = text == "1", true;
  }
  Json Write(const bool& value, const JsonSerializer&) const override { return value; }
};

struct Item {
  std::int32_t amount = 0;
  virtual ~Item() = default;
  static void Describe(Description<Item>& d) { d.Field<&Item::amount>(); }
};
struct Named {
  std::string label;
  virtual ~Named() = default;
};
// Item is the second base, so the Item part need not lie at the address of the Card, and shared
// pointers must be converted by type and not by raw address. Named is left out of the description,
// so label doesn't show up in the JSON.
struct Card : Named, Item {
  std::string face;
  std::shared_ptr<Item> inner;
  static void Describe(Description<Card>& d) { d.Base<Item>().Fields<&Card::face, &Card::inner>(); }
};
const Registered<Card> registered;

// Applies to shared pointers to Item and to classes derived from it, and creates the object before
// filling it.
class ItemsByType : public JsonConverter {
  bool CanConvert(const ValueType& type) const override {
    const auto* record = SharedClass(type);
    return record && record->Is(TypeOf<Item>());
  }
  // Writing stays with the serializer, which is why the written text has no "type".
  bool CanWrite() const override { return false; }
  bool Read(const Json& token, const ValueType& type, void* value, const JsonSerializer& json) const override {
    const auto* kind = token.get_object().if_contains("type");
    if (!kind) return false;
    std::shared_ptr<Item> item;
    // Going through Write lets a "type" of any kind be compared: the number 1 simply differs from
    // "card" and gives a plain Item.
    if (json.Write(*kind) == Json("card")) item = std::make_shared<Card>();
    else item = std::make_shared<Item>();
    // The argument is an Item&, yet the fields of a Card have to be filled as well, so the fields
    // go by the object's real class. Nested records such as inner come back to this converter.
    json.Fill(token.get_object(), *item);
    // The created object may not suit the pointer: a plain Item can't go into a shared_ptr<Card>,
    // and best then stays null.
    return Share(type, value, item);
  }
};

struct Bag {
  bool full = true;
  std::vector<std::shared_ptr<Item>> items;
  std::shared_ptr<Card> best;
  static void Describe(Description<Bag>& d) { d.Fields<&Bag::full, &Bag::items, &Bag::best>(); }
};

TEST(JsonConverter, ChoosesTheClassOfSharedRecords) {
  JsonSerializer json({}, {std::make_shared<OneAndZero>()});
  json.AddConverters({std::make_shared<ItemsByType>()});
  const auto bag = json.Read<Bag>(R"({"full":2,"items":[{"type":"card","amount":3,"face":"Q","inner":{"type":1,"amount":4}},{"amount":9}],)"
                                  R"("best":{"type":"card","face":"K"}})");
  EXPECT_FALSE(bag.full);
  ASSERT_EQ(bag.items.size(), 2u);
  const auto* card = dynamic_cast<const Card*>(bag.items[0].get());
  ASSERT_TRUE(card);
  EXPECT_EQ(card->face, "Q");
  EXPECT_EQ(card->inner->amount, 4);
  // Without a "type" the converter declines, but the element keeps its place in the vector as a
  // null pointer.
  EXPECT_EQ(bag.items[1], nullptr);
  EXPECT_EQ(bag.best->face, "K");
  // A null element is written as null, because leaving it out would shift the others, while the
  // null inner of best is left out as a member.
  EXPECT_EQ(json.Text(bag), R"({"full":false,"items":[{"amount":3,"face":"Q","inner":{"amount":4}},null],"best":{"amount":0,"face":"K"}})");

  EXPECT_EQ(json.Read<Bag>(R"({"best":{"type":"plain"}})").best, nullptr);
  EXPECT_THROW(json.Read<Bag>(R"({"full":"yes"})"), JsonError);
  EXPECT_TRUE(json.Read<Bag>(R"({"full":null})").full);
}

TEST(DeepCopy, SharesNothingAndKeepsClasses) {
  auto card = std::make_shared<Card>();
  card->face = "J";
  card->inner = std::make_shared<Item>();
  // The same card is held twice, so a change through the original would show in both places if the
  // copy shared anything.
  const Bag bag{false, {card, nullptr}, card};
  const auto copy = DeepCopy(bag);
  EXPECT_TRUE(SameData(bag, copy));
  EXPECT_NE(copy.items[0], bag.items[0]);
  EXPECT_TRUE(dynamic_cast<const Card*>(copy.items[0].get()));
  card->inner->amount = 1;
  // The change above reached the original's inner item after copying, so the copy must still have
  // the old 0.
  EXPECT_EQ(copy.best->inner->amount, 0);
  EXPECT_FALSE(SameData(bag, copy));
}

}  // namespace
