/*
 * Answers kit calls by name, from functions registered in _answers or else from a JSON script.
 * Get() and Ask() both go through Answered(), which records the call, tries _answers and falls
 * back to Scripted(). Get() returns the result directly, while Ask() delivers it later, after a
 * scripted delay if there is one, and plays the scripted events. The Practise functions here
 * register their answers during construction, and keep purchases, the device id, desktop
 * permissions and uploaded files outside the object, so that later calls agree with earlier ones.
 */
#include "Engine/Kits/StandIn.h"

#include <SDL.h>
#include <openssl/rand.h>
#include <spawn.h>
#include <sys/wait.h>

#include <iostream>
#include <thread>

#include "Engine/Data/Folders.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/PracticeCall.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/Task.h"

extern char** environ;

namespace Engine {
namespace {

constexpr std::size_t kRemembered = 1000;
const std::string kGranted = "practice_granted_";

std::string Text(const JsonObject& object, std::string_view name) {
  const auto* found = object.if_contains(name);
  return found && found->is_string() ? std::string(found->get_string()) : std::string();
}

const Json& Member(const JsonObject& object, std::string_view name) {
  static const Json none;
  const auto* found = object.if_contains(name);
  return found ? *found : none;
}

// Sixteen random bytes become 32 hex digits. The loop variable is an int so that Format gets a
// number, not a character.
std::string NewId() {
  unsigned char bytes[16];
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("No random numbers");
  std::string id;
  for (const int byte : bytes) id += Format("{0:x2}", byte);
  return id;
}

// The browser gets the address as it is: no shell reads it.
bool Open(std::string url) {
  char program[] = "xdg-open";
  char* arguments[] = {program, url.data(), nullptr};
  pid_t process;
  if (posix_spawnp(&process, program, nullptr, nullptr, arguments, environ) != 0) return false;
  // A child that has ended stays a zombie until it is waited for, and a detached thread does that
  // without holding up the game. True therefore means that xdg-open started, not that a page
  // opened.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
  return true;
}

// Callers drop the task, so the parameters are values: the coroutine's frame keeps its own copies
// while it is suspended.
Task<> CallAfter(double seconds, std::function<void()> function) {
  co_await RealSeconds(seconds);
  function();
}

std::filesystem::path RemoteFile(const JsonObject& arguments) {
  return JoinBelow(JoinBelow(Folders::Data() / "remote", Text(arguments, "bucket")), Text(arguments, "path"));
}

// Percent-encodes all bytes but ASCII letters, digits, - and _, so "a b" becomes "a%20b". Without
// the cast to unsigned char, a byte such as 0xC3 would be negative where char is signed.
std::string Escaped(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    const bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' || c == '_';
    escaped += plain ? std::string(1, c) : Format("%{0:X2}", static_cast<int>(static_cast<unsigned char>(c)));
  }
  return escaped;
}

// ---- Calls whose answers follow from what was asked before

using Script = std::function<Json(std::string_view call)>;  // the answer that the settings file has for a call

// Products are sold as the server names them; prices come from the file. Receipts last until they are confirmed.
void PractiseStore(StandIn& kits, const Script& scripted) {
  const auto alive = std::make_shared<bool>(true);  // the answers below keep it as long as the kits
  const auto receiptKey = [](const std::string& id) { return "practice_receipt_" + id; };
  const auto pay = [=](const std::string& id) {
    const auto receipt = JsonText(JsonObject{{"Store", "practice"}, {"TransactionID", NewId()}, {"Payload", id}});
    Preferences::SetString(receiptKey(id), receipt);
    Preferences::Save();
    return receipt;
  };
  // Some purchases are pending until a parent agrees or a bill is paid, whether the game runs or not.
  const auto pendingKey = [](const std::string& id) { return "practice_pending_" + id; };
  // Waits out the rest of a pending purchase, then pays it. The due time is stored as UTC
  // milliseconds, so a restart takes up what is left: due at 90000 with the clock at 60000 waits
  // 30 seconds, and a time already past waits 0.
  const auto payWhenDue = [=, &kits](const std::string& id) {
    const auto due = Preferences::GetString(pendingKey(id));
    if (due.empty()) return;
    const auto left = static_cast<double>(std::stoll(due) - Clock::UtcMs()) / 1000;
    CallAfter(std::max(0.0, left), [=, &kits, alive = std::weak_ptr(alive)] {
      // Initializing twice starts two timers for one purchase. The first deletes the key, so the
      // second no longer finds its due time and stops. The expired check guards the kits
      // reference, which may dangle by then.
      if (alive.expired() || Preferences::GetString(pendingKey(id)) != due) return;
      Preferences::DeleteKey(pendingKey(id));
      kits.Raise("store.purchased", JsonObject{{"id", id}, {"receipt", pay(id)}});
    });
  };
  // The products are added to the object scripted for this call, so a scripted "error" arrives
  // along with them. Wanted ids must be strings.
  kits.AnswerWith("store.initialize", [=](const JsonObject& arguments) {
    auto opened = scripted("store.initialize");
    if (!opened.is_object()) opened = JsonObject();
    const auto prices = scripted("store.products");
    JsonArray products;
    const auto& wanted = Member(arguments, "products");
    for (std::size_t i = 0; wanted.is_array() && i < wanted.get_array().size(); ++i) {
      const std::string id(wanted.get_array()[i].as_string());
      JsonObject product{{"id", id}, {"storeId", id}, {"title", id}, {"currency", "USD"}};
      // Facts under "*" go in first and the product's own after them, so the latter win: price 1
      // under "*" and 3 under the id gives 3.
      for (const std::string_view source : {std::string_view("*"), std::string_view(id)}) {
        const auto& facts = prices.is_object() ? Member(prices.get_object(), source) : Json();
        if (!facts.is_object()) continue;
        for (const auto& fact : facts.get_object()) product[fact.key()] = fact.value();
      }
      // Set after the facts, so the script can't replace it. A purchase that was never confirmed
      // shows up again here.
      product["receipt"] = Preferences::GetString(receiptKey(id));
      products.push_back(std::move(product));
      payWhenDue(id);
    }
    opened.get_object()["products"] = std::move(products);
    return opened;
  });
  // Decides in this order: a scripted object without pendingSeconds is returned as it stands; an
  // unconfirmed receipt makes a duplicate; with no wait scripted or running, the purchase is paid
  // at once; otherwise it fails as pending, and store.purchased follows when it is due.
  kits.AnswerWith("store.buy", [=](const JsonObject& arguments) -> Json {
    const auto id = Text(arguments, "id");
    const auto answer = scripted("store.buy");
    const auto& pending = answer.is_object() ? Member(answer.get_object(), "pendingSeconds") : Json();
    if (answer.is_object() && pending.is_null()) return answer;
    if (!Preferences::GetString(receiptKey(id)).empty()) return JsonObject{{"failure", {{"reason", "DuplicateTransaction"}}}};
    const bool isPending = !Preferences::GetString(pendingKey(id)).empty();
    if (pending.is_null() && !isPending) return JsonObject{{"receipt", pay(id)}};
    // A pendingSeconds of 2.5 puts the due time 2500 ms ahead. Buying again while one is pending
    // skips this block, so the due time doesn't move.
    if (!isPending) {
      const auto due = Clock::UtcMs() + static_cast<std::int64_t>(pending.to_number<double>() * 1000);
      Preferences::SetString(pendingKey(id), std::to_string(due));
      Preferences::Save();
      payWhenDue(id);
    }
    return JsonObject{{"failure", {{"reason", "ExistingPurchasePending"}}}};
  });
  kits.AnswerWith("store.confirm", [=](const JsonObject& arguments) {
    Preferences::DeleteKey(receiptKey(Text(arguments, "id")));
    Preferences::Save();
    return Json();
  });
}

void PractisePhone(StandIn& kits) {
  kits.AnswerWith("phone.deviceId", [](const JsonObject&) {
    auto id = Preferences::GetString("practice_device_id");
    if (id.empty()) {
      Preferences::SetString("practice_device_id", id = NewId());
      Preferences::Save();
    }
    return Json(id);
  });
  kits.AnswerWith("phone.openUrl", [&kits](const JsonObject& arguments) { return !kits.onDesktop || Open(Text(arguments, "url")); });
  kits.AnswerWith("phone.copyText", [&kits](const JsonObject& arguments) {
    if (kits.onDesktop) SDL_SetClipboardText(Text(arguments, "text").c_str());
    return Json();
  });
  // Sharing on a desktop copies the text. The inner Get() is recorded as well, so
  // Count("phone.copyText") rises too.
  kits.AnswerWith("phone.share", [&kits](const JsonObject& arguments) {
    if (kits.onDesktop) kits.Get("phone.copyText", arguments);
    return Json(kits.onDesktop);
  });
  kits.AnswerWith("crashReports.record", [&kits](const JsonObject& arguments) {
    if (kits.onDesktop) std::clog << "Report: " + Text(arguments, "message") + "\n";
    return Json();
  });
}

void PractiseAccounts(StandIn& kits, const Script& scripted) {
  // Each device has a Facebook player of its own.
  kits.AnswerWith("facebook.logIn", [=, &kits](const JsonObject&) {
    auto answer = scripted("facebook.logIn");
    if (!answer.is_object() || !answer.get_object().contains("raw")) return answer;
    auto raw = Text(answer.get_object(), "raw");
    const std::string_view mark = "{device}";
    const auto device = std::string(kits.Get("phone.deviceId", {}).as_string());
    if (const auto at = raw.find(mark); at != raw.npos) raw.replace(at, mark.size(), device);
    answer.get_object()["raw"] = raw;
    return answer;
  });
  kits.AnswerWith("attribution.generateInviteLink", [=](const JsonObject& arguments) {
    auto link = scripted("attribution.generateInviteLink");
    if (link.is_object() || !link.is_string()) return link;
    std::string url(link.get_string());
    char mark = '?';
    for (const auto& [name, value] : Member(arguments, "parameters").as_object()) {
      // The mark is '?' once and '&' from then on: a = "1" and b = "x y" add ?a=1&b=x%20y.
      url += std::exchange(mark, '&') + Escaped(name) + "=" + Escaped(value.as_string());
    }
    return Json(JsonObject{{"link", url}});
  });
}

// A permission once given stays, on a desktop beyond the end of the program; the file says how the player answers.
void PractisePermissions(StandIn& kits, const Script& scripted) {
  const auto granted = std::make_shared<std::map<std::string, bool>>();
  kits.AnswerWith("permissions.request", [=, &kits](const JsonObject& arguments) {
    const auto name = Text(arguments, "permission");
    const auto answers = scripted("permissions.answers");
    auto answer = answers.is_object() ? Member(answers.get_object(), name) : Json();
    // A permission that the script doesn't name is granted. An answer other than "granted" counts
    // as a refusal and overwrites an earlier grant.
    if (answer.is_null()) answer = "granted";
    (*granted)[name] = answer == Json("granted");
    if (kits.onDesktop) Preferences::SetInt(kGranted + name, (*granted)[name]);
    return answer;
  });
  kits.AnswerWith("permissions.isGranted", [=, &kits](const JsonObject& arguments) {
    const auto name = Text(arguments, "permission");
    return Json((*granted)[name] || (kits.onDesktop && Preferences::GetInt(kGranted + name) == 1));
  });
}

void PractiseFiles(StandIn& kits) {
  kits.AnswerWith("remoteFiles.upload", [](const JsonObject& arguments) -> Json {
    try {
      WriteFile(RemoteFile(arguments), Text(arguments, "bytes"));
      return JsonObject();
    } catch (const std::exception& error) {
      return JsonObject{{"error", error.what()}};
    }
  });
  // Wraps an answer that needs the file's contents. It reads the file and reports a missing one
  // itself, so the inner function can count on having the bytes.
  const auto stored = [](auto&& facts) {
    return [facts](const JsonObject& arguments) -> Json {
      const auto bytes = ReadFile(RemoteFile(arguments));
      return bytes ? facts(arguments, *bytes) : JsonObject{{"error", "There is no such file"}};
    };
  };
  kits.AnswerWith(
      "remoteFiles.getUrl", stored([](const JsonObject& arguments, const std::string&) {
        return JsonObject{{"value", "https://files.dravik.example/" + Text(arguments, "bucket") + "/" + Text(arguments, "path")}};
      }));
  kits.AnswerWith("remoteFiles.getMetadata",
                  stored([](const JsonObject&, const std::string& bytes) { return JsonObject{{"size", bytes.size()}}; }));
  kits.AnswerWith("remoteFiles.read", stored([](const JsonObject& arguments, const std::string& bytes) {
                    const bool fits = bytes.size() <= Member(arguments, "mostBytes").to_number<std::size_t>();
                    return fits ? JsonObject{{"value", bytes}, {"size", bytes.size()}} : JsonObject{{"error", "The file is too large"}};
                  }));
}

}  // namespace

