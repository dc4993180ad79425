/*
 * Pairs the record of a new level and its reward with the toast that has a text for each.
 */
#pragma once

#include "Core/BaseDialogs/VSLBaseToaster.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct LevelUpData {
  std::int32_t level = 0, spins = 0;
  // Wider than the spins, since 32 bits would end at 2,147,483,647.
  std::int64_t coins = 0;
  static void Describe(Description<LevelUpData>& d) {
    d.Fields<&LevelUpData::level, &LevelUpData::spins, &LevelUpData::coins>();
  }
};

// A new level and the chips for it.
class LevelUpDialog : public VSLBaseToaster {
 public:
  static void Describe(Description<LevelUpDialog>& d);

  void Initialize(const Boxed& data = {}) override;

 private:
  Ref<Text> levelText, rewardText;
};

}  // namespace Vostrel
