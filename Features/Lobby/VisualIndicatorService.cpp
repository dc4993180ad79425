/*
 * Keeps the server's unacknowledged indicators, one of each type, and lets red dots follow them. A
 * login loads the stored ones; a push goes through OnReceivedNewIndicator into _activeIndicators
 * and, on a fitting screen, out to the handlers. Acknowledging takes an indicator out and tells
 * the handlers to hide. Every change to the map is followed by SaveToLocalStorage, so memory and
 * preferences stay in step.
 */
#include "Features/Lobby/VisualIndicatorService.h"

#include "App/AtStart.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {
namespace {

const Registered<RedDotVisualIndicatorHandler, RedDotWithNumberVisualIndicatorHandler> registered;

struct RedDotWithNumberVisualIndicatorData {
  std::int32_t amount = 0;
  static void Describe(Description<RedDotWithNumberVisualIndicatorData>& d) { d.Fields<&RedDotWithNumberVisualIndicatorData::amount>(); }
};

// The player's id is part of the key, so players on one phone have separate lists, and the id must
// be known before anything is loaded or saved.
std::string PreferenceKey() { return Models().PlayerId() + "VisualIndicators"; }

}  // namespace

FIELDS(NewTableIndicatorData, &T::table_id)

void VisualIndicatorService::Describe(Description<VisualIndicatorService>& d) { d.Plain(); }

FIELDS(VisualIndicator, &T::indicator_type, &T::indicator_context, &T::data, &T::expire_in, &T::_expirationTime)

bool VisualIndicator::IsInContext(VSLScreensEnum screen) const {
  const bool isLobby = screen == VSLScreensEnum::LOBBY, isGame = screen == VSLScreensEnum::GAME;
  switch (indicator_context) {
    case VisualIndicatorContext::lobby: return isLobby;
    case VisualIndicatorContext::game: return isGame;
    // "All" means the lobby and the game; on other screens a new indicator isn't announced.
    case VisualIndicatorContext::all: return isLobby || isGame;
  }
  return false;
}

// ---- What there is to notice

void VisualIndicatorService::Initialize() {
  VSLLogger::Log("VisualIndicatorService Initialize");
  Guarded([this] {
    // Read into a local map first: if reading throws, neither _activeIndicators nor the stored
    // text is touched.
    std::map<VisualIndicatorType, VisualIndicator> stored;
    FieldNameJson().Read(Preferences::GetString(PreferenceKey()), stored);
    // Expiry is checked here and nowhere else, so during a session an indicator stays until it is
    // acknowledged or replaced. One that came at 12:00:00 for 60 seconds is dropped by a load at
    // 12:01:01.
    std::erase_if(stored, [now = DateTime::UtcNow()](const auto& entry) { return now > entry.second._expirationTime; });
    _activeIndicators = std::move(stored);
    SaveToLocalStorage();
  });
}

void VisualIndicatorService::OnReceivedNewIndicator(VisualIndicator indicator) {
  // Zero stands for no time given.
  if (indicator.expire_in == 0) indicator.expire_in = DEFAULT_EXPIRATION_TIME;
  // The server sends a duration. It is stored as a point in time, so that it still holds after a
  // restart.
  indicator._expirationTime = DateTime::UtcNow() + TimeSpan::FromSeconds(indicator.expire_in);
  _activeIndicators[indicator.indicator_type] = indicator;
  // Outside its context the indicator is kept without a call, and a handler that subscribes later
  // finds it in the map.
  if (indicator.IsInContext(Hud().curScreenType)) OnVisualIndicator.SafeInvoke(indicator);
  SaveToLocalStorage();
}

std::optional<VisualIndicator> VisualIndicatorService::TryGetVisualIndicator(VisualIndicatorType type) const {
  const auto found = _activeIndicators.find(type);
  return found == _activeIndicators.end() ? std::nullopt : std::optional(found->second);
}

void VisualIndicatorService::OnNotificationAcknowledged(VisualIndicatorType type) {
  const auto indicator = TryGetVisualIndicator(type);
  if (!indicator) return;
  // Erased before the callback, so a listener that asks the service finds it gone. The listeners
  // get the copy taken above. For a type that isn't there, nothing is called or saved.
  _activeIndicators.erase(type);
  OnVisualIndicatorAcknowledged.SafeInvoke(*indicator);
  SaveToLocalStorage();
}

