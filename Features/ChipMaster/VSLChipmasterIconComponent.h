#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"
#include "Features/ChipMaster/RankReels.h"

namespace Vostrel {

// The event in the lobby's row and at the table: the player's rank on a cup, and after a hand what it has brought.
class VSLChipmasterIconComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLChipmasterIconComponent>& d);
  void Init() override;
  void OnEnabled() override;
  void OnCtaButtonClicked();

 private:
  void ShowState();
  void OnRankMoved(std::int64_t gain, std::int32_t from, std::int32_t to);
  void PlayMove();
  Routine PlayChipGainAnimationWithRank(std::int64_t gain, std::int32_t from, std::int32_t to);

  Ref<IVSLChipmasterService> _chipmasterService;
  Ref<EventIcon> icon;
  Ref<RankReels> rank;
  Ref<Animator> cupAnimator;
  Ref<Text> chipGainLabel;
  struct Move {
    std::int64_t gain;
    std::int32_t from, to;
  };
  std::optional<Move> _waitingMove;  // until the icon has its turn at the table
  RoutineHandle _chipGainRankAnimation;
};

}  // namespace Vostrel
