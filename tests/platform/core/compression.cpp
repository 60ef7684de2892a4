/*
 * Checks that Compress and Decompress undo each other, that gzip data from elsewhere can be read,
 * and that damaged or oversized data is refused.
 */
#include "platform/core/compression.h"

#include "platform/core/exception.h"

namespace platform {

namespace {

TEST(Compression, GivesBackWhatItTook) {
  std::string bytes;
  for (int i = 0; i < 100'000; ++i) bytes += static_cast<char>(i * i >> 8);
  for (const std::string& text : {std::string(), std::string("one"), bytes, std::string(5'000'000, 'x')}) {
    EXPECT_TRUE(Decompress(Compress(text)) == text) << text.size();
  }
}

TEST(Compression, ReadsWhatOthersWrote) {
  // printf 'save' | gzip -n
  constexpr std::string_view file("\x1f\x8b\x08\0\0\0\0\0\0\x03\x2b\x4e\x2c\x4b\x05\0\xde\x3a\x66\x55\x04\0\0\0", 24);
  // The view above is given its length of 24 because the data contains zero bytes, at which a
  // plain literal would end.
  EXPECT_EQ(Decompress(file), "save");
}

TEST(Compression, RefusesWhatIsNotWholeAndSound) {
  const std::string sound = Compress("coins: 5, coins: 6, coins: 7");
  std::string changed = sound;
  // In gzip the last eight bytes are a checksum and then the length, so the sixth from the end
  // belongs to the checksum.
  changed[sound.size() - 6] ^= 1;
  for (const std::string& text :
       {std::string(), std::string("coins: 5"), sound.substr(0, sound.size() - 1), sound + "x", changed}) {
    EXPECT_THROW(Decompress(text), Exception) << testing::PrintToString(text);
  }
}

TEST(Compression, StopsWhereTooMuchComesOut) {
  const std::string bomb = Compress(std::string(100'000, 'x'));
  // The limit is inclusive: exactly 100,000 bytes may come out, and one fewer allowed makes it
  // throw.
  EXPECT_EQ(Decompress(bomb, 100'000).size(), 100'000u);
  EXPECT_THROW(Decompress(bomb, 99'999), Exception);
}

}  // namespace

}  // namespace platform
