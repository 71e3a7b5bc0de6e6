#include "engine/core/cipher.h"

#include <gtest/gtest.h>

#include "engine/core/text_codec.h"
#include "platform/storage/encoding.h"

using namespace engine;

TEST(Cipher, KnownAnswerOfTheStandard) {
    // First block of the published example for AES-256-CBC, and the padding block that follows it.
    std::string key, vector, plain;
    for (auto [out, hex] :
         {std::pair{&key, "603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4"},
          std::pair{&vector, "000102030405060708090a0b0c0d0e0f"},
          std::pair{&plain, "6bc1bee22e409f96e93d7e117393172a"}})
        *out = Aes::fromHex(hex).value();
    EXPECT_EQ(Aes::encrypt(plain, key, vector)->substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
}

TEST(Cipher, ReadsBackItsOwnTextsAndNoOthers) {
    for (std::string text : {"a", "{\"MOVES\":20}", "第一关 ü", "sixteen bytes ok"})
        EXPECT_EQ(Aes::decrypt(Aes::encrypt(text).value()), text);
    EXPECT_FALSE(Aes::encrypt(""));
    EXPECT_FALSE(Aes::decrypt(""));
    EXPECT_FALSE(Aes::decrypt("no hex digits"));
    EXPECT_FALSE(Aes::decrypt("00112233"));
    const std::string foreign(32, 'k');
    EXPECT_NE(Aes::decrypt(*Aes::encrypt("text", foreign, foreign.substr(16))), "text");
}

TEST(Cipher, HexadecimalTexts) {
    EXPECT_EQ(Aes::fromHex("0a 1"), "\x0a\x01");
    EXPECT_EQ(Aes::fromHex("F 0F"), "\x0f\x0f");
    EXPECT_EQ(Aes::fromHex("0A0b"), "\x0a\x0b");
    EXPECT_FALSE(Aes::fromHex("0g"));
}

TEST(Cipher, ScrambledLevelsReadBack) {
    const std::string text = "{\"COL\":9,\"ROW\":9,\"NAME\":\"\xff\x01\"}";
    EXPECT_NE(ByteShift::encrypt(text), text);
    EXPECT_EQ(ByteShift::decrypt(ByteShift::encrypt(text)), text);
}

TEST(TextCodec, CompressedTexts) {
    EXPECT_EQ(TextCodec::md5Of("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(TextCodec::gzipText(""), "");
    EXPECT_NE(TextCodec::compressText(""), "");
    for (std::string text : {"", "snapshot"}) {
        EXPECT_EQ(TextCodec::gunzipText(TextCodec::gzipText(text)), text);
        EXPECT_EQ(TextCodec::decompressText(TextCodec::compressText(text)), text);
    }
    EXPECT_FALSE(TextCodec::decompressText("AAAA"));
}

TEST(TextCodec, ScrambledNumbers) {
    EXPECT_EQ(TextCodec::decryptInt(TextCodec::encryptInt(-25), 0), -25);
    for (std::string text : {"1 2", "1 2 3 4", "1 x 3", "1 4294967297 3"})
        EXPECT_EQ(TextCodec::decryptInt(platform::base64Encode(text), 7), 7) << text;
    for (std::string text : {"", "no base64!"}) EXPECT_EQ(TextCodec::decryptInt(text, 7), 7) << text;
}
