/*
 * Turns the model's state into settings for the room's components, and the player's presses into
 * outputs for whoever started the controller. Opening the room builds the whole set of settings; a
 * later change of chips or a press builds just the affected ones and sends them through the
 * dialogs manager to the dialog's UpdateData. A press refreshes the check of chips first and then
 * reports table, buy-in and the result of that check. Reporting doesn't close the dialog, so
 * several outputs can follow one start.
 */
#include "Features/ReadyRoom/ReadyRoomController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Views/VSLScreenComponents.h"
#include "Features/ReadyRoom/ReadyRoomComponents.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<ReadyRoomDialog> registeredDialog;

bool IsOverFriends() { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::friends); }

// Analytics gets both the raw game type and this word for it. An unknown or empty type gives
// "none".
std::string TableType(const std::string& gameType) {
  if (gameType == "y") return "ww_quick";
  if (gameType == "f") return "private";
  return gameType == "s" ? "ww_select" : "none";
}

// Camera and microphone that the player switched off at the last table are off here too.
void StartCamera() {
  const auto call = VideoCallManager::Instance();
  const auto& config = Models().configData;
  // Both mutes are set before the preview starts, so it doesn't begin with a camera that he had
  // switched off.
  call->SetVideoMute(config.IsCamMute(), false);
  call->SetAllAudioMute(config.IsMicMute());
  call->StartLocalPlayerPreview();
}

}  // namespace

void ReadyRoomDialog::Describe(Description<ReadyRoomDialog>& d) { d.Base<VSLBaseDialog>(); }

ReadyRoomController::ReadyRoomController(Ref<ReadyRoomBundleReferences> references) : _references(std::move(references)) {
  // The controller listens from its construction on, also while no room is open, which is why
  // OnBalanceChanged checks for the dialog itself.
  GetService<IVSLEventsService>()->AddEventListener(this, &ReadyRoomController::OnBalanceChanged);
}

void ReadyRoomController::StartBehaviour(ReadyRoomInput input, Callback<const ReadyRoomOutput&> onModuleFinished) {
  // The input is moved away here, so everything below reads _parameters instead.
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  if (!_model.InitializeModel(_parameters)) return Fail("There is no table to get ready for", 1);
  // The preview is already running if ShowDialog fails below; the manager's OpenRoom stops it when
  // the visit ends.
  StartCamera();
  const ReadyRoomDialogData data{ViewInitialSettings(), {this, &ReadyRoomController::OnCloseButtonClicked}};
  if (!DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::ready_room, data)) return Fail("There is no ready room", 1);
  SendAnalytics(VSLEventNames::ready_room_entered);
  Hud().ClearLoader();
  // In a quick game without a given table, a player who is short of chips gets the offer at once.
  // The output is then reported before StartBehaviour returns, so the receiver must be ready for
  // it by the time of the call.
  if (_parameters.GameType == "y" && !_parameters.TableData && !_model.UpdateHasEnoughMoney()) OfferChips();
}

// ---- What it shows

VSLUIComponentsMasterViewSettings ReadyRoomController::ViewInitialSettings() {
  const auto close = std::make_shared<CloseOrBackButtonSettings>();
  // Over the friends dialog the room offers a way back instead of a close button, and gets the
  // darker background below.
  close->IsBackButton = IsOverFriends();
  close->ButtonClickCallback.Add(this, &ReadyRoomController::OnCloseButtonClicked);

  const auto background = std::make_shared<VariableOpacityBackgroundSettings>();
  background->OpacityStyle = IsOverFriends() ? Opacity::DARK : Opacity::LIGHT;

  VSLUIComponentsMasterViewSettings settings;
  // Components that are switched off are added too, with IsEnabled false, so the set has the same
  // members on each opening.
  settings.AddComponentSetting<VariableOpacityBackground>(background);
  settings.AddComponentSetting<ReadyRoomTitles>(Titles());
  settings.AddComponentSetting<UITextLabel>(TableFacts());
  settings.AddComponentSetting<CloseOrBackButton>(close);
  settings.AddComponentSetting<PlayerBalance>(Balance());
  settings.AddComponentSetting<ReadyRoomCamera>(std::make_shared<VSLUIComponentSettingsBase>());
  settings.AddComponentSetting<TimerButton>(TimerButtonSettings());
  settings.AddComponentSetting<InviteDisplay>(Inviter());
  settings.AddComponentSetting<PlayerMessage>(Message());
  settings.AddComponentSetting<LiveOpsMultiplier>(Mission());
  settings.AddComponentSetting<ReadyRoomFriendsList>(Friends());
  return settings;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Balance() const {
  const auto balance = std::make_shared<PlayerBalanceSettings>();
  balance->Amount = TextHelper::CurrencyString(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), false);
  return balance;
}

