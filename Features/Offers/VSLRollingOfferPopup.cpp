/*
 * Leads the player through a chain of offers, one at a time, and keeps the tiles in step with the
 * server. Init reads the banner's settings and starts Open, which builds the tiles and brings in
 * the first few. A click on the current tile runs Take, which buys or claims and then hands over
 * to Complete; a new list of banners can start Complete too. _isInteractable and _isMoving keep
 * these paths apart, and the distance from _progress to _serverProgress tells Complete how many
 * steps to catch up.
 */
#include "Features/Offers/VSLRollingOfferPopup.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Purchases/FreeOffers.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Purchases/PurchaseVerification.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Items/IVSLItemsService.h"
#include "Engine/Animation/Tween.h"
#include "Features/Offers/Gains.h"

namespace Vostrel {
namespace {

const Registered<VSLRollingOfferPopup> registered;

// MoveUp also uses this number as the index of the place where new tiles enter, so
// offersPlaceHolders needs one entry more than this, four in all.
constexpr std::size_t kShownTiles = 3;
constexpr float kMove = 0.5f;

}  // namespace

void VSLRollingOfferPopup::Describe(Description<VSLRollingOfferPopup>& d) {
  using T = VSLRollingOfferPopup;
  d.Base<VSLBasePopupOf>().Injected<&T::_bannersService>();
  d.Fields<&T::card, &T::offerTemplate, &T::offersPlaceHolders, &T::header, &T::finishTexts, &T::confetti, &T::headerImage,
           &T::headerAnimator, &T::subtitleText>();
  d.Fields<&T::infoButton, &T::finishButton, &T::infoTooltip, &T::timerView>().Methods<&T::ShowTooltip>();
}

// ---- Opening

void VSLRollingOfferPopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  VSLBaseMonoOf::Init(injectedData);
  const auto banner = _bannersService->GetBannerInfo(Data().bannerId);
  if (!banner) {
    VSLLogger::Log(Format("bannerInfo is null.Instatnt close.Banner Id: {0}", Data().bannerId));
    return OnPopupClosed();
  }
  // Has to come before the check below, because Offers() reads from _settings. An index equal to
  // the number of offers means a finished chain, which isn't opened either.
  _settings = _bannersService->CreateRollingOfferDialogSettings(banner, !Data().UserAction);
  if (_settings.ProgressIndex < 0 || static_cast<std::size_t>(_settings.ProgressIndex) >= Offers().size()) {
    VSLLogger::Log(Format("progress index bigger than length of offers.Instatnt close.Banner Id: {0}", Data().bannerId));
    return OnPopupClosed();
  }
  _progress = _serverProgress = static_cast<std::size_t>(_settings.ProgressIndex);
  // Updates may arrive from here on, while the tiles are still being built. OnBannersUpdated then
  // just notes the server's step, since _isMoving starts as true.
  _bannersService->OnBannersUpdateRecieved.Add(this, &VSLRollingOfferPopup::OnBannersUpdated);
  _bannersService->CloseBannerRequest.Add(this, &VSLRollingOfferPopup::OnCloseRequested);

  const auto& pictures = _settings.AssetsInfo;
  if (pictures && pictures->header_sprite) headerImage->sprite = pictures->header_sprite;
  subtitleText->text = _settings.Subtitle;
  infoTooltip->SetText(_settings.InfoText);
  infoButton->GetNode().SetActive(!_settings.InfoText.empty());
  finishButton->onClick.AddOnce(this, &VSLRollingOfferPopup::OnCloseClicked);
  const auto time = TimeSpan::FromSeconds(static_cast<double>(_settings.Timer));
  Callback<> over;
  over.Add(this, &VSLRollingOfferPopup::OnTimeIsOver);
  timerView->CountDown(time, over);
  // CardSize() subtracts from this full size, so it must be stored before the card is first
  // shrunk.
  _wholeCard = card->Size();
  card->SetSize(CardSize());
  VSLBasePopupOf::Init(std::move(injectedData));
  StartRoutine(Open());
}

