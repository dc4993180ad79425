#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

void VSLVaultMetaData::Describe(Description<VSLVaultMetaData>& d) {
  using T = VSLVaultMetaData;
  d.Fields<&T::bundle_name, &T::bundle_version, &T::dialog_name, &T::icon_name, &T::table_icon_name,
           &T::auto_show, &T::auto_show_limit, &T::text_cta_button_full, &T::text_cta_button_notfull,
           &T::timer_danger_threshold_seconds, &T::count_up_animation_duration, &T::wait_for_iap,
           &T::send_danger_push, &T::use_progress_bar_percent, &T::indicator_percent_threshold,
           &T::wait_for_iap_timeout, &T::reset_auto_count>();
}

void VaultResponse::Milestone::Describe(Description<Milestone>& d) {
  using T = Milestone;
  d.Fields<&T::rewards, &T::percentage>();
}

void VaultResponse::Describe(Description<VaultResponse>& d) {
  using T = VaultResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::is_active, &T::amount, &T::cap, &T::is_full, &T::cashier, &T::time_left, &T::meta,
           &T::milestones>();
}

void VaultTableProgressResponse::Describe(Description<VaultTableProgressResponse>& d) {
  using T = VaultTableProgressResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::gain>();
}

}  // namespace Vostrel
