#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Offers/VSLRollingOfferItemView.h"

namespace Vostrel {

// A chain of offers, free ones among them, which are taken one after the other. The server keeps how far the player is.
class VSLRollingOfferPopup : public VSLBasePopupOf<VSLRollingOfferPopupData> {
 public:
  static void Describe(Description<VSLRollingOfferPopup>& d);

  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void OnCloseClicked() override;
  void OnBackPressed() override;
  void ClosePopup() override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnTableHost() override { CloseOnceOpen(); }
  void OnStopGame() override { CloseOnceOpen(); }
  void ShowTooltip();

 protected:
  void InvokeOpenImpressionEvent() override {}
  void InvokeCloseImpressionEvent() override {}
  void InvokeCloseClickImpressionEvent() override { Report("close"); }

 private:
  const std::vector<VSLPricingOfferData>& Offers() const { return _settings.Cashier.offers; }
  bool IsFinished() const { return _progress >= Offers().size(); }
  void SetInteractable(bool isInteractable);

  Task<> CreateTiles();
  Routine Open();
  void ShowTile(std::size_t index, std::size_t place, const char* intro);
  void ShowWhetherItIsFree();

  void OnOfferClicked(VSLRollingOfferItemView& tile);
  Task<> Take();
  Task<VSLPurchaseStatus> Buy(VSLPricingOfferData offer);
  Task<VSLPurchaseStatus> Claim(VSLPricingOfferData offer);
  Routine Complete(bool isCredited);
  Vector2 CardSize() const;
  void MoveUp();
  static void Reward(const VSLPricingOfferData& offer, const Node* tile, bool isCredited);
  Routine Finish();

  void OnBannersUpdated();
  void OnCloseRequested(std::int32_t id, const Callback<>& closed);
  void OnTimeIsOver();
  void Report(const std::string& done = {});

  Ref<VSLRollingOfferItemView> offerTemplate;
  std::vector<Ref<Node>> offersPlaceHolders;  // three for the tiles, and one from where they come
  Ref<Node> card, header, finishTexts, confetti;
  Ref<Image> headerImage;
  Ref<Animator> headerAnimator;
  Ref<Text> subtitleText;
  Ref<Button> infoButton, finishButton;
  Ref<Tooltip> infoTooltip;
  Ref<VSLTimerComponent> timerView;

  VSLRollingOfferDialogSettings _settings;
  Vector2 _wholeCard;
  std::vector<Ref<VSLRollingOfferItemView>> _tiles;  // one for each offer
  std::size_t _progress = 0;                         // the offer whose turn it is
  std::size_t _serverProgress = 0;                   // that offer as the server last told it
  bool _isInteractable = false, _isTimeOver = false;
  bool _isMoving = true;  // at first the tiles come in
  Ref<IVSLBannersService> _bannersService;
};

}  // namespace Vostrel
