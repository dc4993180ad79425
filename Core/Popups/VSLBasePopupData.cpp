/*
 * Ties the fields of a popup request to the names under which they are described. Some differ from
 * the member: PopupCategory goes by popup_type and DisplayPriority by priority_category.
 * Callbacks, LocalAsset and OriginalAsset are left out.
 */
#include "Core/Popups/VSLBasePopupData.h"

namespace Vostrel {

void VSLBasePopupData::Describe(Description<VSLBasePopupData>& d) {
  using T = VSLBasePopupData;
  d.Wire<&T::PopupID>("popup_id").Wire<&T::PopupAssetName>("popup_asset_name").Wire<&T::Texts>("texts");
  d.Wire<&T::DynamicAssets>("dynamic_assets").Wire<&T::ToDirectPageID>("to_direct_page_id");
  d.Wire<&T::SupportingScreens>("supporting_screens").Wire<&T::PopupCategory>("popup_type");
  d.Wire<&T::DisplayPriority>("priority_category").Wire<&T::BundleVersion>("bundle_version");
  d.Fields<&T::AutoShow, &T::UserAction, &T::CanBeShownWithOldDialogs, &T::CanBeShownWithOtherPopups, &T::PermittedMultipleAdding,
           &T::Limited>();
}

}  // namespace Vostrel
