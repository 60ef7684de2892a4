/*
 * Checks that messages leave the queue in the order in which they came: peeking keeps the message,
 * popping removes it, and popping from an empty queue gives a null reference.
 */
#include "engine/meta/online/client_message_queue.h"

#include "platform/core/object.h"

namespace engine {
namespace {

struct Letter final : platform::Object, IEngineMessage {};

TEST(Messages, WaitInOrderUntilTheyArePopped) {
  ClientMessageQueueService queue;
  const auto first = platform::Make<Letter>(), second = platform::Make<Letter>();
  queue.PushMessage(first);
  queue.PushMessage(second);
  EXPECT_EQ(queue.PeekNextMessage<Letter>(), first);
  EXPECT_EQ(queue.PopNextMessage<Letter>(), first);
  EXPECT_EQ(queue.PopNextMessage<Letter>(), second);
  EXPECT_FALSE(queue.PopNextMessage<Letter>());
}

}  // namespace
}  // namespace engine
