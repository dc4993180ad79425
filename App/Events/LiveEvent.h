#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Views/VSLSpriteOverrides.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

// What the server says about every event's looks. The settings of an event derive from it.
struct LiveEventLooks {
  std::string bundle_name;
  std::int32_t bundle_version = 1;
  std::string dialog_name, icon_name, table_icon_name;  // templates in the bundle; empty: it has none
  bool auto_show = false;                               // the popup may open by itself
  std::int32_t auto_show_limit = 0;
  std::string override_path;
  std::vector<VSLSpriteOverrideData> sprite_overrides;
  static void Describe(Description<LiveEventLooks>& d);
};

// Something that runs for a while: it loads its content, counts down, stands in the lobby and at the table with an icon,
// opens its popup by itself a few times, and leaves without a trace. A service holds one and says what is particular:
//
//   LiveEvent _event{{.name = "vault", .popupId = "piggy_popup", .category = VSLPopupPriorityCategory::Vault,
//                     .shownCount = "vault_auto_show_count"}};
//   _event.Run(looks, secondsLeft);  // from the login or a push; again with news, or with the next event
//
// One that a feature toggle turns on asks the server itself, once connected, as long as the toggle is on and nothing came:
//
//   _event.FetchWhileOn("pachinko", [this] { return AskForState(); });
//
// The icons look like `ui/event_icon` and count to the end by themselves (EventIcon). Their own VSLBaseMono is started
// with Init(), and finds what it shows in the service.
class LiveEvent : public IVSLSpriteOverridable {
 public:
  struct Kind {
    std::string name;     // what VSLOnFeatureEndedEvent says at its end, and the bar of its icon
    std::string popupId;
    VSLPopupPriorityCategory category = VSLPopupPriorityCategory::Default;
    std::string shownCount;  // the preference that counts how often the popup opened by itself
    std::string timer;       // of VSLTimeManager; empty: the event's name
    bool renews = false;     // when its time is over it is fetched anew, and stays until then
  };
  // Whether the answer is of use. The fetch itself calls Run.
  using Fetch = std::function<Task<bool>()>;

  explicit LiveEvent(Kind kind);

  // ---- What its service tells
  void FetchWhileOn(std::string toggle, Fetch fetch);
  void FetchAgain();
  void FetchNow();  // without the pause between two fetches: after something that the player did
  void Run(LiveEventLooks looks, std::int64_t secondsLeft);
  // Its popup closes and its icons go; a running purchase or reward ends first.
  void End();
  // Until the result is gone, the event doesn't end:  const auto hold = _event.Hold();
  [[nodiscard]] Subscription Hold();
  // Shows icons and popup as far as they may be. Done by itself in the lobby and when the content has come.
  void Refresh();

  // ---- What its service hears
  Callback<> Ready;                // the content of a new event is there
  Callback<std::int64_t> Ticked;   // each second, with those that are left
  Callback<> Ended;                // all of it is gone
  Callback<> TimeOver;             // of one that renews
  std::function<bool()> mayShow;   // none: always
  std::function<bool()> opensAnyway;  // beyond the limit; none: never

  // ---- What it knows
  bool IsRunning() const { return _isRunning; }
  bool IsReady() const { return _isRunning && _bundle; }
  const LiveEventLooks& Looks() const { return _looks; }
  Ref<Bundle> Content() const { return _bundle; }
  std::int64_t SecondsLeft() const;
  DateTime EndTimeUtc() const { return _end; }
  Ref<Node> LobbyIcon() const { return _lobbyIcon; }
  Ref<Node> TableIcon() const { return _tableIcon; }
  bool OpensByItself() const;
  void ResetShownCount();

  // ---- Its popup
  void ShowPopup();
  // For a popup with a request of its own: fills what all have in common.
  void FillPopup(VSLBasePopupData& popup, bool isByItself = false) const;

 private:
  bool IsOn() const;
  void OnToggled(const VSLOnFeatureToggledEvent& event);
  void OnLobbyReady();
  void OnScreenChanged(const VSLOnScreenChangedEvent&) { _isOfferDue = false; }
  void StartTimer(std::int64_t secondsLeft);
  void OnTick(std::string, std::int64_t secondsLeft);
  void OnTimeOver(std::string);
  Task<> FetchUntilThere(int wish);
  Task<> Load(int run);
  void MakeIcon(const std::string& asset, Ref<Node> LiveEvent::* icon, void (*show)(Node&));
  void DropIcons();
  void Leave();

  Kind _kind;
  std::string _toggle;
  Fetch _fetch;
  LiveEventLooks _looks;
  DateTime _end;
  Ref<Bundle> _bundle;
  Ref<Node> _lobbyIcon, _tableIcon;
  bool _isRunning = false, _isEnding = false;
  bool _isOfferDue = false;  // the lobby has opened, and the popup may do so too
  int _run = 0;   // what was loaded for an earlier one is dropped
  int _wish = 0;  // the latest fetch
  int _holds = 0;
  double _lastAnswer = -1e9;
};

}  // namespace Vostrel