StandIn::StandIn(JsonObject script) : _script(std::move(script)), _before(Use(this)) { Practise(); }

StandIn::~StandIn() { Use(_before); }

JsonObject StandIn::FileScript() {
  const auto file = Folders::Package() / "Resources/Settings/kits.json";
  try {
    if (const auto text = ReadFile(file)) return ParseJson(*text).as_object();
  } catch (const std::exception& error) {
    // Reports may themselves go through a kit.
    Later([text = file.string() + ": " + error.what()] { ReportError(text); });
  }
  return {};
}

void StandIn::Raise(const std::string& event, Json data) {
  Later([event, data = std::move(data), alive = std::weak_ptr(_alive)] {
    if (!alive.expired()) Kit::Raise(event, data);
  });
}

std::size_t StandIn::Count(std::string_view call) const { return std::ranges::count(_calls, call, &Call::name); }

JsonObject StandIn::Last(std::string_view call) const {
  const auto found = std::find_if(_calls.rbegin(), _calls.rend(), [&](const Call& one) { return one.name == call; });
  return found == _calls.rend() ? JsonObject() : found->arguments;
}

// Splits at the first dot: "store.buy" finds "buy" under "store", and "seconds.store.buy" finds
// "store.buy" under "seconds".
Json StandIn::Scripted(std::string_view call) const {
  const auto dot = call.find('.');
  const auto& kit = Member(_script, call.substr(0, dot));
  return kit.is_object() ? Member(kit.get_object(), call.substr(dot + 1)) : Json();
}

