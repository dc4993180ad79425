/*
 * Runs the season pass's popups for collecting prizes, for buying the pass and for the end of a
 * season. Their base class brings the season's service, listens for the event that closes them and
 * handles the purchase. The first two draw on the season's model, while the last shows the rewards
 * handed to it with its data and sends them to the counters on closing.
 */
#include "Features/SeasonPass/SeasonPassPopups.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Screens/HUDManager.h"
#include "Features/SeasonPass/VSLSeasonPassModel.h"

namespace Vostrel {
namespace {

const Registered<VSLSeasonPassCollectPopup, VSLSeasonPassPurchasePopup, VSLSeasonPassEndedPopup> registered;

struct CollectTexts {
  const char *title, *line;
};
// ShowPrizes picks one of these three by whether the player has the pass and whether free prizes
// are waiting.
constexpr CollectTexts kWithPass{"Amazing! Milestone Completed", "Enjoy your Tamsel Pass rewards!"};
constexpr CollectTexts kFree{"Sweet! Milestone Completed",
                             "Claim your earned rewards, you can also collect the premium rewards by buying the Tamsel Pass"};
constexpr CollectTexts kOnlyPremium{"Nice! Milestone Completed", "Buy Tamsel Pass now to collect your reward"};

}  // namespace

void SeasonPassPopup::Describe(Description<SeasonPassPopup>& d) { d.Base<VSLBasePopup>().Injected<&SeasonPassPopup::_seasonPassService>(); }

void SeasonPassPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  EventsService->AddEventListener<VSLSeasonPassClosePopupsEvent>(this, &SeasonPassPopup::CloseOnceOpen);
}

Task<> SeasonPassPopup::BuyPass(VSLPurchaseTrigger trigger, Ref<Button> button) {
  co_await EndWith(this);
  // Locked while the purchase runs, so that a second click can't start another. It stays locked
  // after a success and can be used again after a failure.
  button->interactable = false;
  const bool isBought = co_await _seasonPassService->StartPassPurchase(trigger);
  button->interactable = !isBought;
}

// ---- Prizes

void VSLSeasonPassCollectPopup::Describe(Description<VSLSeasonPassCollectPopup>& d) {
  using T = VSLSeasonPassCollectPopup;
  d.Base<SeasonPassPopup>()
      .Fields<&T::freeRewards, &T::premiumRewards, &T::lockIcon, &T::freeRewardsLayout, &T::premiumRewardsLayout, &T::collectPrizesButton,
              &T::purchaseButton, &T::buyPassText, &T::mainSubtitleText, &T::claimAndEarnText>();
  d.Methods<&T::OnCollectPrizesClicked, &T::OnPurchaseClicked>();
}

void VSLSeasonPassCollectPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  SeasonPassPopup::Init(std::move(data));
  ShowPrizes();
}

void VSLSeasonPassCollectPopup::ShowPrizes() {
  const auto& season = _seasonPassService->Model();
  const auto& [free, premium] = season.CollectablePrizes();
  const bool hasPass = season.HasPass();
  // The pass decides first, then the free prizes. Without a pass, 2 free and 1 premium prize give
  // kFree, and 0 free and 1 premium give kOnlyPremium.
  const auto& [title, line] = hasPass ? kWithPass : free.empty() ? kOnlyPremium : kFree;
  mainSubtitleText->text = title;
  claimAndEarnText->text = line;
  lockIcon->SetActive(!hasPass);
  purchaseButton->GetNode().SetActive(!hasPass);
  buyPassText->text = season.Metadata().purchase_text_prefix + season.PriceText();
  collectPrizesButton->GetNode().SetActive(season.HasPrizesToCollect());
  // An empty list hides its section, but the layout below is still filled from it.
  freeRewards->SetActive(!free.empty());
  premiumRewards->SetActive(!premium.empty());
  freeRewardsLayout->Init(free);
  premiumRewardsLayout->Init(premium);
}

Task<> VSLSeasonPassCollectPopup::Collect() {
  co_await EndWith(this);
  collectPrizesButton->interactable = false;
  const bool isCollected = co_await _seasonPassService->CollectPrizes();
  // Unlocked whatever the outcome, so that the player can try again after a failure.
  collectPrizesButton->interactable = true;
  if (isCollected) Impression(FeatureName(), ImpressionName(), "collect");
  // The model is asked anew after the wait. The popup closes when nothing is left to collect, and
  // otherwise stays open.
  if (!_seasonPassService->Model().HasPrizesToCollect()) CloseOnceOpen();
}

// With only premium prizes waiting and no pass, closing sends the collect, so that the server marks these milestones as seen.
void VSLSeasonPassCollectPopup::OnCloseClicked() {
  const auto& season = _seasonPassService->Model();
  // The answer isn't awaited, so the popup closes without delay and whether or not the collect
  // succeeds.
  if (!season.HasPass() && season.CollectablePrizes().free.empty()) _seasonPassService->CollectPrizes();
  SeasonPassPopup::OnCloseClicked();
}

// ---- The pass

void VSLSeasonPassPurchasePopup::Describe(Description<VSLSeasonPassPurchasePopup>& d) {
  using T = VSLSeasonPassPurchasePopup;
  d.Base<SeasonPassPopup>().Fields<&T::now, &T::ahead, &T::rewardsContainer, &T::rewardsAhead, &T::ctaButton, &T::ctaButtonLabel>();
  d.Methods<&T::OnCTAButtonClicked>();
}

void VSLSeasonPassPurchasePopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  SeasonPassPopup::Init(std::move(data));
  const auto& season = _seasonPassService->Model();
  ctaButtonLabel->text = season.PriceText();
  // These premium prizes can be had as soon as the pass is bought, while the later ones still have
  // to be reached. Each group is hidden when it is empty.
  const auto& waiting = season.CollectablePrizes().premium;
  const auto later = season.PremiumPrizesAhead();
  now->SetActive(!waiting.empty());
  ahead->SetActive(!later.empty());
  rewardsContainer->Init(waiting);
  rewardsAhead->Init(later);
}

void VSLSeasonPassPurchasePopup::OnCTAButtonClicked() {
  Impression(FeatureName(), ImpressionName(), "purchase");
  // The cast is to a reference and throws if the popup was opened with another kind of data. The
  // impression above counts the click, not a finished purchase.
  BuyPass(dynamic_cast<const VSLSeasonPassPurchasePopupData&>(*InjectedData).Trigger, ctaButton);
}

// ---- The end of a season

FIELDS_OF(SeasonPassPopup, VSLSeasonPassEndedPopup, &T::rewardsRoot)

void VSLSeasonPassEndedPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));  // the season's end, which is told over and over until another begins, doesn't close it
  // Here too the data has to be of the popup's own type, or the cast throws.
  rewardsRoot->Init(dynamic_cast<const VSLSeasonPassEndedPopupData&>(*InjectedData).Rewards);
}

void VSLSeasonPassEndedPopup::OnPopupClosed() {
  // A copy made before the base class handles the closing, so that the animation afterwards
  // doesn't depend on InjectedData.
  const auto rewards = dynamic_cast<const VSLSeasonPassEndedPopupData&>(*InjectedData).Rewards;
  SeasonPassPopup::OnPopupClosed();
  Hud().AnimateCurrencyRewards(rewards);
}

}  // namespace Vostrel
