/*
 * Builds the lobby's bottom bar from the server's configuration and keeps it current through
 * messages. The constructor picks a bundle, copies the bar from its settings and creates the
 * buttons; from then on OnGotMessage hands clicks, changes and badge updates to their methods. If
 * building stops early, _view stays null, and later messages and buttons are dropped. Clear ends
 * the subscription and removes the bar.
 */
#include "Features/Lobby/BottomBarController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLWidgetsPubSub.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Input/Input.h"

namespace Vostrel {
namespace {

const std::string kBasicBar = "bottom_bar_basic";
constexpr double kClickPause = 0.1;

std::string ImpressionOf(VSLBottomBarButtonActionType action) {
  switch (action) {
    case VSLBottomBarButtonActionType::OpenStore: return "open_store";
    case VSLBottomBarButtonActionType::OpenFriends: return "open_my_friends";
    case VSLBottomBarButtonActionType::OpenShareInvite: return "open_invite_friends";
    case VSLBottomBarButtonActionType::CreatePrivateTable: return "open_private_table";
    case VSLBottomBarButtonActionType::OpenCitiesBook: return "open_cities_book";
    case VSLBottomBarButtonActionType::Album: return "album";
    default: return "unsupported";
  }
}

}  // namespace

BottomBarController::BottomBarController(Node& parent) {
  VSLBottomBarPubSub::Subscribe(this);
  const auto& configuration = Models().configData.bottomBarResponse;
  BottomBarResponse response;
  if (!configuration.is_object() || !FieldNameJson().ReadJson(configuration, response)) return;

  const auto downloads = DownloadManager::Instance();
  // The configured bundle is used only if it's already on the device; nothing here waits for a
  // download, and the basic bar stands in.
  const bool isThere =
      !response.bundle_name.empty() && downloads->BundleDownloadedLocally(response.bundle_name, response.bundle_version, true);
  const auto& bundle = isThere ? response.bundle_name : kBasicBar;
  VSLLogger::Log("Using bottom bar bundle " + bundle);
  _settings = downloads->GetAssetFromBundle<BottomBarSettings>("BottomBarSettings", bundle);
  if (!_settings || !_settings->MainViewPrefab) {
    VSLLogger::LogException("Could not load bottom bar settings.");
    return;
  }

  Node& bar = _settings->MainViewPrefab->Copy(&parent);
  bar.SetActive(true);
  _view = bar.Get<BottomBarView>();
  for (const auto& button : response.buttons) _view->Create(button, *_settings);
  Impression("bottom_bar", "open_bottom_bar");
}

void BottomBarController::Clear() {
  // Unsubscribed first, so that messages no longer come in when the view is taken down.
  VSLBottomBarPubSub::UnSubscribe(this);
  if (_view) Destroy(&_view->GetNode());
  _view = nullptr;
}

void BottomBarController::AddButtonFromData(const BottomBarResponse::BottomBarIconData& data, std::int32_t index) {
  // _settings is kept from the constructor, as later buttons are built from the same bundle.
  if (_view) _view->Insert(_view->Create(data, *_settings), index);
}

void BottomBarController::OnGotMessage(const IVSLMessage& message) {
  if (!_view) return;
  if (const auto* click = dynamic_cast<const VSLBottomBarButtonClickedMessage*>(&message)) OnClicked(click->ButtonAction);
  if (const auto* change = dynamic_cast<const VSLBottomBarButtonModifyMessage*>(&message)) Modify(*change);
  if (const auto* update = dynamic_cast<const VSLBottomBarButtonUpdateMessage*>(&message)) Update(*update);
  if (const auto* added = dynamic_cast<const VSLAddExternalWidgetMessage*>(&message); added && added->Widget) {
    _view->Insert(*added->Widget, added->Index);
  }
}

void BottomBarController::OnClicked(VSLBottomBarButtonActionType action) {
  const double now = Clock::RealTime();
  // Drops presses with several fingers and repeats within 0.1 seconds. A dropped press doesn't
  // move _lastClick: after a press at 10.00, one at 10.05 is ignored but one at 10.11 counts. A
  // negative _lastClick means no press yet.
  if (Input::TouchCount() > 1 || (_lastClick >= 0 && now - _lastClick < kClickPause)) return;
  _lastClick = now;
  // Published before the check, so None still reaches the lobby and only its analytics event is
  // left out.
  VSLLobbyPubSub::Publish(BottomBarLobbyActionMessage(action));
  if (action == VSLBottomBarButtonActionType::None) {
    return VSLLogger::LogException("Undefined action, cannot report analytics event.");
  }
  Impression("bottom_bar", ImpressionOf(action), "click");
}

void BottomBarController::Modify(const VSLBottomBarButtonModifyMessage& message) {
  using enum VSLBottomBarButtonModifyMessage::Modify;
  const auto& button = message.ButtonToInject;
  // Add and Replace do nothing without a button; the deletes go by index or action and need none.
  switch (message.ModifyType) {
    case Add:
      if (button) _view->Insert(*button, message.Index);
      break;
    case Replace:
      if (button) _view->Replace(message.ButtonAction, *button);
      break;
    case DeleteAtIndex: _view->DeleteAt(message.Index); break;
    case DeleteByAction: _view->Delete(message.ButtonAction); break;
  }
  // Follows whichever change was made above, so the button is registered after the view has been
  // altered.
  if (message.IsTryRegister && button) _view->Register(message.ButtonAction, *button);
}

void BottomBarController::Update(const VSLBottomBarButtonUpdateMessage& message) {
  // An action without a button, or a button without an icon view, is passed over.
  Node* button = _view->Find(message.ActionToUpdate);
  auto* icon = button ? button->Get<BottomBarIconView>() : nullptr;
  if (icon) icon->Follow(message.NotificationBadgeAction, message.TimeLeft);
}

}  // namespace Vostrel
