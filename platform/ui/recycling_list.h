// A long list in a ScrollView that only has the rows in view: one that leaves the window is used again for
// another that comes in. Rows are of one or more kinds, each with a template, whose height they have.
//
//   <ScrollView content="@Rows"/>
//   <object name="Rows" anchors="0 1 1 1" pivot="0.5 1" size="0 0">
//     <RecyclingList kinds="UI/Events/RankingRow; UI/Events/RankingOwnRow" spacing="8" marginTop="10"
//     marginBottom="10"/>
//
//   list->fill = [this](Object& row, int index) { row.get<RankingRow>()->show(players_[index]); };
//   list->setRows(kindOfEach);
#pragma once

#include <functional>

#include "platform/assets/asset.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "platform/scene/listeners.h"

namespace platform {

class ScrollView;

class RecyclingList : public Component {
    COMPONENT(RecyclingList, Component)
  public:
    std::vector<Template> kinds;
    float spacing = 0;                      // between two rows
    float marginTop = 0, marginBottom = 0;  // above the first and below the last

    // Makes a row show what belongs to an index: whenever it comes into view, and for all in view by
    // refill().
    std::function<void(Object& row, int index)> fill;
    void setRows(std::vector<int> kindOfEach);  // from 0; the list shows its beginning
    void refill();

    int count() const { return int(kindOfEach_.size()); }
    bool inView(int index) const;  // any part of it
    Listeners<> viewChanged;       // others are in view than before

    // With the row in the middle of the window, as far as the list goes; a touch stops it on its way.
    void scrollTo(int index, float seconds = 0);

    void onStart() override;
    void onLateUpdate() override;

  private:
    struct Range {
        int first = 0, end = 0;
        bool operator==(const Range&) const = default;
    };
    struct Row {
        int index;
        Ref<Object> object;
    };

    ScrollView* scrollView() const;
    float windowHeight() const;
    float offset() const;  // of the window's upper edge from that of the list
    void setOffset(float offset);
    Range rowsIn(float from, float to) const;
    void update();
    Object& take(int kind);
    void giveBack(Row& row);

    std::vector<int> kindOfEach_;
    std::vector<float> tops_;                      // of each row, downwards, and where one more would begin
    std::vector<Row> rows_;                        // in use
    std::vector<std::vector<Ref<Object>>> spare_;  // by kind, hidden
    Range made_, view_;
    TweenHandle scrolling_;
};

}  // namespace platform
