/*
 * Runs a visit to the ready room as one coroutine, from loading the content to the moment the
 * player sits at a table or leaves. The visit waits for bundle and tables, then either asks for
 * camera and microphone or opens the room, and repeats that choice whenever a step sets _next to
 * AskAgain. The two controllers answer through callbacks that store their outputs in members, and
 * the coroutine polls these. Stored flags tell later runs which prompts the phone has already
 * shown. An OpenRoom object in the visit's frame cleans up at the end, so the steps may return
 * early.
 */
#include "Features/ReadyRoom/ReadyRoomManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Helpers/Joined.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Engine/Data/Preferences.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const std::string BUNDLE_NAME = "registration_flow_basic";
// All of these are seconds. The two waits bound the loading, so a slow answer can't hold the
// player in front of the loading sign for good.
constexpr double DELAYED_PROMPT_SHORT_DELAY = 0.2, DELAYED_DIALOG_DELAY_SECONDS = 0.1, _longestContentWait = 10, _longestTablesWait = 2,
                 _settingsOpenWithin = 1;

// How far the player has come with camera and microphone, also in earlier runs.
struct ProgressState {
  // These keys name values kept between runs. A changed key, even by the trailing space in one of
  // them, would make the app forget what the player has already seen.
  static constexpr auto GameType = "ReadyRoomGameType", StartedPermissionsLoop = "StartedPermissionLoop",
                        HasShownCameraPrompt = "ShownCameraPrompt", HasShownMicrophonePrompt = "ShownMicPrompt",
                        HasShownFirstTime = "ReadyRoomFirstTimeAfterPermissions ", PREF_FIRST_LAUNCH = "READY_ROOM_WAS_LAUNCHED_ONCE";
  static bool Is(const char* key) { return Preferences::GetInt(key) == 1; }
  static void Set(const char* key, bool value = true) { Preferences::SetInt(key, value); }

  // The first explanation counts as seen only once the phone has asked for a permission.
  static bool IsGreeted() { return Is(StartedPermissionsLoop) && (Is(HasShownCameraPrompt) || Is(HasShownMicrophonePrompt)); }
};

bool IsCameraAllowed() { return VSLPermissionsService::IsCameraAllowed(); }
bool IsMicAllowed() { return VSLPermissionsService::IsMicrophoneAllowed(); }
bool HasPermissions() { return IsCameraAllowed() && IsMicAllowed(); }

void TellPopups(bool isOpen) {
  // The popup service is optional; without it the room works the same.
  if (const auto popups = FindService<IVSLPopupService>()) popups->OnReadyRoomOpen(isOpen);
}

void CloseOwnDialogs() {
  const auto dialogs = DialogsManager::Instance();
  // This also runs from a destructor, where a missing manager must not stop the rest of the
  // cleanup.
  if (!dialogs) return;
  dialogs->CloseDialogByType(VSLDialogsEnum::permissions_loop);
  dialogs->CloseDialogByType(VSLDialogsEnum::ready_room);
}

// However a visit ends, its dialogs and the camera go and the popups may come again.
struct OpenRoom {
  // The object lives in Visit's frame, so a normal end, an early co_return and the destruction of
  // the frame all lead to the destructor.
  OpenRoom() { TellPopups(true); }
  ~OpenRoom() {
    // An exception that leaves a destructor ends the program, so the calls that reach foreign
    // listeners run inside Guarded.
    Guarded([] {  // popups may open now, and listeners hear of the closed dialogs
      TellPopups(false);
      if (const auto call = VideoCallManager::Instance()) call->StopLocalPlayerPreview();
      CloseOwnDialogs();
    });
  }
  OpenRoom(const OpenRoom&) = delete;
  OpenRoom& operator=(const OpenRoom&) = delete;
};

// The room stays until the table's screen is there, so that neither the lobby nor what waits for it shows in between.
bool IsPlayerGone() {
  // While a join is under way he counts as present whatever the screen says, and so the dialog
  // stays up over the change of scene.
  if (JoinTableManager::Instance()->IsJoining()) return false;
  // After the join, three things end the visit: he is in the lobby, another scene is there and has
  // finished loading, or the room's dialog has been closed.
  return Hud().curScreenType == VSLScreensEnum::LOBBY || (World::SceneName() != "LobbyScreen" && !Hud().IsLoadingScreen()) ||
         !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::ready_room);
}

std::string TrueOrFalse(bool value) { return value ? "True" : "False"; }

