/*
 * Runs WebSocket connections with Boost.Beast on one network thread, while their owners stay on
 * the main thread. Connect checks the URL, makes a line over a plain or an encrypted stream and
 * posts it to the thread, where each finished step starts the next: lookup, connection, TLS if
 * asked for, handshake, then reading. Events travel back through `tell`, which drops them if the
 * socket has meanwhile left that connection. The line's pending operations keep it alive, and its
 * End closes it and reports the closing just once.
 */
#include "engine/net/web_socket.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <future>
#include <thread>

#include "engine/net/traffic.h"
#include "engine/object/game.h"
#include "engine/value/text.h"

namespace engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using boost::system::error_code;

namespace {

// 2 << 20 is 2,097,152. A longer message makes the read fail, which ends the connection.
constexpr size_t kLongestMessage = 2 << 20;  // bytes; read as JSON it takes up to a hundred times as much

struct Address {
  bool secure = false;
  std::string host, port, path;
};

std::optional<Address> ReadAddress(std::string_view url) {
  // A blank or a line break would end the handshake's first line, and begin a header.
  if (std::any_of(url.begin(), url.end(), [](char letter) { return letter <= ' ' || letter > '~'; }))
    return {};
  Address address;
  address.secure = url.starts_with("wss://");
  if (!address.secure && !url.starts_with("ws://")) return {};
  url.remove_prefix(address.secure ? 6 : 5);
  // Without a path the search gives npos, which the minimum turns into the end of the text.
  const size_t slash = std::min(url.find_first_of("/?"), url.size());
  address.path = url.substr(slash);
  if (!address.path.starts_with('/')) address.path = '/' + address.path;
  const std::string_view host = url.substr(0, slash);
  const size_t colon = host.rfind(':');
  address.host = host.substr(0, colon);
  address.port = colon == host.npos ? (address.secure ? "443" : "80") : std::string(host.substr(colon + 1));
  if (address.host.empty() || !ParseInt(address.port)) return {};
  return address;
}

}  // namespace

// One connection, as the socket's thread sees it. Its own operations keep it alive until the last has ended.
class SocketLine {
 public:
  using Tell = std::function<void(std::function<void(WebSocket&)>)>;
  virtual ~SocketLine() = default;
  virtual void Connect(const Address& address, float timeLimit) = 0;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;
  Tell tell;  // hands a call for the socket to the main thread
};

// One thread serves all lines.
class SocketThread : public Service<SocketThread> {
 public:
  SocketThread() : secure(asio::ssl::context::tls_client) {
    // Certificates are checked against the authorities the system knows. The host name differs for
    // each connection, so Secured adds that check.
    secure.set_default_verify_paths();
    secure.set_verify_mode(asio::ssl::verify_peer);
    // Started last, when the TLS settings are complete.
    thread = std::thread([this] { context->run(); });
  }
  ~SocketThread() override {
    Work();  // a quitting game may just have said goodbye
    context->stop();
    thread.join();
    // Ending the context waits for names that are being looked up, which may take long without a network.
    // Such a context is kept until the process ends.
    static auto& abandoned = *new std::vector<std::shared_ptr<asio::io_context>>;
    // The thread has been joined, so the count no longer changes. The list itself is never
    // destroyed, which keeps the context from being destroyed at exit as well.
    if (lookups > 0) abandoned.push_back(context);
  }

  // Returns once the thread has had its turn to write what was sent and to read what has come.
  void Work() {
    // Shared, because the thread may still be inside set_value when the wait returns. Never call
    // Work on the socket's own thread: it would wait for itself.
    const auto done = std::make_shared<std::promise<void>>();
    // Twice, since the thread looks at its sockets between one round of calls and the next.
    asio::post(*context, [this, done] { asio::post(*context, [done] { done->set_value(); }); });
    done->get_future().wait();
  }

