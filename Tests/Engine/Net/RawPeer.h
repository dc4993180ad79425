#pragma once

#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <functional>
#include <string>
#include <thread>

namespace Testing {

// A TCP server of this machine that treats every connection as a test wants, one after the other. Whatever
// the treatment throws ends the connection. Clients must be gone before it is.
class RawPeer {
 public:
  using Socket = boost::asio::ip::tcp::socket;

  explicit RawPeer(std::function<void(Socket&)> treat)
      : _treat(std::move(treat)),
        _acceptor(_io, {boost::asio::ip::address_v4::loopback(), 0}),
        _port(_acceptor.local_endpoint().port()),
        _thread([this] { Run(); }) {}
  ~RawPeer() {
    _isEnding = true;
    Socket waker(_io);
    waker.connect(_acceptor.local_endpoint());
    _thread.join();
  }

  std::uint16_t Port() const { return _port; }
  std::string Url(std::string_view path = "/") const { return "http://127.0.0.1:" + std::to_string(_port) + std::string(path); }

 private:
  void Run() {
    while (!_isEnding) {
      Socket socket(_io);
      _acceptor.accept(socket);
      if (_isEnding) return;
      try {
        _treat(socket);
      } catch (const std::exception&) {
      }
    }
  }

  std::function<void(Socket&)> _treat;
  boost::asio::io_context _io;
  boost::asio::ip::tcp::acceptor _acceptor;
  const std::uint16_t _port;
  std::atomic<bool> _isEnding = false;
  std::thread _thread;
};

}  // namespace Testing
