// Texts that only this build can read: build settings on phones, saved levels, messages to the game server
// (AESEncrypt) and the packed level files (ByteShift). The keys belong to the build: see
// cmake/Secrets.cmake.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// AES-256 in CBC mode; enciphered texts are lower-case hexadecimal.
namespace engine::Aes {

// None for an empty text.
std::optional<std::string> encrypt(std::string_view text);
// `key` has 32 bytes, `vector` 16.
std::optional<std::string> encrypt(std::string_view text, std::string_view key, std::string_view vector);

// None for an empty text, and, with one log line, for one that was not enciphered with this build's key.
std::optional<std::string> decrypt(std::string_view hexText);
std::optional<std::string> decryptBytes(std::string_view bytes);

std::string toHex(std::string_view bytes);
// Digits make bytes by twos; blanks and line ends may separate them, and a digit left alone is a byte of its
// own. None, with a log line, when there is anything else.
std::optional<std::string> fromHex(std::string_view hexText);

}  // namespace engine::Aes

// Moves each byte by the next of 15 numbers.
namespace engine::ByteShift {

std::string encrypt(std::string_view text);
std::string decrypt(std::string_view text);

}  // namespace engine::ByteShift
