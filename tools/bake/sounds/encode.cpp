#include "tools/bake/sounds/encode.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace tools::sounds {
namespace {

constexpr float quality = 0.4f;

void writePage(std::ofstream& file, const ogg_page& page) {
    file.write(reinterpret_cast<const char*>(page.header), page.header_len);
    file.write(reinterpret_cast<const char*>(page.body), page.body_len);
}

}  // namespace

void writeOgg(const Samples& samples, const std::filesystem::path& path) {
    std::ofstream file(path, std::ios::binary);
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, sampleRate, quality) != 0)
        throw std::runtime_error("the encoder failed");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    ogg_page page;
    while (ogg_stream_flush(&stream, &page)) writePage(file, page);

    for (size_t at = 0; at <= samples.size();) {
        size_t count = std::min<size_t>(samples.size() - at, 4096);
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, int(count));
            std::copy_n(samples.left.data() + at, count, buffer[0]);
            std::copy_n(samples.right.data() + at, count, buffer[1]);
        }
        vorbis_analysis_wrote(&state, int(count));  // 0 ends the stream
        at += std::max<size_t>(count, 1);
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) writePage(file, page);
            }
        }
    }
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    file.close();
    if (!file) throw std::runtime_error("can't write " + path.string());
}

}  // namespace tools::sounds
