#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

// How the vault looks and behaves.
struct VSLVaultMetaData {
  std::string bundle_name;
  std::int32_t bundle_version = 0;
  std::string dialog_name, icon_name, table_icon_name;
  bool auto_show = false;  // the popup may open by itself
  std::int32_t auto_show_limit = 0;
  std::string text_cta_button_full, text_cta_button_notfull;  // "... {0}", with the price
  std::int32_t timer_danger_threshold_seconds = 0;
  float count_up_animation_duration = 0;  // seconds
  bool wait_for_iap = false, send_danger_push = false, use_progress_bar_percent = false;
  float indicator_percent_threshold = 0, wait_for_iap_timeout = 0;
  bool reset_auto_count = false;
  static void Describe(Description<VSLVaultMetaData>& d);
};

// What comes on top when the vault has reached an amount.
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
  float PriceAmount = 0;
  std::int32_t TimeLeft = 0;  // seconds
  std::vector<VSLMilestone> milestones;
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