Task<> VSLRollingOfferPopup::CreateTiles() {
  co_await EndWith(this);
  // Loops over a copy, because the routine pauses inside the loop and the settings can be used by
  // others meanwhile.
  for (const auto& offer : std::vector(Offers())) {
    auto& tile = *offerTemplate->GetNode().Copy(offerTemplate->GetNode().Parent()).Get<VSLRollingOfferItemView>();
    tile.GetNode().SetPosition({-10000, 0, 0});  // its parts fill themselves only while it is active
    tile.GetNode().SetActive(true);
    tile.OnClicked.Add(this, &VSLRollingOfferPopup::OnOfferClicked);
    tile.SetInteractable(_isInteractable);
    // Offers before _progress get a tile as well, though it stays hidden. That way one index
    // serves both _tiles and Offers().
    _tiles.push_back(&tile);
    co_await tile.Initialize(offer, _settings);
    tile.GetNode().SetActive(false);
  }
}

Routine VSLRollingOfferPopup::Open() {
  co_await CreateTiles();
  SetInteractable(false);
  co_await Seconds(0.2);
  // Near the end fewer tiles are left: with 6 offers and _progress 4 the loop shows 4 and 5, at
  // places 0 and 1.
  const auto end = std::min(_progress + kShownTiles, _tiles.size());
  for (auto i = _progress; i < end; ++i) {
    ShowTile(i, i - _progress, i == _progress ? "FirstOfferIntro" : "IntroColored");
    co_await Seconds(0.25);
  }
  ShowWhetherItIsFree();
  // Must be cleared before OnBannersUpdated() below, which would otherwise return without catching
  // up.
  _isMoving = false;
  SetInteractable(true);
  Report();
  OnBannersUpdated();  // a list may have come meanwhile
}

void VSLRollingOfferPopup::ShowTile(std::size_t index, std::size_t place, const char* intro) {
  auto& tile = *_tiles[index];
  tile.GetNode().SetActive(true);
  tile.GetNode().SetLocalPosition(offersPlaceHolders.at(place)->LocalPosition());
  tile.Play(intro);
}

// The banner's icon has a dot while the next offer is free.
void VSLRollingOfferPopup::ShowWhetherItIsFree() { _bannersService->UpdateBannerIndicator(_settings.ID, Offers()[_progress].isFree); }

void VSLRollingOfferPopup::SetInteractable(bool isInteractable) {
  _isInteractable = isInteractable;
  // This is where an expiry put off by OnTimeIsOver takes effect. It returns early, so the buttons
  // stay disabled while the popup closes; a finished chain is spared, so that its ending can be
  // seen.
  if (isInteractable && _isTimeOver && !IsFinished()) return CloseOnceOpen();
  if (closeButton) closeButton->interactable = isInteractable;
  for (const auto& tile : _tiles) tile->SetInteractable(isInteractable);
}

// ---- Taking an offer

void VSLRollingOfferPopup::OnOfferClicked(VSLRollingOfferItemView& tile) {
  if (!_isInteractable || IsClosing || IsFinished()) return;
  if (_tiles[_progress] == &tile) Take();
  else tile.ShowTooltip(_settings.TooltipDuration);
}

