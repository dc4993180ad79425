#pragma once

#include <string>

namespace Vostrel {

// Opens a draft in the phone's mail program, for the player to send.
void OpenMailDraft(const std::string& address, const std::string& subject, const std::string& body);

}  // namespace Vostrel
