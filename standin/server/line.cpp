/*
 * Serves HTTP and WebSocket connections on the loopback address with one io_context that one
 * thread runs. Each accepted socket goes to a Connection, which reads and answers requests in
 * turn; an upgrade moves its stream into a Socket, which reads messages until an error and then
 * reports that the talk has left. Both live as long as a pending operation holds their shared
 * pointer. Their queues and buffers have no lock, so other threads must come in through Do.
 */
#include "standin/server/line.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <future>
#include <thread>

namespace standin {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::ip::tcp;
using Error = boost::system::error_code;
using Request = http::request<http::string_body>;

constexpr size_t kLongestFrame = 1 << 20;  // bytes

class Socket : public Talk, public std::enable_shared_from_this<Socket> {
 public:
  Socket(beast::tcp_stream stream, const Line::Calls& calls) : stream(std::move(stream)), calls(calls) {}

  void Accept(std::shared_ptr<Request> request) {
    beast::get_lowest_layer(stream).expires_never();
    stream.read_message_max(kLongestFrame);
    // If the handshake fails, nothing is read, and neither said nor left is called.
    stream.async_accept(*request, [self = shared_from_this(), request](Error error) {
      if (!error) self->Read();
    });
  }
  void Send(std::string text) override {
    waiting.push_back(std::move(text));
    // A stream allows one write at a time. With exactly one text waiting, none is under way;
    // otherwise the running write goes on to this one when it ends.
    if (waiting.size() == 1) Write();
  }
  // The pending read then fails, and that calls left.
  void Cut() override { beast::get_lowest_layer(stream).close(); }

 private:
  void Read() {
    stream.async_read(buffer, [self = shared_from_this()](Error error, size_t) {
      if (error) return self->calls.left(self);
      const std::string text = beast::buffers_to_string(self->buffer.data());
      self->buffer.consume(self->buffer.size());
      self->calls.said(self, text);
      // Read again only after said has returned, so the messages of a socket are handled in order.
      self->Read();
    });
  }
  void Write() {
    stream.async_write(asio::buffer(waiting.front()), [self = shared_from_this()](Error error, size_t) {
      // The failed text stays in front, so later texts only queue up. The end is reported by the
      // read alone.
      if (error) return;
      // Not before the write is done, since its buffer points into this string.
      self->waiting.pop_front();
      if (!self->waiting.empty()) self->Write();
    });
  }

  websocket::stream<beast::tcp_stream> stream;
  const Line::Calls& calls;
  beast::flat_buffer buffer;
  std::deque<std::string> waiting;
};

// One connection: requests one after the other, until it becomes a socket.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(tcp::socket socket, const Line::Calls& calls) : stream(std::move(socket)), calls(calls) {}

  void Read() {
    request = std::make_shared<Request>();
    http::async_read(stream, buffer, *request, [self = shared_from_this()](Error error, size_t) {
      if (!error) self->Answer();
    });
  }

 private:
  void Answer() {
    if (websocket::is_upgrade(*request)) {
      // The stream is moved away and nothing more is read here, so this Connection ends when the
      // callback returns.
      std::make_shared<Socket>(std::move(stream), calls)->Accept(std::move(request));
      return;
    }
    const std::string body = calls.posted(std::string(request->target()), request->body());
    response = {body.empty() ? http::status::not_found : http::status::ok, request->version(), body};
    if (calls.date) response.set(http::field::date, calls.date());
    response.keep_alive(request->keep_alive());
    // Sets the content length from the body, so it comes after the body is filled in.
    response.prepare_payload();
    http::async_write(stream, response, [self = shared_from_this()](Error error, size_t) {
      if (!error && self->response.keep_alive()) self->Read();
    });
  }

  beast::tcp_stream stream;
  const Line::Calls& calls;
  beast::flat_buffer buffer;
  std::shared_ptr<Request> request;
  http::response<http::string_body> response;
};

}  // namespace

struct Line::Inside {
  // Declared before the context, so it is destroyed after it: connections still held by pending
  // handlers refer to these calls.
  Calls calls;
  asio::io_context context{1};
  tcp::acceptor acceptor;
  std::thread thread;

  Inside(int port, Calls given)
      : calls(std::move(given)),
        acceptor(context, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)}) {
    // Before the thread starts, because run returns at once when the context has no work.
    Listen();
    thread = std::thread([this] { context.run(); });
  }
  void Listen() {
    acceptor.async_accept([this](Error error, tcp::socket socket) {
      if (error == asio::error::operation_aborted) return;
      if (!error) socket.set_option(tcp::no_delay(true), error);
      if (!error) std::make_shared<Connection>(std::move(socket), calls)->Read();
      Listen();
    });
  }
};

Line::Line(int port, Calls calls) : inside(std::make_unique<Inside>(port, std::move(calls))) {}
Line::~Line() {
  // Handlers still pending are dropped without running; the join waits for one that is running. It
  // can't be done from the server's own thread.
  inside->context.stop();
  inside->thread.join();
}

int Line::Port() const { return inside->acceptor.local_endpoint().port(); }

void Line::After(float seconds, std::function<void()> call) {
  if (seconds <= 0) return call();
  // The handler holds the timer, which would be cancelled if it were destroyed here. 2.5 seconds
  // become 2500000 microseconds.
  auto timer = std::make_shared<asio::steady_timer>(
      inside->context, std::chrono::microseconds(static_cast<int64_t>(seconds * 1e6f)));
  timer->async_wait([timer, call = std::move(call)](Error error) {
    if (!error) call();
  });
}

void Line::Do(const std::function<void()>& call) {
  // The task catches what the call throws, and get throws it again here. On the server's own
  // thread, get would wait for a task that can't start.
  std::packaged_task<void()> task(call);
  std::future<void> done = task.get_future();
  asio::post(inside->context, [task = std::move(task)]() mutable { task(); });
  done.get();
}

}  // namespace standin
