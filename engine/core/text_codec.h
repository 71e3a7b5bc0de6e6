// Texts in other forms: digests, compressed texts for cloud saves and snapshots, and numbers that are kept
// scrambled so that a search through the memory or the settings doesn't find them.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

namespace TextCodec {
std::string md5Of(std::string_view input);  // 32 lower-case hexadecimal digits
}

// Base64 of gzip. Reading gives none for a damaged text.
namespace TextCodec {
// An empty text stays empty, both ways.
std::string gzipText(std::string_view rawString);
std::optional<std::string> gunzipText(std::string_view zippedString);
}  // namespace TextCodec

// The same for the fields of the cloud save, where an empty text is packed like any other.
namespace TextCodec {
std::string compressText(std::string_view input);
std::optional<std::string> decompressText(std::string_view packed);
}  // namespace TextCodec

namespace TextCodec {
// Different at each call.
std::string encryptInt(int raw);
int decryptInt(std::string_view encrypted, int defaultValue);
}  // namespace TextCodec

}  // namespace engine
