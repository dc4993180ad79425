/*
 * Holds a Socket.IO session over WebSocket on one network thread and tells its events on the main
 * thread. In a Link, Live connects, pauses and connects again, while Talk reads the frames of one
 * session until it ends. What Talk reads is queued as notices, which Deliver hands to
 * SocketIo::Receive; what Emit sends is queued the other way, until WriteEmitted passes it to the
 * stream. One lock guards both queues and the query, and the remaining state belongs to one thread
 * or is atomic or constant.
 */
#include "Engine/Net/SocketIo.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include <atomic>
#include <cmath>
#include <deque>
#include <mutex>
#include <optional>
#include <random>
#include <thread>

#include "Engine/Loop/MainThread.h"
#include "Engine/Net/Certificates.h"
#include "Engine/Net/GatheringSocket.h"
#include "Engine/Net/NetworkTime.h"

namespace Engine {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::use_awaitable;
using asio::ip::tcp;
using std::chrono::milliseconds;
using PlainStream = beast::websocket::stream<GatheringSocket>;
using TlsStream = beast::websocket::stream<asio::ssl::stream<GatheringSocket>>;

// A side that doesn't read makes the other's memory grow; past this the session is given up.
constexpr std::size_t kMaxWaitingBytes = 64 << 20;
constexpr auto kCloseTimeout = milliseconds(2000);

struct Network {
  static Network& Instance() {
    static Network network;
    return network;
  }

  // Never destroyed: links may outlive this, in the main thread's queue for one.
  asio::io_context& io = *new asio::io_context(1);

 private:
  Network() {
    // Creates the main thread's queue first, so that it outlives the network thread.
    PostToMainThread([] {});
    // Static objects end in reverse order, so what the TLS library sets up here outlasts the join
    // in the destructor.
    asio::ssl::context warmUp(asio::ssl::context::tls_client);
    _thread = std::thread([this] { io.run(); });
  }
  ~Network() {
    io.stop();
    _thread.join();
  }

  // Without it run() would return as soon as no operation is pending. As a member it exists before
  // the constructor starts the thread.
  asio::executor_work_guard<asio::io_context::executor_type> _work = asio::make_work_guard(io);
  std::thread _thread;
};

// The context must be complete before the stream, which copies its rules.
asio::ssl::context VerifyingContext(const std::string& certificates) {
  asio::ssl::context context(asio::ssl::context::tls_client);
  if (certificates.empty()) {
    context.set_default_verify_paths();
  } else {
    context.load_verify_file(certificates);
  }
  // A TLS client accepts any certificate unless this is set. It proves only the issuer; Talk adds
  // the check of the host name.
  context.set_verify_mode(asio::ssl::verify_peer);
  return context;
}

// Texts waiting for the single WriteAll of a stream. The bytes count what is still queued, not the
// text being written.
struct Outbox {
  std::deque<std::string> texts;
  std::size_t bytes = 0;
  bool isWriting = false, isClosing = false;
};

template <class Stream>
void Shut(Stream& stream) {
  beast::get_lowest_layer(stream).Close();
}

// Keeps the stream until its last write has ended.
template <class Stream>
asio::awaitable<void> WriteAll(std::shared_ptr<Stream> stream, std::shared_ptr<Outbox> outbox) {
  auto& socket = beast::get_lowest_layer(*stream);
  try {
    socket.Gather(true);
    while (!outbox->texts.empty()) {
      // Moved into the coroutine, so the buffer stays valid during the write even when more texts
      // are queued meanwhile.
      const auto text = std::move(outbox->texts.front());
      outbox->texts.pop_front();
      outbox->bytes -= text.size();
      co_await stream->async_write(asio::buffer(text), use_awaitable);
    }
    // Nothing suspends between finding the queue empty and this line, so no text is left without a
    // writer. After an exception the flag stays true, and no new writer starts on the broken
    // stream.
    outbox->isWriting = false;
    socket.Gather(false);
    if (outbox->isClosing) co_await stream->async_close(beast::websocket::close_code::normal, use_awaitable);
  } catch (const std::exception&) {
    // The reader sees the end of the connection and tells it.
    Shut(*stream);
  }
}

// The packet whose handlers are running, on the main thread; null outside of Receive.
const SocketPacket* current = nullptr;

SocketPacket Told(std::string_view event, std::string_view text = {}) {
  SocketPacket packet{std::string(event)};
  if (!text.empty()) packet.arguments.emplace_back(boost::json::string_view(text.data(), text.size()));
  return packet;
}

}  // namespace

