/*
 * Shows chip offers as cards and sees one purchase through. A click on a card blocks them all, the
 * end of its animation starts the purchase, and the result either closes the popup or frees the
 * cards. If the player must buy to stay, closing is replaced by giving up, a timer runs, and chips
 * from elsewhere close the popup. The flags for buying, closing and time over keep these events
 * from cutting across each other.
 */
#include "Features/Offers/VSLOutOfCurrencyOfferPopup.h"

#include "App/Purchases/OfferCard.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Sound/Sound.h"
#include "Features/Offers/Gains.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<VSLOOCOfferSettings, VSLOutOfCurrencyOfferPopup> registered;

// Bought chips are seen to arrive, unless the player is taken to another table with them at once.
void ShowBoughtChips(const VSLPricingOfferData& offer, VSLDialogPurchaseType purpose) {
  using enum VSLDialogPurchaseType;
  // For other purposes ShowGain isn't called, so the balance isn't credited here either.
  if (purpose != FIND_TABLE && purpose != MID_GAME_PURCHASE && purpose != REBUY && purpose != BANNER_JOIN) return;
  for (const auto& currency : offer.currencies) ShowGain(currency, false);
}

void Report(const VSLPurchaseOfferResponseData& offer, const char* eventType, const char* action, AnalyticsManager::Parameters more = {}) {
  more[VSLDataKey::currency_type] = "chips";
  ReportOffer(offer, eventType, action, std::move(more));
}

}  // namespace

FIELDS(VSLOOCOfferSettings, &T::SalePercentageStringFormat)

void VSLOutOfCurrencyOfferPopup::Describe(Description<VSLOutOfCurrencyOfferPopup>& d) {
  using T = VSLOutOfCurrencyOfferPopup;
  d.Base<VSLBasePopupOf>().Fields<&T::giveUpButton, &T::offerViews, &T::kickTimer, &T::closeAnimationDuration, &T::offerSettings>();
  d.Optional<&T::animator, &T::titleText>().Methods<&T::GiveUp>();
}

// ---- Opening

void VSLOutOfCurrencyOfferPopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  const auto& data = static_cast<const VSLOutOfCurrencyPopupData&>(*injectedData);
  _mustBuy = MustBuyToStay(data.Rebuy);
  IsSupportingBackButton = !_mustBuy;
  if (titleText && !data.Texts.empty()) titleText->text = data.Texts.front();
  VSLBasePopupOf::Init(std::move(injectedData));
  giveUpButton->GetNode().SetActive(_mustBuy);
  if (closeButton) closeButton->GetNode().SetActive(!_mustBuy);
  kickTimer->GetNode().SetActive(_mustBuy);
  if (_mustBuy) {
    // Remembered from the opening: if the balance was enough already, a later change of it is no
    // reason to close.
    _lacksChips = !HasChipsFor(data.Rebuy);
    Callback<> over;
    over.Add(this, &VSLOutOfCurrencyOfferPopup::OnTimeIsOver);
    kickTimer->Init(VSLTimerRoundedComponentData{Models().configData.kickTimer, over, true});
    // Chips may show up in the table's state or in the balance, so both are listened to.
    Table().GotState.Add(this, &VSLOutOfCurrencyOfferPopup::OnChips);
    GetService<IVSLEventsService>()->AddEventListener<VSLOnCurrencyChangeEvent>(this, &VSLOutOfCurrencyOfferPopup::OnChips);
  }
  ShowCards();
}

Task<> VSLOutOfCurrencyOfferPopup::ShowCards() {
  co_await EndWith(this);
  const auto offers = Data().Offer.CashierData.offers;
  // Five offers with three views give three cards; the rest are left out.
  const auto shown = std::min(offers.size(), offerViews.size());
  for (std::size_t i = 0; i < shown; ++i) {
    // The key counts from 1, but the index passed beside it counts from 0, because Buy uses it as
    // a position in the offers.
    const OfferCardStyle style{
        .Key = std::to_string(i + 1), .SaleFormat = offerSettings->SalePercentageStringFormat, .Amounts = {.IsWasValueStruck = true}};
    const auto card = co_await BuildOfferCard(offers[i], std::to_string(i), style);
    card->OnPurchaseClickCallback.Add(this, [this](const std::string&) { OnCardClicked(); });
    card->OnEndPurchaseClickAnimationCallback.Add(this, [this](const std::string& index) { Buy(index); });
    VSLUIComponentsEvents::InvokeAction(typeid(VSLStoreOfferView), UIComponentActionType::initialize, GetNode(), card);
  }
}

