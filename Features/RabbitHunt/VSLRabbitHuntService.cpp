/*
 * Keeps what a login says of the rabbit hunt and asks the server for its state and uses. The
 * login's "lobby_data" reaches Configure, which loads the bundle's asset references; while these
 * are null, the controller offers no hunt. The answer to a use extends the answer to a state
 * query, so it brings the price of the next use along with the cards.
 */
#include "Features/RabbitHunt/VSLRabbitHuntService.h"

#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLRabbitHuntAssetReferences> registered;

const std::string ASSET_REFERENCES_NAME = "RabbitHuntAssetReferences";

// The part of a login's answer that may offer the hunt.
struct LobbyWithHunt {
  VSLRabbitHuntConfiguration rabbit;
  static void Describe(Description<LobbyWithHunt>& d) { d.Fields<&LobbyWithHunt::rabbit>(); }
};

void OnLogin(const LobbyWithHunt& lobby) {
  const auto service = FindService<IVSLRabbitHuntService>();
  // Configure isn't part of the interface, hence the cast. Another implementation of the service
  // is left alone.
  if (auto* hunt = dynamic_cast<VSLRabbitHuntService*>(service.Get())) hunt->Configure(lobby.rabbit);
}
const LoginPart<LobbyWithHunt> part{"lobby_data", OnLogin};

}  // namespace

// ---- What the server tells

void VSLRabbitHuntMetadata::Describe(Description<VSLRabbitHuntMetadata>& d) {
  using T = VSLRabbitHuntMetadata;
  d.Wire<&T::BundleName>("bundle_name").Wire<&T::BundleVersion>("bundle_version");
  d.Wire<&T::ButtonInteractableTime>("button_interactable_time");
}

void VSLRabbitHuntConfiguration::Describe(Description<VSLRabbitHuntConfiguration>& d) {
  d.Wire<&VSLRabbitHuntConfiguration::RabbitHuntMetadata>("metadata");
}

void VSLRabbitHuntPriceMetadata::Describe(Description<VSLRabbitHuntPriceMetadata>& d) {
  using T = VSLRabbitHuntPriceMetadata;
  d.Wire<&T::PriceText>("price_text").Wire<&T::Price>("price").Wire<&T::IsNextFreeUse>("is_next_free_use");
}

void VSLRabbitHuntStateResponse::Describe(Description<VSLRabbitHuntStateResponse>& d) {
  using T = VSLRabbitHuntStateResponse;
  d.Base<VSLBaseResponse>().Wire<&T::FeatureEnabled>("feature_enabled").Wire<&T::PriceMetadata>("price_metadata");
}

void VSLRabbitHuntUseResponse::Describe(Description<VSLRabbitHuntUseResponse>& d) {
  d.Base<VSLRabbitHuntStateResponse>().Wire<&VSLRabbitHuntUseResponse::CardsValues>("cards");
}

FIELDS_OF(Asset, VSLRabbitHuntAssetReferences, &T::Button, &T::CardBack)

// ---- The service

void VSLRabbitHuntService::Describe(Description<VSLRabbitHuntService>& d) { d.Base<VSLBaseService>().Implements<IVSLRabbitHuntService>(); }

void VSLRabbitHuntService::Start() {
  OnInitComplete();
  SetReady();
}

// The configuration is taken by value because the coroutine may go on after OnLogin has returned.
// Its own copy keeps the reference to the metadata valid across the waits.
Task<> VSLRabbitHuntService::Configure(VSLRabbitHuntConfiguration configuration) {
  co_await EndWith(this);
  const auto& metadata = configuration.RabbitHuntMetadata;
  // A missing block, an empty bundle name and a version of 0 all mean that there is no hunt to
  // offer.
  if (!metadata || metadata->BundleName.empty() || metadata->BundleVersion == 0) {
    _assets = nullptr;  // the last player may have had it
    co_return VSLLogger::LogWarning(metadata ? "Rabbit Hunt Data BundleName or BundleVersion were not set."
                                             : "Rabbit Hunt Metadata is null.");
  }
  _interactableTime = metadata->ButtonInteractableTime;
  // A bundle named "hunt" gives the path "hunt/RabbitHuntAssetReferences". Until the load ends,
  // _assets keeps its former value.
  _assets = co_await GetService<IVSLAssetFactoryService>()->RequestAssetLoad<VSLRabbitHuntAssetReferences>(
      metadata->BundleName + "/" + ASSET_REFERENCES_NAME, metadata->BundleVersion);
  if (!_assets) VSLLogger::LogException("Rabbit Hunt could not load AssetReferences.");
}

Task<Answer<VSLRabbitHuntStateResponse>> VSLRabbitHuntService::GetRabbitHuntState() {
  // The table id is read when the question is asked, so the player must have joined the table by
  // then.
  return Ask<VSLRabbitHuntStateResponse>("rabbit_hunt_get_state", {{"table_id", Boxed(Models().curTableId)}});
}

Task<Answer<VSLRabbitHuntUseResponse>> VSLRabbitHuntService::UseRabbitHunt() { return Ask<VSLRabbitHuntUseResponse>("rabbit_hunt_use"); }

}  // namespace Vostrel