struct SocketIo::Notice {
  enum class Kind { Server, Connected, Disconnected, Refused, Other };
  Kind kind;
  SocketPacket packet;
  std::string text = {};  // Connected: the id; Refused: why
  std::uint64_t session = 0;
};

// The connection with all its sessions, on the network's thread, until it is stopped.
class SocketIo::Link : public std::enable_shared_from_this<Link> {
 public:
  Link(SocketIo* owner, SocketAddress address, SocketOptions options)
      : _owner(owner), _address(std::move(address)), _options(std::move(options)) {}

  // Main thread

  void Start() {
    // The count rises here rather than on the network thread, so that a stepped test sees the
    // opening as under way at once.
    NetworkTime::AboutToAct();
    CountAs(NetworkTime::changes);
    asio::co_spawn(_io, [self = shared_from_this()] { return self->Live(); }, asio::detached);
  }

  void Stop() {
    NetworkTime::AboutToAct();
    // Notices already queued find no owner and are dropped, so the owner may be destroyed right
    // after this call.
    _owner = nullptr;
    asio::post(_io, [self = shared_from_this()] {
      // Texts emitted before the stop go out ahead of the disconnect frame.
      self->WriteEmitted();
      self->_isStopped = true;
      self->_pause.cancel();
      if (self->_isConnected && self->_write) {
        // The server gets two seconds to finish the closing, then the connection is cut.
        self->Watch(kCloseTimeout);
        self->_write(std::string(SocketFrames::disconnect), true);
      } else {
        self->Cut("");
      }
    });
  }

  bool IsOver() const { return _isOver; }

  // Takes effect with the next handshake, as Talk builds the target from the query just before it.
  void SetQuery(const std::string& name, std::string value) {
    std::lock_guard hold(_lock);
    _options.query[name] = std::move(value);
  }

  void Send(std::uint64_t session, std::string text) {
    NetworkTime::AboutToAct();
    std::lock_guard hold(_lock);
    _emitted.emplace_back(session, std::move(text));
    // What the handlers of several messages answer goes out together.
    if (_emitted.size() == 1 && !_isDelivering) PostEmitted();
  }

 private:
  // Main thread

  void Deliver() {
    std::vector<Notice> notices;
    {
      std::lock_guard hold(_lock);
      // Swapping lets the handlers run without the lock, which Send takes again when they emit.
      notices.swap(_notices);
      _noticedBytes = 0;
    }
    // A handler may cause a nested delivery. That one leaves the flag and the posting to the outer
    // one.
    const bool isOuter = !std::exchange(_isDelivering, true);
    for (const auto& notice : notices) {
      // A handler may have closed or destroyed the socket, which clears the owner.
      if (!_owner) break;
      _owner->Receive(notice);
    }
    if (!isOuter) return;
    _isDelivering = false;
    std::lock_guard hold(_lock);
    if (!_emitted.empty()) PostEmitted();
  }

  void PostEmitted() {
    asio::post(_io, [self = shared_from_this()] { self->WriteEmitted(); });
  }

  // Network thread

  void WriteEmitted() {
    std::vector<std::pair<std::uint64_t, std::string>> emitted;
    {
      std::lock_guard hold(_lock);
      emitted.swap(_emitted);
    }
    for (auto& [session, text] : emitted) {
      // A text meant for an earlier session is dropped: one emitted in session 1 doesn't go out
      // once session 2 has begun.
      if (_isConnected && _session == session) _write(std::move(text), false);
    }
  }

  // Queues a notice for the main thread; false when too many are waiting already.
  bool Notify(Notice notice) {
    std::lock_guard hold(_lock);
    _noticedBytes += notice.packet.text.size();
    _notices.push_back(std::move(notice));
    // One posted Deliver takes the whole queue, so only the first notice posts. The notice that
    // passes the limit is still delivered, but Talk ends the session when it was a server event.
    if (_notices.size() == 1) PostToMainThread([self = shared_from_this()] { self->Deliver(); });
    return _noticedBytes <= kMaxWaitingBytes;
  }

