/*
 * Holds one path for the whole program, handed out by reference, so later changes show.
 */
#include "Engine/Net/Certificates.h"

namespace Engine {
namespace {

std::string& File() {
  static std::string file;
  return file;
}

}  // namespace

void TrustCertificatesIn(std::string file) { File() = std::move(file); }
const std::string& TrustedCertificates() { return File(); }

}  // namespace Engine