  static SocketThread& Mine() {
    if (!Exists()) App().Add<SocketThread>();
    return Get();
  }
  // Calls from an earlier connection of the same socket go nowhere.
  static SocketLine::Tell TellerOf(WebSocket& socket) {
    // The connection's number is copied when the teller is made. If the socket leaves connection 3
    // for 4, whatever the line of 3 still has to tell is dropped.
    return [&game = App(), ref = Ref<WebSocket>(&socket),
            now = socket.connection](std::function<void(WebSocket&)> call) {
      game.HandOver([ref, now, call = std::move(call)] {
        // Checked on the main thread just before the call, since the socket may go or reconnect
        // while the call is waiting.
        WebSocket* socket = ref.Get();
        if (socket && socket->connection == now) call(*socket);
      });
    };
  }
  static void Opened(WebSocket& socket) {
    Traffic::Answered();
    socket.state = WebSocket::State::Open;
    if (socket.connecting) socket.connecting->End(true);
    // Raised last, when the state is already Open, so that a listener can send at once.
    socket.opened.Raise();
  }
  static void Ended(WebSocket& socket, int code, const std::string& reason) { socket.End(code, reason); }

  std::shared_ptr<asio::io_context> context = std::make_shared<asio::io_context>(1);
  // Without this, run() would return as soon as there is nothing to do, and the thread would end
  // before the first connection.
  asio::executor_work_guard<asio::io_context::executor_type> work = asio::make_work_guard(*context);
  asio::ssl::context secure;
  // Goes up as a lookup starts and down as its handler runs; the destructor needs to know whether
  // one is left.
  std::atomic<int> lookups = 0;
  std::thread thread;
};

void Traffic::LetSocketsWork() {
  // Without the thread there are no sockets to wait for.
  if (SocketThread::Exists()) SocketThread::Get().Work();
}

namespace {

using Plain = beast::tcp_stream;
using Secure = beast::ssl_stream<beast::tcp_stream>;

// Apart from being constructed and given its `tell`, a line is used only on the socket's thread
// and needs no locks. Each handler holds Self(), so the object goes once no operation is pending.
template <class Stream>
class LineOver : public SocketLine, public std::enable_shared_from_this<LineOver<Stream>> {
 public:
  explicit LineOver(SocketThread& thread)
      : thread(thread), resolver(*thread.context), limit(*thread.context), stream(MakeStream(thread)) {}

  void Connect(const Address& to, float timeLimit) override {
    address = to;
    // One limit for everything up to the end of the handshake: lookup, connection and TLS
    // together.
    limit.expires_after(std::chrono::milliseconds(std::lround(timeLimit * 1000)));
    limit.async_wait([self = Self()](error_code error) {
      // Cancelling the timer also calls this handler, but with an error, and that must not count
      // as a time-out.
      if (!error) self->Fail("no answer in time");
    });
    ++thread.lookups;
    resolver.async_resolve(address.host, address.port, [self = Self()](error_code error, auto found) {
      // Comes before the check for failure, so that failed and cancelled lookups are counted off
      // too.
      --self->thread.lookups;
      if (self->Failed(error)) return;
      beast::get_lowest_layer(self->stream).async_connect(found, [self](error_code error, const auto&) {
        if (!self->Failed(error)) self->Secured();
      });
    });
  }

  void Send(std::string text) override {
    toSend.push_back(std::move(text));
    // Beast allows one write at a time. The message being written stays at the front until it is
    // done, so a size of 1 means that no write was under way; otherwise SendNext's handler goes on
    // to this one.
    if (toSend.size() == 1) SendNext();
  }

  // Before the handshake is over there is nobody to say goodbye to, so the line just ends. With
  // messages still queued, the goodbye waits for the handler of the last one.
  void Close() override {
    closing = true;
    if (!open) return End(1000, "");
    if (toSend.empty()) SayGoodbye();
  }

