#pragma once

namespace Vostrel {

// Opens the contact form that the server's configuration names, filled with who is playing.
void ContactHelpDesk();

}  // namespace Vostrel
