/*
 * Registers the popup's texts and name limit as described fields; the contact list and callbacks
 * stay out.
 */
#include "App/Session/InvitePushDisabledModel.h"

namespace Vostrel {

FIELDS(InvitePushDisabledModel, &T::disabled_push_popup_title, &T::disabled_push_popup_suffix, &T::disabled_push_popup_message,
       &T::disabled_push_popup_button_message, &T::disabled_push_popup_button_share_link, &T::disabled_push_popup_max_names)

}  // namespace Vostrel
