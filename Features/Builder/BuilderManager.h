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

  // Fetches what shows the current place. False: there is no builder now.
  Task<bool> LoadContent();
  Ref<BuilderDefinitions> Definitions() const { return _definitions; }
  Ref<ChapterDefinitions> Chapter() const { return _chapter; }
  // To be called once nobody shows the places before the current one any more.
  Task<> ForgetFinishedPlaces();
  // None when there is no such picture.
  Task<Ref<Sprite>> LoadPreview(ChapterModel chapter);

  Task<> ShowArenaBook();
  // The answer, once the model has learnt from it. The player knows why when nothing was built.
  Task<Answer<BuilderBuildResponse>> Build(ItemData item);

  // Until he has seen the book, and as long as there is something that he can build.
  bool ShouldShowFtue() const;
  void FinishFtue();

  Callback<> Changed;  // a login has brought another book, or none

 private:
  void OnRefused(const VSLServerMessageError& error) const;

  std::optional<BuilderModel> _model;
  std::string _player;  // whose it is
  Ref<BuilderDefinitions> _definitions;
  Ref<ChapterDefinitions> _chapter;
  std::vector<Ref<Bundle>> _places;  // the current one is the last
};

}  // namespace Vostrel
