#include "Features/Table/UIManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

using enum LocalizationEnum;

const Registered<UIManager, WaitingButton> registered;

constexpr float _autoMoveDelay = 0.5f;
constexpr std::int64_t _handRankSteps = 43, _scaledHandRank = 99;

std::shared_ptr<GameModel> Game() { return Table().gameData; }
std::shared_ptr<PlayerModel> Player() { return Models().playerModel; }

bool IsRegular() {
  const auto joined = Table().joinedGameData;
  return !joined || joined->gameType == VSLTableData::GameType::Regular;
}

std::string CallCaption(std::int64_t amount) {
  auto text = LanguagesManager::GetText(GAME_SCREEN_GAME_ACTION_CALL);
  constexpr std::string_view parameter = "{GAME_ACTION_CALL_AMOUNT}";
  if (const auto at = text.find(parameter); at != std::string::npos) {
    text.replace(at, parameter.size(), amount < 1 ? "" : TextHelper::CurrencyString(amount));
  }
  return text;
}

}  // namespace

// ---- WaitingButton

void WaitingButton::Set(const std::string& caption, bool isInteractable) {
  label->text = caption;
  label->SetAlpha(isInteractable ? 1 : 0.4f);
  button->interactable = isInteractable;
}

void WaitingButton::Describe(Description<WaitingButton>& d) {
  d.Base<Component>().Fields<&WaitingButton::button, &WaitingButton::on, &WaitingButton::label>();
}

// ---- States

void UIManager::OnStart() { betControl->ONConfirm.Add(this, &UIManager::OnBetControlConfirm); }

void UIManager::ShowUI(std::string_view state, bool isMine) {
  waitingPanel->SetActive(false);
  if (state == "playerTurn") return PlayerTurn(isMine);
  ClearWitingTurnButtons();
  if (state == "stopGame") return;
  if (state == "GAME_EMPTY_TABLE") return HideHand();
  ClearPersistentStates();
  ClearState();
  if (state == "startGame") return UpdateWinType("");
  HideHand();
}

void UIManager::ClearPersistentStates() {
  isPauseMode = isWinnerMode = false;
  footerLabel->text.clear();
}

void UIManager::ClearState() {
  footerLabel->text.clear();
  for (const auto& card : {card1Image, card2Image}) card->SetColor(Color::White());
  CardImageOutline1->SetActive(false);
  CardImageOutline2->SetActive(false);
}

void UIManager::HideHand() {
  footerMenu->SetActive(false);
  cardsObj->SetActive(false);
  handRank->SetActive(false);
}

void UIManager::PlayerTurn(bool isMine) {
  if (isWinnerMode) return;
  if (isMine) {
    SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::MY_TURN);
    if (Models().settingsData.vibrationEnabled) Engine::Kits::Phone().Vibrate();
    DialogsManager::Instance()->CloseAllDialogsBesides({});
    GetService<IVSLPopupService>()->OnTablePlayerTurn();
  }
  if (isMine && IsLastButtonClickValid()) {
    ActiveLastButtonClick();
  } else {
    footerMenu->SetActive(true);
    const auto player = Player();
    const bool isAllIn = player && player->hasCards && player->potOnTable == 0;
    SetPlayerVisuals(isMine && !isPauseMode);
    othersTurnPanel->SetActive(!isMine && !isPauseMode && !isAllIn);
  }
  if (isMine) ClearWitingTurnButtons();
  UpdateData();
}

void UIManager::SetPlayerVisuals(bool isVisible) { playerTurnPanel->SetActive(isVisible); }

void UIManager::SetFoldMode() {
  if (std::exchange(isPauseMode, true)) return;
  for (const auto& card : {card1Image, card2Image}) card->SetColor(kDimmed);
  SetPlayerVisuals(false);
  othersTurnPanel->SetActive(false);
  footerLabel->text = LanguagesManager::GetText(GAME_SCREEN_GAME_ACTION_FOLD);
}

void UIManager::SetAllinMode() {
  if (isWinnerMode) return;
  isPauseMode = true;
  ShowFooterText(FooterTexts::ALL_IN);
}

void UIManager::SetWinnerMode(const std::string& winningCards) {
  isWinnerMode = true;
  ShowFooterText(FooterTexts::WINNER);
  const auto player = Player();
  if (winningCards.empty() || !player) return;
  const auto show = [&](CardBuilder2D& card, Node& outline, const std::string& code) {
    const bool isWinning = !code.empty() && winningCards.find(code) != std::string::npos;
    outline.SetActive(isWinning);
    card.SetColor(isWinning ? Color::White() : kDimmed);
  };
  show(*card1Image, *CardImageOutline1, player->card1);
  show(*card2Image, *CardImageOutline2, player->card2);
}

