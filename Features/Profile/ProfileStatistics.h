#pragma once

#include "Core/Data/VSLProfileData.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Table/CardBuilder.h"

namespace Vostrel {

// How often a player gives his cards up in one round of a hand.
class FoldRate : public Component {
 public:
  static void Describe(Description<FoldRate>& d);
  static int Percent(std::int32_t folds, std::int64_t hands);
  void Show(std::int32_t folds, std::int64_t hands);

 private:
  Ref<Text> label;
  Ref<Image> ring;
};

// What a player has achieved: his best hand, his records, how he plays.
class ProfileStatistics : public Component {
 public:
  static void Describe(Description<ProfileStatistics>& d);

  void Show(const VSLProfileData& profile);
  void SetLoading(bool isLoading);

 private:
  Ref<Text> handsPlayedLabel, biggestPotWonLabel, winsLabel, biggestWalletEverLabel;
  std::vector<Ref<CardBuilder2D>> cards;
  std::vector<Ref<FoldRate>> flop_rates;  // before the flop, at flop, turn and river
  Ref<Group> loadingCover;
  Ref<Animator> loadingSpinner;
  Tween _cover;
};

}  // namespace Vostrel