void LogFirstLaunch() {
  // The presence of the key is what counts, not its value, so the stored 0 is enough to make this
  // a one-time step.
  if (Preferences::HasKey(ProgressState::PREF_FIRST_LAUNCH)) return;
  Preferences::SetInt(ProgressState::PREF_FIRST_LAUNCH, 0);
  if (HasPermissions()) AnalyticsManager::LogEvent(VSLEventNames::permissions_pre_allowed);
}

Node* FetchDialog(VSLDialogsEnum type, Node& parent) {
  // The asset is looked up by the enumerator's name, so the two have to be renamed together.
  return DownloadManager::Instance()->CopyFromBundle(EnumName(type), BUNDLE_NAME, &parent).Get();
}
auto References() { return DownloadManager::Instance()->GetAssetFromBundle<ReadyRoomBundleReferences>("ReadyRoomReferences", BUNDLE_NAME); }

const DialogSource readyRoomDialogs{{VSLDialogsEnum::ready_room, FetchDialog}, {VSLDialogsEnum::permissions_loop, FetchDialog}};

}  // namespace

void ReadyRoomManager::Describe(Description<ReadyRoomManager>& d) { d.Plain(); }

void ReadyRoomManager::StartReadyRoomFlow(ReadyRoomInputParameters parameters) {
  const auto dialogs = DialogsManager::Instance();
  // The friends dialog is the one dialog that the room may open over. With another one showing,
  // the request is dropped, and a running visit goes on undisturbed.
  if (dialogs->IsAnyDialogShowing(false) && !dialogs->IsShowing(VSLDialogsEnum::friends)) return;
  // The old visit has to stop before _input changes, because its steps read _input through the
  // manager.
  _visit.Stop();
  // A caller without a game type gets the one used last, also from an earlier run.
  if (parameters.GameType.empty()) parameters.GameType = Preferences::GetString(ProgressState::GameType);
  else Preferences::SetString(ProgressState::GameType, parameters.GameType);
  _input = std::move(parameters);
  _visit = VSLCoroutineRunner::StartCoroutine(Visit());
}

// Stopping is all that is done here; closing the dialogs and the camera is left to the OpenRoom in
// the visit's frame.
void ReadyRoomManager::CloseDialogs() { _visit.Stop(); }

void ReadyRoomManager::InitReadyRoomController() {
  // One controller serves all visits. If the references aren't there yet, nothing is created, and
  // the next visit tries again.
  if (_readyRoom) return;
  const auto references = References();
  if (references) _readyRoom = std::make_unique<ReadyRoomController>(references);
}

Routine ReadyRoomManager::Visit() {
  // Declared first and therefore destroyed last, after everything else in the coroutine.
  const OpenRoom room;
  {
    // The inner block ends the loading sign before a dialog is opened.
    const Loading loading;
    co_await Seconds(DELAYED_DIALOG_DELAY_SECONDS);
    co_await DownloadManager::Instance()->WaitForAssetBundle(BUNDLE_NAME, _longestContentWait);
    if (!_input.TableData) {  // the server chooses by the chips that he has now
      const auto tables = TableConnection::Instance()->UpdateActiveTables();
      // If the tables don't arrive in time, the visit goes on with those known so far.
      const double latest = Clock::RealTime() + _longestTablesWait;
      co_await Until([&] { return tables.IsDone() || Clock::RealTime() > latest; });
    }
  }
  // He may have left the lobby during the waits above, and then the room must not open over
  // another screen.
  if (Hud().curScreenType != VSLScreensEnum::LOBBY) co_return;
  LogFirstLaunch();
  do {
    // Each round starts as the last one, and a step has to ask for another. A step that simply
    // returns therefore can't cause an endless loop.
    _next = Next::Ended;
    CloseOwnDialogs();
    const bool isFirst = !ProgressState::IsGreeted();
    // Whoever hasn't been greeted is asked in any case. Later a missing permission leads back here
    // only if the session's settings don't let him play without it.
    const bool mustAsk = isFirst || !Models().AllowedToPlayWithoutCameraAndMic();
    if (!HasPermissions() && mustAsk) co_await AskToAllow();
    else co_await GetReady();
  } while (_next == Next::AskAgain);
  // Join requests return before the table is there, so the visit waits here; ending now would
  // close the room too early.
  co_await Until(IsPlayerGone);
}

// ---- Camera and microphone

