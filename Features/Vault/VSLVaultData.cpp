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

}  // namespace Vostrel
