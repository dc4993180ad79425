#pragma once

#include <deque>
#include <mutex>

#include "Engine/Kits/Kit.h"

namespace Engine {

// Plays all outside kits where there are none. What it answers stands in Resources/Settings/kits.json by kit and call,
// under "seconds" how long an answer takes, and under "events" what happens after a call. It remembers the latest calls.
//
//   StandIn kits;                                         // in a test, while it lasts: without the file
//   kits.Answer("facebook.logIn", {{"cancelled", true}});
//   ...
//   EXPECT_EQ(kits.Count("facebook.logOut"), 1);
class StandIn : public KitBridge {
 public:
  using Function = std::function<Json(const JsonObject& arguments)>;
  struct Call {
    std::string name;
    JsonObject arguments;
  };

  // Serves as the kits' bridge until it is destroyed.
  explicit StandIn(JsonObject script = {});
  static JsonObject FileScript();
  ~StandIn() override;

  void Answer(const std::string& call, Json answer) {
    _answers[call] = [answer](const JsonObject&) { return answer; };
  }
  void AnswerWith(const std::string& call, Function answer) { _answers[call] = std::move(answer); }
  // Raises an event of a kit in the next frame.
  void Raise(const std::string& event, Json data);

  const std::deque<Call>& Calls() const { return _calls; }
  std::size_t Count(std::string_view call) const;
  // The arguments of the latest such call; empty when there was none.
  JsonObject Last(std::string_view call) const;

  // Pages open in the browser, copied texts go to the clipboard, and reports are printed.
  bool onDesktop = false;

  Json Get(const std::string& call, const JsonObject& arguments) override;
  void Ask(const std::string& call, JsonObject arguments, std::function<void(const Json&)> answer) override;

 private:
  Json Answered(const std::string& call, const JsonObject& arguments);
  // What the file says of a call or of a kit's data; null when nothing.
  Json Scripted(std::string_view call) const;
  // Calls whose answers follow from what was asked before.
  void Practise();

  JsonObject _script;
  std::map<std::string, Function> _answers;
  std::deque<Call> _calls;
  std::mutex _lock;  // guards the calls: lines for crash reports come from every thread
  std::shared_ptr<bool> _alive = std::make_shared<bool>(true);
  KitBridge* _before;
};

}  // namespace Engine