Routine ReadyRoomManager::AskToAllow() {
  using State = ProgressState;
  // Read before the next line sets the flag, because that flag is half of what IsGreeted checks.
  const bool isFirst = !State::IsGreeted();
  State::Set(State::StartedPermissionsLoop);
  Impression("allow_permissions", isFirst ? "pre_ready_room" : "oops_ready_room");
  _allowing.reset();
  // The callback writes to a member and captures no local, so it doesn't depend on this
  // coroutine's frame.
  const auto onAnswer = [this](const PermissionsLoopOutput& output) { _allowing = output; };
  _permissionsLoop.StartBehaviour({.GameType = _input.GameType,
                                   .HasCameraPermissions = IsCameraAllowed(),
                                   .HasMicPermissions = IsMicAllowed(),
                                   .HasSeenCameraPrompt = State::Is(State::HasShownCameraPrompt),
                                   .HasSeenMicPrompt = State::Is(State::HasShownMicrophonePrompt)},
                                  onAnswer);
  // A dialog that closes without an answer ends the wait too, and the visit then ends because
  // _next is still Ended.
  co_await Until([this] { return _allowing || !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::permissions_loop); });
  if (!_allowing) co_return;
  if (_allowing->Result == ControllerResult::Fail) {
    VSLLogger::LogException(Format("ReadyRoomManager ====>> PermissionsLoop controller output returned an error: {0}-{1}",
                                   _allowing->ResponseCode, _allowing->ResponseMessage));
    co_return;
  }
  const bool isAllowing = _allowing->Result == ControllerResult::Success;
  const bool isBlocked = _allowing->State == PermissionsLoopOutput::PermissionLoopState::Blocked;
  Impression("allow_permissions", isBlocked ? "oops_ready_room" : "pre_ready_room", isAllowing ? "open" : "close");
  if (!isAllowing) {
    // Who hasn't been asked by his phone is greeted again the next time.
    if (!State::Is(State::HasShownCameraPrompt)) State::Set(State::StartedPermissionsLoop, false);
    co_return;
  }
  // A short pause separates the answer in the dialog from the phone's own prompt.
  co_await Seconds(DELAYED_PROMPT_SHORT_DELAY);
  co_await AskPhone();
  // Set whether or not he allowed anything: Visit looks at the permissions afresh and picks the
  // explanation or the room.
  _next = Next::AskAgain;
}

// The phone asks for each permission once; after that only its settings can allow it.
Routine ReadyRoomManager::AskPhone() {
  using State = ProgressState;
  // The camera comes before the microphone. For a new player who allows both, the first round asks
  // for the camera and the second for the microphone, and then it returns. If he refuses the
  // camera, the microphone isn't asked for this time.
  while (!HasPermissions()) {
    if (!IsCameraAllowed() && !State::Is(State::HasShownCameraPrompt)) {
      co_await AskFor(true);
      if (!IsCameraAllowed()) co_return;
    } else if (IsCameraAllowed() && !State::Is(State::HasShownMicrophonePrompt)) {
      co_await AskFor(false);
      co_return;
    } else {
      // Reached when the prompt for the missing permission has been used up. If he comes back with
      // the camera allowed and the microphone not yet asked for, the loop goes on to that prompt;
      // otherwise nothing is left to ask.
      co_await OpenAppSettings();
      if (!IsCameraAllowed() || State::Is(State::HasShownMicrophonePrompt)) co_return;
    }
    co_await Seconds(DELAYED_PROMPT_SHORT_DELAY);
  }
}

Routine ReadyRoomManager::AskFor(bool isCamera) {
  // Noted before the request, so the prompt counts as shown even if the app is closed while it is
  // open.
  ProgressState::Set(isCamera ? ProgressState::HasShownCameraPrompt : ProgressState::HasShownMicrophonePrompt);
  // An answer left from an earlier question would end the wait below at once.
  _answer.reset();
  VSLPermissionsService::PermissionRequestResult answered;
  answered.Add(this, [this](bool isAllowed) { _answer = isAllowed; });
  if (isCamera) VSLPermissionsService::RequestCamera(answered);
  else VSLPermissionsService::RequestMicrophone(answered);
  co_await Until([this] { return _answer.has_value(); });
  using enum VSLDataKey;
  if (isCamera) {
    AnalyticsManager::LogTexts(VSLEventNames::permissions_closed_camera_permissions_popup, {{camera_is_allowed, TrueOrFalse(*_answer)}});
  } else {
    AnalyticsManager::LogTexts(VSLEventNames::permissions_closed_mic_permissions_popup, {{mic_is_allowed, TrueOrFalse(*_answer)}});
  }
}

