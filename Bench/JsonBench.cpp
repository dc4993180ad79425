/*
 * Times the reading of one generated JSON reply in three ways: parsed by Boost.JSON alone, read
 * all the way into LoginReply records, and both by turns with the quotient of their times as a
 * counter. Reply() makes the text that all three share. The Describe methods name the fields of
 * the records, and PlainBool goes to the serializer as its converter of bools.
 */
#include <benchmark/benchmark.h>

#include <boost/json/monotonic_resource.hpp>

#include "Engine/Data/Serializer.h"

namespace {

using namespace Engine;

struct Asset {
  std::string bundle_path, asset_name;
  std::int32_t bundle_version = 1;
  static void Describe(Description<Asset>& d) { d.Fields<&Asset::bundle_path, &Asset::asset_name, &Asset::bundle_version>(); }
};

struct Friend {
  std::string player_id, full_name, avatar;
  std::int64_t chips = 0, last_online = 0;
  std::int32_t level = 0;
  bool online = false;
  double win_rate = 0;
  std::vector<std::int32_t> badges;
  Asset frame;
  static void Describe(Description<Friend>& d) {
    d.Fields<&Friend::player_id, &Friend::full_name, &Friend::avatar, &Friend::chips, &Friend::last_online, &Friend::level, &Friend::online,
             &Friend::win_rate, &Friend::badges, &Friend::frame>();
  }
};

struct LoginReply {
  std::string uid;
  std::int64_t server_ts = 0;
  std::map<std::string, std::int32_t> toggles;
  std::vector<Friend> friends;
  static void Describe(Description<LoginReply>& d) {
    d.Fields<&LoginReply::uid, &LoginReply::server_ts, &LoginReply::toggles, &LoginReply::friends>();
  }
};

class PlainBool : public ConverterOf<bool> {
  bool Read(const Json& token, bool& value, const JsonSerializer&) const override {
    // The comma makes this return true whatever the value is. A number counts as true only if it
    // is 1, so 0 and 2 both give false.
    return value = token.is_bool() ? token.get_bool() : token.get_int64() == 1, true;
  }
  Json Write(const bool& value, const JsonSerializer&) const override { return value; }
};

// About 100 KB, with some members that no field takes.
const std::string& Reply() {
  // Built on the first call and kept, so later calls return the same string.
  static const std::string text = [] {
    JsonObject reply{{"uid", "5f2b9c"}, {"server_ts", 1700000000000}, {"unused", JsonArray{1, 2, 3}}};
    JsonObject toggles;
    for (int i = 0; i < 60; ++i) toggles["feature_" + std::to_string(i)] = i % 3;
    reply["toggles"] = toggles;
    JsonArray friends;
    for (int i = 0; i < 330; ++i) {
      const auto id = std::to_string(100000 + i);
      // The times don't fit 32 bits, hence the int64 fields, and win_rate always has a fraction,
      // such as 329.25 for the last friend.
      friends.push_back({{"player_id", id},
                         {"full_name", "Player Number " + id},
                         {"avatar", "https://cdn.example.com/avatars/" + id + ".png"},
                         {"chips", 1000000 + i},
                         {"last_online", 1700000000000 + i},
                         {"level", i % 80},
                         {"online", i % 2 == 0},
                         {"win_rate", 0.25 + i},
                         {"badges", JsonArray{1, 2, i}},
                         {"country", "IL"},
                         {"frame", {{"bundle_path", "frames"}, {"asset_name", "Frame" + id}, {"bundle_version", 3}}}});
    }
    reply["friends"] = friends;
    return JsonText(reply);
  }();
  return text;
}

void ParseAlone(benchmark::State& state) {
  for (auto _ : state) {
    // A monotonic resource frees its memory all at once when it goes. It must outlive the parsed
    // value, which here is a temporary that ends with its statement.
    boost::json::monotonic_resource storage(Reply().size() * 2);
    benchmark::DoNotOptimize(boost::json::parse(Reply(), &storage));
  }
  state.SetBytesProcessed(state.iterations() * Reply().size());
}

void ReadIntoRecords(benchmark::State& state) {
  // Made before the loop, so that setting up the serializer isn't timed.
  const JsonSerializer json({}, {std::make_shared<PlainBool>()});
  for (auto _ : state) benchmark::DoNotOptimize(json.Read<LoginReply>(Reply()));
  state.SetBytesProcessed(state.iterations() * Reply().size());
}

// Reads and parses by turns, so that a busy machine slows both alike.
void ReadingPerParsing(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  const JsonSerializer json({}, {std::make_shared<PlainBool>()});
  Clock::duration parsing{}, reading{};
  for (auto _ : state) {
    const auto start = Clock::now();
    {
      // The inner block ends the storage before middle is taken, so freeing the parsed value
      // counts as parsing.
      boost::json::monotonic_resource storage(Reply().size() * 2);
      benchmark::DoNotOptimize(boost::json::parse(Reply(), &storage));
    }
    const auto middle = Clock::now();
    benchmark::DoNotOptimize(json.Read<LoginReply>(Reply()));
    parsing += middle - start;
    // The records are a temporary of the line above, so destroying them is part of the reading
    // time, too.
    reading += Clock::now() - middle;
  }
  // Total reading time over total parsing time, a number without a unit: 30 ms against 10 ms gives
  // 3.
  state.counters["ratio"] = std::chrono::duration<double>(reading) / parsing;
}

BENCHMARK(ParseAlone);
BENCHMARK(ReadIntoRecords);
BENCHMARK(ReadingPerParsing);

}  // namespace
