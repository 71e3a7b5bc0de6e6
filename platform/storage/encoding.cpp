#include "platform/storage/encoding.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>

#include "platform/base/text.h"

namespace platform {

namespace {

constexpr int gzipWindow = 15 + 16;  // the largest window, with the header and checksum of a .gz file

}

std::string base64Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library ends the text with a zero
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    text.resize(
        size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), data, int(bytes.size()))));
    return text;
}

std::optional<std::string> base64Decode(std::string_view text) {
    text = trim(text);
    const size_t padding = text.size() - std::min(text.find('='), text.size());
    if (text.size() % 4 != 0 || padding > 2 ||
        text.substr(text.size() - padding).find_first_not_of('=') != text.npos)
        return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    const auto* data = reinterpret_cast<const unsigned char*>(text.data());
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), data, int(text.size()));
    if (size != int(bytes.size())) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string gzip(std::string_view bytes) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> gunzip(std::string_view bytes, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, gzipWindow) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());

    std::string result;
    char chunk[16384];
    int state = Z_OK;
    while (state == Z_OK && result.size() <= limit) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        state = inflate(&stream, Z_NO_FLUSH);
        result.append(chunk, sizeof chunk - stream.avail_out);
    }
    const bool whole = state == Z_STREAM_END && stream.avail_in == 0 && result.size() <= limit;
    inflateEnd(&stream);
    if (!whole) return {};
    return result;
}

}  // namespace platform
