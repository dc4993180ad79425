/*
 * Builds a row of the store from its template, fills it and lets its parts pop up. Make creates
 * the row and notes which set and cashier it stands for, Show writes the contents, and Appear
 * animates whatever is active by then, so it belongs after Show. The cards are reused from one
 * Show to the next, and new ones are copied only when there are too few.
 */
#include "Features/Store/CashierView.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<CashierView> cashierViewRegistered;

constexpr float kComingUp = 0.32f, kNextComesAfter = 0.045f;

}  // namespace

void CashierView::Describe(Description<CashierView>& d) {
  using T = CashierView;
  d.Base<Component>().Fields<&T::_titleText, &T::_ribbon, &T::infoToggle, &T::countdown, &T::_couponView, &T::offers>();
  d.Optional<&T::bestOffer>();
}

CashierView* CashierView::Make(const CashierViewSettings& row, Node& parent) {
  if (!row.Template) return nullptr;
  Node& made = row.Template->Copy(&parent);
  made.SetActive(true);
  auto* view = made.Get<CashierView>();
  // A template without the component is a mistake in the data; the copy is removed again so that
  // no dead row stays in the parent.
  if (!view) {
    VSLLogger::LogException(made.name + " is no row of the store");
    Destroy(&made);
    return nullptr;
  }
  // Shows compares these two to find the row again. Show doesn't write them, so a view keeps its
  // identity for life.
  view->_setKey = row.SetKey;
  view->_cashierId = row.CashierId;
  return view;
}

void CashierView::Show(const CashierViewSettings& row) {
  _titleText->text = row.Title;
  _ribbon->GetNode().SetActive(static_cast<bool>(row.Ribbon));
  _ribbon->sprite = row.Ribbon;
  infoToggle->Initialize(row.InfoToggleSettings);
  countdown->Show(row.CashierId);
  // Comes after countdown->Show, so that hiding has the last word.
  if (row.CouponSettings && row.CouponSettings->Applied) countdown->GetNode().SetActive(false);  // the coupon shows the time itself
  _couponView->Show(row.CouponSettings);
  ShowOffers(row.StoreOffersSettings);
}

void CashierView::Appear() {
  float delay = 0;
  const auto comeUp = [&](Node& node, Ease ease) {
    // A hidden part takes no turn. With no coupon, a best offer and three cards, the delays are 0,
    // 0.045, 0.09 and 0.135 seconds, and the last card is done after 0.455.
    if (!node.IsActive()) return;
    // An earlier animation that still runs would go on changing the scale set below.
    Tween::KillAll(node);
    node.SetScale({0, 0, 1});
    Tween::Scale(node, 1, kComingUp).Ease(ease).Delay(delay);
    delay += kNextComesAfter;
  };
  comeUp(_couponView->GetNode(), Ease::OutCubic);
  if (bestOffer) comeUp(bestOffer->GetNode(), Ease::OutCubic);
  for (std::size_t i = 0; i < offers->ChildCount(); ++i) comeUp(offers->Child(i), Ease::OutBack);
}

// The list is taken by value, because the best offer is erased from it and the caller's list must
// stay whole.
void CashierView::ShowOffers(std::vector<std::shared_ptr<VSLStoreOfferViewSettings>> all) {
  if (bestOffer) {
    // Only the first offer with this mark gets the special place; further ones stay among the
    // cards. A row without that place shows them all as cards.
    const auto best =
        std::ranges::find_if(all, [](const auto& offer) { return Has(offer->DecorationType, StoreOfferDecorationType::MOST_VALUE); });
    bestOffer->GetNode().SetActive(best != all.end());
    if (best != all.end()) {
      bestOffer->UpdateComponent(**best);
      // Erased so that it doesn't appear twice, and only after its use, since erasing invalidates
      // the iterator.
      all.erase(best);
    }
  }
  while (offers->ChildCount() < all.size()) offers->Child(0).Copy(offers.Get()).SetActive(true);
  // Cards beyond the offers are hidden and kept for later: with four cards and two offers, the
  // last two are switched off.
  for (std::size_t i = 0; i < offers->ChildCount(); ++i) {
    Node& card = offers->Child(i);
    if (i < all.size()) card.Get<VSLStoreOfferView>()->UpdateComponent(*all[i]);
    else card.SetActive(false);
  }
  offers->SetActive(!all.empty());
}

}  // namespace Vostrel
