// A table file put together in a test:
//   MadeTable<GoldShopListFlatBuf> table;
//   table.row([](auto& row) { row.add_ID(4); });
//   manager.load(table.file());
#pragma once

#include "engine/core/table_file.h"

template <class List>
class MadeTable {
  public:
    using Row = std::remove_cvref_t<decltype(*std::declval<const List&>().DataList()->Get(0))>;

    // Texts are made before the row that takes them.
    flatbuffers::Offset<flatbuffers::String> text(std::string_view text) {
        return builder_.CreateString(text.data(), text.size());
    }

    template <class Fill>
    MadeTable& row(Fill fill) {
        typename Row::Builder row(builder_);
        fill(row);
        rows_.push_back(row.Finish());
        return *this;
    }

    std::string bytes() {
        const auto data = builder_.CreateVector(rows_);
        typename List::Builder list(builder_);
        list.add_DataList(data);
        builder_.Finish(list.Finish());
        return {reinterpret_cast<const char*>(builder_.GetBufferPointer()), builder_.GetSize()};
    }
    engine::TableFile file() { return {"test.data", bytes()}; }

  private:
    flatbuffers::FlatBufferBuilder builder_;
    std::vector<flatbuffers::Offset<Row>> rows_;
};