void UIManager::ShowFooterText(FooterTexts text) {
  SetPlayerVisuals(false);
  othersTurnPanel->SetActive(false);
  footerMenu->SetActive(true);
  switch (text) {
    case FooterTexts::EMPTY: footerLabel->text.clear(); break;
    case FooterTexts::WINNER: footerLabel->text = "You win!"; break;
    case FooterTexts::ALL_IN: footerLabel->text = "ALL IN"; break;
    case FooterTexts::WAIT: footerLabel->text = "You join with the next hand"; break;
  }
}

void UIManager::UpdatePotAmount(const std::string& amount) {
  pot->SetActive(!amount.empty());
  potLabel->text = amount;
}

void UIManager::UpdateWinType(const std::string& name) {
  winType->SetActive(!name.empty());
  winTypeLabel->text = name;
}

// ---- The models

void UIManager::UpdateData() {
  const auto game = Game();
  const auto player = Player();
  if (!game || !game->tableData || !player) return;
  const auto& table = *game->tableData;
  tableLabel->text = table.tablename + "  <color=#B9C4F2>" + TextHelper::CurrencyString(table.sb) + " / " +
                     TextHelper::CurrencyString(table.bb) + "</color>";
  if (player->playerAction == "wait") {
    HideHand();
    if (!Table().IsTableEmpty()) ShowFooterText(FooterTexts::WAIT);
    return;
  }
  ShowHandRank(game->handRank, game->handName);
  if (player->hasCards) {
    UpdateCards();
    if (!isPauseMode) UpdateMoves();
    return;
  }
  if (isPauseMode) return;
  HideHand();
  if (game->players.size() != 1) return;
  funText->text = game->tableData->wait_message;
  waitingPanel->SetActive(true);
}

void UIManager::UpdateCards() {
  const auto player = Player();
  const bool isDealing = Game()->hand == GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS;  // they are on their way to him
  const bool hasBoth = !isDealing && !player->card1.empty() && !player->card2.empty();
  cardsObj->SetActive(hasBoth);
  if (!hasBoth) return;
  card1Image->BuildCard(player->card1);
  card2Image->BuildCard(player->card2);
  if (isWinnerMode) return;
  const Color tint = player->playerAction == "fold" ? kDimmed : Color::White();
  card1Image->SetColor(tint);
  card2Image->SetColor(tint);
}

void UIManager::UpdateMoves() {
  const auto game = Game();
  const auto player = Player();
  const auto& table = *game->tableData;
  const auto call = game->GetPlayerCallBet();
  const bool isRegular = IsRegular(), isChecked = game->isChecked;
  const bool isDropped = lastButtonClick == "check" || (lastButtonClick == "call" && call > waitingCall);
  if (!isChecked && isDropped) ClearWitingTurnButtons();

  const bool canRaise = player->potOnTable >= table.mraise;
  checkButton->SetActive(isRegular && isChecked);
  callButton->SetActive(isRegular && !isChecked && (canRaise || call < player->potOnTable));
  callLabel->text = CallCaption(call);
  betControl->GetNode().SetActive(!isRegular || isChecked || !canRaise || call + player->lbet < table.maxraise);
  UpdateBetControl();

  using Manager = LanguagesManager;
  waitingCheckFoldButton->Set(Manager::GetText(isRegular && isChecked ? GAME_SCREEN_GAME_ACTION_CHECK_OR_FOLD
                                                                      : GAME_SCREEN_GAME_ACTION_FOLD));
  waitingCheckButton->GetNode().SetActive(isRegular);
  waitingCheckButton->Set(call < 1 ? Manager::GetText(GAME_SCREEN_GAME_ACTION_CHECK) : CallCaption(call),
                          isChecked || call > 0 || player->lbet == table.bb);
  waitingCallAnyButton->Set(Manager::GetText(isRegular && canRaise ? GAME_SCREEN_GAME_ACTION_CALL_ANY
                                                                   : GAME_SCREEN_GAME_ACTION_ALLIN));
}

void UIManager::UpdateBetControl() {
  if (const auto game = Game()) betControl->UpdateData(*game, Player()->potOnTable);
}

void UIManager::ShowHandRank(std::int64_t value, const std::string& name) {
  const float part = static_cast<float>(value) / static_cast<float>(value > _scaledHandRank ? 100 : _handRankSteps);
  handRank->SetActive(value > 0);
  handRankLabel->text = name;
  handRankFill->fillAmount = std::clamp(part, 0.f, 1.f);
  handRankFill->color = handRankColors.at(part <= 0.15f ? 0 : part <= 0.4f ? 1 : 2);
}

