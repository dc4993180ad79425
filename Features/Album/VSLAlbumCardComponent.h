#pragma once

#include "Core/Content/IVSLPoolService.h"
#include "Core/Views/VSLAssetLoaders.h"
#include "Engine/UI/Text.h"
#include "Features/Album/VSLAlbumViewData.h"

namespace Vostrel {

inline bool IsRare(const VSLCardArtData& card) { return card.StarsAmount >= 4; }

// A card of the album: its picture in the frame of its set, its name, and a star for each step of rarity.
class VSLAlbumCardComponent : public VSLBaseMono, public IVSLPoolable {
 public:
  void OnReturnedToPool() override;
  static void Describe(Description<VSLAlbumCardComponent>& d);

 protected:
  void SetView(const VSLBaseCardComponentData& card, bool isFront);
  void ToggleNewRibbon(bool isNew) { newRibbon->SetActive(isNew); }
  void ShowFront(bool isFront);

 private:
  Ref<VSLImageLoaderComponent> cardImageLoader;
  Ref<VSLMaterialsLoaderComponent> spriteMaterialsLoader, textMaterialsLoader;
  Ref<Text> nameText;
  std::vector<Ref<Node>> stars;
  Ref<Node> newRibbon, cardBack, rareFrame;
  bool _isRare = false;
};

// A card on the page of its set. A missing card shows its back, and its name all the same.
class VSLInAlbumCardComponent : public VSLAlbumCardComponent {
 public:
  using VSLAlbumCardComponent::Init;
  void Init(std::shared_ptr<VSLInAlbumCardComponentData> card);
  void SetWatched();
  void OnCardClicked();
  static void Describe(Description<VSLInAlbumCardComponent>& d);

 private:
  std::shared_ptr<VSLInAlbumCardComponentData> _card;
};

// A card that comes out of a pack, face down.
class VSLUnpackAlbumCardComponent : public VSLAlbumCardComponent {
 public:
  using VSLAlbumCardComponent::Init;
  void Init(VSLUnpackCardComponentData card);
  bool IsNewCard() const { return _card.IsNewForUnpack; }
  bool IsRare() const { return Vostrel::IsRare(_card.CardArt); }
  void Tremble(float seconds);  // announces a rare card before it is turned over
  void TurnOver(float seconds);

  void OnReturnedToPool() override;
  static void Describe(Description<VSLUnpackAlbumCardComponent>& d);

 private:
  void ShowFace();

  VSLUnpackCardComponentData _card;
  Ref<Node> duplicateMark, rareGlow;
  bool _isFaceUp = false;
};

}  // namespace Vostrel
