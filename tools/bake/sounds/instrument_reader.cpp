#include "tools/bake/sounds/instrument_reader.h"

#include <functional>

namespace tools::sounds {
namespace {

const std::map<std::string, Wave, std::less<>> waves = {{"sine", Wave::sine},   {"triangle", Wave::triangle},
                                                        {"saw", Wave::saw},     {"square", Wave::square},
                                                        {"noise", Wave::noise}, {"pluck", Wave::pluck}};

void readFilter(Layer& layer, Filter::Kind kind, Cursor& c) {
    layer.filter.kind = kind;
    layer.filter.from = layer.filter.to = c.frequency();
    if (c.frequencyFollows()) {
        layer.filter.to = c.frequency();
        layer.filter.time = c.number(0.001, 60);
    }
}

// How many numbers each option takes, and where they go.
template <size_t count>
auto numbers(std::array<double, count> Layer::*place, std::array<std::pair<double, double>, count> ranges) {
    return [=](Layer& layer, Cursor& c) {
        for (size_t i = 0; i < count; i++) (layer.*place)[i] = c.number(ranges[i].first, ranges[i].second);
    };
}

auto number(double Layer::*place, double lowest, double highest) {
    return [=](Layer& layer, Cursor& c) { layer.*place = c.number(lowest, highest); };
}

auto filter(Filter::Kind kind) {
    return [=](Layer& layer, Cursor& c) { readFilter(layer, kind, c); };
}

const std::map<std::string, std::function<void(Layer&, Cursor&)>, std::less<>> options = {
    {"level", number(&Layer::level, 0, 10)},
    {"pitch", [](Layer& layer, Cursor& c) { layer.pitch = c.frequency(); }},
    {"detune", number(&Layer::detune, -1200, 1200)},
    {"after", number(&Layer::after, 0, 10)},
    {"attack", number(&Layer::attack, 0.001, 10)},
    {"decay", number(&Layer::decay, 0.001, 30)},
    {"sustain", number(&Layer::sustain, 0, 1)},
    {"release", number(&Layer::release, 0.005, 10)},
    {"slide", numbers<2>(&Layer::slide, {{{-72, 72}, {0.001, 10}}})},
    {"vibrato", numbers<2>(&Layer::vibrato, {{{0.1, 50}, {0, 12}}})},
    {"tremolo", numbers<2>(&Layer::tremolo, {{{0.1, 50}, {0, 1}}})},
    {"fm", numbers<3>(&Layer::fm, {{{0, 20}, {0, 20}, {0.001, 30}}})},
    {"lowpass", filter(Filter::Kind::lowpass)},
    {"highpass", filter(Filter::Kind::highpass)},
    {"bandpass", filter(Filter::Kind::bandpass)},
    {"resonance", number(&Layer::resonance, 0.3, 20)},
    {"pan", number(&Layer::pan, -1, 1)},
};

Layer readLayer(const Line& line) {
    auto wave = waves.find(line[0].text);
    if (wave == waves.end()) fail(line[0], "unknown wave \"" + line[0].text + "\"");
    Layer layer;
    layer.wave = wave->second;
    Cursor c(line, 1);
    while (!c.atEnd()) {
        const Word& word = c.next();
        auto option = options.find(word.text);
        if (option == options.end()) fail(word, "unknown option \"" + word.text + "\" of a layer");
        option->second(layer, c);
    }
    return layer;
}

}  // namespace

Instrument readInstrument(const Block& block) {
    Cursor(block.head, 2).expectEnd();
    if (block.lines.empty()) fail(block.head[0], "the instrument has no layers");
    Instrument instrument{{}, textOf(block.lines)};
    for (const Line& line : block.lines) instrument.layers.push_back(readLayer(line));
    return instrument;
}

}  // namespace tools::sounds
