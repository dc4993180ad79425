/*
 * Declares the service that holds the loaded assets and the button's time for the controller, and
 * carries its two requests to the server.
 */
#pragma once

#include "Core/Services/VSLBaseService.h"
#include "Features/RabbitHunt/IVSLRabbitHuntService.h"

namespace Vostrel {

class VSLRabbitHuntService : public VSLBaseService, public IVSLRabbitHuntService {
 public:
  static void Describe(Description<VSLRabbitHuntService>& d);

  Task<> Configure(VSLRabbitHuntConfiguration configuration);

  Ref<VSLRabbitHuntAssetReferences> RabbitHuntAssetReferences() const override { return _assets; }
  float ButtonInteractableTime() const override { return _interactableTime; }
  Task<Answer<VSLRabbitHuntStateResponse>> GetRabbitHuntState() override;
  Task<Answer<VSLRabbitHuntUseResponse>> UseRabbitHunt() override;

 protected:
  void Start() override;

 private:
  // Null until Configure has loaded them, and again after a login without a usable configuration.
  Ref<VSLRabbitHuntAssetReferences> _assets;
  float _interactableTime = 0;
};

}  // namespace Vostrel