Task<> VSLRollingOfferPopup::Take() {
  // The popup can be destroyed during each wait below, so self is tested before members are
  // touched again. What is needed after the purchase is held in locals: the offer, the banner's id
  // and the result.
  const Ref self(this);
  const auto index = _progress;
  const auto offer = Offers()[index];
  SetInteractable(false);
  co_await _tiles[index]->Play("Clicked");
  // A new list of banners may have moved the tiles on already.
  const auto isStillNext = [&] { return !_isMoving && _progress == index; };
  if (!self || IsClosing) co_return;
  // May find the server ahead and start Complete, which then owns the tiles; the check that
  // follows stops this click before anything is bought.
  OnBannersUpdated();  // a purchase that an earlier popup began may just have ended
  if (IsClosing || !isStillNext()) co_return;
  Report(offer.isFree ? "claim" : "purchase");
  const auto banner = _settings.ID;
  const auto status = co_await (offer.isFree ? Claim(offer) : Buy(offer));
  const bool isTaken = status == VSLPurchaseStatus::Verified;
  if (isTaken) {
    // The offer was copied before the purchase, so this one is added by hand: with 1 of 2 taken, 1
    // + 1 >= 2 ends the step, with 0 of 2 it doesn't.
    const bool isStepDone = offer.already_purchased + 1 >= offer.available_purchases;
    // Done before the test of self, so that the step is remembered even if the popup has gone. The
    // service is looked up anew for the same reason, as _bannersService belongs to the popup.
    GetService<IVSLBannersService>()->RememberTaken(banner, offer, isStepDone);
  }
  if (!self || IsClosing) {
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // nobody is left to credit it
    if (isTaken) {
      AppManager::Instance()->Send(VSLNetworkEnum::GET_BANNERS);  // the chain may be open again, or at its end
      // Reward is static and so works without a popup; with no tile to start from it gets null.
      Reward(offer, nullptr, true);
    }
    co_return;
  }
  // A banner update during the purchase may have started Complete for this very offer. Going on
  // would give the reward a second time and move the chain one step too far.
  if (!isStillNext()) co_return;
  if (isTaken) {
    StartRoutine(Complete(!offer.isFree));
    co_return;
  }
  // Failed or cancelled: the tile returns to its open state and can be clicked again, unless time
  // ran out meanwhile, in which case SetInteractable closes the popup.
  _tiles[index]->Play("Unlocked");
  SetInteractable(true);
}

Task<VSLPurchaseStatus> VSLRollingOfferPopup::Buy(VSLPricingOfferData offer) {
  const auto& cashier = _settings.Cashier;
  co_return (
      co_await PurchaseResponseManager::Instance()->Buy(
          {.CashierId = cashier.id, .OfferId = offer.id, .BannerId = _settings.ID, .Sku = offer.price.sku, .Segments = cashier.segments},
          {.Source = VSLPurchaseSource::rolling_offer, .Trigger = TriggerHere(), .HasOwnThanks = true, .HasOwnLoader = true}))
      .status;
}

Task<VSLPurchaseStatus> VSLRollingOfferPopup::Claim(VSLPricingOfferData offer) {
  const auto reply = co_await ClaimFreeOffer(this, "rolling offer", [this, id = offer.id] {
    // Without a player model, level and wallet are sent as 0.
    const auto& player = Models().playerModel;
    const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
    return Ask<VSLFreePurchaseResponse>("claim_free_offer_v2", {{"rolling_offer_id", _settings.ID},
                                                                {"trigger", NameUnlessNone(TriggerHere())},
                                                                {"level", player ? player->playerLevel : 0},
                                                                {"table_id", Models().curTableId},
                                                                {"wallet", player ? player->potOnTable : 0},
                                                                {"purchase_type", "rolling_offer_free_item"},
                                                                {"username", Boxed(Models().PlayerId())},
                                                                {"offer_id", id},
                                                                {"cashier_id", _settings.Cashier.id},
                                                                {"bankroll", chips}});
  });
  co_return reply ? VSLPurchaseStatus::Verified : VSLPurchaseStatus::Failed;
}

