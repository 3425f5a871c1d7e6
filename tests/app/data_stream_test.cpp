/*
 * Checks a byte stream that holds values one after another without naming their types. Reads must
 * therefore follow the order of the writes, after a Rewind.
 */
#include "game/app/data_stream.h"

#include <gtest/gtest.h>

namespace {

TEST(DataStream, ReadsBackWhatWasWritten) {
  DataStream inner;
  inner.Write("deep");
  DataStream stream;
  stream.Write(7);
  stream.Write(true);
  stream.Write(1.5f);
  // Text ends at its first zero byte: three bytes go in, "a" comes back.
  stream.Write(std::string("a\0b", 3));
  stream.Write(inner);
  stream.Write(std::string(300, 'x'));  // grows past the inline buffer

  inner.Write(1);  // embedded, so it takes nothing more
  // Four bytes of length and the four letters of "deep".
  EXPECT_EQ(inner.GetLength(), 8);

  DataStream copy(stream, false);
  copy.Rewind();
  EXPECT_EQ(copy.Take<int>(), 7);
  EXPECT_TRUE(copy.Take<bool>());
  EXPECT_EQ(copy.Take<float>(), 1.5f);
  EXPECT_EQ(copy.Take<std::string>(), "a");
  DataStream nested;
  copy.Read(nested);
  EXPECT_EQ(nested.Take<std::string>(), "deep");
  EXPECT_EQ(copy.Take<std::string>().size(), 300u);
}

TEST(DataStream, GrowsByAtLeast128Bytes) {
  DataStream stream(128);
  stream.WriteRawBuffer(std::string(126, 'x').data(), 126);
  // 126 + 4 bytes exceed 128, so the least step applies: 128 + 128 = 256.
  stream.Write(1);
  EXPECT_EQ(stream.GetCapacity(), 256);
  DataStream large(128);
  // Here 172 bytes are lacking, more than the least step, so the capacity becomes just what is
  // needed.
  large.WriteRawBuffer(std::string(300, 'x').data(), 300);
  EXPECT_EQ(large.GetCapacity(), 300);
}

TEST(DataStream, BadLengthsReadAsNothing) {
  // A negative length, one beyond the bytes that follow, and one that would overflow when added to
  // a cursor.
  for (int length : {-1, 5, 0x7fffffff}) {
    DataStream stream;
    stream.Write(length);
    stream.Write(true);
    stream.Rewind();
    EXPECT_EQ(stream.Take<std::string>(), "");
    EXPECT_TRUE(stream.Take<bool>()) << "only the length is consumed";
    int untouched = 9;
    stream.Read(untouched);
    EXPECT_EQ(untouched, 9);
    EXPECT_FALSE(stream.Take<bool>());

    stream.Rewind();
    DataStream target;
    stream.Read(target);
    EXPECT_EQ(target.GetLength(), 0);
    EXPECT_EQ(stream.GetCursor(), 4);
    stream.Rewind();
    stream.Skip(target);
    EXPECT_GE(stream.GetCursor(), 4);
  }
}

}  // namespace
