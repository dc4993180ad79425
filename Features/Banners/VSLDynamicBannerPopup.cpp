/*
 * Runs the popup of a banner with offers, from its texts and cards to buying, claiming and
 * closing. In Standard progression each card has an offer of its own; in Rolling, a row of
 * containers moves on by one offer at a time and its cards are used again. A press arrives in
 * StartPurchase and goes through Take to Buy or Claim, and a success ends in Complete, which
 * updates the card or rolls the row. _chosen is the offer being taken, _progress the current step
 * of the row, and _isBusy keeps out further presses meanwhile. Sequences from the template play
 * along at each stage if it has them.
 */
#include "Features/Banners/VSLDynamicBannerPopup.h"

#include <span>

#include "App/AppManager.h"
#include "App/Purchases/FreeOffers.h"
#include "App/Purchases/OfferCard.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Purchases/PurchaseVerification.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/Loading.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Joined.h"
#include "Core/Helpers/Times.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLDynamicBannerPopup> registered;

VSLPurchaseSource SourceOf(const std::string& bannerType) {
  using enum VSLPurchaseSource;
  // A type that isn't listed gives none. Buy decides by this source, not by _progressionType,
  // whether it treats a purchase as rolling.
  return bannerType == "decoy_offer" ? decoy_offer : bannerType == "rolling_offer" ? rolling_offer : bannerType == "po" ? po : none;
}

// Passes on the album packs among the items and makes no call if there are none, so callers can
// hand over everything that was won.
void GiveAlbumPacks(const std::vector<VSLItemBaseData>& items) {
  constexpr std::array packs{VSLItemType::AlbumPack};
  const auto won = VSLItemBaseDataExtensions::FilteredItemsByType(items, packs);
  if (!won.empty()) GetService<IVSLItemsService>()->RewardsClaimed(won);
}

}  // namespace

void VSLDynamicBannerPopup::Describe(Description<VSLDynamicBannerPopup>& d) {
  using T = VSLDynamicBannerPopup;
  d.Base<VSLBasePopupOf>().Injected<&T::_bannersService>();
  // A template may do without these, so the code tests single parts such as timerView and tooltip
  // before it uses them.
  d.Optional<&T::offersViews, &T::timerView, &T::availableClaimsText, &T::tooltip, &T::infoButton, &T::_containers, &T::_arrows,
             &T::_cardTemplates, &T::_poolRoot>();
  d.Fields<&T::_progressionType, &T::salePercentageStringFormat, &T::availableClaimsStringFormat, &T::FreeOfferButtonText,
           &T::textsOverrides, &T::imagesOverrides, &T::triggerSequences>();
  d.Methods<&T::StartPurchase, &T::ClaimReward, &T::UpdateTopBar, &T::UpdateTopBarRolling, &T::AnimateCurrencyRewardsForConsumedOffer,
            &T::HideRedundantArrows, &T::ToggleTooltip, &T::ClosePopup>();
}

void VSLDynamicBannerPopup::Init(std::shared_ptr<VSLBasePopupData> popupData) {
  VSLBasePopupOf::Init(std::move(popupData));
  // Ends the wait for the template. It comes before the check below, so that the loading screen
  // goes even if there is nothing to show.
  Data().loading.reset();
  const auto banner = _bannersService->GetBannerInfo(Data().bannerId);
  // The banner can run out while its template is being fetched.
  if (!banner || !banner->FirstCashier()) {
    VSLLogger::LogException(Format("Banner {0} is over", Data().bannerId));
    return OnPopupClosed();
  }
  // From here on the popup works with this snapshot and looks the banner up again only for its
  // time and its current step.
  _settings = _bannersService->CreateDynamicPopupDialogSettings(banner, !Data().UserAction);
  if (_progressionType == ProgressionType::Rolling) {
    // A step of -1 becomes 0. A step of 12 with 10 offers becomes 10, and then no container is
    // filled.
    _progress = std::clamp<std::size_t>(std::max(0, banner->current_step), 0, Offers().size());
    // Steps taken here change the banner, so closing the popup asks for a fresh list.
    Data().CloseActions.Add(_bannersService.Get(), &IVSLBannersService::RequestBanners);
  }
  ShowTexts();
  ShowOffers();
  if (timerView) StartRoutine(Count());
  Run(VSLTriggerType::OnShow);
  Impression("banners", "banners_popup", {}, Told());
}