 private:
  static websocket::stream<Stream> MakeStream(SocketThread& thread) {
    if constexpr (std::is_same_v<Stream, Secure>) {
      return websocket::stream<Stream>(*thread.context, thread.secure);
    } else {
      return websocket::stream<Stream>(*thread.context);
    }
  }
  // The base class depends on the template parameter, so its member is found only through this->.
  std::shared_ptr<LineOver> Self() { return this->shared_from_this(); }

  void Secured() {
    // Sends small messages at once instead of holding them back to gather more.
    beast::get_lowest_layer(stream).socket().set_option(asio::ip::tcp::no_delay(true));
    if constexpr (std::is_same_v<Stream, Secure>) {
      Secure& secure = stream.next_layer();
      // Names the host during the TLS handshake, so that a server with several hosts can choose
      // the right certificate. Like the name check it has to be set before the handshake starts.
      SSL_set_tlsext_host_name(secure.native_handle(), address.host.c_str());
      secure.set_verify_callback(asio::ssl::host_name_verification(address.host));
      secure.async_handshake(asio::ssl::stream_base::client, [self = Self()](error_code error) {
        if (!self->Failed(error)) self->ShakeHands();
      });
    } else {
      ShakeHands();
    }
  }

  void ShakeHands() {
    stream.read_message_max(kLongestMessage);
    stream.async_handshake(
        address.host + ":" + address.port, address.path, [self = Self()](error_code error) {
          if (self->Failed(error)) return;
          // The time limit covers only the way here; left running it would end a working
          // connection.
          self->limit.cancel();
          self->open = true;
          // From here on the stream itself notices a dead line, and a goodbye that nobody answers.
          self->stream.set_option(
              websocket::stream_base::timeout{std::chrono::seconds(3), std::chrono::seconds(60), true});
          // Told before the first read begins, so `opened` reaches the main thread ahead of any
          // message.
          self->tell(&SocketThread::Opened);
          self->ReadNext();
        });
  }

  void ReadNext() {
    stream.async_read(buffer, [self = Self()](error_code error, size_t) {
      if (error == websocket::error::closed) {
        const websocket::close_reason& reason = self->stream.reason();
        // 0 means that the other side closed without giving a code, for which the WebSocket
        // standard reserves 1005.
        return self->End(reason.code == 0 ? 1005 : reason.code, std::string(reason.reason.c_str()));
      }
      if (self->Failed(error)) return;
      // The text is copied out, because the call runs later on the main thread, while the buffer
      // is cleared for the next message right away.
      self->tell([text = beast::buffers_to_string(self->buffer.data())](WebSocket& socket) {
        // Messages that nobody asked for are counted off too; Traffic does not go below zero.
        Traffic::Answered();
        socket.received.Raise(text);
      });
      self->buffer.clear();
      self->ReadNext();
    });
  }

  void SendNext() {
    // Only points at the text. A deque leaves its front in place while more is added at the back,
    // so the bytes stay valid until the handler pops them.
    stream.async_write(asio::buffer(toSend.front()), [self = Self()](error_code error, size_t) {
      if (self->Failed(error)) return;
      self->toSend.pop_front();
      if (!self->toSend.empty()) {
        self->SendNext();
      } else if (self->closing) {
        self->SayGoodbye();
      }
    });
  }

  void SayGoodbye() {
    // From here on Fail does nothing, so a read that breaks off during the closing does not report
    // an error; the handler below gives the result.
    goodbye = true;
    stream.async_close(websocket::close_code::normal, [self = Self()](error_code error) {
      self->End(error ? 1006 : 1000, error ? error.message() : "");
    });
  }

