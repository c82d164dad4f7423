#include "game/levels/level/mg_casket/rules/paints.h"

#include <algorithm>

namespace game::casket {

namespace {

struct Joint {
    bool button;
    int wanted;
    std::vector<int> channels;
};

const Joint& joint(int cell) {
    static const std::array<Joint, Paints::CELLS> joints = {{
        {false, 0, {5}},
        {true, 4, {3, 4, 5, 6, 8, 10}},
        {false, 0, {2}},
        {true, 2, {2, 5, 6}},
        {true, 4, {1, 2, 4, 6}},
        {true, 4, {2, 4, 5, 7, 8, 9}},
        {true, 1, {6, 8, 11}},
        {true, 4, {2, 6, 7, 9, 10, 11, 12}},
        {true, 2, {6, 8}},
        {true, 1, {2, 8, 12}},
        {true, 4, {7, 8, 12, 13, 14, 15}},
        {true, 4, {8, 10, 11, 14, 16, 17}},
        {true, 1, {11}},
        {true, 4, {11, 12, 15, 16, 17, 20, 21, 22}},
        {true, 2, {11, 14}},
        {true, 1, {12, 14}},
        {true, 2, {12, 14, 21}},
        {false, 0, {21}},
        {false, 0, {20}},
        {true, 4, {14, 19, 22}},
        {true, 4, {14, 17, 18, 22, 25}},
        {true, 4, {14, 20, 21, 23, 24, 26, 28, 29}},
        {true, 1, {22}},
        {true, 2, {22}},
        {true, 1, {21}},
        {true, 2, {22}},
        {false, 0, {}},
        {true, 3, {22, 29}},
        {true, 1, {22, 28}},
    }};
    return joints[cell - 1];
}

} // namespace

bool Paints::is_button(int cell) {
    return joint(cell).button;
}

int Paints::wanted(int cell) {
    return joint(cell).wanted;
}

const std::vector<int>& Paints::channels(int cell) {
    return joint(cell).channels;
}

int Paints::outlet(int bucket) {
    constexpr std::array OUTLETS = {1, 3, 18, 19};
    return OUTLETS[bucket - 1];
}

void Paints::press(int cell) {
    (*this)[cell] = {!(*this)[cell].pushed, 0};
}

Paints::Flow Paints::pour(int bucket) {
    Flow flow;
    flow_on(outlet(bucket), bucket, 1, flow);
    return flow;
}

/// Paints all neighbours first and then goes on from each of them, as the player sees it happen.
void Paints::flow_on(int cell, int color, int depth, Flow& flow) {
    flow.depth = std::max(flow.depth, depth);
    std::vector<int> reached;
    for (const int next : joint(cell).channels) {
        Cell& button = (*this)[next];
        if (is_button(next)) {
            if (!button.pushed || button.color) continue;
            button.color = color;
            flow.painted.push_back({next, depth});
        }
        reached.push_back(next);
    }
    for (const int next : reached) flow_on(next, color, depth + 1, flow);
}

bool Paints::solved() const {
    for (int cell = 1; cell <= CELLS; ++cell)
        if ((*this)[cell].color != wanted(cell)) return false;
    return true;
}

/// True if there is paint only on buttons that are pushed in.
bool Paints::possible() const {
    for (int cell = 1; cell <= CELLS; ++cell) {
        const auto& [pushed, color] = (*this)[cell];
        if (color < 0 || color > BUCKETS || (color && !pushed) || (pushed && !is_button(cell)))
            return false;
    }
    return true;
}

void to_json(engine::Value& kept, const Paints& paints) {
    kept = engine::Value::array();
    for (int cell = 1; cell <= Paints::CELLS; ++cell)
        kept.push_back({{"win_clr", joint(cell).wanted},
                        {"clr", paints[cell].color},
                        {"btn", joint(cell).button},
                        {"pushed", paints[cell].pushed},
                        {"connections", joint(cell).channels}});
}

void from_json(const engine::Value& kept, Paints& paints) {
    for (int cell = 1; cell <= Paints::CELLS; ++cell) {
        const engine::Value& record = kept.at(static_cast<std::size_t>(cell - 1));
        record.at("pushed").get_to(paints[cell].pushed);
        record.at("clr").get_to(paints[cell].color);
    }
}

} // namespace game::casket