// ---- What it shows

void VSLDynamicBannerPopup::ShowTexts() {
  if (tooltip && !_settings.TooltipText.empty()) tooltip->SetText(_settings.TooltipText);
  if (infoButton) infoButton->SetActive(!_settings.TooltipText.empty());
  if (availableClaimsText) {
    // With 5 claims allowed and 2 used, the format receives 3 and 5.
    availableClaimsText->text = Format(availableClaimsStringFormat, _settings.MaxClaims - _settings.AlreadyClaimed, _settings.MaxClaims);
  }
  for (const auto& [key, label] : textsOverrides) {
    // A key without a text, or an entry without a label, leaves the template's own text standing.
    // The pictures below follow the same rule.
    if (const auto text = _settings.TextsDict.find(key); text != _settings.TextsDict.end() && label) label->text = text->second;
  }
  for (const auto& [key, image] : imagesOverrides) {
    if (const auto one = _settings.ImagesDict.find(key); one != _settings.ImagesDict.end() && image) image->sprite = one->second;
  }
}

void VSLDynamicBannerPopup::ToggleTooltip() {
  if (tooltip) tooltip->Toggle(static_cast<float>(_settings.TooltipOpenDuration));
}

Routine VSLDynamicBannerPopup::Count() {
  // The popup's own end time, for when the banner is no longer listed: with 90 seconds at the
  // start and the banner gone after 30, it counts on from 60.
  const double end = Clock::RealTime() + static_cast<double>(_settings.Timer);
  // The wait stands in the loop's last part, so the first time is shown without a delay.
  for (Seconds second(1);; co_await second) {
    // A banner that was bought up leaves the list while its popup is still open, which then counts on by itself.
    const auto banner = _bannersService->GetBannerInfo(_settings.ID);
    const auto left = banner ? banner->expire : static_cast<std::int64_t>(end - Clock::RealTime());
    timerView->SetText(VSLGeneralUtils::GetTimeFormattedText(std::max<std::int64_t>(0, left)));
    // A purchase in progress keeps the popup open at zero; it closes on the first tick after that
    // has ended.
    if (left < 1 && !_isBusy) co_return CloseOnceOpen();
  }
}

Task<> VSLDynamicBannerPopup::ShowOffers() {
  co_await EndWith(this);
  if (_progressionType == ProgressionType::Standard) {
    // Goes up to the shorter of the two, so surplus cards or offers are left out.
    for (std::size_t i = 0; i < std::min(offersViews.size(), Offers().size()); ++i) {
      co_await ShowOffer(i, UIComponentActionType::initialize);
    }
    co_return;
  }
  // The loop below takes a remainder by the number of templates, which must not be zero.
  if (_cardTemplates.empty()) throw std::logic_error(Name() + " has no cards");
  // Makes at least one card for each container and one of each template. Two templates and five
  // containers give five cards, from templates 0, 1, 0, 1, 0.
  for (std::size_t i = 0; i < std::max(_cardTemplates.size(), _containers.size()); ++i) {
    Node& card = _cardTemplates[i % _cardTemplates.size()]->GetNode().Copy(_poolRoot.Get());
    card.SetActive(false);
    offersViews.emplace_back(card.Get<VSLStoreOfferView>());
  }
  for (std::size_t i = 0; i < _containers.size(); ++i) {
    // The row starts at the current step: with _progress 3, containers 0, 1 and 2 get offers 3, 4
    // and 5.
    co_await FillContainer(i, _progress + i, UIComponentActionType::initialize);
  }
}

Task<> VSLDynamicBannerPopup::ShowOffer(std::size_t index, UIComponentActionType action) {
  co_await EndWith(this);
  // Two numberings meet here: the index counts from 0 and is the form that StartPurchase expects,
  // while the card's key counts from 1. Offer 0 has the key "1".
  const auto card = co_await BuildOfferCard(
      Offers()[index], std::to_string(index),
      {.Key = std::to_string(index + 1), .SaleFormat = salePercentageStringFormat, .FreeText = FreeOfferButtonText});
  card->OnEndPurchaseClickAnimationCallback = {this, &VSLDynamicBannerPopup::StartPurchase};
  VSLUIComponentsEvents::InvokeAction(typeid(VSLStoreOfferView), action, GetNode(), card);
}

