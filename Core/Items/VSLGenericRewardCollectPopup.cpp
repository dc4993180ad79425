/*
 * Fills the popup with its rewards and optional subtitle, and hooks into the actions of its data:
 * closing brings the screen's UI back, a claim closes the popup.
 */
#include "Core/Items/VSLGenericRewardCollectPopup.h"

#include "Core/Popups/IVSLPopupSurroundings.h"

namespace Vostrel {
namespace {

const Registered<VSLGenericRewardCollectPopup> registered;

}  // namespace

void VSLGenericRewardCollectPopup::Describe(Description<VSLGenericRewardCollectPopup>& d) {
  using T = VSLGenericRewardCollectPopup;
  d.Base<VSLBasePopupOf>().Fields<&T::itemsContainerView>().Optional<&T::subTitleText>();
}

void VSLGenericRewardCollectPopup::Init(std::shared_ptr<VSLBasePopupData> popupData) {
  // The base goes first, since the lines below use InjectedData.
  VSLBasePopupOf::Init(std::move(popupData));
  InjectedData->CloseActions.Add([] {
    if (const auto game = IVSLPopupSurroundings::Current) game->ShowScreenUI();
  });
  // The server may answer the claim before the popup has finished opening.
  InjectedData->ClaimActions.Add(this, &VSLGenericRewardCollectPopup::CloseOnceOpen);
  SetTexts();
  itemsContainerView->Init(Data().AggregatedRewardData);
}

void VSLGenericRewardCollectPopup::SetTexts() {
  // Only the first text is used; without one the subtitle stays as it is.
  if (subTitleText && !InjectedData->Texts.empty()) subTitleText->SetText(Boxed(InjectedData->Texts.front()));
}

}  // namespace Vostrel