// ---- Buying

void VSLOutOfCurrencyOfferPopup::BlockCards(bool isBlocked) {
  for (const auto& card : offerViews) card->SetClickBlock(isBlocked);
}

void VSLOutOfCurrencyOfferPopup::OnCardClicked() {
  // Set at the click and not when Buy starts, so that time running out during the card's animation
  // doesn't cost the player his seat.
  _isBuying = true;
  BlockCards(true);
}

Task<> VSLOutOfCurrencyOfferPopup::Buy(std::string index) {
  const Ref self(this);
  const auto data = std::static_pointer_cast<const VSLOutOfCurrencyPopupData>(InjectedData);
  const auto offer = data->Offer.CashierData.offers.at(ParseNumber<std::size_t>(index).value());
  const auto status = co_await BuyOffer(data, offer);
  // A verified purchase is completed even if the popup has gone. Bought comes before closing, so
  // that the request doesn't end as declined.
  if (status == VSLPurchaseStatus::Verified) {
    Report(data->Offer, "impression_close", "purchase", {{VSLDataKey::offer_id, offer.id}});
    data->Bought();
    if (!offer.isFree) ShowBoughtChips(offer, data->Rebuy.actionType);
    if (self) CloseOnceOpen();
    co_return;
  }
  if (!self) co_return;
  _isBuying = false;
  BlockCards(false);
  // The time ran out during the purchase and was put off. Now that it has failed, the player gives
  // up after all.
  if (_isTimeOver) GiveUp();
}

// ---- The end

// Chips may come from elsewhere, to his seat or to his balance. Then he is out of them no more.
void VSLOutOfCurrencyOfferPopup::OnChips() {
  const auto& player = Models().playerModel;
  const bool isPlaying = player && player->HasChipsAtTable();
  // Chips at the table close the popup in any case, a sufficient balance only if it was lacking at
  // the opening. During a purchase neither does, as Buy closes the popup itself.
  if (!_isBuying && !IsClosing && (isPlaying || (_lacksChips && HasChipsFor(Data().Rebuy)))) CloseOnceOpen();
}

// A purchase that has begun is waited for before the player loses his seat.
void VSLOutOfCurrencyOfferPopup::OnTimeIsOver() {
  _isTimeOver = true;
  if (!_isBuying) GiveUp();
}

void VSLOutOfCurrencyOfferPopup::GiveUp() {
  if (_isBuying || IsClosing) return;
  if (_isTimeOver) TableConnection::Instance()->OnOfferOver();
  // Asked anew, not read from _mustBuy, which holds the answer from the opening.
  if (MustBuyToStay(Data().Rebuy)) TableConnection::Instance()->Leave();
  CloseOnceOpen();
}

void VSLOutOfCurrencyOfferPopup::ClosePopup() {
  if (!IsInitialized || IsClosing) return;
  // Set before the routine starts, so that a second call during the animation returns above.
  IsClosing = true;
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  StartRoutine(Close());
}

Routine VSLOutOfCurrencyOfferPopup::Close() {
  // Without an animator there is nothing to wait for, and the popup closes at once.
  if (animator) {
    animator->SetTrigger("Close");
    co_await Seconds(closeAnimationDuration);
  }
  OnPopupClosed();
}

void VSLOutOfCurrencyOfferPopup::InvokeOpenImpressionEvent() {
  std::string ids;
  const auto& offers = Data().Offer.CashierData.offers;
  // The same limit as in ShowCards, so only offers with a card are reported. Ids 11 and 12 become
  // "11,12".
  for (std::size_t i = 0; i < std::min(offers.size(), offerViews.size()); ++i) {
    ids += (ids.empty() ? "" : ",") + std::to_string(offers[i].id);
  }
  Report(Data().Offer, "impression_view", "open", {{VSLDataKey::offers, Boxed(ids)}});
}

void VSLOutOfCurrencyOfferPopup::InvokeCloseImpressionEvent() { Report(Data().Offer, "impression_view", "close"); }

}  // namespace Vostrel