Json StandIn::Answered(const std::string& call, const JsonObject& arguments) {
  {
    // The lock ends with this block, before the answer runs: an answer may call Get() itself, as
    // phone.share does, and one thread can't lock a std::mutex twice.
    const std::lock_guard hold(_lock);
    _calls.push_back({call, arguments});
    if (_calls.size() > kRemembered) _calls.pop_front();
  }
  const auto own = _answers.find(call);
  return own == _answers.end() ? Scripted(call) : own->second(arguments);
}

Json StandIn::Get(const std::string& call, const JsonObject& arguments) { return Answered(call, arguments); }

void StandIn::Ask(const std::string& call, JsonObject arguments, std::function<void(const Json&)> answer) {
  const auto after = [this](const Json& seconds, std::function<void()> function) {
    if (!seconds.is_number()) return function();
    CallAfter(seconds.to_number<double>(), [function, alive = std::weak_ptr(_alive)] {
      if (!alive.expired()) function();
    });
  };
  // The answer is worked out now, so the next call already sees what it changed. Only the delivery
  // waits, first for the scripted seconds and then in Later().
  after(Scripted("seconds." + call), [answer = std::move(answer), json = Answered(call, arguments)] { Later([=] { answer(json); }); });
  const auto events = Scripted("events." + call);
  if (!events.is_array()) return;
  for (const auto& event : events.get_array()) {
    const auto* told = event.if_object();
    // An event's seconds count from the Ask(), not from the answer. Get() plays no events.
    if (told) after(Member(*told, "seconds"), [this, told = *told] { Raise(Text(told, "event"), Member(told, "data")); });
  }
}

void StandIn::Practise() {
  const Script scripted = [this](std::string_view call) { return Scripted(call); };
  PractiseStore(*this, scripted);
  PractisePhone(*this);
  PractiseAccounts(*this, scripted);
  PractisePermissions(*this, scripted);
  PractiseFiles(*this);
  PractiseVideoCalls(*this, Scripted("videoCall.remoteUsers"));
}

}  // namespace Engine
