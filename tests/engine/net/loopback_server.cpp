/*
 * Runs a blocking HTTP and WebSocket server on the loopback interface, with one thread that
 * accepts and one more for each connection. A connection passes from Listen to Handle, which adds
 * TLS if there is a certificate, and on to Serve, which answers requests until the client leaves
 * or asks for a socket. The user's callbacks run on the connection threads, so what they share
 * with the test needs its own protection. The destructor wakes the blocked threads and joins them.
 */
#include "tests/engine/net/loopback_server.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <mutex>
#include <thread>

#include "engine/value/text.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::ip::tcp;

namespace {

template <class Stream>
class SocketOver : public ServedSocket {
 public:
  explicit SocketOver(Stream& stream) : stream(stream) {}
  template <class Request>
  void Accept(const Request& request) {
    // Serve has already taken the upgrade request off the stream, so the handshake must be given
    // it instead of reading one.
    stream.accept(request);
  }
  std::optional<std::string> Read() override {
    beast::flat_buffer buffer;
    boost::system::error_code error;
    stream.read(buffer, error);
    // A close, a cut and a failure all end as nothing, so a handler's read loop needs one exit.
    return error ? std::nullopt : std::optional(beast::buffers_to_string(buffer.data()));
  }
  void Write(const std::string& text) override {
    boost::system::error_code ignored;
    stream.write(asio::buffer(text), ignored);
  }
  void Close(int code, const std::string& reason) override {
    boost::system::error_code ignored;
    stream.close({static_cast<websocket::close_code>(code), reason}, ignored);
  }
  void Cut() override { beast::get_lowest_layer(stream).close(); }

 private:
  websocket::stream<Stream&> stream;
};

}  // namespace

struct LoopbackServer::Inside {
  Options options;
  asio::io_context context;
  asio::ssl::context secure{asio::ssl::context::tls_server};
  // Port 0 lets the system choose a free port, which Port() reads back.
  tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
  std::mutex lock;
  std::vector<int> open;  // connections, to cut them in the end
  std::vector<std::thread> threads;
  std::thread listener;

  template <class Stream>
  void Serve(Stream& stream) {
    // The buffer outlives a single request because a read may take in the beginning of the next
    // one.
    beast::flat_buffer buffer;
    // The loop has no exit for a client that leaves: the read throws then, and Handle catches it.
    while (true) {
      http::request<http::string_body> request;
      http::read(stream, buffer, request);
      if (websocket::is_upgrade(request) && options.socket) {
        SocketOver<Stream> socket(stream);
        socket.Accept(request);
        options.socket(socket);
        return;
      }
      ServedRequest served{
          std::string(request.method_string()), std::string(request.target()), request.body(), {}};
      for (const auto& field : request) {
        served.headers[engine::Lower(std::string(field.name_string()))] = std::string(field.value());
      }
      const ServedReply reply = options.http ? options.http(served) : ServedReply{404, "", {}};
      http::response<http::string_body> response(static_cast<http::status>(reply.code), request.version(),
                                                 reply.body);
      for (const auto& [name, value] : reply.headers) response.set(name, value);
      // Sets the content length from the body; on a connection that stays open the client could
      // not tell otherwise where the reply ends.
      response.prepare_payload();
      http::write(stream, response);
    }
  }

  void Handle(tcp::socket socket) {
    const int handle = socket.native_handle();
    try {
      if (options.certificate.empty()) {
        beast::tcp_stream stream(std::move(socket));
        Serve(stream);
      } else {
        beast::ssl_stream<beast::tcp_stream> stream(beast::tcp_stream(std::move(socket)), secure);
        stream.handshake(asio::ssl::stream_base::server);
        Serve(stream);
      }
    } catch (const std::exception&) {  // the other side has gone
    }
    const std::lock_guard guard(lock);
    std::erase(open, handle);
  }

  void Listen() {
    while (true) {
      boost::system::error_code error;
      tcp::socket socket = acceptor.accept(error);
      if (error) return;
      const std::lock_guard guard(lock);
      open.push_back(socket.native_handle());
      // Captures are const inside the lambda, but through the shared pointer the socket can still
      // be moved out.
      threads.emplace_back(
          [this, moved = std::make_shared<tcp::socket>(std::move(socket))] { Handle(std::move(*moved)); });
    }
  }
};

LoopbackServer::LoopbackServer(Options options) : inside(std::make_unique<Inside>()) {
  inside->options = std::move(options);
  if (!inside->options.certificate.empty()) {
    inside->secure.use_certificate_chain_file(inside->options.certificate);
    inside->secure.use_private_key_file(inside->options.key, asio::ssl::context::pem);
  }
  // Started last, since the connections it accepts use the options and the TLS context.
  inside->listener = std::thread([this] { inside->Listen(); });
}

// The order matters. Shutting the acceptor down makes accept fail, and once the listener is joined
// no connection or thread can be added. Shutting the connections down then ends their blocked
// reads. The lock is released before the joins because Handle takes it on its way out.
LoopbackServer::~LoopbackServer() {
  ::shutdown(inside->acceptor.native_handle(), SHUT_RDWR);
  inside->listener.join();
  {
    const std::lock_guard guard(inside->lock);
    for (const int handle : inside->open) ::shutdown(handle, SHUT_RDWR);
  }
  for (std::thread& thread : inside->threads) thread.join();
}

int LoopbackServer::Port() const { return inside->acceptor.local_endpoint().port(); }
std::string LoopbackServer::Url(const std::string& scheme) const {
  return scheme + (inside->options.certificate.empty() ? "" : "s") + "://localhost:" + std::to_string(Port());
}