// There are fewer cards than offers, so each card is used again for a later one.
Task<> VSLDynamicBannerPopup::FillContainer(std::size_t container, std::size_t offer, UIComponentActionType action) {
  // Near the end there are more containers than offers left, and the surplus ones stay without a
  // card.
  if (offer >= Offers().size()) co_return;
  // With four cards, offer 4 gets card 0 again, which had offer 0. Neighbouring offers don't
  // clash, as there are at least as many cards as containers.
  const auto card = offersViews[offer % offersViews.size()];
  // Has to be set before ShowOffer, which asks for the card by this key.
  card->SetKey(std::to_string(offer + 1));
  card->GetNode().SetActive(true);
  _containers[container]->SetItem(&card->GetNode());
  _containers[container]->ResetItemPosition();
  co_await ShowOffer(offer, action);
}

void VSLDynamicBannerPopup::HideRedundantArrows() {
  // With 4 containers, 10 offers and _progress 8 this is 4 + 8 - 10 - 1 = 1, so the last arrow
  // goes. A negative result hides none, and the loop's limit keeps it within the arrows there are.
  const auto without = std::ssize(_containers) + std::int64_t(_progress) - std::ssize(Offers()) - 1;
  for (std::int64_t i = 1; i <= std::min<std::int64_t>(without, std::ssize(_arrows)); ++i) _arrows[_arrows.size() - i]->SetActive(false);
}

// ---- Buying and claiming

void VSLDynamicBannerPopup::StartPurchase(std::string offerIndex) {
  const auto index = ParseNumber<std::size_t>(offerIndex);
  if (_isBusy || IsClosing || !index || *index >= Offers().size()) return;
  if (_progressionType == ProgressionType::Rolling) {
    // Later offers can be seen in the row, but only the current step can be taken.
    if (*index != _progress) return;
    // A purchase that an earlier popup began may have ended since this one opened, which then shows the last step.
    const auto banner = _bannersService->GetBannerInfo(_settings.ID);
    // current_step is signed and _progress isn't, so a plain comparison would take -1 for a huge
    // number.
    if (banner && std::cmp_greater(banner->current_step, _progress)) return ClosePopup();
  }
  // Set before the calls below, which all read the offer through Chosen.
  _chosen = *index;
  TellAction(Chosen().isFree ? "claim" : "purchase");
  Take();
  if (_progressionType == ProgressionType::Rolling) Run(VSLTriggerType::OnRollingOfferStarted);
  else RunNumbered(Chosen().isFree ? "OnFreeClaimStartedAt" : "OnPurchaseStartedAt");
}

Task<> VSLDynamicBannerPopup::Take() {
  const Ref<VSLDynamicBannerPopup> self = this;
  const bool isFree = Chosen().isFree;
  const bool isRolling = _progressionType == ProgressionType::Rolling;
  // Copies the id and the offer and fetches the service anew, so it still works if the popup has
  // gone by the time the answer comes.
  const auto remember = [id = _settings.ID, isRolling, offer = Chosen()] {
    GetService<IVSLBannersService>()->RememberTaken(id, offer, isRolling);
  };
  _isBusy = true;
  const bool isTaken = co_await (isFree ? Claim() : Buy());
  // Comes before the check of the popup, so that an offer taken is remembered even if the popup
  // was closed meanwhile.
  if (isTaken) remember();
  if (!self || IsClosing) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // no sequence will credit it
    co_return;
  }
  // After a rolling success RollOn clears this; in all other cases presses count again from here.
  _isBusy = isTaken && isRolling;  // until the row stands still
  if (isTaken) Complete(isFree ? "OnFreeClaimCompletedAt" : "OnPurchaseCompletedAt");
  else if (isFree) ClosePopup();
  else Run(VSLTriggerType::OnPurchaseFailed);
}

Task<bool> VSLDynamicBannerPopup::Buy() {
  const auto source = SourceOf(_settings.BannerTypeForAnalytics);
  // Rolling offers tell the purchase manager that they bring their own thanks and loader.
  const bool isRolling = source == VSLPurchaseSource::rolling_offer;
  const auto buying = PurchaseResponseManager::Instance()->Buy(
      {.CashierId = _settings.Cashier.id,
       .OfferId = Chosen().id,
       .BannerId = _settings.ID,
       .Sku = Chosen().price.sku,
       .OfferIndex = static_cast<std::int32_t>(_chosen),
       .Segments = _settings.Cashier.segments},
      {.Source = source, .Trigger = VSLPurchaseTrigger::lobby, .HasOwnThanks = isRolling, .HasOwnLoader = isRolling});
  // Any status other than Verified counts as a failure in Take.
  co_return co_await buying == VSLPurchaseStatus::Verified;
}