// ---- Moves

void UIManager::OnGameButtonClick(const std::string& action, std::int64_t amount) {
  const auto game = Game();
  const auto player = Player();
  if (isPauseMode || !VSLSocketIOHandler::IsSocketConnected || !game || !game->tableData || !player) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  if (action == "raise") {
    if (player->potOnTable >= game->tableData->mraise) return UpdateBetControl();
    return SendMove("bet", player->potOnTable + player->lbet);
  }
  if (action == "call" || action == "call_any") return SendMove("call", game->GetPlayerCallBet());
  if (action == "auto_allin") {
    SetAllinMode();
    return SendMove("bet", game->tableData->maxraise);
  }
  if (action == "fold") {
    player->hasCards = false;
    SetFoldMode();
  }
  SendMove(action, amount);
}

void UIManager::SendMove(const std::string& action, std::int64_t amount) {
  SetPlayerVisuals(false);
  othersTurnPanel->SetActive(false);
  if (const auto table = GameManager::Instance()) table->OnGameActions(action, amount);
}

void UIManager::OnBetControlConfirm(BetControl*, std::int64_t amount) {
  if (!VSLSocketIOHandler::IsSocketConnected) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  SendMove("bet", amount);
}

// ---- Moves chosen before the turn

void UIManager::OnWaitingCheckClick() {
  if (const auto game = Game()) OnWaitingTurnButtonClick(game->isChecked ? "check" : "call");
}

void UIManager::OnCallAnyButtonClicked() { OnWaitingTurnButtonClick(IsRegular() ? "call_any" : "auto_allin"); }

void UIManager::OnWaitingTurnButtonClick(const std::string& action) {
  if (isPauseMode) return;
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  const bool isTakenBack = lastButtonClick == action;
  ClearWitingTurnButtons();
  if (isTakenBack) return;
  lastButtonClick = action;
  if (const auto game = Game(); game && game->tableData) waitingCall = game->GetPlayerCallBet();
  SetWaitingButtons();
}

void UIManager::SetWaitingButtons() {
  waitingCheckFoldButton->SetSelected(lastButtonClick == "check_or_fold");
  waitingCheckButton->SetSelected(lastButtonClick == "check" || lastButtonClick == "call");
  waitingCallAnyButton->SetSelected(lastButtonClick == "call_any" || lastButtonClick == "auto_allin");
}

void UIManager::ClearWitingTurnButtons() {
  lastButtonClick.clear();
  SetWaitingButtons();
}

bool UIManager::IsLastButtonClickValid() const {
  const auto game = Game();
  if (lastButtonClick.empty() || !game || !game->tableData) return false;
  if (lastButtonClick == "check" && !game->isChecked) return false;
  return lastButtonClick != "call" || game->GetPlayerCallBet() == waitingCall;
}

void UIManager::ActiveLastButtonClick() {
  if (!VSLSocketIOHandler::IsSocketConnected) return;
  const bool isChecked = Game()->isChecked;
  VSLLogger::Log("Auto acting: " + lastButtonClick + " " + (isChecked ? "True" : "False"));
  if (lastButtonClick == "check_or_fold") return OnGameButtonClick(isChecked ? "check" : "fold");
  if (lastButtonClick == "check") return OnGameButtonClick("check");
  Tween::Call(_autoMoveDelay, [this, action = lastButtonClick] { OnGameButtonClick(action); }).Target(*this);
}

void UIManager::Describe(Description<UIManager>& d) {
  using C = UIManager;
  d.Base<Component>()
      .Fields<&C::waitingPanel, &C::footerMenu, &C::playerTurnPanel, &C::othersTurnPanel, &C::checkButton,
              &C::callButton, &C::cardsObj, &C::CardImageOutline1, &C::CardImageOutline2, &C::handRank, &C::pot,
              &C::winType, &C::reconnection, &C::funText, &C::callLabel, &C::handRankLabel, &C::footerLabel,
              &C::potLabel, &C::winTypeLabel, &C::tableLabel, &C::handRankFill, &C::betControl, &C::waitingCheckFoldButton,
              &C::waitingCheckButton, &C::waitingCallAnyButton, &C::card1Image, &C::card2Image, &C::handRankColors>();
  d.Methods<&C::OnCheckClick, &C::OnCallClick, &C::OnFoldClick, &C::OnWaitingCheckFoldClick, &C::OnWaitingCheckClick,
            &C::OnCallAnyButtonClicked>();
}

}  // namespace Vostrel