  void Cut(std::string_view reason) {
    // The first reason wins, as the errors that follow a cut are mere consequences. An empty one
    // leaves the message of the exception in place.
    if (_cutReason.empty()) _cutReason = reason;
    if (const auto cut = _cut) cut();
  }

  // One timer serves connecting, pings and closing; each call replaces the earlier deadline.
  void Watch(milliseconds time) {
    _watch.expires_after(time);
    _watch.async_wait([self = shared_from_this()](const beast::error_code& error) {
      // The deadline may have been moved while this handler was queued.
      if (!error && self->_watch.expiry() <= std::chrono::steady_clock::now()) self->Cut("The server is silent");
    });
  }

  // Doubles with each attempt up to the maximum, then varies. With a delay of 1000 ms, a maximum
  // of 5000 and a variation of 0.5, attempt 3 gives 8000, limited to 5000, then something between
  // 2500 and 7500.
  milliseconds Delay(int attempt) {
    const double delay = std::min(static_cast<double>(_options.reconnectDelay.count()) * std::pow(2.0, attempt),
                                  static_cast<double>(_options.reconnectDelayMax.count()));
    const double variation = NetworkTime::IsStepped() ? 0 : _options.reconnectVariation;
    std::uniform_real_distribution<double> vary(1 - variation, 1 + variation);
    return milliseconds(static_cast<std::int64_t>(delay * vary(_random)));
  }

  // The new count is raised before the old one is released, so the link is counted without a gap.
  void CountAs(std::atomic<int>& number) { _counted = std::make_shared<NetworkTime::Counted>(number); }

  void StartPause(int attempt) {
    if (!NetworkTime::IsStepped()) return void(_pause.expires_after(Delay(attempt)));
    // In stepped time the timer itself never fires; the wait below ends it by cancelling.
    _pause.expires_at(asio::steady_timer::time_point::max());
    NetworkTime::After(Delay(attempt), [link = weak_from_this()] {
      const auto self = link.lock();
      if (!self) return;
      asio::post(self->_io, [self, counted = std::make_shared<NetworkTime::Counted>(NetworkTime::changes)] {
        if (self->_isStopped) return;
        // Taken over before Live wakes, so that the change stays counted from the stepped wait to
        // the end of the next try.
        self->_counted = counted;
        self->_pause.cancel();
      });
    });
  }

  asio::awaitable<void> Live() {
    const auto self = shared_from_this();
    Notify({Notice::Kind::Other, Told("connecting")});
    // Reading the trusted certificates takes a while; once is enough.
    std::optional<asio::ssl::context> context;
    int attempt = 0;
    while (!_isStopped) {
      std::string reason;
      try {
        if (_address.isSecure) {
          if (!context) context = VerifyingContext(_certificates);
          co_await Talk(std::make_shared<TlsStream>(_io, *context));
        } else {
          co_await Talk(std::make_shared<PlainStream>(_io));
        }
      } catch (const std::exception& error) {
        reason = error.what();
      }
      // A cut surfaces as some error of an aborted operation, so its own reason is told instead.
      if (!_cutReason.empty()) reason = std::exchange(_cutReason, {});
      _watch.cancel();
      // It may refer to the resolver of Talk, which is gone by now; both functions also hold the
      // stream.
      _cut = nullptr;
      _write = nullptr;
      // Set before the listeners hear of the end, as they may want to open again.
      _isOver = _isStopped || !_options.reconnects;
      if (std::exchange(_isConnected, false)) {
        // Only a session that came about starts the delays anew; failed tries keep lengthening
        // them.
        attempt = 0;
        Notify({Notice::Kind::Disconnected, Told("disconnect", reason)});
      } else {
        Notify({Notice::Kind::Other, Told("connect_error", reason)});
      }
      // The pause begins before the count falls, so a test that sees nothing under way can already
      // advance past it.
      if (!_isOver) StartPause(attempt++);
      _counted = nullptr;
      if (_isOver) co_return;

      beast::error_code ignored;
      co_await _pause.async_wait(asio::redirect_error(use_awaitable, ignored));
      if (_isStopped) break;
      Notify({Notice::Kind::Other, Told("reconnecting")});
      Notify({Notice::Kind::Other, Told("reconnect_attempt")});
    }
    _isOver = true;
    _counted = nullptr;
  }

