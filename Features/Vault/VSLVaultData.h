#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "App/Events/LiveEvent.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Helpers/Numbers.h"
#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

// How the vault looks and behaves.
struct VSLVaultMetaData : LiveEventLooks {
  std::string text_cta_button_full, text_cta_button_notfull;  // "... {0}", with the price
  std::int32_t timer_danger_threshold_seconds = 0;
  float count_up_animation_duration = 0;  // seconds
  bool wait_for_iap = false, send_danger_push = false, use_progress_bar_percent = false;
  float indicator_percent_threshold = 0, wait_for_iap_timeout = 0;
  bool reset_auto_count = false;
  static void Describe(Description<VSLVaultMetaData>& d);
};

// Rewards that come on top once the vault holds the required amount.
struct VSLMilestone {
  std::vector<VSLItemBaseData> rewards;
  std::int64_t requiredAmount = 0;
};

// A piggy bank that fills while the player plays, and that he can buy open.
struct VSLVaultData {
  VSLVaultMetaData meta;
  bool IsActive = false;
  VSLCashierData Cashier;  // its first offer breaks the vault
  std::int64_t Amount = 0, Cap = 0;
  std::int32_t TimeLeft = 0;  // seconds, as received
  std::vector<VSLMilestone> milestones;

  float CurrentProgress() const { return VSLGeneralUtils::PartOf(Amount, Cap); }
  bool IsVaultFull() const { return Cap > 0 && Amount >= Cap; }
  bool ShouldShowIndicator() const { return CurrentProgress() >= meta.indicator_percent_threshold; }
  const VSLPricingOfferData& Offer() const { return Cashier.offers[0]; }
  AnalyticsManager::Parameters Told() const;  // the offer's analytics parameters
  // Whether the gain carries the amount past a milestone.
  bool HasJustReachedMilestone(std::int64_t gain) const;
};

// Texts, colours and animation states of the vault's views, from its bundle.
class VSLVaultSettings : public Asset {
 public:
  std::string AnimationStateNotFull, AnimationStateFull, AnimationStateNotFullToFull, AnimationStateBreakNotFull, AnimationStateBreakFull;
  float ExitAnimationLength = 0, BreakAnimationLength = 0;
  std::string SubTitleFull, SubTitleNotFull, ProgressBarFullText;
  Color TimerDangerColor, ProgressBarNotFullColor, ProgressBarFullColor, ProgressBarTableNotFullColor, ProgressBarTableFullColor;
  float ProgressBarFillSpeed = 1;  // seconds for a whole bar of the icon
  static void Describe(Description<VSLVaultSettings>& d);
};

struct VSLOnVaultPurchaseEnded : IVSLEvent {
  explicit VSLOnVaultPurchaseEnded(bool success) : Sucsess(success) {}
  bool Sucsess;
};
struct VSLOnVaultTableProgress : IVSLEvent {
  VSLOnVaultTableProgress(float initial, float current, bool hasJustReachedMilestone)
      : InitialProgress(initial), CurrentProgress(current), HasJustReachedMilestone(hasJustReachedMilestone) {}
  float InitialProgress, CurrentProgress;  // how full it is, from 0 to 1
  bool HasJustReachedMilestone;
};

// ---- From the server

struct VaultResponse : VSLBaseResponse {
  struct Milestone {
    std::vector<VSLItemBaseData> rewards;
    float percentage = 0;
    static void Describe(Description<Milestone>& d);
  };
  bool is_active = false;
  std::int64_t amount = 0, cap = 0;
  bool is_full = false;
  std::optional<VSLCashierData> cashier;
  std::int32_t time_left = 0;  // seconds
  std::optional<VSLVaultMetaData> meta;
  std::vector<Milestone> milestones;
  static void Describe(Description<VaultResponse>& d);
};

struct VaultTableProgressResponse : VSLBaseResponse {
  std::uint64_t gain = 0;
  static void Describe(Description<VaultTableProgressResponse>& d);
};

}  // namespace Vostrel
