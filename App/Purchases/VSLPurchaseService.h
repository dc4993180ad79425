#pragma once

#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Services/VSLBaseService.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// The way to the app store. What is paid stays open there until the game server has granted it; until then it is taken
// up again every few seconds, after a restart as well.
class VSLPurchaseService : public VSLBaseService, public IVSLPurchaseService {
 public:
  static void Describe(Description<VSLPurchaseService>& d);

  bool IsStoreControllerInitialized() const override;
  Callback<>& OnStoreControllerInitialized() override { return _ready; }
  void SetStoreConfig(const std::vector<std::string>& productIds) override;
  std::string GetOfferPrice(const std::string& sku, float alternativePrice) const override;

  void BuyConsumable(const std::string& sku, const std::string& payload, std::shared_ptr<const VSLAfterPurchaseData> data) override;
  bool ConsumeProductById(const std::string& id) override;
  std::string GetInitializedPurchaseData(const std::string& id) const override;
  void RestoreNonConsumedPurchases() override;

 protected:
  void Start() override;

 private:
  void OnPaid(const StoreProduct& product);
  void OnFailed(const StoreProduct& product, const StoreFailure& failure);
  void Refuse(const std::string& text);
  void TellFailed(const std::shared_ptr<const VSLAfterPurchaseData>& data);
  Task<> VerifyOpenPurchases();

  Callback<> _ready;
  bool _isRestoring = false;
  std::string _selling;  // the product that the store is asking for money
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
