#include "engine/core/text_codec.h"

#include <openssl/evp.h>

#include <random>
#include <utility>

#include "engine/core/cipher.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/storage/encoding.h"

namespace engine {

std::string TextCodec::md5Of(std::string_view input) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(input.data(), input.size(), digest, &size, EVP_md5(), nullptr);
    return Aes::toHex({reinterpret_cast<char*>(digest), size});
}

std::string TextCodec::gzipText(std::string_view rawString) {
    return rawString.empty() ? std::string() : TextCodec::compressText(rawString);
}

std::optional<std::string> TextCodec::gunzipText(std::string_view zippedString) {
    return zippedString.empty() ? std::string() : TextCodec::decompressText(zippedString);
}

std::string TextCodec::compressText(std::string_view input) {
    return platform::base64Encode(platform::gzip(input));
}

std::optional<std::string> TextCodec::decompressText(std::string_view packed) {
    const auto bytes = platform::base64Decode(packed);
    return bytes ? platform::gunzip(*bytes) : std::nullopt;
}

std::string TextCodec::encryptInt(int raw) {
    // A generator of its own: hiding a number must not change what the board draws next.
    static platform::Random random(std::random_device{}());
    return platform::base64Encode(
        platform::concat(random.range(10000, 90000), ' ', raw, ' ', random.range(10000, 90000)));
}

int TextCodec::decryptInt(std::string_view encrypted, int defaultValue) {
    if (encrypted.empty()) return defaultValue;
    const auto text = platform::base64Decode(encrypted);
    if (!text) {
        platform::logInfo("Not a scrambled number: ", encrypted);
        return defaultValue;
    }
    const auto parts = platform::split(*text, ' ');
    const auto value = parts.size() == 3 ? platform::parseInt(parts[1]) : std::nullopt;
    return value && std::in_range<int>(*value) ? int(*value) : defaultValue;
}

}  // namespace engine
