/*
 * Fills a one-message toaster, and lets ShowInfo update the one on the screen instead of queueing
 * another behind it.
 */
#include "App/Dialogs/InfoToaster.h"

#include "App/Dialogs/DialogsManager.h"

namespace Vostrel {

FIELDS(InfoToasterData, &T::message, &T::autoCloseTimer)

void ShowInfo(std::string message) {
  const InfoToasterData info{.message = std::move(message), .autoCloseTimer = 3};
  const auto dialogs = DialogsManager::Instance();
  if (dialogs->IsShowing(VSLDialogsEnum::information)) dialogs->UpdateDialog(VSLDialogsEnum::information, info);
  else dialogs->AddToasterToQueue(VSLDialogsEnum::information, info);
}

namespace {
const Registered<InfoToaster> registered;
}

FIELDS_OF(VSLBaseToaster, InfoToaster, &T::_iconContainer, &T::_icon, &T::_iconBackground, &T::_text)

void InfoToaster::Show(const InfoToasterData& info) {
  _iconContainer->SetActive(bool(info.displayIcon));
  _icon->sprite = info.displayIcon;
  _iconBackground->color = info.displayColor;
  _text->text = info.message;
  // Shorter times are raised to the minimum: 0.2 becomes 1, while ShowInfo's 3 stays.
  CloseAfter(std::max(info.autoCloseTimer, InfoToasterData::MIN_AUTO_CLOSE_TIMER));
}

void InfoToaster::UpdateData(const Boxed& data) {
  VSLBaseToaster::UpdateData(data);
  // Only an open toaster is filled anew, which also restarts its closing time.
  if (GetNode().IsActive()) Initialize(data);
}

}  // namespace Vostrel
