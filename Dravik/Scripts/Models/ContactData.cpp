/*
 * Writes a contact as one line of id, name and type.
 */
#include "Dravik/Scripts/Models/ContactData.h"

#include "Core/Formatters/TextHelper.h"

namespace Vostrel {

std::string ContactData::ToString() const {
  return friendId + " - " + TextHelper::RTL(displayName) + " : " + EnumName(type);
}

}  // namespace Vostrel