Task<bool> VSLDynamicBannerPopup::Claim() {
  // Lives until the function ends, so it covers the whole wait and goes on either return.
  const Loading loading;
  const auto& type = _settings.BannerTypeForAnalytics;
  const auto reply = co_await ClaimFreeOffer(this, type, [this, type] {
    return Ask<VSLFreePurchaseResponse>("claim_free_offer_v2",
                                        {{"banner_id", _settings.ID},
                                         {"trigger", NameUnlessNone(TriggerHere())},
                                         {"purchase_type", Boxed(type + "_free_item")},
                                         {"username", Boxed(Models().PlayerId())},
                                         {"offer_id", Chosen().id},
                                         {"cashier_id", _settings.Cashier.id},
                                         {"banner_type", Boxed(type)}},
                                        FieldNameJson());
  });
  if (!reply) co_return false;
  std::vector<VSLItemBaseData> items;
  for (const auto& item : reply->claimed_rewards) {
    if (item) items.push_back(*item);
  }
  GiveAlbumPacks(items);
  co_return true;
}

void VSLDynamicBannerPopup::Complete(std::string_view moment) {
  // Counted in the popup's own data straight away, so the update of the card doesn't have to wait
  // for a new list.
  ++Chosen().already_purchased;
  if (_progressionType == ProgressionType::Rolling) {
    RollOn();
    return;
  }
  ShowOffer(_chosen, UIComponentActionType::update);
  RunNumbered(moment);
}

// The template moves the row on by one; its first card comes back at the end with the next offer.
Task<> VSLDynamicBannerPopup::RollOn() {
  co_await EndWith(this);
  // Picks the card of the offer just taken and then moves the step on: with _progress 2 and four
  // cards it is card 2, and _progress is 3 before the sequence runs.
  const auto taken = offersViews[_progress++ % offersViews.size()];
  _bannersService->RequestBanners();
  // Keys of offers start at 1, so none matches this card until FillContainer gives it a new one.
  taken->SetKey("-1");
  if (auto* moving = Find(VSLTriggerType::OnRollingOfferPurchased)) {
    // The card is still part of the moving row, so it must not be used again before this has
    // ended.
    co_await moving->Run();
  }
  _isBusy = false;
  if (_progress >= Offers().size()) {
    // If the template has a sequence for the last offer, that plays and the popup isn't closed
    // here.
    if (Find(VSLTriggerType::OnLastRollingOfferPurchased)) Run(VSLTriggerType::OnLastRollingOfferPurchased);
    else ClosePopup();
    co_return;
  }
  taken->GetNode().SetActive(false);
  taken->GetNode().SetParent(_poolRoot.Get());
  // With four cards and containers and _progress now 3, container 3 gets offer 6. Its card is 6 %
  // 4 = 2, the one just freed.
  co_await FillContainer(_containers.size() - 1, _progress + _containers.size() - 1, UIComponentActionType::update);
}

void VSLDynamicBannerPopup::ClaimReward(std::int32_t ctaIndex) {
  // Rolling offers are left out, as they are claimed through StartPurchase, which keeps the step
  // in order.
  if (_progressionType == ProgressionType::Standard) _bannersService->ClaimReward(_settings.ID, ctaIndex);
}

// ---- The top bar

void VSLDynamicBannerPopup::UpdateTopBar() {
  for (const auto& currency : Chosen().currencies) {
    Hud().RewardCurrency(currency.type, currency.value, {.particles = false});
  }
}

void VSLDynamicBannerPopup::UpdateTopBarRolling() {
  // A copy, so that TransformPackItems leaves the popup's own offer alone; the second loop goes
  // over those untouched currencies. Chosen still means the offer just taken, though _progress has
  // moved on.
  auto offer = Chosen();
  offer.TransformPackItems();
  std::vector<VSLItemBaseData> items;
  for (const auto& currency : offer.currencies) {
    if (currency.ItemBaseData) items.push_back(*currency.ItemBaseData);
  }
  GiveAlbumPacks(items);
  for (const auto& currency : Chosen().currencies) {
    // Album packs were handed over above and must not be credited a second time.
    if (currency.ItemBaseData && currency.ItemBaseData->ItemType == VSLItemType::AlbumPack) continue;
    Hud().RewardCurrency(currency.type, currency.value, {.updateCurrencyModel = offer.isFree});
  }
}