void VisualIndicatorService::SaveToLocalStorage() const {
  // An empty list removes the key instead of storing an empty map.
  if (_activeIndicators.empty()) Preferences::DeleteKey(PreferenceKey());
  else Preferences::SetString(PreferenceKey(), FieldNameJson().Text(_activeIndicators));
  Preferences::Save();
}

// ---- Dots

void RedDotVisualIndicatorHandler::OnCreated() {
  // A handler that subscribes at creation goes on listening while it is disabled, so its dot is
  // right when it appears. The others catch up each time they are enabled.
  if (_subscribesAtCreation) Subscribe();
}
void RedDotVisualIndicatorHandler::OnEnabled() {
  if (!_subscribesAtCreation) Subscribe();
}
void RedDotVisualIndicatorHandler::OnDisabled() {
  if (!_subscribesAtCreation) Unsubscribe();
}

void RedDotVisualIndicatorHandler::Subscribe() {
  const auto service = VisualIndicatorService::Instance();
  service->OnVisualIndicator.AddOnce(this, &RedDotVisualIndicatorHandler::OnIndicator);
  service->OnVisualIndicatorAcknowledged.AddOnce(this, &RedDotVisualIndicatorHandler::OnAcknowledged);
  // The callbacks tell of changes alone, so the present state is asked for once. This catches what
  // arrived while nobody listened or on another screen.
  if (const auto indicator = service->TryGetVisualIndicator(_notificationTypeHandler)) HandleIndicator(*indicator);
  else _redDotObject->SetActive(false);
}

void RedDotVisualIndicatorHandler::Unsubscribe() {
  const auto service = VisualIndicatorService::Instance();
  service->OnVisualIndicator.Remove(this, &RedDotVisualIndicatorHandler::OnIndicator);
  service->OnVisualIndicatorAcknowledged.Remove(this, &RedDotVisualIndicatorHandler::OnAcknowledged);
}

void RedDotVisualIndicatorHandler::OnIndicator(const VisualIndicator& indicator) {
  // The service calls every handler for every type, and each picks out its own.
  if (indicator.indicator_type == _notificationTypeHandler) HandleIndicator(indicator);
}
void RedDotVisualIndicatorHandler::OnAcknowledged(const VisualIndicator& indicator) {
  if (indicator.indicator_type == _notificationTypeHandler) HandleIndicatorAcknowledged(indicator);
}

FIELDS_OF(Component, RedDotVisualIndicatorHandler, &T::_notificationTypeHandler, &T::_subscribesAtCreation, &T::_redDotObject)

void RedDotWithNumberVisualIndicatorHandler::HandleIndicator(const VisualIndicator& indicator) {
  // The base turns the dot on, then the amount is read from the indicator's JSON and written
  // beside it.
  RedDotVisualIndicatorHandler::HandleIndicator(indicator);
  RedDotWithNumberVisualIndicatorData data;
  FieldNameJson().Read(indicator.data, data);
  _numberText->GetNode().SetActive(true);
  _numberText->text = std::to_string(data.amount);
}

void RedDotWithNumberVisualIndicatorHandler::HandleIndicatorAcknowledged(const VisualIndicator& indicator) {
  RedDotVisualIndicatorHandler::HandleIndicatorAcknowledged(indicator);
  _numberText->GetNode().SetActive(false);
}

FIELDS_OF(RedDotVisualIndicatorHandler, RedDotWithNumberVisualIndicatorHandler, &T::_numberText)

// ---- The connection

namespace {

// The push is a plain function, so it looks up the service at each call.
void OnIndicatorPushed(const VisualIndicator& indicator) { VisualIndicatorService::Instance()->OnReceivedNewIndicator(indicator); }

const ServerPushes indicatorPushes{{"visual_indicator", Push<OnIndicatorPushed>}};

// Loading waits for the login, because the storage key needs the player's id. Another login loads
// again and replaces the map with that player's list.
const AtStart indicatorsStart{[] {
  GetService<IVSLEventsService>()->AddEventListener<VSLOnUserLoggedInEvent>(
      [](const VSLOnUserLoggedInEvent&) { VisualIndicatorService::Instance()->Initialize(); });
}};

}  // namespace
}  // namespace Vostrel
