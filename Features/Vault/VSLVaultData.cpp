#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

FIELDS(VSLVaultMetaData, &T::bundle_name, &T::bundle_version, &T::dialog_name, &T::icon_name, &T::table_icon_name,
       &T::auto_show, &T::auto_show_limit, &T::text_cta_button_full, &T::text_cta_button_notfull,
       &T::timer_danger_threshold_seconds, &T::count_up_animation_duration, &T::wait_for_iap, &T::send_danger_push,
       &T::use_progress_bar_percent, &T::indicator_percent_threshold, &T::wait_for_iap_timeout, &T::reset_auto_count)
FIELDS(VaultResponse::Milestone, &T::rewards, &T::percentage)
FIELDS_OF(VSLBaseResponse, VaultResponse, &T::is_active, &T::amount, &T::cap, &T::is_full, &T::cashier, &T::time_left,
          &T::meta, &T::milestones)
FIELDS_OF(VSLBaseResponse, VaultTableProgressResponse, &T::gain)

}  // namespace Vostrel
