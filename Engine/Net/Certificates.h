#pragma once

#include <string>

namespace Engine {

// A file of trusted certificates (PEM) in place of the system's own, for devices that keep them elsewhere. To
// be set before the first connection.
void TrustCertificatesIn(std::string file);
const std::string& TrustedCertificates();

}  // namespace Engine