Routine ReadyRoomManager::OpenAppSettings() {
  const auto app = AppManager::Instance();
  // Both flags are reset before the settings open, so a pause from an earlier visit to them can't
  // count.
  _wasAway = _isBack = false;
  app->OnApplicationChangePause.AddOnce(this, &ReadyRoomManager::OnApplicationPause);
  VSLPermissionsService::OpenDeviceSettings();
  const double latest = Clock::RealTime() + _settingsOpenWithin;
  // If the app isn't paused within a second, the settings didn't open and the wait is given up.
  // Once he is away there is no limit, and just his return ends it.
  co_await Until([this, latest] { return _isBack || (!_wasAway && Clock::RealTime() > latest); });
  app->OnApplicationChangePause.Remove(this, &ReadyRoomManager::OnApplicationPause);
  using enum VSLDataKey;
  AnalyticsManager::LogTexts(VSLEventNames::permissions_closed_app_settings,
                             {{camera_is_allowed, TrueOrFalse(IsCameraAllowed())}, {mic_is_allowed, TrueOrFalse(IsMicAllowed())}});
}

void ReadyRoomManager::OnApplicationPause(bool paused) {
  _wasAway = _wasAway || paused;
  // A return counts after a pause has been seen: paused and then resumed gives true, while a lone
  // resume leaves it false.
  _isBack = _wasAway && !paused;
}

// ---- The room

Routine ReadyRoomManager::GetReady() {
  // He got this far without a camera, so he may play without one. The initial state is used up,
  // and unless he came for a certain table he is sent straight to a game without seeing the room.
  if (IsReadyRoomInitialState() && !IsCameraAllowed()) {
    EndInitialState();
    if (!_input.IsJoinByTableId) co_return JoinTableManager::Instance()->SendJoinTable({});
  }
  InitReadyRoomController();
  if (!_readyRoom) co_return ShowError({"The table can't be reached now. Please try again."});
  // Cleared before the start, because the controller may report an output during StartBehaviour
  // itself.
  _outputs.clear();
  const auto onOutput = [this](const ReadyRoomOutput& output) { _outputs.push_back(output); };
  _readyRoom->StartBehaviour({_input, IsReadyRoomInitialState() && !_input.IsJoinByTableId}, onOutput);
  // An output that is already queued is still handled after the dialog has closed; an empty queue
  // with a closed dialog ends the visit.
  const auto isNews = [this] { return !_outputs.empty() || !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::ready_room); };
  for (;;) {
    co_await Until(isNews);
    if (_outputs.empty()) co_return;
    // A copy, since pop_front destroys the element on the next line.
    const auto output = _outputs.front();
    _outputs.pop_front();
    if (output.Result == ControllerResult::Back) co_return;
    if (output.Result == ControllerResult::Fail) {
      VSLLogger::LogException(Format("ReadyRoomManager ====>> ReadyRoom controller output returned an error: {0}-{1}", output.ResponseCode,
                                     output.ResponseMessage));
      co_return ShowError({"There is no free table now. Please try again."});
    }
    // From here on popups may come over the room.
    TellPopups(false);
    // In the initial state, a player with enough chips and no certain table ends that state and is
    // sent off with an empty join request. One without the chips ends it as well, but goes on to
    // the offer below.
    if (IsReadyRoomInitialState()) {
      if (!output.HasEnoughMoney || !_input.IsJoinByTableId) EndInitialState();
      if (output.HasEnoughMoney && !_input.IsJoinByTableId) co_return JoinTableManager::Instance()->SendJoinTable({});
    }
    if (!HasPermissions()) co_await TellWhatIsMissing();
    // This is set when he chose to open the settings. The output in hand is dropped, and the next
    // round starts from the new permissions.
    if (_next == Next::AskAgain) co_return;
    if (output.HasEnoughMoney) co_return Join(output);
    // The loop goes on after the offer, so the room stays open and he can press again once he has
    // chips.
    OfferChips(output);
  }
}

