#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLTableEvents.h"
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

// A feature that runs for a limited time. It loads the bundle and the sprite overrides, counts down, shows icons in the lobby
// and at public tables, opens the popup by itself a few times, and removes all that at the end. Its service holds it:
//
//   LiveEvent _event{{.name = "vault", .popupId = "piggy_popup", .category = VSLPopupPriorityCategory::Vault,
//                     .shownCount = "vault_auto_show_count"}};
//   _event.Run(looks, secondsLeft);  // from the login or a push; again with news, or with the next event
//
// An event behind a feature toggle asks the server itself, while somebody is signed in, until an answer is of use:
//
//   _event.FetchWhileOn("pachinko", [this] { return AskForState(); });
//
// The icons look like `ui/event_icon` and count to the end by themselves (EventIcon). Their own VSLBaseMono is started
// with Init(), and finds what it shows in the service.
class LiveEvent : public Object {
 public:
  struct Kind {
    std::string name;  // in VSLOnFeatureEndedEvent, and in the `features` of a VSLSpriteOverrideManager
    std::string popupId;
    VSLPopupPriorityCategory category = VSLPopupPriorityCategory::Default;
    std::string shownCount;  // the preference that counts how often the popup opened by itself
    std::string timer;       // of VSLTimeManager; empty: the event's name
    bool renews = false;     // the event stays past its end, until the next one has been fetched
  };
  // Asks the server, calls Run, and tells whether the answer was of use. One that leaves no time to run never is.
  using Fetch = std::function<Task<bool>()>;

  explicit LiveEvent(Kind kind);

  // ---- Called by the service
  void FetchWhileOn(std::string toggle, Fetch fetch);
  void FetchAgain();  // not sooner than 30 seconds after the last good answer
  void FetchNow();
  void Run(LiveEventLooks looks, std::int64_t secondsLeft);
  void RunUntil(LiveEventLooks looks, DateTime endUtc);
  // The icons go at once, the popup and the content when nothing holds the event any more.
  void End();
  // Keeps the event from ending during a purchase or a reward, though not at a log-out:  const auto hold = _event.Hold();
  [[nodiscard]] Subscription Hold();
  // Shows icons and popup as far as they may be. Done by itself in the lobby and when the content has come.
  void Refresh();

  // ---- Told to the service
  Callback<> Ready;                   // the content of a new event is there
  Callback<std::int64_t> Ticked;      // each second, with the seconds left
  Callback<> Ended;                   // icons and popup are gone
  Callback<> TimeOver;                // an event that renews has reached its end
  std::function<bool()> mayShow;      // icons and popup wait for it; none: always
  std::function<bool()> opensAnyway;  // the popup opens by itself beyond the server's limit; none: never

  // ---- State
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

  // ---- Popup
  void ShowPopup();
  // Fills what all events' popups have in common. Of those that open by themselves, each visit to the lobby sees one.
  void FillPopup(VSLBasePopupData& popup, bool isByItself = false) const;

 private:
  bool IsOn() const;
  void OnToggled(const VSLOnFeatureToggledEvent& event);
  void OnLobbyReady();
  void OnScreenChanged(const VSLOnScreenChangedEvent& event);
  void OnTableUpdate(const VSLOnGameUpdateEvent& event);
  void OnTableLeft() {
    if (!_isLobbyOpen) _seenIcon = nullptr;  // the next table may keep screen and icon
  }
  void OnLoggedIn();
  void OnLoggedOut();
  void StartTimer(std::int64_t secondsLeft);
  void OnTick(std::string, std::int64_t secondsLeft);
  void OnTimerExpired(std::string) { ReachEnd(); }
  Task<> ReachEnd();
  Task<> FetchUntilThere(int wish);
  Task<> Load(int run);
  Task<> LoadSpriteOverrides();
  void TellCame(const Ref<Node>& icon);
  void MakeIcon(const std::string& asset, Ref<Node> LiveEvent::* icon, void (*show)(Node&));
  static void DropIcon(Ref<Node>& icon);
  void DropIcons();
  Task<> LeaveOnceReleased();
  void Leave();

  Kind _kind;
  std::string _toggle;
  Fetch _fetch;
  LiveEventLooks _looks;
  DateTime _end;
  Ref<Bundle> _bundle;
  Ref<Node> _lobbyIcon, _tableIcon;
  Ref<Node> _seenIcon;  // has told that it came to this screen
  bool _isRunning = false, _isEnding = false;
  bool _isLobbyOpen = false;
  bool _isOfferDue = false;  // the lobby has opened, and the popup may do so too
  bool _isOverdue = false;   // the last Run left no time
  bool _isAtPrivateTable = false, _isLoggedOut = false;
  // Each counts up when work that is under way becomes obsolete: loading the bundle, the pictures, fetching.
  int _run = 0, _skin = 0, _wish = 0;
  int _logOuts = 0, _holds = 0;
  double _nextFetch = 0;  // the earliest real time
};

}  // namespace Vostrel
