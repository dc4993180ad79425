/*
 * Offers the game server's events to other code as a service, with typed listening reduced to one
 * untyped Listen that gets a type description.
 */
#pragma once

#include "Core/Server/IVSLSocketIOService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLSocketIOService : public VSLBaseService, public IVSLSocketIOService {
 public:
  static void Describe(Description<VSLSocketIOService>& d);

  void Off(const std::string& eventName) override;
  void Send(const std::string& eventName, const JsonObject& parameters) override;

 protected:
  // Reports itself as up without waiting for a connection.
  void Start() override { OnInitComplete(); }
  void Listen(const std::string& eventName, const ValueType& type, std::function<void(const void* message)> callback, bool once) override;
};

}  // namespace Vostrel