void VSLDynamicBannerPopup::AnimateCurrencyRewardsForConsumedOffer() { Hud().AnimateCurrencyRewards(Chosen().currencies); }

// ---- Sequences

VSLSequence* VSLDynamicBannerPopup::Find(VSLTriggerType trigger) const {
  // Null means that the template has no sequence for this trigger, which callers accept as normal.
  const auto found = triggerSequences.find(trigger);
  return found == triggerSequences.end() ? nullptr : found->second.Get();
}

void VSLDynamicBannerPopup::Run(VSLTriggerType trigger) {
  // Play doesn't hold up the caller. RollOn and Leave await the sequence's own Run instead,
  // because their next step depends on its end.
  if (auto* sequence = Find(trigger)) sequence->Play();
}

void VSLDynamicBannerPopup::RunNumbered(std::string_view moment) {
  // For the first offer, "OnPurchaseStartedAt" becomes "OnPurchaseStartedAt1". A name without a
  // trigger or a sequence is only logged, so the purchase goes on without an animation.
  const auto name = std::string(moment) + std::to_string(_chosen + 1);
  const auto trigger = EnumFrom<VSLTriggerType>(name);
  if (trigger && Find(*trigger)) Run(*trigger);
  else VSLLogger::Log("Couldn't find trigger sequence: " + name);
}

// ---- Closing

void VSLDynamicBannerPopup::ClosePopup() {
  // The exchange lets the first call through and stops later ones. The flag also keeps
  // StartPurchase from beginning anything while the popup leaves.
  if (!IsInitialized || std::exchange(IsClosing, true)) return;
  Leave();
}

Task<> VSLDynamicBannerPopup::Leave() {
  const Ref<VSLDynamicBannerPopup> self = this;
  try {
    if (auto* sequence = Find(VSLTriggerType::OnClose)) {
      co_await sequence->Run();
    }
  } catch (const std::exception& error) {
    // A sequence that fails must not keep the popup on the screen, so the error is logged and
    // closing goes on.
    VSLLogger::LogException(error);
  }
  // The popup may have been destroyed during the wait.
  if (self) Destroy();
}

void VSLDynamicBannerPopup::Destroy() { OnPopupClosed(); }

// ---- Analytics

AnalyticsManager::Parameters VSLDynamicBannerPopup::Told() {
  const auto& cashier = _settings.Cashier;
  const bool isRolling = _progressionType == ProgressionType::Rolling;
  // For a rolling banner the list of offers stays empty and offer_index tells the step. Otherwise
  // it names the offers that have a card.
  const std::span shown(Offers().data(), isRolling ? 0 : std::min(offersViews.size(), Offers().size()));
  const auto offers = Joined(shown, ",", &VSLPricingOfferData::id);
  AnalyticsManager::Parameters told{{VSLDataKey::banner_type, Boxed(_settings.BannerTypeForAnalytics)},
                                    {VSLDataKey::cashier_id, cashier.id},
                                    {VSLDataKey::offers, Boxed(offers)},
                                    {VSLDataKey::auto_shown, Boxed(_settings.AutoOpened)},
                                    {VSLDataKey::banner_id, _settings.ID},
                                    {VSLDataKey::offer_index, static_cast<std::int32_t>(_progress)},
                                    {VSLDataKey::offers_capacity, static_cast<std::int32_t>(Offers().size())},
                                    {VSLDataKey::trigger, NameUnlessNone(TriggerHere())}};
  // Without segment ids, both segment entries are left out.
  if (std::string ids; cashier.GetSegmentsIds(ids)) {
    told[VSLDataKey::segment_id] = Boxed(ids);
    told[VSLDataKey::segment_type] = Boxed(cashier.segments.type);
  }
  return told;
}

void VSLDynamicBannerPopup::TellAction(const std::string& action) {
  auto told = Told();
  // Closing concerns no single offer, so it keeps the index from Told; other actions put the
  // chosen offer in its place.
  if (action != "close") {
    told[VSLDataKey::offer_index] = static_cast<std::int32_t>(_chosen);
    told[VSLDataKey::offer_id] = Chosen().id;
  }
  Impression("banners", "banners_popup", action, std::move(told));
}

}  // namespace Vostrel
