/*
 * Shows a copy of the touched card large, flies it from its place to the target, and reports
 * entering and leaving the page through the actions in its data.
 */
#include "Features/Album/VSLCardPageView.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<VSLCardPageView> registered;

}  // namespace

void VSLCardPageView::Init(VSLCardPageComponentData data) {
  VSLBaseMonoOf::Init(std::move(data));
  InjectedData.PageEnterAction.SafeInvoke(std::string(VSLAlbumPopupPages::CARD_PAGE));
  pageDisplayComponent->TryShow();
  // The record is shared with the page of the set. Changing OnCardClicked on the original would
  // make the small card close this page instead of opening it.
  const auto large = std::make_shared<VSLInAlbumCardComponentData>(*InjectedData.baseCardComponentData);
  large->OnCardClicked = {};
  large->OnCardClicked.Add(this, [this](const auto&, Node&) { OnCloseButtonClicked(); });
  albumCardComponent->Init(large);
  albumCardComponent->SetWatched();
  Node& card = albumCardComponent->GetNode();
  card.SetPosition(InjectedData.CardRectTransform->Position());
  card.SetScale({1, 1, 1});
  Tween::MoveWorld(card, targetRectTransform->Position(), flightSeconds).Ease(Ease::OutCubic);
  Tween::Scale(card, targetRectTransform->Scale(), flightSeconds).Ease(Ease::OutBack);
}

void VSLCardPageView::OnCloseButtonClicked() {
  // The exit is reported from the callback given to TryHide, not straight from the click.
  pageDisplayComponent->TryHide(false, [this] { InjectedData.PageExitAction.SafeInvoke(std::string(VSLAlbumPopupPages::CARD_PAGE)); });
}

void VSLCardPageView::Describe(Description<VSLCardPageView>& d) {
  using T = VSLCardPageView;
  d.Base<VSLBaseMonoOf>().Fields<&T::albumCardComponent, &T::pageDisplayComponent, &T::targetRectTransform, &T::flightSeconds>();
  d.Methods<&T::OnCloseButtonClicked>();
}

}  // namespace Vostrel