// Gives the offer whose turn it was, and brings the next one up. `isCredited`: the server has told the new balance.
Routine VSLRollingOfferPopup::Complete(bool isCredited) {
  // Set before the first wait, so that a banner update can't start a second Complete beside this
  // one. It still raises _serverProgress, which the loop reads on each round.
  _isMoving = true;
  SetInteractable(false);
  // The first round runs even if the server hasn't told the new step yet, since Take knows the
  // purchase succeeded. Later rounds only catch up: from _progress 2 with _serverProgress 4 it
  // goes through offers 2 and 3 and stops at 4.
  for (bool isFirst = true; !IsFinished() && (isFirst || _serverProgress > _progress); isFirst = false) {
    auto& offer = _settings.Cashier.offers[_progress];
    auto& tile = *_tiles[_progress];
    co_await Seconds(0.2);
    tile.UpdateAvailablePurchases(++offer.already_purchased, offer.available_purchases);
    // More purchases are left here and the server hasn't moved on, so the tile stays: 1 of 3 taken
    // pays the reward and reopens it. If the server is already past this offer, it is consumed
    // whatever its count.
    if (offer.already_purchased < offer.available_purchases && _serverProgress <= _progress) {
      Reward(offer, &tile.GetNode(), isCredited);
      tile.Play("Unlocked");
      break;
    }
    tile.Play("Consume");
    co_await Seconds(0.5);
    Reward(offer, &tile.GetNode(), isCredited);
    isCredited = true;  // any further offers were taken on another device
    co_await Seconds(1);
    tile.GetNode().SetActive(false);
    ++_progress;
    // Past the last offer there is no next tile to unlock, and ShowWhetherItIsFree() would read
    // beyond the end of the list.
    if (IsFinished()) break;
    MoveUp();
    co_await Seconds(0.25);
    _tiles[_progress]->Play("Unlock");
    ShowWhetherItIsFree();
  }
  if (IsFinished()) StartRoutine(Finish());
  else co_await Seconds(kMove);
  _isMoving = false;
  SetInteractable(true);
}

// High enough for the tiles that are left, and for what is said at the end.
Vector2 VSLRollingOfferPopup::CardSize() const {
  // A finished chain keeps the height of two tiles for the closing texts. Otherwise, with 5 offers
  // and _progress 4, one tile is left and the card loses two tile heights.
  const auto left = IsFinished() ? kShownTiles - 1 : std::min(kShownTiles, Offers().size() - _progress);
  // The distance between the first two places, from the higher to the lower, stands for the height
  // of one tile with its gap.
  const float tile = offersPlaceHolders.at(0)->LocalPosition().y - offersPlaceHolders.at(1)->LocalPosition().y;
  return _wholeCard - Vector2(0, tile * static_cast<float>(kShownTiles - left));
}

void VSLRollingOfferPopup::MoveUp() {
  Tween::Size(*card, CardSize(), kMove).Ease(Ease::InOutQuad);
  for (auto i = _progress; i < std::min(_progress + kShownTiles, _tiles.size()); ++i) {
    const auto place = i - _progress;
    // Two of the three tiles were visible already and only shift. The one for the last place is
    // first put at the extra place below, from where the tween carries it in. With fewer offers
    // left, no tile gets here.
    if (place + 1 == kShownTiles) ShowTile(i, kShownTiles, "IntroColoredSmooth");
    Tween::MoveLocal(_tiles[i]->GetNode(), offersPlaceHolders.at(place)->LocalPosition(), kMove).Ease(Ease::OutBack);
  }
  _tiles[_progress]->GetNode().SetAsLastSibling();
}

void VSLRollingOfferPopup::Reward(const VSLPricingOfferData& offer, const Node* tile, bool isCredited) {
  // Works on a copy, because the offer in the settings must keep its pack items untransformed for
  // a further purchase.
  auto copy = offer;
  copy.TransformPackItems();
  std::vector<VSLItemBaseData> packs;
  for (const auto& currency : copy.currencies) {
    const auto& item = currency.ItemBaseData;
    // Album packs are collected and reported to the items service in one call; other gains are
    // shown one by one, rising from the tile.
    if (item && item->ItemType == VSLItemType::AlbumPack) packs.push_back(*item);
    else ShowGain(currency, isCredited, {}, tile);
  }
  if (!packs.empty()) GetService<IVSLItemsService>()->RewardsClaimed(packs);
}

