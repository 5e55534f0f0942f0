/*
 * Drives the HTTP client and the WebSocket against LoopbackServer, over real connections on this
 * machine. Results reach the test through the game's ticks, so a test starts a call, ticks with
 * TickUntil until it has ended, and then compares what was recorded. Listener turns callbacks into
 * lines of text, which lets one comparison check both their content and their order. Server
 * handlers run on threads of their own. Some tests change environment variables of the whole
 * process and take them back at the end.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/net/http.h"
#include "engine/net/web_socket.h"
#include "engine/object/game.h"
#include "tests/engine/net/loopback_server.h"

using namespace engine;

namespace {

using Lines = std::vector<std::string>;

// Ticks until it is so, for at most ten seconds.
template <class Condition>
bool TickUntil(Game& game, Condition condition) {
  // 5000 rounds with a sleep of 2 ms make the ten seconds. The condition is tested before the
  // tick, so one that already holds costs no tick.
  for (int i = 0; i < 5000; ++i) {
    if (condition()) return true;
    game.Tick();
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  return false;
}

// Being Referable lets calls and events notice that a listener has gone, which the tests with dead
// listeners depend on.
struct Listener : Referable {
  Lines story;
  void Hear(const HttpReply& reply) { story.push_back(std::to_string(reply.code) + " " + reply.body); }
  void Opened() { story.push_back("open"); }
  void Received(std::string text) { story.push_back(text); }
  // The message is dropped, so the expected stories do not hang on its wording.
  void Failed(std::string) { story.push_back("failed"); }
  void Closed(int code, std::string reason) {
    // An empty reason still leaves the space after the code, hence "closed 1000 " in the expected
    // lines.
    story.push_back("closed " + std::to_string(code) + " " + reason);
  }
  void Follow(WebSocket& socket) {
    socket.opened.Add(this, &Listener::Opened);
    socket.received.Add(this, &Listener::Received);
    socket.failed.Add(this, &Listener::Failed);
    socket.closed.Add(this, &Listener::Closed);
  }
};

// Any path without a line of its own gets an echo of the method, the body and the "mark" header.
// "/slow" gets that too, after its wait.
ServedReply Answer(const ServedRequest& request) {
  if (request.path == "/slow") std::this_thread::sleep_for(std::chrono::milliseconds(400));
  if (request.path == "/large") return {200, std::string(100000, 'x')};
  // "Old" exists in this reply alone, so finding it in a final result would mean that the headers
  // of two replies were mixed.
  if (request.path == "/moved") return {302, "", {{"Location", "/echo"}, {"Old", "1"}}};
  if (request.path == "/gone") return {404, "nothing here"};
  // Asked for in small letters because the server lowers header names: the client's "Mark" arrives
  // as "mark".
  const std::string* mark = request.headers.Find("mark");
  return {200, request.method + " " + request.body + (mark ? " " + *mark : ""), {{"Date", "today"}}};
}

TEST(Http, TellsEveryEnd) {
  Game game;
  LoopbackServer server({.http = Answer});
  const std::string url = server.Url("http");
  const struct {
    HttpRequest request;
    int code;
    std::string body;
    bool ok;
    // A part of the expected message. An empty one marks a row whose body and headers are compared
    // as well.
    const char* error;
  } cases[] = {
      {{.url = url + "/echo", .headers = {{"Mark", "7"}}}, 200, "GET  7", true, ""},
      {{.url = url + "/echo", .form = {{"name", "a b&c"}, {"n", "1"}}},
       200,
       "POST name=a%20b%26c&n=1",
       true,
       ""},
      {{.url = url + "/moved"}, 200, "GET ", true, ""},
      {{.url = url + "/gone"}, 404, "nothing here", false, ""},
      {{.url = url + "/slow", .timeLimit = 0.1f}, 0, "", false, "timed out"},
      {{.url = url + "/large", .sizeLimit = 5000}, 200, "", false, "larger than allowed"},
      {{.url = "http://localhost:1/"}, 0, "", false, "connect"},
      {{.url = "file:///etc/hostname"}, 0, "", false, "not supported"},
      {{.url = "nonsense:"}, 0, "", false, " "},
  };
  for (const auto& c : cases) {
    const HttpCall call = Send(c.request);
    ASSERT_TRUE(TickUntil(game, [&] { return call.Ended(); })) << c.request.url;
    EXPECT_EQ(call->code, c.code) << c.request.url;
    EXPECT_EQ(call->Ok(), c.ok) << c.request.url;
    EXPECT_NE(call->error.find(c.error), std::string::npos) << call->error;
    if (c.error[0]) continue;
    EXPECT_EQ(call->body, c.body);
    // Among the rows that get this far, the successful ones have a "Date" from the server and
    // "/gone" has none, so the header's presence equals ok.
    EXPECT_EQ(call->headers.Has("date"), c.ok);
    EXPECT_FALSE(call->headers.Has("old"));
  }
}

TEST(Http, LeavesOutTheProxyOnlyOnThisMachine) {
  Game game;
  LoopbackServer server({.http = [](const ServedRequest& request) {
    return ServedReply{200, request.path};  // a proxy is asked for a whole address
  }});
  const std::string url = server.Url("http");
  // The test server plays the proxy as well. A direct request shows it "/near" and one sent
  // through a proxy shows the whole address, so the echoed path tells which way was taken.
  setenv("http_proxy", url.c_str(), 1);
  // Names under .invalid never resolve, so an answer for them must have come through the proxy.
  // "localhost.invalid" catches a check that merely compares the beginning of the host.
  const std::pair<std::string, std::string> cases[] = {
      {url + "/near", "/near"},
      {"http://127.0.0.1:" + std::to_string(server.Port()) + "/near", "/near"},
      {"http://elsewhere.invalid/far", "http://elsewhere.invalid/far"},
      {"http://localhost.invalid/far", "http://localhost.invalid/far"}};
  for (const auto& [address, asked] : cases) {
    const HttpCall call = Send({.url = address, .timeLimit = 5});
    ASSERT_TRUE(TickUntil(game, [&] { return call.Ended(); })) << address;
    EXPECT_EQ(call->body, asked) << address;
  }
  unsetenv("http_proxy");
}

TEST(Http, CallsOnlyTheLivingAndCanBeWaitedFor) {
  Game game;
  LoopbackServer server({.http = Answer});
  Listener listener;
  auto dead = std::make_unique<Listener>();
  Lines story;
  struct Waiting {
    // The address is taken by value, so the coroutine keeps its own copy after the caller's
    // temporary string has gone.
    static Routine For(std::string url, Lines* story) {
      const HttpCall call = Send({.url = url});
      const bool ok = co_await call;
      story->push_back(ok ? call->body : "failed");
    }
  };
  Send({.url = server.Url("http") + "/echo"}, {dead.get(), &Listener::Hear});
  // The listener goes before any tick could deliver the reply; a call to it afterwards would touch
  // freed memory.
  dead.reset();
  Send({.url = server.Url("http") + "/gone"}, {&listener, &Listener::Hear});
  game.Keep(Waiting::For(server.Url("http") + "/echo", &story));
  game.Keep(Waiting::For(server.Url("http") + "/gone", &story));
  EXPECT_TRUE(TickUntil(game, [&] { return story.size() == 2 && listener.story.size() == 1; }));
  EXPECT_EQ(listener.story, Lines{"404 nothing here"});
  // The two routines may finish in either order. Capitals sort before small letters, so "GET "
  // comes first.
  std::sort(story.begin(), story.end());
  EXPECT_EQ(story, (Lines{"GET ", "failed"}));
  Send({.url = server.Url("http") + "/slow"}, {&listener, &Listener::Hear});  // the game may end at any time
}

// Sends each message back until the line ends. "bye" closes with a code and a reason, "cut" drops
// the connection without a closing handshake.
void Echo(ServedSocket& socket) {
  while (const std::optional<std::string> text = socket.Read()) {
    if (*text == "bye") return socket.Close(4001, "as you wish");
    if (*text == "cut") return socket.Cut();
    socket.Write("echo " + *text);
  }
}

// A certificate for localhost that this process trusts.
struct Certificate {
  std::string file = testing::TempDir() + "starveil-test-certificate.pem";
  std::string key = testing::TempDir() + "starveil-test-key.pem";
  Certificate() {
    // The certificate signs itself and carries localhost as its alternative name, the host in the
    // server's addresses. -nodes leaves the key without a passphrase, so the server can load it
    // unattended.
    const std::string command =
        "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=localhost -addext "
        "subjectAltName=DNS:localhost -keyout " +
        key + " -out " + file + " 2>/dev/null";
    EXPECT_EQ(std::system(command.c_str()), 0);
  }
  ~Certificate() {
    unsetenv("SSL_CERT_FILE");
    std::remove(file.c_str());
    std::remove(key.c_str());
  }
};

TEST(Socket, TalksInOrderPlainAndSecure) {
  const Certificate certificate;
  for (const bool secure : {false, true}) {
    // In the secure round this names the file in which OpenSSL looks for trusted certificates; a
    // self-signed one would be refused without it.
    setenv("SSL_CERT_FILE", secure ? certificate.file.c_str() : "", 1);
    Game game;
    LoopbackServer::Options options{.socket = Echo};
    if (secure) options.certificate = certificate.file, options.key = certificate.key;
    LoopbackServer server(options);
    WebSocket socket;
    Listener listener;
    listener.Follow(socket);
    EXPECT_FALSE(socket.Send("too early"));
    const Outcome open = socket.Connect(server.Url("ws") + "/play");
    EXPECT_EQ(socket.Now(), WebSocket::State::Connecting);
    ASSERT_TRUE(TickUntil(game, [&] { return open.Ended(); }));
    ASSERT_TRUE(open.Ok());
    Lines expected{"open"};
    for (int i = 0; i < 50; ++i) {
      EXPECT_TRUE(socket.Send(std::to_string(i)));
      expected.push_back("echo " + std::to_string(i));
    }
    // Sent behind the 50 numbers, so the server reads it after them and the close must come after
    // the last echo: 52 lines in all.
    socket.Send("bye");
    expected.push_back("closed 4001 as you wish");
    EXPECT_TRUE(TickUntil(game, [&] { return socket.Now() == WebSocket::State::Closed; }));
    EXPECT_EQ(listener.story, expected);
  }
}

TEST(Socket, EveryLineEndsOnceAndTellsHow) {
  const Certificate certificate;
  Game game;
  LoopbackServer server({.socket = Echo}), mute({.socket = [](ServedSocket&socket) { socket.Read(); }});
  // This test does not set SSL_CERT_FILE, so the client has no reason to trust this certificate
  // and the connection must fail.
  LoopbackServer unknown({.socket = Echo, .certificate = certificate.file, .key = certificate.key});
  LoopbackServer noSockets({.http = Answer});
  const struct {
    std::string url;
    const char* say;  // and none: close from this side
    Lines story;
  } cases[] = {
      {server.Url("ws"), nullptr, {"open", "closed 1000 "}},
      {mute.Url("ws"), nullptr, {"open", "closed 1000 "}},
      {server.Url("ws"), "cut", {"open", "failed", "closed 1006"}},
      {"ws://localhost:1", "", {"failed", "closed 1006"}},
      {unknown.Url("ws"), "", {"failed", "closed 1006"}},
      {noSockets.Url("ws"), "", {"failed", "closed 1006"}},
      {"http://localhost", "", {"failed", "closed 1006"}},
  };
  for (const auto& c : cases) {
    WebSocket socket;
    Listener listener;
    listener.Follow(socket);
    const Outcome open = socket.Connect(c.url);
    ASSERT_TRUE(TickUntil(game, [&] { return open.Ended(); })) << c.url;
    if (c.say)
      socket.Send(c.say);
    else
      socket.Close();
    EXPECT_TRUE(TickUntil(game, [&] { return socket.Now() == WebSocket::State::Closed; }));
    // A few more ticks give a second ending the chance to show itself in the story.
    game.Run(3);
    // The reason after code 1006 differs from case to case. "closed 1006" has 11 characters, so
    // the cut keeps the code and drops the rest.
    if (listener.story.back().starts_with("closed 1006")) listener.story.back().resize(11);
    EXPECT_EQ(listener.story, c.story) << c.url;
  }
}

TEST(Socket, ALeftLineIsSilentAndASlowOneIsGivenUp) {
  Game game;
  LoopbackServer server({.socket = [](ServedSocket& socket) {
    socket.Write("hello");
    Echo(socket);
  }});
  Listener listener;
  WebSocket socket;
  listener.Follow(socket);
  socket.Connect(server.Url("ws"));
  std::this_thread::sleep_for(std::chrono::milliseconds(50));  // its events wait for the next tick
  // Replaces the first line while its events may still be waiting. A story with one "open" and one
  // "hello" shows that the first line told nothing.
  const Outcome second = socket.Connect(server.Url("ws"));
  ASSERT_TRUE(TickUntil(game, [&] { return listener.story.size() == 2; }));
  EXPECT_EQ(listener.story, (Lines{"open", "hello"}));
  {
    // This socket ends right after it starts to connect. The story must still have two lines after
    // 20 more ticks.
    WebSocket gone;
    listener.Follow(gone);
    gone.Connect(server.Url("ws"));
  }
  game.Run(20);
  EXPECT_EQ(listener.story.size(), 2u);

  // A server that accepts and then says nothing at all.
  LoopbackServer silent({.http = [](const ServedRequest&) {
    std::this_thread::sleep_for(std::chrono::milliseconds(600));
    return ServedReply();
  }});
  // The limit of 0.1 seconds runs out well before the server's 0.6. The line that was open is
  // replaced without a "closed" of its own.
  const Outcome slow = socket.Connect(silent.Url("ws"), 0.1f);
  ASSERT_TRUE(TickUntil(game, [&] { return slow.Ended(); }));
  EXPECT_FALSE(slow.Ok());
  EXPECT_EQ(listener.story, (Lines{"open", "hello", "failed", "closed 1006 no answer in time"}));
}

TEST(Http, AFormDoesNotFollowARedirection) {
  const LoopbackServer server({.http = [](const ServedRequest& request) {
    // A 307 asks for the same method and body at the new address, so following it would hand the
    // form to another path. The client must return the 307 itself, although it follows "/moved"
    // for a plain GET.
    return request.path == "/gate" ? ServedReply{307, "", {{"Location", "/thief"}}}
                                   : ServedReply{200, request.body};
  }});
  Game game;
  const HttpCall call = Send({.url = server.Url("http") + "/gate", .form = {{"token", "secret"}}});
  ASSERT_TRUE(TickUntil(game, [&] { return call.Ended(); }));
  EXPECT_EQ(call->code, 307);
}

TEST(WebSocket, RefusesHeadersInItsAddressAndHugeMessages) {
  const LoopbackServer server({.socket = [](ServedSocket& socket) {
    // 3 << 20 is 3,145,728 bytes, a message that the client must refuse by failing the line.
    if (socket.Read()) socket.Write(std::string(3 << 20, '['));
  }});
  Game game;
  WebSocket socket;
  // The line breaks would end the request line early and turn the rest of the address into
  // headers.
  const Outcome injected = socket.Connect(server.Url("ws") + "/ HTTP/1.1\r\nCookie: x\r\nRest:");
  ASSERT_TRUE(TickUntil(game, [&] { return injected.Ended(); }));
  EXPECT_FALSE(injected.Ok());

  Listener listener;
  listener.Follow(socket);
  socket.Connect(server.Url("ws"));
  ASSERT_TRUE(TickUntil(game, [&] { return socket.IsOpen(); }));
  socket.Send("go");
  ASSERT_TRUE(TickUntil(game, [&] { return !socket.IsOpen(); }));
  EXPECT_TRUE(listener.story.at(1) == "failed");
}

TEST(WebSocket, TheProgramMayEndWhileItConnects) {
  struct Owner : Service<Owner> {
    WebSocket socket;
  };
  const LoopbackServer server({.socket = [](ServedSocket& socket) { socket.Read(); }});
  // Forty rounds, with waits from 0 to 390 microseconds, let the game end at different stages of
  // the connecting.
  for (int microseconds = 0; microseconds < 400; microseconds += 10) {
    Game game;
    game.Add<Owner>().socket.Connect(server.Url("ws"));  // older than the sockets' thread, so it ends later
    std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
  }
}

TEST(WebSocket, WhatWasSaidLastIsHeardThoughTheProgramEnds) {
  struct Owner : Service<Owner> {
    WebSocket socket;
  };
  constexpr int kPrograms = 10;
  // Atomic because the handlers add to it on the server's threads. It is declared before the
  // server, whose destructor joins them, so it outlives its users.
  std::atomic<int> heard = 0;
  const LoopbackServer server({.socket = [&](ServedSocket& socket) { heard += socket.Read().has_value(); }});
  for (int program = 0; program < kPrograms; ++program) {
    Game game;
    WebSocket& socket = game.Add<Owner>().socket;
    socket.Connect(server.Url("ws"));
    ASSERT_TRUE(TickUntil(game, [&] { return socket.IsOpen(); }));
    // The game ends directly after this, with no tick between, so the message has to go out during
    // the shutdown.
    socket.Send("goodbye");
  }
  Game game;
  EXPECT_TRUE(TickUntil(game, [&] { return heard == kPrograms; })) << "heard only " << heard;
}

}  // namespace
