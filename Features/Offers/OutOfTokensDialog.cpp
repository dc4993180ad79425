/*
 * Shows the first offer of its request and sells it or gives it away. A click reports itself and
 * starts the purchase; the dialog closes whatever the result, but the request is marked as bought
 * only for a verified one. Purchase and gain work on copies, so they finish even if the dialog is
 * gone.
 */
#include "Features/Offers/OutOfTokensDialog.h"

#include "App/Purchases/OfferCard.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Offers/Gains.h"

namespace Vostrel {
namespace {

const Registered<OutOfTokensDialog> registered;

}  // namespace

void OutOfTokensDialog::Describe(Description<OutOfTokensDialog>& d) {
  using T = OutOfTokensDialog;
  d.Base<VSLBasePopupOf>().Fields<&T::priceText, &T::amountText, &T::content, &T::buyButton>();
  d.Optional<&T::icon, &T::titleText>().Methods<&T::OnBuyClicked>();
}

void OutOfTokensDialog::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  VSLBasePopupOf::Init(std::move(injectedData));
  const auto& tokens = Offer().currencies.front();
  if (const auto& title = Data().Offer.CashierData.title; titleText && !title.empty()) titleText->text = title;
  priceText->text = BuildOfferPrice(Offer())->Amount;
  amountText->text = TextHelper::CurrencyString(tokens.value, false, "");
  Ref<Sprite> picture;
  const auto icons = VSLCurrenciesAssetsProvider::Instance();
  // If no icon is found, the image stays as it was.
  if (icon && icons->TryGetCurrencyIcon(VSLCurrenciesIconsMapType::store, tokens.type, picture)) icon->sprite = picture;
  buyButton->onClick.AddOnce(this, &OutOfTokensDialog::OnBuyClicked);
}

void OutOfTokensDialog::OnBuyClicked() {
  // Hidden content means that a paid purchase is under way, so further clicks are ignored.
  if (IsClosing || !content->IsActive()) return;
  Report("impression_action", "purchase");
  Buy();
}

Task<> OutOfTokensDialog::Buy() {
  const Ref self(this);
  // Copied before the wait, because members can't be read afterwards if the dialog has been
  // destroyed.
  const auto data = std::static_pointer_cast<const VSLOutOfCurrencyPopupData>(InjectedData);
  const auto offer = Offer();
  content->SetActive(offer.isFree);
  const auto status = co_await BuyOffer(data, offer);
  if (self) CloseOnceOpen();
  if (status != VSLPurchaseStatus::Verified) co_return;
  if (offer.isFree) co_return data->Bought();  // the thanks have shown the gift
  // The callback holds the request until the gain has been shown. Otherwise closing the dialog
  // could end it as declined first.
  ShowGain(offer.currencies.front(), false, [data] { data->Bought(); });
}

// ---- Analytics

void OutOfTokensDialog::Report(const char* eventType, const char* action, AnalyticsManager::Parameters more) const {
  more[VSLDataKey::currency_type] = Boxed(EnumName(Offer().currencies.front().type));
  more[VSLDataKey::offer_id] = Offer().id;
  ReportOffer(Data().Offer, eventType, action, std::move(more));
}

void OutOfTokensDialog::InvokeOpenImpressionEvent() {
  Report("impression_view", "open", {{VSLDataKey::auto_shown, InjectedData->AutoShow ? "True" : "False"}});
}

}  // namespace Vostrel
