/*
 * Writes a contact as one line of text, passing the name through TextHelper::RTL.
 */
#include "App/Session/ContactData.h"

#include "Core/Helpers/TextHelper.h"

namespace Vostrel {

std::string ContactData::ToString() const { return friendId + " - " + TextHelper::RTL(displayName) + " : " + EnumName(type); }

}  // namespace Vostrel
