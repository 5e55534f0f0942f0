// Holds a message against its literal text, in which a request id is 77.
#pragma once

#include <gtest/gtest.h>

#include "protocol/message.h"

template <class Record>
void PinRecord(const std::string& text) {
  EXPECT_EQ(protocol::Write(protocol::Read<Record>(engine::Json::Parse(text))).Write(), text);
}

// As the game writes it and as the server reads it; and the payload of its reply, if one is given.
template <class Message>
void Pin(const Message& message, const std::string& text, const std::string& reply = {}) {
  EXPECT_EQ(protocol::Frame(message, 77), text);
  EXPECT_EQ(protocol::Frame(protocol::FromFrame<Message>(engine::Json::Parse(text)), 77), text);
  if constexpr (requires { typename Message::Reply; }) {
    if (!reply.empty()) PinRecord<typename Message::Reply>(reply);
  }
}

template <class Push>
void PinPush(const std::string& code, const std::string& payload) {
  EXPECT_EQ(Push::kCode, code);
  PinRecord<typename Push::Payload>(payload);
}
