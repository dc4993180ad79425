#pragma once

#include "Core/Server/ServerCommunicationService.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

struct VSLRabbitHuntMetadata {
  std::string BundleName;
  std::int32_t BundleVersion = 0;
  float ButtonInteractableTime = 0;  // seconds after the end of a hand
  static void Describe(Description<VSLRabbitHuntMetadata>& d);
};

struct VSLRabbitHuntConfiguration {
  std::optional<VSLRabbitHuntMetadata> RabbitHuntMetadata;
  static void Describe(Description<VSLRabbitHuntConfiguration>& d);
};

struct VSLRabbitHuntPriceMetadata {
  std::string PriceText;
  std::int64_t Price = 0;
  bool IsNextFreeUse = false;
  static void Describe(Description<VSLRabbitHuntPriceMetadata>& d);
};

struct VSLRabbitHuntStateResponse : VSLBaseResponse {
  bool FeatureEnabled = false;
  VSLRabbitHuntPriceMetadata PriceMetadata;  // of the next use
  static void Describe(Description<VSLRabbitHuntStateResponse>& d);
};

struct VSLRabbitHuntUseResponse : VSLRabbitHuntStateResponse {
  std::vector<std::string> CardsValues;  // the whole board
  static void Describe(Description<VSLRabbitHuntUseResponse>& d);
};

class VSLRabbitHuntAssetReferences : public Asset {
 public:
  Ref<Node> Button, CardBack;
  static void Describe(Description<VSLRabbitHuntAssetReferences>& d);
};

// The look at the cards that would have come, which the server sells at the end of a hand.
class IVSLRabbitHuntService : public virtual IVSLBaseService {
 public:
  virtual Ref<VSLRabbitHuntAssetReferences> RabbitHuntAssetReferences() const = 0;  // null while no hunt is offered
  virtual float ButtonInteractableTime() const = 0;
  virtual Task<Answer<VSLRabbitHuntStateResponse>> GetRabbitHuntState() = 0;
  virtual Task<Answer<VSLRabbitHuntUseResponse>> UseRabbitHunt() = 0;
};

}  // namespace Vostrel
