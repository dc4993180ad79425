#pragma once

#include <boost/asio/associated_executor.hpp>
#include <boost/asio/async_result.hpp>
#include <boost/asio/buffer.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/role.hpp>
#include <boost/beast/websocket/teardown.hpp>
#include <memory>
#include <string>

namespace Engine {

// A TCP socket for under a WebSocket stream, which alone would ask the system for every small message. This
// one reads as much as there is, and can send several writes together. A write ends at once; what fails is
// seen by the reader.
class GatheringSocket {
 public:
  using Tcp = boost::asio::ip::tcp::socket;
  using executor_type = Tcp::executor_type;
  using lowest_layer_type = GatheringSocket;
  using Error = boost::system::error_code;

  explicit GatheringSocket(boost::asio::io_context& io) : _state(std::make_shared<State>(io)) {}
  // Pending operations keep the state alive, so the connection is closed here.
  ~GatheringSocket() { Close(); }
  GatheringSocket(const GatheringSocket&) = delete;

  void Close() {
    Error ignored;
    _state->tcp.close(ignored);
  }

  executor_type get_executor() { return _state->tcp.get_executor(); }
  lowest_layer_type& lowest_layer() { return *this; }
  const lowest_layer_type& lowest_layer() const { return *this; }
  Tcp& Socket() { return _state->tcp; }

  // Bytes that were written but not sent yet.
  std::size_t Waiting() const { return _state->next.size() + _state->flying.size(); }

  // While gathering, writes are held back to go out together, unless there is plenty already.
  void Gather(bool isGathering) {
    _state->isGathering = isGathering;
    if (!isGathering) Send(_state);
  }

  template <class Buffers, class Token>
  auto async_read_some(const Buffers& buffers, Token&& token) {
    return boost::asio::async_initiate<Token, void(Error, std::size_t)>(
        [](auto handler, std::shared_ptr<State> state, const Buffers& buffers) {
          // TLS asks for nothing when it only wants to be called back.
          if (state->taken < state->got || boost::asio::buffer_size(buffers) == 0)
            return Serve(*state, buffers, std::move(handler), Error());
          state->tcp.async_read_some(boost::asio::buffer(state->read),
                                     [state, buffers, handler = std::move(handler)](Error error, std::size_t size) mutable {
                                       state->taken = 0;
                                       state->got = size;
                                       Serve(*state, buffers, std::move(handler), error);
                                     });
        },
        token, _state, buffers);
  }

  template <class Buffers, class Token>
  auto async_write_some(const Buffers& buffers, Token&& token) {
    return boost::asio::async_initiate<Token, void(Error, std::size_t)>(
        [](auto handler, std::shared_ptr<State> state, const Buffers& buffers) {
          const auto size = boost::asio::buffer_size(buffers);
          const auto start = state->next.size();
          state->next.resize(start + size);
          boost::asio::buffer_copy(boost::asio::buffer(state->next.data() + start, size), buffers);
          if (!state->isGathering || state->next.size() > kPlenty) Send(state);
          Complete(*state, std::move(handler), Error(), size);
        },
        token, _state, buffers);
  }

 private:
  static constexpr std::size_t kPlenty = 64 << 10;

  struct State {
    explicit State(boost::asio::io_context& io) : tcp(io) {}
    Tcp tcp;
    std::string next, flying;
    bool isGathering = false;
    std::string read = std::string(kPlenty, '\0');
    std::size_t taken = 0, got = 0;
  };

  template <class Handler>
  static void Complete(State& state, Handler handler, Error error, std::size_t size) {
    const auto executor = boost::asio::get_associated_executor(handler, state.tcp.get_executor());
    boost::asio::post(executor, [handler = std::move(handler), error, size]() mutable { handler(error, size); });
  }

  template <class Buffers, class Handler>
  static void Serve(State& state, const Buffers& buffers, Handler handler, Error error) {
    const auto size = boost::asio::buffer_copy(buffers, boost::asio::buffer(state.read.data() + state.taken, state.got - state.taken));
    state.taken += size;
    Complete(state, std::move(handler), error, size);
  }

  static void Send(const std::shared_ptr<State>& state) {
    if (!state->flying.empty() || state->next.empty()) return;
    state->flying.swap(state->next);
    boost::asio::async_write(state->tcp, boost::asio::buffer(state->flying), [state](Error error, std::size_t) {
      state->flying.clear();
      if (error) {
        Error ignored;
        state->tcp.close(ignored);
      } else if (!state->isGathering || state->next.size() > kPlenty) {
        Send(state);
      }
    });
  }

  std::shared_ptr<State> _state;
};

// How Beast ends the connection below a stream.
inline void beast_close_socket(GatheringSocket& socket) { socket.Close(); }
inline void teardown(boost::beast::role_type role, GatheringSocket& socket, GatheringSocket::Error& error) {
  boost::beast::websocket::teardown(role, socket.Socket(), error);
}
template <class Handler>
void async_teardown(boost::beast::role_type role, GatheringSocket& socket, Handler&& handler) {
  boost::beast::websocket::async_teardown(role, socket.Socket(), std::forward<Handler>(handler));
}

}  // namespace Engine
