#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Task.h"
#include "Features/Builder/BuilderDefinitions.h"
#include "Features/Builder/BuilderModel.h"

namespace Vostrel {

// The places that the player builds behind his lobby, item by item: knows how far he is, has their content, and asks the
// server to build.
class BuilderManager : public VSLSingletonNonMono<BuilderManager> {
 public:
  static constexpr std::string_view BUILDER_FEATURE_NAME = "builder";
  static void Describe(Description<BuilderManager>& d) { d.Plain(); }

  void OnLogin(const BuilderResponse& response);
  // Null when the player has nothing to build.
  const BuilderModel* Model() const;

  // Fetches the book's bundle and the current place's. False when there is no builder or a bundle is missing.
  Task<bool> LoadContent();
  Ref<BuilderDefinitions> Definitions() const { return _definitions; }
  Ref<ChapterDefinitions> Chapter() const { return _chapter; }
  // To be called once nobody shows the places before the current one any more.
  Task<> ForgetFinishedPlaces();
  // None when there is no such picture.
  Task<Ref<Sprite>> LoadPreview(ChapterModel chapter);

  Task<> ShowArenaBook();

  struct Built {
    std::vector<ChapterRewardData> reward;  // when the item has completed its chapter
    bool isInBalances = false;              // the server's total has brought price and reward already
  };
  // Asks the server, and moves the model on. Nothing: the item doesn't stand, and the player has been told why.
  Task<std::optional<Built>> Build(ItemData item);
  void OnBalancesTold() { ++_balancesTold; }

  // True until the player has seen the book, if there is an item that he can afford.
  bool ShouldShowFtue() const;
  void FinishFtue();

  Callback<> Changed;  // a login has brought another book or none, or a place's content has come

 private:
  Task<std::optional<Built>> FindOutWhetherBuilt(ItemData item, VSLCurrenciesModel before);
  void MoveOn(BuilderUserStats stats);
  void OnRefused(const VSLServerMessageError& error) const;

  std::optional<BuilderModel> _model;
  std::string _player;  // the id of the player whose model it is
  Ref<BuilderDefinitions> _definitions;
  Ref<ChapterDefinitions> _chapter;
  std::vector<Ref<Bundle>> _places;  // loaded bundles of places, the current one last
  std::uint32_t _balancesTold = 0;
};

}  // namespace Vostrel
