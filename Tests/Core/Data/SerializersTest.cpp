/*
 * Checks how JSON becomes objects and text again: the lenient forms of simple values, and records
 * whose class is chosen by their "type" member. The first test goes through the default parser
 * with a described struct, the second through a serializer given a converter that maps type names
 * to registered classes. Bad records are reported and leave an empty place in the list.
 */
#include "Core/Base/VSLReactiveObject.h"
#include "Core/Data/VSLGenericTypeConverter.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Engine/Data/DateTime.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

struct Prize {
  virtual ~Prize() = default;
  std::int32_t amount = 0;
  static void Describe(Description<Prize>& d) { d.Fields<&Prize::amount>(); }
};
struct Pack : Prize {
  struct Extra {
    std::string color;
    static void Describe(Description<Extra>& d) { d.Fields<&Extra::color>(); }
  };
  Extra ExtraData;
  // Excluded from the ordinary fields, yet the test below finds it filled from "extra_data", so
  // the generic converter takes care of it.
  static void Describe(Description<Pack>& d) { d.Base<Prize>().Field<&Pack::ExtraData>({.notSerialized = true}); }
};
const Registered<Prize, Pack> registered;

struct PrizeConverter : VSLGenericTypeConverter<Prize> {
  // Gets the type as text even where the JSON has a number, so 5 and "5" both give a Pack. Null
  // stands for an unknown type.
  std::shared_ptr<Prize> CreateInstanceByType(const std::string& type) const override {
    if (type == "5") return std::make_shared<Pack>();
    return type == "chips" ? std::make_shared<Prize>() : nullptr;
  }
};

struct Values {
  bool flag = true;
  DateTime time;
  VSLReactiveObject<std::int32_t> level;
  std::vector<std::string> ids;
  std::optional<std::string> note;
  static void Describe(Description<Values>& d) {
    d.Fields<&Values::flag, &Values::time, &Values::level, &Values::note>();
    d.Field<&Values::ids>({.converter = &VSLCollectionStringToIntConverter::Instance()});
  }
};

struct Serializers : ProgramTest {};

TEST_F(Serializers, ValuesHaveTheServersForms) {
  // Puts the text into an object as it is, so a case can be a number, a quoted string or null.
  // Only 1 means true, and null keeps the member's default, which is true.
  const auto flag = [](std::string text) { return VSLJsonParsers::Default().Read<Values>(R"({"flag":)" + text + "}").flag; };
  for (const auto& [text, value] : std::map<std::string, bool>{
           {"1", true}, {"0", false}, {"2", false}, {"-1", false}, {R"("1")", true}, {R"("0")", false}, {"null", true}}) {
    EXPECT_EQ(flag(text), value) << text;
  }
  EXPECT_THROW(flag(R"("yes")"), JsonError);

  // Time is read here in milliseconds but written in seconds, 1700000000000 becoming 1700000000.
  // The unknown member "more" is ignored.
  auto values = VSLJsonParsers::Default().Read<Values>(R"({"time":1700000000000,"level":5,"more":{}})");
  EXPECT_EQ(values.time.UnixMs(), 1700000000000);
  EXPECT_EQ(values.level.ReactiveValue(), 5);
  values.ids = {"12", "none"};
  // "12" is written as a number and "none", which is no number, as null. The empty note is left
  // out altogether.
  EXPECT_EQ(VSLJsonParsers::Default().Text(values), R"({"flag":true,"time":1700000000,"level":5,"ids":[12,null]})");
}

TEST_F(Serializers, RecordsAreOfTheClassThatTheirTypeNames) {
  const JsonSerializer serializer({}, {std::make_shared<PrizeConverter>()});
  // The list keeps five places for five records: an unknown and a missing type give null, and
  // extra data of the wrong kind, 1 or [], doesn't cost the record its amount.
  const auto prizes = serializer.Read<std::vector<std::shared_ptr<Prize>>>(R"([
    {"type":5,"amount":2,"extra_data":{"color":"gold"}}, {"type":"chips","amount":7,"extra_data":1},
    {"type":"unheard"}, {"amount":3}, {"type":"5","amount":4,"extra_data":[]}])");
  ASSERT_EQ(prizes.size(), 5u);
  // The cast to a reference throws if the record isn't a Pack, so this checks the class as well.
  EXPECT_EQ(dynamic_cast<Pack&>(*prizes[0]).ExtraData.color, "gold");
  EXPECT_EQ(prizes[1]->amount, 7);
  EXPECT_FALSE(prizes[2] || prizes[3]);
  EXPECT_EQ(prizes[4]->amount, 4);
  EXPECT_EQ(Reported().size(), 3u);
}

}  // namespace
}  // namespace Vostrel
