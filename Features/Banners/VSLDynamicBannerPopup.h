#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "Core/Economy/VSLStoreOfferView.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/Tooltip.h"
#include "Core/Views/VSLTimerView.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Banners/VSLSequence.h"
#include "Features/Banners/VSLTriggerType.h"

namespace Vostrel {

// Standard: cards with the keys "1", "2" and so on show the first offers. Rolling: the offers come one after another
// through the containers, of which the first one sells.
ENUMERATION(ProgressionType, Standard, Rolling)

// The popup of a dynamic banner. Its template comes with a bundle and decides how it looks and, by sequences, how it
// moves; the banner brings offers, texts and pictures.
class VSLDynamicBannerPopup : public VSLBasePopupOf<VSLDynamicBannerPopupData> {
 public:
  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> popupData) override;
  void ClosePopup() override;  // with the sequence OnClose
  void Destroy() override;     // at once
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnTableHost() override { CloseOnceOpen(); }
  void OnStopGame() override { CloseOnceOpen(); }

  // ---- For its template
  void StartPurchase(std::string offerIndex);  // a free offer is claimed
  void ClaimReward(std::int32_t ctaIndex);
  // Credits the offer that was taken last, or only shows what has been credited.
  void UpdateTopBar();
  void UpdateTopBarRolling();
  void AnimateCurrencyRewardsForConsumedOffer();
  void HideRedundantArrows();
  void ToggleTooltip();
  static void Describe(Description<VSLDynamicBannerPopup>& d);

 protected:
  void InvokeOpenImpressionEvent() override {}
  void InvokeCloseImpressionEvent() override {}
  void InvokeCloseClickImpressionEvent() override { TellAction("close"); }

 private:
  std::vector<VSLPricingOfferData>& Offers() { return _settings.Cashier.offers; }
  VSLPricingOfferData& Chosen() { return Offers().at(_chosen); }

  void ShowTexts();
  Task<> ShowOffers();
  Task<> ShowOffer(std::size_t index, UIComponentActionType action);
  Task<> FillContainer(std::size_t container, std::size_t offer, UIComponentActionType action);
  Routine Count();

  Task<> Take();  // buys or claims the chosen offer
  Task<bool> Buy();
  Task<bool> Claim();
  void Complete(std::string_view moment);
  Task<> RollOn();

  VSLSequence* Find(VSLTriggerType trigger) const;
  void Run(VSLTriggerType trigger);
  void RunNumbered(std::string_view moment);  // the trigger with the chosen offer's number
  Task<> Leave();

  AnalyticsManager::Parameters Told();
  void TellAction(const std::string& action);

  Ref<IVSLBannersService> _bannersService;
  ProgressionType _progressionType = ProgressionType::Standard;
  std::vector<Ref<VSLStoreOfferView>> offersViews;
  Ref<VSLTimerView> timerView;
  Ref<Text> availableClaimsText;
  Ref<Tooltip> tooltip;
  Ref<Node> infoButton;  // hidden when the banner has no text for the tooltip
  std::string salePercentageStringFormat = "-{0}%", availableClaimsStringFormat = "{0} of {1} left", FreeOfferButtonText = "Free";
  std::map<std::string, Ref<Text>> textsOverrides;
  std::map<std::string, Ref<Image>> imagesOverrides;
  std::map<VSLTriggerType, Ref<VSLSequence>> triggerSequences;

  // ---- Rolling
  std::vector<Ref<VSLContainer>> _containers;
  std::vector<Ref<Node>> _arrows;  // between the containers
  std::vector<Ref<VSLStoreOfferView>> _cardTemplates;
  Ref<Node> _poolRoot;  // holds the cards that no container shows

  VSLDynamicBannerPopupSettings _settings;
  std::size_t _chosen = 0;    // the offer bought or claimed last
  std::size_t _progress = 0;  // offers that were taken
  bool _isBusy = false;       // a purchase or claim is under way, or the row moves on
};

}  // namespace Vostrel