  // Also true without an error once the line has ended, which stops handlers that were still
  // waiting from starting another step.
  bool Failed(error_code error) {
    if (!error && !ended) return false;
    if (error) Fail(error.message());
    return true;
  }
  void Fail(const std::string& why) {
    if (ended || goodbye) return;  // the goodbye tells how it ended
    // An owner who has already asked to close hears only that it is closed. Otherwise `failed`
    // comes first and `closed` follows, with 1006, the standard's code for a connection lost
    // without a goodbye.
    if (!closing) tell([why](WebSocket& socket) { socket.failed.Raise(why); });
    End(1006, why);
  }
  void End(int code, const std::string& reason) {
    // Several ways lead here, such as a failed read after a time-out. The first one decides code
    // and reason.
    if (std::exchange(ended, true)) return;
    limit.cancel();
    // With the timer and lookup cancelled and the socket closed, the pending operations come back
    // with errors and let go of the line.
    resolver.cancel();
    error_code ignored;
    beast::get_lowest_layer(stream).socket().close(ignored);
    tell([code, reason](WebSocket& socket) { SocketThread::Ended(socket, code, reason); });
  }

  SocketThread& thread;
  asio::ip::tcp::resolver resolver;
  asio::steady_timer limit;
  websocket::stream<Stream> stream;
  beast::flat_buffer buffer;
  std::deque<std::string> toSend;
  Address address;
  bool open = false, closing = false, goodbye = false, ended = false;
};

}  // namespace

Outcome WebSocket::Connect(const std::string& url, float timeLimit) {
  // Drops an earlier connection and raises the number, so the teller made below belongs to the new
  // one.
  Leave();
  state = State::Connecting;
  connecting.emplace();
  // Fetched now, since `connecting` may be reset before the caller gets to wait for it.
  const Outcome outcome = connecting->Get();
  SocketThread& thread = SocketThread::Mine();
  const std::optional<Address> address = ReadAddress(url);
  if (!address) {
    // Even this failure goes through the main thread's queue, so it is heard after Connect has
    // returned, like the others.
    SocketThread::TellerOf (*this)([url](WebSocket& socket) {
      const std::string why = "'" + UrlEscape(url) + "' is no address of a socket";
      socket.failed.Raise(why);
      socket.End(1006, why);
    });
    return outcome;
  }
  std::shared_ptr<SocketLine> made;
  if (address->secure) {
    made = std::make_shared<LineOver<Secure>>(thread);
  } else {
    made = std::make_shared<LineOver<Plain>>(thread);
  }
  made->tell = SocketThread::TellerOf(*this);
  // The socket holds its line only weakly. The posted call keeps it alive at first, later its own
  // operations do.
  line = made;
  Traffic::Asked();
  asio::post(*thread.context, [made, address = *address, timeLimit] { made->Connect(address, timeLimit); });
  return outcome;
}

// True means that the text was passed to the thread, not that it has arrived. Before the
// connection is open and after closing begins, nothing is queued and the answer is false.
bool WebSocket::Send(std::string text) {
  const std::shared_ptr<SocketLine> to = state == State::Open ? line.lock() : nullptr;
  if (!to || !SocketThread::Exists()) return false;
  Traffic::Asked();
  asio::post(*SocketThread::Get().context, [to, text = std::move(text)] { to->Send(text); });
  return true;
}

// Texts passed to Send before are posted before this and so still go out. The state becomes Closed
// only when the line reports its end.
void WebSocket::Close() {
  if (state == State::Closed || state == State::Closing) return;
  state = State::Closing;
  if (!SocketThread::Exists()) return;  // at the program's end it may go before the socket's owner
  if (const std::shared_ptr<SocketLine> to = line.lock()) {
    asio::post(*SocketThread::Get().context, [to] { to->Close(); });
  }
}

// Close comes first, as it needs the line and the old state. Raising the number then silences the
// old connection, so its `closed` is not raised.
void WebSocket::Leave() {
  Close();
  ++connection;
  line.reset();
  state = State::Closed;
  connecting.reset();
}

void WebSocket::End(int code, const std::string& reason) {
  Traffic::Answered();
  line.reset();
  state = State::Closed;
  connecting.reset();
  // Raised last, when everything is reset, so that a listener can connect again from within it.
  closed.Raise(code, reason);
}

}  // namespace engine
