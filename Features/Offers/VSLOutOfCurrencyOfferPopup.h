#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerRoundedComponent.h"
#include "Engine/UI/Text.h"
#include "Features/Offers/OutOfCurrencyOffer.h"

namespace Vostrel {

class VSLStoreOfferView;

// The texts of the offers' cards.
class VSLOOCOfferSettings : public Asset {
 public:
  std::string SalePercentageStringFormat = "-{0}%";
  static void Describe(Description<VSLOOCOfferSettings>& d);
};

// Offers chips. At the table it is the last chance: who lets the time run out, or gives up, goes back to the lobby.
class VSLOutOfCurrencyOfferPopup : public VSLBasePopupOf<VSLOutOfCurrencyPopupData> {
 public:
  static void Describe(Description<VSLOutOfCurrencyOfferPopup>& d);

  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void ClosePopup() override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void GiveUp();

 protected:
  void InvokeOpenImpressionEvent() override;
  void InvokeCloseImpressionEvent() override;
  void InvokeCloseClickImpressionEvent() override {}

 private:
  Task<> ShowCards();
  void OnCardClicked();
  Task<> Buy(std::string index);
  void OnTimeIsOver();
  void OnChips();
  void BlockCards(bool isBlocked);
  Routine Close();

  Ref<Button> giveUpButton;
  Ref<Animator> animator;
  std::vector<Ref<VSLStoreOfferView>> offerViews;
  Ref<VSLTimerRoundedComponent> kickTimer;
  float closeAnimationDuration = 1;
  Ref<Text> titleText;
  Ref<VSLOOCOfferSettings> offerSettings;

  bool _mustBuy = false, _lacksChips = false, _isTimeOver = false, _isBuying = false;
};

}  // namespace Vostrel