Routine VSLRollingOfferPopup::Finish() {
  co_await Seconds(0.2);
  infoButton->GetNode().SetActive(false);
  subtitleText->GetNode().SetActive(false);
  timerView->GetNode().SetActive(false);
  if (closeButton) closeButton->GetNode().SetActive(false);
  // IsFinished() holds by now, so CardSize() gives the height for the final texts.
  Tween::Size(*card, CardSize(), kMove).Ease(Ease::InOutQuad);
  headerAnimator->Play("Finish");
  confetti->SetActive(true);
  co_await Seconds(0.5);
  finishTexts->SetActive(true);
  co_await Seconds(1);
  finishButton->GetNode().SetActive(true);
}

// ---- What the server tells

void VSLRollingOfferPopup::OnBannersUpdated() {
  const auto banner = _bannersService->GetBannerInfo(_settings.ID);
  if (!banner) {
    // A missing banner means the chain is over. The popup stays if the player is looking at its
    // ending, or while tiles move.
    if (!IsFinished() && !_isMoving) CloseOnceOpen();
    return;
  }
  // Clamped because the step is compared with tile indices: -1 becomes 0, and 9 with 5 offers
  // becomes 5, which Complete treats as the end.
  _serverProgress = static_cast<std::size_t>(std::clamp(banner->current_step, 0, static_cast<int>(Offers().size())));
  // The chain doesn't go backwards: a list older than the last purchase may name a lower step and
  // is ignored.
  if (_serverProgress <= _progress || _isMoving) return;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  StartRoutine(Complete(true));
}

void VSLRollingOfferPopup::OnCloseRequested(std::int32_t id, const Callback<>& closed) {
  if (id != _settings.ID) return;
  // Added before closing is asked for, so that the callback is in place whenever the popup closes.
  Data().CloseActions.Add(closed);
  CloseOnceOpen();
}

void VSLRollingOfferPopup::OnTimeIsOver() {
  VSLLogger::Log("Rolling offer timer expired, Closing..");
  // Kept as a flag, because while buttons are off nothing closes here; the next
  // SetInteractable(true) looks at it.
  _isTimeOver = true;
  if (_isInteractable) CloseOnceOpen();  // a purchase that has begun is waited for
}

// ---- Closing

void VSLRollingOfferPopup::OnCloseClicked() {
  if (IsUIBlocked() || IsClosing) return;
  _bannersService->RequestBanners();
  VSLBasePopupOf::OnCloseClicked();
}

void VSLRollingOfferPopup::OnBackPressed() {
  // Back does nothing during a purchase or while tiles move, just as the disabled close button.
  if (_isInteractable) OnCloseClicked();
}

void VSLRollingOfferPopup::ClosePopup() {
  if (_isMoving) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // nobody is left to credit what was taken
  // IsFinished() alone isn't enough: before the settings are filled the list is empty and 0 >= 0
  // holds. IsClosing is tested before the base call, so a repeated close doesn't remove the banner
  // again.
  if (IsInitialized && !IsClosing && (IsFinished() || _isTimeOver)) {
    _bannersService->RemoveAndClearBannerInfo(_bannersService->GetBannerInfo(_settings.ID));
  }
  VSLBasePopupOf::ClosePopup();
}

void VSLRollingOfferPopup::ShowTooltip() {
  infoTooltip->GetNode().SetActive(true);
  infoTooltip->Show(true, static_cast<float>(_settings.TooltipDuration));
  Report("tooltip");
}

// ---- Analytics

void VSLRollingOfferPopup::Report(const std::string& done) {
  using enum VSLDataKey;
  AnalyticsManager::Parameters told{{banner_type, "rolling_offer"},
                                    {rolling_index_capacity, static_cast<std::int32_t>(Offers().size())},
                                    {rolling_index, static_cast<std::int32_t>(_progress)},
                                    {auto_shown, Boxed(_settings.AutoOpened)},
                                    {cashier_id, _settings.Cashier.id},
                                    {banner_id, _settings.ID},
                                    {trigger, NameUnlessNone(TriggerHere())}};
  // After the last offer _progress equals the list's size, so there is no offer to name and the
  // key is left out.
  if (!IsFinished()) told[offer_id] = Offers()[_progress].id;
  Impression("banners", "banners_popup", done, std::move(told));
}

}  // namespace Vostrel