// The player may go on without camera or microphone, or open the phone's settings.
Routine ReadyRoomManager::TellWhatIsMissing() {
  const auto references = References();
  // Without the texts there is nothing to show, and he goes on as if he had declined.
  if (!references || !references->PermissionPromptMessages) co_return;
  const auto text = [&](const char* key) { return references->PermissionPromptMessages->FetchPlayerMessageDataById(key).MessageBody; };
  // At least one permission is missing when this is called, so an allowed microphone means that
  // the camera is the one.
  const auto* missing = IsMicAllowed() ? "message_cam" : IsCameraAllowed() ? "message_mic" : "message_both";
  _answer.reset();
  Callback<> settings, close;
  settings.Add(this, [this] { _answer = true; });
  close.Add(this, [this] { _answer = false; });
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent(
      {text("title"), text(missing), text("button_decline"), text("button_accept")}, VSLAlertPopupType::Generic, settings, close, true));
  Impression("allow_permissions", "system_dialog");
  // If the room closes under the alert, the wait ends without an answer, which counts as a refusal
  // below.
  co_await Until([this] { return _answer || !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::ready_room); });
  const bool opensSettings = _answer.value_or(false);
  Impression("allow_permissions", "system_dialog", opensSettings ? "go_to_settings" : "close");
  if (!opensSettings) co_return;
  // The next round closes this room and starts the controller again from _input, so friends he
  // removed would come back without this line.
  _input.InvitedFriends = _readyRoom->InvitedFriends();  // he may have left some out
  co_await OpenAppSettings();
  // The camera may have been allowed in the settings while the phone has yet to ask for the
  // microphone, and its prompt can still be used.
  if (IsCameraAllowed() && !ProgressState::Is(ProgressState::HasShownMicrophonePrompt)) co_await AskPhone();
  _next = Next::AskAgain;
}

// The initial state lies between the start of the permission dialog and the first finished visit
// to the room. Invited friends, friends to join or a game of type "f" rule it out, because those
// visits have a purpose of their own.
bool ReadyRoomManager::IsReadyRoomInitialState() const {
  return ProgressState::Is(ProgressState::StartedPermissionsLoop) && !ProgressState::Is(ProgressState::HasShownFirstTime) &&
         _input.InvitedFriends.empty() && !_input.JoiningFriends && _input.GameType != "f";
}

void ReadyRoomManager::EndInitialState() {
  // Stored between runs, so the initial state doesn't return once it has ended.
  ProgressState::Set(ProgressState::HasShownFirstTime);
  Models().ResetNewUserState();
}

// ---- Where it leads

std::string ReadyRoomManager::ChosenFriends() const { return Joined(_readyRoom->InvitedFriends(), "|", &ContactData::friendId); }

void ReadyRoomManager::Join(const ReadyRoomOutput& output) {
  Models().ResetNewUserState();
  const auto joining = JoinTableManager::Instance();
  const auto& table = output.Table;
  // A private table is created by the player who invites; someone joining friends there takes one
  // of the ordinary ways below.
  if (table.isPrivateTable && !_input.JoiningFriends) {
    joining->CreatePrivateGame({table.tableId, true, ChosenFriends()}, output.BuyIn);
  } else if (output.IsQuickSelect) {
    // A quick game names no table and no buy-in, even if the output carries a recommended table.
    joining->SendJoinTable({}, _input.JoiningFriends, _input.Source);
  } else {
    joining->SendJoinTable({.tableId = table.tableId, .gameId = table.gameId, .buyin = output.BuyIn}, _input.JoiningFriends, _input.Source);
  }
}

void ReadyRoomManager::OfferChips(const ReadyRoomOutput& output) {
  // With no service that sells chips, he is told the table's minimum instead.
  if (!IVSLOutOfCurrencyService::Current) {
    return ShowError({"You need at least " + TextHelper::CurrencyString(output.Table.tablelow) + " to sit down here.", "Not enough chips"});
  }
  const bool isPrivate = output.Table.isPrivateTable;
  VSLRebuyItemData rebuy{.actionType = VSLDialogPurchaseType::JOIN_TABLE, .tData = output.Table};
  // Someone who joins friends keeps the trigger he came with, and the purchase stays a join even
  // at a private table.
  if (_input.JoiningFriends) {
    rebuy.Trigger = _input.PurchaseTrigger;
  } else {
    if (isPrivate) {
      rebuy.actionType = VSLDialogPurchaseType::CREATE_TABLE;
      rebuy.Invites = ChosenFriends();
    }
    // Quick selection is checked first, so it decides the trigger even when the table is private.
    rebuy.Trigger = output.IsQuickSelect ? VSLPurchaseTrigger::quick_table
                    : isPrivate          ? VSLPurchaseTrigger::create_table
                                         : VSLPurchaseTrigger::join_table;
    if (output.IsQuickSelect) rebuy.TitleText = _readyRoom->Model().Response().ooc_quick_title_text;
  }
  // The data is copied into the callback, because the callback may run after this method has
  // returned.
  DialogsManager::Instance()->ShowDialogAfterPurchaseManagerInitialized(*this,
                                                                        [rebuy] { AppManager::Instance()->OpenPurchaseRebuy(rebuy); });
}

}  // namespace Vostrel
