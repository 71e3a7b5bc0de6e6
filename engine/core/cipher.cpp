#include "engine/core/cipher.h"

#include <openssl/evp.h>

#include <memory>

#include "platform/base/log.h"

namespace engine {

namespace {

constexpr std::string_view buildKey = JEWELS_CIPHER_KEY, buildVector = JEWELS_CIPHER_VECTOR;
constexpr int scramblerKey[] = {JEWELS_SCRAMBLER_KEY};
static_assert(buildKey.size() == 32 && buildVector.size() == 16 && std::size(scramblerKey) == 15,
              "see cmake/Secrets.cmake");

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// None when the text doesn't end in valid padding, as after a wrong key.
std::optional<std::string> runCipher(std::string_view input, std::string_view key, std::string_view vector,
                                     bool encipher) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    if (key.size() != 32 || vector.size() != 16 ||
        !EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, bytesOf(key), bytesOf(vector),
                           encipher))
        return std::nullopt;
    std::string output(input.size() + 16, '\0');
    auto* out = reinterpret_cast<unsigned char*>(output.data());
    int size = 0, last = 0;
    if (!EVP_CipherUpdate(context.get(), out, &size, bytesOf(input), int(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + size, &last))
        return std::nullopt;
    output.resize(size_t(size + last));
    return output;
}

std::string scramble(std::string_view text, int direction) {
    std::string result(text);
    for (size_t i = 0; i < result.size(); ++i)
        result[i] = char(result[i] + direction * scramblerKey[i % std::size(scramblerKey)]);
    return result;
}

}  // namespace

namespace Aes {

std::optional<std::string> encrypt(std::string_view text) { return encrypt(text, buildKey, buildVector); }

std::optional<std::string> encrypt(std::string_view text, std::string_view key, std::string_view vector) {
    if (text.empty()) return std::nullopt;
    const auto bytes = runCipher(text, key, vector, true);
    return bytes ? std::optional(toHex(*bytes)) : std::nullopt;
}

std::optional<std::string> decrypt(std::string_view hexText) {
    if (hexText.empty()) return std::nullopt;
    const auto bytes = fromHex(hexText);
    return bytes ? decryptBytes(*bytes) : std::nullopt;
}

std::optional<std::string> decryptBytes(std::string_view bytes) {
    if (bytes.empty()) return std::nullopt;
    auto text = runCipher(bytes, buildKey, buildVector, false);
    if (!text) platform::logError("A text was not enciphered with the key of this build.");
    return text;
}

std::string toHex(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (unsigned char byte : bytes) text += digits[byte >> 4], text += digits[byte & 15];
    return text;
}

std::optional<std::string> fromHex(std::string_view hexText) {
    std::string bytes;
    int open = -1;  // the digit that waits for its second half
    for (char c : hexText) {
        int digit;
        if (c >= '0' && c <= '9')
            digit = c - '0';
        else if (c >= 'a' && c <= 'f')
            digit = c - 'a' + 10;
        else if (c >= 'A' && c <= 'F')
            digit = c - 'A' + 10;
        else if (c == ' ' || c == '\t' || c == '\r' || c == '\n') {
            if (open >= 0) bytes += char(open);
            open = -1;
            continue;
        } else {
            platform::logError(
                "需要传入一个正确的BCD字符串，BCD字符串中只能包含 0-9 A-F a-f 和空格，回车 制表符!");
            return std::nullopt;
        }
        if (open < 0) {
            open = digit;
        } else {
            bytes += char(open << 4 | digit);
            open = -1;
        }
    }
    if (open >= 0) bytes += char(open);
    return bytes;
}

}  // namespace Aes

std::string ByteShift::encrypt(std::string_view text) { return scramble(text, 1); }
std::string ByteShift::decrypt(std::string_view text) { return scramble(text, -1); }

}  // namespace engine
