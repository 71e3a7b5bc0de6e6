// Reads clips from XML; used by the library of clips and by the components that hold clips of their own.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/motion/clip.h"

namespace pugi {
class xml_document;
class xml_node;
}  // namespace pugi

namespace platform {

// Told of each fault with its place in the text; what is faulty is left out.
using ClipFaults = std::function<void(const pugi::xml_node& place, std::string_view reason)>;

std::shared_ptr<const Clip> readClip(const pugi::xml_node& node, const ClipFaults& faults);

// What is misspelt would be left out without a word: these tell of elements and attributes that aren't known.
void checkAttributes(const pugi::xml_node& node, std::initializer_list<std::string_view> known,
                     const ClipFaults& faults);
void checkElements(const pugi::xml_node& node, std::initializer_list<std::string_view> known,
                   const ClipFaults& faults);
// Throws ValueError when it is no number.
float numberAttribute(const pugi::xml_node& node, const char* name, float missing = 0);

// The file, for the libraries of clips and state machines: faults are logged with file and line. False when
// it is no XML or its topmost element has another name.
bool readMotionFile(const std::string& file, std::string_view text, std::string_view element,
                    const std::function<void(const pugi::xml_node&, const ClipFaults&)>& read);
// The same for elements inside a component of a template. Throws ValueError with all faults at once.
void readMotionElements(std::string_view text,
                        const std::function<void(const pugi::xml_node&, const ClipFaults&)>& read);

// The names of all clips or state machines that the program came with, for the content check.
std::vector<std::string> motionFilesIn(const std::string& folder);

}  // namespace platform
