// Echoes through a Socket.IO server whose address is in SOCKET_ECHO_URL; Bench/socket_echo.sh starts one and
// compares.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <memory>
#include <thread>

#include "Engine/Loop/MainThread.h"
#include "Engine/Net/SocketIo.h"

namespace {

using namespace Engine;

// Every echo that arrives is answered with a new message, so the number of messages on the way
// stays the same once all sockets are connected.
void SocketEcho(benchmark::State& state, const char* url) {
  // As in socket_echo.mjs.
  constexpr int connections = 4, inFlight = 1000, batch = 1000;
  const JsonArray message = {JsonObject{{"uid", "b1946ac92492d234"},
                                        {"os", "android"},
                                        {"version", "812"},
                                        {"cid", "100001"},
                                        {"action", "raise"},
                                        {"betamount", 25000},
                                        {"client_request_ts", 1'700'000'000'000}}};
  long received = 0;
  std::vector<std::unique_ptr<SocketIo>> sockets;
  for (int i = 0; i < connections; ++i) {
    // The handlers refer to the SocketIo itself, which stays where it is when the vector grows and
    // moves its pointers.
    auto& socket = *sockets.emplace_back(std::make_unique<SocketIo>(url));
    socket.On("connect", [&] {
      for (int sent = 0; sent < inFlight; ++sent) socket.Emit("echo", message);
    });
    socket.On("echo", [&] {
      ++received;
      socket.Emit("echo", message);
    });
  }
  const auto runUntil = [&](long count) {
    while (received < count) {
      RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  };
  // One echo for each of the first 4,000 messages is awaited, so that connecting isn't measured.
  runUntil(connections * inFlight);
  const long before = received;
  // One RunPosted may bring more than the batch needs. The items are therefore counted from
  // received, not from the number of iterations.
  for (auto _ : state) runUntil(received + batch);
  state.SetItemsProcessed(received - before);
}

// Runs before main, as the initializer of a static. Without the variable there is no such
// benchmark. Real time is used because the thread mostly sleeps, which processor time would leave
// out.
const bool registered = [] {
  if (const char* url = std::getenv("SOCKET_ECHO_URL"))
    benchmark::RegisterBenchmark("SocketEcho", SocketEcho, url)->UseRealTime()->Unit(benchmark::kMillisecond);
  return true;
}();

}  // namespace
