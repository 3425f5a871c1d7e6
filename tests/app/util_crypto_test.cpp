/*
 * Checks AES in CBC mode, an XOR scramble and Base64, by known results and by round trips. The
 * known results matter because a round trip also succeeds when both directions share the same
 * mistake. Refused input gives an empty result, which callers have to test for.
 */
#include "game/app/util_crypto.h"

#include <gtest/gtest.h>

namespace {

std::string FromHex(const std::string& hex) {
  std::string bytes;
  for (size_t i = 0; i < hex.size(); i += 2)
    bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
  return bytes;
}
const unsigned char* Bytes(const std::string& text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

TEST(UtilCrypto, EncryptsLikeEverybodyElse) {
  const std::string iv = FromHex("000102030405060708090a0b0c0d0e0f");
  const std::string plain = FromHex("6bc1bee22e409f96e93d7e117393172a");
  struct Case {
    Util::AESKeySize size;
    const char *key, *firstBlock;
  };
  const Case cases[] = {
      {Util::kAes128, "2b7e151628aed2a6abf7158809cf4f3c", "7649abac8119b246cee98e9b12e9197d"},
      {Util::kAes256, "603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4",
       "f58c4c04d6e5f1ba779eabfb5f7bfbd6"},
  };
  for (const Case& c : cases) {
    std::string key = FromHex(c.key);
    auto bytes = Util::AESEncrypt(plain, Bytes(key), Bytes(iv), c.size);
    ASSERT_TRUE(bytes);
    // Padding is always added: 16 bytes already fill a block, so a whole further block follows.
    // The 15 bytes below need just one more.
    EXPECT_EQ(bytes->size(), 32u);
    EXPECT_EQ(bytes->substr(0, 16), FromHex(c.firstBlock));
    EXPECT_EQ(Util::AESDecrypt(*bytes, Bytes(key), Bytes(iv), c.size), plain);

    EXPECT_EQ(Util::AESEncrypt(plain.substr(1), Bytes(key), Bytes(iv), c.size)->size(), 16u);
    EXPECT_FALSE(Util::AESEncrypt("", Bytes(key), Bytes(iv), c.size));
    EXPECT_FALSE(Util::AESDecrypt("", Bytes(key), Bytes(iv), c.size));
    // 20 bytes are no whole number of 16-byte blocks.
    EXPECT_FALSE(Util::AESDecrypt(bytes->substr(0, 20), Bytes(key), Bytes(iv), c.size));
    // The first block alone decrypts to the plain text, whose last byte, 42, is no possible
    // padding length, as those go from 1 to 16.
    EXPECT_FALSE(Util::AESDecrypt(bytes->substr(0, 16), Bytes(key), Bytes(iv), c.size)) << "ends in 0x2a";
  }
}

TEST(UtilCrypto, ScramblesAndUnscrambles) {
  // Zero bytes come out as the mask itself, so a changed mask shows here; the round trips below
  // would not notice it.
  EXPECT_EQ(Util::XOROperation(std::string(7, '\0')), "\xE1\x96\x3C\x5A\xB7\xB7\xB7")
      << "stored texts rely on it";
  for (std::string text : {"", "abc", "abcd", "{\"a\": 1}"})
    EXPECT_EQ(Util::XOROperation(Util::XOROperation(text)), text);
}

TEST(UtilCrypto, PutsBytesIntoText) {
  const std::pair<std::string, std::string> pairs[] = {
      {"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {std::string("\0\xFF", 2), "AP8="}};
  for (const auto& [bytes, text] : pairs) {
    EXPECT_EQ(base64_encode(bytes), text);
    EXPECT_EQ(base64_decode(text), bytes);
  }
  // Missing or misplaced padding, foreign characters, line breaks and joined texts: one flaw
  // refuses the whole text, without a partial result.
  for (const char* text : {"YWI", "YW=I", "Y===", "====", "YW!j", "YWJj\n", " YWJ", "YWI=YWI="}) {
    EXPECT_EQ(base64_decode(text), "") << text;
  }
}

}  // namespace
