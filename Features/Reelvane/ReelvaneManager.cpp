/*
 * Loads the slot machine's asset bundle, opens and closes its dialog, and passes on what the
 * server answers to a spin. Initialize starts the load once the settings switch the machine on;
 * until the bundle is there, ShowSlotDialog refuses. The dialog and the wallet's chips view come
 * up together, and the dialog's Gone callback takes the view away again. Spin answers arrive as
 * server pushes, update SlotSettings first and then go to the dialog.
 */
#include "Features/Reelvane/ReelvaneManager.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Reelvane/SlotSettings.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {
namespace {

constexpr auto kDialog = VSLDialogsEnum::reelvane;
constexpr std::int32_t kNoChips = 39;  // the server's code
const std::string WALLET_ORIGIN_ID = "REELVANE_MANAGER";

ReelvaneManager* Manager() {
  // Null when no service is registered or when it is of another class, so the callers have to
  // check.
  const auto service = FindService<IVSLReelvaneManager>();
  return dynamic_cast<ReelvaneManager*>(service.Get());
}

Node* FetchDialog(VSLDialogsEnum, Node& parent) {
  const auto* manager = Manager();
  return manager ? manager->GetReelvaneDialogInstance(parent) : nullptr;
}
const DialogSource dialogs{{kDialog, &FetchDialog}};

void OnSpin(const ReelVaneSpinResponse& spin) {
  if (auto* manager = Manager()) manager->OnSpinResponse(spin);
}
const ServerPushes spins{{"reelvane_spin", Push<OnSpin>}, {"reelvane_free_spin", Push<OnSpin>}};

}  // namespace

void ReelvaneManager::Describe(Description<ReelvaneManager>& d) {
  d.Base<VSLBaseService>().Implements<IVSLReelvaneManager>().Injected<&ReelvaneManager::_walletService>();
}

void ReelvaneManager::Start() {
  OnInitComplete();
  SetReady();
}

// ---- Content

void ReelvaneManager::Initialize() {
  if (!SlotSettings::Current().enabled) return CloseSlotDialog();
  // Settings can arrive again during a load, and _isLoading keeps a second loop from starting
  // beside the first.
  if (!_bundle && !_isLoading) LoadReelvaneBundle();
}

Task<> ReelvaneManager::LoadReelvaneBundle() {
  co_await EndWith(this);
  _isLoading = true;
  for (GrowingPause pause; !_bundle;) {
    // A copy, taken anew for each try: settings that come in during the pause count for the next
    // request, and the strings stay valid while this one is awaited.
    const auto about = SlotSettings::Config().metadata;
    _bundle = co_await GetService<IVSLAssetFactoryService>()->RequestAndCacheAssetBundle(about.slot_bundle_name, about.slot_bundle_ver);
    if (!_bundle) co_await RealSeconds(pause.Next());
  }
  _isLoading = false;
}

Node* ReelvaneManager::GetReelvaneDialogInstance(Node& parent) const {
  auto* made = _bundle ? _bundle->Load<Node>("Reelvane") : nullptr;
  if (!made) return nullptr;
  made->SetActive(false);
  return &made->Copy(&parent);
}

// ---- The dialog

bool ReelvaneManager::ShowSlotDialog() {
  if (!_bundle || !SlotSettings::Current().enabled || !Models().isInsideGame) return false;
  const auto dialogs = DialogsManager::Instance();
  // An open dialog counts as success, and returning here keeps OnDialogGone from being added a
  // second time.
  if (dialogs->IsShowing(kDialog)) return true;
  _dialog = dynamic_cast<ReelvaneDialog*>(dialogs->ShowDialog(kDialog));
  if (!_dialog) return false;
  _dialog->Gone.AddOnce(this, &ReelvaneManager::OnDialogGone);
  ShowWallet(true);
  return true;
}

void ReelvaneManager::CloseSlotDialog() {
  if (_dialog && _dialog->GetNode().IsActive()) _dialog->CloseDialogInstant();
}

void ReelvaneManager::OnDialogGone(bool isByHand) {
  _wasClosedByHand = isByHand;
  ShowWallet(false);
}

void ReelvaneManager::ShowWallet(bool isShown) {
  // The exchange stores the new state and compares it with the old one, so closing twice sends a
  // single request to the wallet. Without a wallet service the flag stays as it was.
  if (_walletService && std::exchange(_isWalletShown, isShown) != isShown) {
    _walletService->RequestSetWalletCurrencyView(isShown, VSLItemType::Chips, WALLET_ORIGIN_ID);
  }
}

bool ReelvaneManager::OpensByItself() const {
  if (!_bundle || _wasClosedByHand || !ReelvaneDialog::IsAutoOpen()) return false;
  const auto dialogs = DialogsManager::Instance();
  return !dialogs->IsScreenCovered() && !dialogs->IsAnyDialogShowing() && !TablePanel::IsAnyOpen();
}

// ---- Spins

void ReelvaneManager::OnSpinResponse(const ReelVaneSpinResponse& spin) {
  // Running out of chips is an expected answer and isn't logged. Code 39 sets isNoBalance and
  // leaves isError false, another code does the reverse, and neither brings a hand.
  const bool isNoBalance = spin.IsError() && spin.error->code == kNoChips;
  if (!spin.IsError()) SlotSettings::TakeSpin(spin.free_spins, spin.win);
  else if (!isNoBalance) {
    VSLLogger::LogError(
        Format("{0} OnSlotSpinResponse error: {1} - {2} ({3})", Name(), spin.error->code, spin.error->error, spin.error->message));
  }
  // With no dialog to take the result, the server is asked for the balance instead.
  if (!_dialog) return void(AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE));
  ReelvaneDialogUpdateData news{.winText = spin.winText, .win = spin.win, .isNoBalance = isNoBalance};
  news.isError = spin.IsError() && !isNoBalance;
  if (!spin.IsError()) {
    news.hand = spin.hand_data.hand;
    news.highlighted = spin.hand_data.highlighted;
  }
  _dialog->UpdateData(news);  // a closed one too has to learn that its spin is over
}

}  // namespace Vostrel
