/*
 * Puts a mailto link together for the phone to open; subject and body are escaped, so that a & in
 * them starts no new field.
 */
#include "Core/Helpers/MailDraft.h"

#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {

void OpenMailDraft(const std::string& address, const std::string& subject, const std::string& body) {
  Engine::Kits::Phone().OpenUrl(
      Engine::Format("mailto:{0}?subject={1}&body={2}&", address, TextHelper::EscapeURL(subject), TextHelper::EscapeURL(body)));
}

}  // namespace Vostrel