// The line with the table's name, its blinds and the player's buy-in.
std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::TableFacts() const {
  const auto facts = std::make_shared<UITextLabelSettings>();
  const auto* table = _model.ExpectedTable();
  // Without an expected table the line is hidden, and the null pointer isn't touched further down.
  facts->IsEnabled = table;
  if (!table) return facts;
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  // The buy-in is the chosen one, or the table's limit if none is chosen, but no more than he
  // owns. With a limit of 20000 and none chosen, 50000 chips give 20000 and 5000 chips give 5000.
  const auto buyIn = std::min(chips, _model.GetBuyIn() > 0 ? _model.GetBuyIn() : table->tablelimit);
  const auto money = [](std::int64_t amount) { return TextHelper::CurrencyString(amount); };
  // Below the table's minimum a buy-in would mislead, so the minimum is named: 300 chips at a
  // table with a minimum of 1000 read "from" and the text for 1000.
  const auto brought = chips < table->tablelow ? "from " + money(table->tablelow) : money(buyIn);
  facts->LabelText = Format("{0} · {1}/{2} · buy-in {3}", table->tablename, money(table->sb), money(table->bb), brought);
  return facts;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Titles() const {
  const auto titles = std::make_shared<ReadyRoomTitlesSettings>();
  // Texts and colours are both needed, because the same kind is looked up in each of them.
  titles->IsEnabled = _references->ReadyRoomTitles && _references->ReadyRoomTitleColors;
  const auto kind = TableKind(_parameters.GameType);
  if (!titles->IsEnabled || kind.empty()) return titles;
  const auto texts = _references->ReadyRoomTitles->FetchPlayerMessageDataById(kind);
  titles->Title = texts.MessageTitle;
  titles->SubTitle = texts.MessageBody;
  titles->subtitleColor = _references->ReadyRoomTitleColors->FetchColorById(kind);
  return titles;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::TimerButtonSettings() {
  // The namespace is spelled out because this method has the same name as the struct and hides it
  // inside the class.
  const auto button = std::make_shared<Vostrel::TimerButtonSettings>();
  const auto& config = _references->ReadyRoomTimerButtonConfig;
  // With recommended tables switched on, a game of type "s" has no button here, unless this is the
  // initial state or he is joining friends.
  const bool isChosenElsewhere = _parameters.GameType == "s" && _model.Response().recommended_tables_enabled;
  button->IsEnabled = config && !(isChosenElsewhere && !_parameters.IsInitialState && !_parameters.JoiningFriends);
  if (!button->IsEnabled) return button;
  // This recomputes the model's check as well as returning it, so building the button settings
  // changes the model and the method can't be const.
  const bool canPay = _model.UpdateHasEnoughMoney();
  // There is time to count down only when he can pay and the game isn't of type "f"; otherwise it
  // is 0.
  button->TimerButtonTime = canPay && _parameters.GameType != "f" ? config->timerTime : 0;
  button->DesiredStopPercentage = config->desiredStopTimerPercentage;
  button->StartTimer = _model.Response().timer_button_auto_start;
  button->ButtonLabel = config->Label(canPay ? "Play" : "Get chips");
  button->SkinType = canPay ? TimerButtonSkinType::PLAY : TimerButtonSkinType::GET_CHIPS;
  button->OnClickCallback.Add(this, &ReadyRoomController::OnTimerButtonClick);
  button->OnTimerEndsCallback.Add(this, &ReadyRoomController::OnTimerFinished);
  return button;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Message() const {
  const auto message = std::make_shared<PlayerMessageSettings>();
  const bool isFirst = _parameters.IsInitialState;
  const auto& texts = isFirst ? _references->ReadyToGoMessages : _references->RandomPlayerMessages;
  // The initial state has its own fixed message. After that a random one is shown, and just for
  // games of type "y".
  message->IsEnabled = texts && (isFirst || _parameters.GameType == "y");
  if (!message->IsEnabled) return message;
  const auto text = isFirst ? texts->FetchPlayerMessageDataById("ready_to_go") : texts->FetchRandomMessageData();
  message->MessageTitle = text.MessageTitle;
  message->MessageBody = text.MessageBody;
  return message;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Inviter() const {
  const auto inviter = std::make_shared<InviteDisplaySettings>();
  // An empty sender id doesn't count as the player's own, so an invitation without an id still
  // shows its sender.
  const bool isMe = !_parameters.SenderId.empty() && _parameters.SenderId == Models().PlayerId();
  inviter->IsEnabled = _parameters.JoiningFriends && !isMe;
  inviter->InviterName = _parameters.SenderName;
  inviter->InviterAvatar = _parameters.SenderAvatar;
  inviter->InviteTitle = "You are joining";
  return inviter;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Mission() const {
  const auto mission = std::make_shared<LiveOpsMultiplierSettings>();
  // This meets the timer button's rule from the other side: in a game of type "s", outside the
  // initial state and without friends to join, recommended tables hide the button, and their
  // absence shows this badge.
  mission->IsEnabled = _parameters.GameType == "s" && !_parameters.IsInitialState && !_parameters.JoiningFriends &&
                       !_model.Response().recommended_tables_enabled;
  mission->TableId = _model.Table().tableId;
  return mission;
}

std::shared_ptr<VSLUIComponentSettingsBase> ReadyRoomController::Friends() {
  const auto friends = std::make_shared<ReadyRoomFriendsListSettings>();
  // The vector is copied, so a later removal from _parameters doesn't alter what the strip was
  // given.
  friends->Friends = _parameters.InvitedFriends;
  friends->IsEnabled = !friends->Friends.empty();
  friends->RemoveFriendCallBack.Add(this, &ReadyRoomController::OnFriendRemoved);
  return friends;
}

// The player may get chips while the room is open.
void ReadyRoomController::OnBalanceChanged(const VSLOnCurrencyChangeEvent& event) {
  const bool isSeated = Models().curGameId != 0;  // the chips went to his seat, and the table is about to open
  if (event.CurrencyType != VSLCurrency::chips || isSeated || !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::ready_room)) return;
  // These three depend on the chips. The rest is left out of the update and stays as it was, among
  // it the strip of friends.
  VSLUIComponentsMasterViewSettings changed;
  changed.AddComponentSetting<PlayerBalance>(Balance());
  changed.AddComponentSetting<UITextLabel>(TableFacts());
  changed.AddComponentSetting<TimerButton>(TimerButtonSettings());
  DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::ready_room, changed);
}

// ---- What the player does

void ReadyRoomController::OnCloseButtonClicked() {
  ReadyRoomOutput output;
  output.Result = ControllerResult::Back;
  RunCallback(output);
}

void ReadyRoomController::OnFriendRemoved(const std::string& friendId) {
  // The list is shortened before the listener is told, so whoever asks for InvitedFriends() in
  // that call already sees it without the friend.
  std::erase_if(_parameters.InvitedFriends, [&](const auto& contact) { return contact->friendId == friendId; });
  _parameters.FriendRemoved.SafeInvoke(friendId);
}

void ReadyRoomController::OnTimerButtonClick(float secondsLeft) {
  // Zero from the button means that no countdown ran, and becomes "none". When the countdown
  // itself ends, OnTimerFinished passes a real 0 instead, so analytics can tell the two apart: one
  // event lacks time_left, the other has 0.
  SelectTable(secondsLeft > 0 ? std::optional(secondsLeft) : std::nullopt);
}

void ReadyRoomController::SelectTable(std::optional<float> secondsLeft) {
  VSLUIComponentsMasterViewSettings changed;
  // Building the settings again refreshes the label, the time and the model's check of chips
  // before the result is reported below.
  changed.AddComponentSetting<TimerButton>(TimerButtonSettings());
  DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::ready_room, changed);
  SendAnalytics(VSLEventNames::ready_room_selected_table, secondsLeft);
  const bool isQuickSelect = _parameters.GameType == "y" && !_parameters.IsJoinByTableId;
  // A quick game with too few chips has no table chosen by the player, so the first recommended
  // one is taken before Report reads the model's table. A join by table id keeps its own table.
  if (isQuickSelect && !_model.UpdateHasEnoughMoney()) _model.TakeRecommendedTable(ReadyRoomModel::Which::First);
  Report(_model.HasEnoughMoney(), isQuickSelect);
}

void ReadyRoomController::OfferChips() {
  // At the opening the last recommended table is taken, not the first as after a press. If the
  // model has none to take, nothing is reported and the room just stays open.
  if (_model.TakeRecommendedTable(ReadyRoomModel::Which::Last)) Report(false, true);
}

void ReadyRoomController::Report(bool hasEnoughMoney, bool isQuickSelect) {
  // Result keeps its default here. The manager picks out Back and Fail and treats the rest as a
  // choice of table.
  ReadyRoomOutput output;
  output.Table = _model.Table();
  output.BuyIn = _model.GetBuyIn();
  output.HasEnoughMoney = hasEnoughMoney;
  output.IsQuickSelect = isQuickSelect;
  RunCallback(output);
}

void ReadyRoomController::SendAnalytics(VSLEventNames event, std::optional<float> timeLeft) const {
  std::string invitees;
  // The separator follows each id, also the last: friends "a" and "b" give "a, b, ".
  for (const auto& contact : _parameters.InvitedFriends) invitees += contact->friendId + ", ";
  using enum VSLDataKey;
  AnalyticsManager::Texts texts{
      {session_id, AppManager::Instance()->SessionID}, {table_type, _parameters.GameType},
      {type, TableType(_parameters.GameType)},         {ready_room_initial_state, _parameters.IsInitialState ? "True" : "False"},
      {ready_room_inviter, _parameters.SenderId},      {ready_room_invitees, invitees}};
  // "none" marks a missing table session, and the field is then left out.
  if (Models().tableSessionId != "none") texts.emplace_back(table_session_id, Models().tableSessionId);
  // At most two decimals are sent, so 7.256 seconds become 7.26.
  if (timeLeft) texts.emplace_back(time_left, Format("{0:0.##}", *timeLeft));
  AnalyticsManager::LogTexts(event, texts);
}

// ---- The dialog

void ReadyRoomDialog::Show(const ReadyRoomDialogData& data) {
  // The full set is kept because Clear needs it to reach the same components again.
  _settings = data.settings;
  _back = data.back;
  _settings.Invoke(UIComponentActionType::initialize, GetNode());
}

// Boxed component settings update just the components they name; other data goes to the base
// class. The kept _settings aren't replaced by an update, so Clear still covers the components
// from the opening and not merely those that changed last.
void ReadyRoomDialog::UpdateData(const Boxed& data) {
  const auto* changed = data.As<VSLUIComponentsMasterViewSettings>();
  if (changed) changed->Invoke(UIComponentActionType::update, GetNode());
  else VSLDialogOf::UpdateData(data);
}

void ReadyRoomDialog::Clear() {
  // The components are cleared first, with the dialog's node at hand, and the base class follows.
  _settings.Invoke(UIComponentActionType::clear, GetNode());
  VSLDialogOf::Clear();
}

}  // namespace Vostrel
