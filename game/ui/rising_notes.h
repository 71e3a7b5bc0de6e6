// What arrives one by one is heard as one run that climbs, in place of a sound that begins again each time:
//
//   coinNotes().play();
#pragma once

#include <span>
#include <string_view>

namespace game {

class RisingNotes {
  public:
    // The sounds' names, from the lowest up.
    explicit RisingNotes(std::span<const std::string_view> notes) : notes_(notes) {}

    void play();
    // What is heard at this time; none for those that come together with the one before.
    std::string_view next(double now);

  private:
    std::span<const std::string_view> notes_;
    double heard_ = -1;
    size_t note_ = 0;
};

RisingNotes& coinNotes();     // single coins
RisingNotes& arrivalNotes();  // gifts, tools and stars that reach what they are for
RisingNotes& targetNotes();   // what a level collects, in its top bar

}  // namespace game