  // One session from the connection to its end, which is always an exception or a word of the server.
  template <class Stream>
  asio::awaitable<void> Talk(std::shared_ptr<Stream> stream) {
    const bool isBracketed = _address.host.starts_with('[');
    // The resolver wants ::1 for [::1], while the handshake below keeps the brackets.
    const auto host = isBracketed ? _address.host.substr(1, _address.host.size() - 2) : _address.host;
    auto& socket = beast::get_lowest_layer(*stream).Socket();

    tcp::resolver resolver(_io);
    _cut = [&resolver] { resolver.cancel(); };
    Watch(_options.connectTimeout);
    const auto found = co_await resolver.async_resolve(host, _address.port, use_awaitable);
    _cut = [stream] { Shut(*stream); };
    // A cancel comes too late when the resolver has already finished, so the request to stop is
    // checked again.
    if (_isStopped || !_cutReason.empty()) co_return;
    co_await asio::async_connect(socket, found, use_awaitable);
    socket.set_option(tcp::no_delay(true));

    if constexpr (std::is_same_v<Stream, TlsStream>) {
      auto& tls = stream->next_layer();
      beast::error_code noAddress;
      asio::ip::make_address(host, noAddress);
      // Server names in TLS are for host names, not for IP addresses.
      if (noAddress) SSL_set_tlsext_host_name(tls.native_handle(), host.c_str());
      tls.set_verify_callback(asio::ssl::host_name_verification(host));
      co_await tls.async_handshake(asio::ssl::stream_base::client, use_awaitable);
    }

    std::string target;
    {
      std::lock_guard hold(_lock);
      target = SocketTarget(_address, _options.query);
    }
    stream->read_message_max(_options.maxMessageBytes);
    stream->auto_fragment(false);
    co_await stream->async_handshake(_address.host + ":" + _address.port, target, use_awaitable);

    _write = [stream, outbox = std::make_shared<Outbox>(), this](std::string text, bool isLast) {
      outbox->bytes += text.size();
      // Counts the queue and what the socket still holds. The text that passes the limit is not
      // queued, and the session is cut.
      if (outbox->bytes + beast::get_lowest_layer(*stream).Waiting() > kMaxWaitingBytes) return Cut("The server doesn't read");
      outbox->texts.push_back(std::move(text));
      outbox->isClosing |= isLast;
      // A WebSocket stream allows one write at a time, so a running writer picks the text up
      // itself.
      if (!std::exchange(outbox->isWriting, true)) asio::co_spawn(_io, WriteAll(stream, outbox), asio::detached);
    };
    milliseconds patience{};
    beast::flat_buffer buffer;
    for (;;) {
      buffer.clear();
      co_await stream->async_read(buffer, use_awaitable);
      if (!stream->got_text()) continue;
      const auto bytes = buffer.cdata();
      auto frame = ReadSocketFrame({static_cast<const char*>(bytes.data()), bytes.size()});
      using enum SocketFrame::Kind;
      switch (frame.kind) {
        case Open:
          // The longest silence to accept: pings every 25 s with a time-out of 20 s give 45 s.
          patience = frame.pingInterval + frame.pingTimeout;
          _write(std::string(SocketFrames::connect), false);
          break;
        case Ping:
          _write(std::string(SocketFrames::pong), false);
          // Before the session exists a ping must not extend the connect deadline, nor after a
          // stop the closing one.
          if (_isConnected && !_isStopped) Watch(patience);
          break;
        case Connected:
          // Skips a repeated confirmation and one that comes before the open frame has set the
          // patience.
          if (_isConnected || patience.count() == 0) break;
          _isConnected = true;
          Watch(patience);
          // The session number is 0 before the first session, so only later ones tell "reconnect",
          // ahead of their "connect".
          if (_session++) Notify({Notice::Kind::Other, Told("reconnect")});
          Notify({Notice::Kind::Connected, Told("connect"), std::move(frame.id), _session});
          CountAs(NetworkTime::sessions);
          break;
        case Event:
          if (_isConnected && !Notify({Notice::Kind::Server, std::move(frame.packet)}))
            throw std::runtime_error("Too many messages wait to be handled");
          break;
        case Refused: Notify({Notice::Kind::Refused, Told("error", frame.problem), frame.problem}); throw std::runtime_error(frame.problem);
        // Marked as stopped, so Live doesn't connect again; a mere close of the connection leaves
        // that open.
        case Disconnected: _isStopped = true; throw std::runtime_error("The server ended the session");
        case Close: throw std::runtime_error("The server closed the connection");
        case Malformed:
          if (!_isConnected) throw std::runtime_error(frame.problem);
          // One malformed frame doesn't spoil the following ones.
          PostToMainThread([problem = std::move(frame.problem)] { ReportError(problem); });
          break;
        case Ignored: break;
      }
    }
  }

