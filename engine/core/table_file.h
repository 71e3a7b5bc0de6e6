// The tables that come with the program (content/tables): small files of rows, read once at start-up and
// decoded into plain records. A file is checked as a whole before anything is read from it; a damaged one has
// no rows.
//
//   const TableFile file = TableFile::read("GameData/Switch.data");
//   const auto ids = file.rows<SwitchListFlatBuf>([](const SwitchFlatBuf& row) { return row.ActivityID(); });
#pragma once

#include <flatbuffers/flatbuffers.h>

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/goods_item.h"

namespace engine {

class TableFile {
  public:
    TableFile(std::string name, std::string bytes) : name_(std::move(name)), bytes_(std::move(bytes)) {}
    // From the application's folder. A file that can't be read has no rows; the log names it.
    static TableFile read(std::string_view path);

    const std::string& name() const { return name_; }
    bool empty() const { return bytes_.empty(); }

    // What `decode` makes of each row, in the order of the file. List is the generated class of the file's
    // root. A damaged file gives none at all, and one line in the log.
    template <class List, class Decode>
    auto rows(Decode decode) const {
        std::vector<decltype(decode(*std::declval<const List&>().DataList()->Get(0)))> records;
        if (empty()) return records;
        flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(bytes_.data()), bytes_.size());
        if (!verifier.VerifyBuffer<List>(nullptr)) {
            reject("an offset or a length leads out of the file");
            return records;
        }
        const auto* list = flatbuffers::GetRoot<List>(bytes_.data())->DataList();
        if (!list) return records;
        records.reserve(list->size());
        try {
            for (const auto* row : *list) records.push_back(decode(*row));
        } catch (const Damaged& damage) {
            reject(damage.what());
            records.clear();
        }
        return records;
    }

    // Thrown while a row is decoded; empties the table.
    struct Damaged : std::runtime_error {
        using runtime_error::runtime_error;
    };

  private:
    void reject(std::string_view reason) const;

    std::string name_, bytes_;
};

// A text cell; empty when the row has none. Throws Damaged when it isn't UTF-8.
std::string tableText(const flatbuffers::String* cell);
// The same for columns in which "0" stands for no text.
std::string readText(const flatbuffers::String* cell);

// One award slot of a row, from 0, as it stands. `first` is the generated VT_AWARD1ID; the slots lie one
// behind the other.
template <class Row>
GoodsItem tableAward(const Row& row, int first, int slot) {
    constexpr int column = sizeof(flatbuffers::voffset_t);  // a column's place in a row's index
    const auto& table = reinterpret_cast<const flatbuffers::Table&>(row);
    auto cell = [&](int offset) {
        return table.GetField<int32_t>(flatbuffers::voffset_t(first + (slot * 3 + offset) * column), 0);
    };
    return {cell(0), cell(1), cell(2)};
}

// The award slots that count: those whose count or minutes aren't 0.
template <class Row>
std::vector<GoodsItem> tableAwards(const Row& row, int first, int slots) {
    std::vector<GoodsItem> awards;
    for (int slot = 0; slot < slots; ++slot) {
        const GoodsItem award = tableAward(row, first, slot);
        if (award.count != 0 || award.minutes != 0) awards.push_back(award);
    }
    return awards;
}

}  // namespace engine