  // The main thread's:
  SocketIo* _owner;  // null once nobody listens
  bool _isDelivering = false;

  const SocketAddress _address;
  const std::string _certificates = TrustedCertificates();

  std::atomic<bool> _isOver = false;
  std::mutex _lock;
  SocketOptions _options;  // its query is guarded by the lock
  std::vector<Notice> _notices;
  std::vector<std::pair<std::uint64_t, std::string>> _emitted;  // with the session each was meant for
  std::size_t _noticedBytes = 0;

  asio::io_context& _io = Network::Instance().io;
  asio::steady_timer _pause{_io}, _watch{_io};
  std::minstd_rand _random{std::random_device{}()};
  std::shared_ptr<NetworkTime::Counted> _counted;  // none during a pause
  std::function<void()> _cut;
  std::function<void(std::string text, bool isLast)> _write;
  std::string _cutReason;
  std::uint64_t _session = 0;
  bool _isConnected = false, _isStopped = false;
};

SocketIo::SocketIo(std::string_view url, SocketOptions options) : _url(url), _options(std::move(options)) { Open(); }

SocketIo::~SocketIo() {
  if (_link) _link->Stop();
}

void SocketIo::Open() {
  if (_link) {
    if (!_link->IsOver()) return;
    Close();
    // A "disconnect" handler run by Close may have opened a new link already.
    if (_link) return;
  }
  auto address = ReadSocketAddress(_url);
  if (!address) {
    ReportError("No address of a Socket.IO server: " + _url);
    return;
  }
  _link = std::make_shared<Link>(this, std::move(*address), _options);
  _link->Start();
}

void SocketIo::Close() {
  if (!_link) return;
  // The link is taken out first, so a handler calling Open finds none. As the stopped link no
  // longer reports, the end is told here.
  std::exchange(_link, nullptr)->Stop();
  if (_isOpen) Receive({Notice::Kind::Disconnected, Told("disconnect", "The client closed the connection")});
}

void SocketIo::SetQuery(const std::string& name, std::string value) {
  // The link's copy serves its reconnects, the own one the links opened later.
  if (_link) _link->SetQuery(name, value);
  _options.query[name] = std::move(value);
}

bool SocketIo::Emit(std::string_view event, const JsonArray& arguments) {
  if (!_isOpen) return false;
  _link->Send(_session, SocketFrames::Event(event, arguments));
  return true;
}

const SocketPacket* SocketIo::CurrentPacket() { return current; }

void SocketIo::Receive(const Notice& notice) {
  // A handler may destroy this socket; no member is touched after that.
  const Guard alive(*this);
  const auto outer = std::exchange(current, &notice.packet);
  switch (notice.kind) {
    case Notice::Kind::Connected:
      _isOpen = true;
      _id = notice.text;
      _session = notice.session;
      break;
    case Notice::Kind::Disconnected:
      _isOpen = false;
      _id.clear();
      break;
    case Notice::Kind::Refused: {
      // Called through a copy, as a handler may change the targets or destroy the socket.
      const auto error = _error;
      error.SafeInvoke(notice.text);
      break;
    }
    case Notice::Kind::Server: {
      const auto any = _any;
      any.SafeInvoke();
      break;
    }
    case Notice::Kind::Other: break;
  }
  if (alive.Holds() && notice.kind != Notice::Kind::Refused) {
    if (const auto found = _events.find(notice.packet.event); found != _events.end()) {
      const auto targets = found->second;
      targets.SafeInvoke();
    }
  }
  // Restores the packet of an outer Receive when a handler caused this one.
  current = outer;
}

}  // namespace Engine
