#include "engine/draw/DistanceField.h"

#include <algorithm>
#include <cmath>
#include <limits>

// Exceeds every squared distance in a glyph, yet is small enough for exact sums.
constexpr float Far = 1e6f;

namespace {

// Exact squared distances to the nearest pixel of a shape, in one pass over the columns and one over the
// rows. Each pixel contributes a parabola; the result is their lower envelope.
class DistanceTransform {
public:
    explicit DistanceTransform(int longest)
        : _values(std::size_t(longest)), _middles(std::size_t(longest)), _borders(std::size_t(longest) + 1) {}

    void Run(std::vector<float>& grid, glm::ivec2 size) {
        for (int x = 0; x < size.x; ++x) RunLine(&grid[std::size_t(x)], size.x, size.y);
        for (int y = 0; y < size.y; ++y) RunLine(&grid[std::size_t(y * size.x)], 1, size.x);
    }

private:
    void RunLine(float* line, int step, int length) {
        constexpr float Infinity = std::numeric_limits<float>::infinity();
        for (int i = 0; i < length; ++i) _values[std::size_t(i)] = line[i * step];
        // The parabolas that form the lower envelope, and where each of them begins.
        std::size_t last = 0;
        _middles[0] = 0;
        _borders[0] = -Infinity;
        for (int i = 1; i < length; ++i) {
            const auto cutsFrom = [&](int middle) {
                return (Value(i) - Value(middle) + float(i * i - middle * middle)) / float(2 * (i - middle));
            };
            while (cutsFrom(_middles[last]) <= _borders[last]) --last;
            const float border = cutsFrom(_middles[last]);
            ++last;
            _middles[last] = i;
            _borders[last] = border;
        }
        _borders[last + 1] = Infinity;
        std::size_t at = 0;
        for (int i = 0; i < length; ++i) {
            while (_borders[at + 1] < float(i)) ++at;
            const int away = i - _middles[at];
            line[i * step] = Value(_middles[at]) + float(away * away);
        }
    }
    float Value(int i) const { return _values[std::size_t(i)]; }

    std::vector<float> _values;
    std::vector<int> _middles;
    std::vector<float> _borders;
};

}  // namespace

DistanceField::DistanceField(std::span<const std::uint8_t> coverage, glm::ivec2 drawnSize, int detail,
                             int reach)
    : size((drawnSize + detail - 1) / detail + 2 * reach) {
    const glm::ivec2 whole = size * detail;
    const int margin = reach * detail;
    const auto count = std::size_t(whole.x * whole.y);
    // The coverage of an edge pixel gives the distance from its centre to the edge.
    std::vector<float> toInside(count, Far), toOutside(count, 0);
    for (int y = 0; y < drawnSize.y; ++y)
        for (int x = 0; x < drawnSize.x; ++x) {
            const float covered = float(coverage[std::size_t(y * drawnSize.x + x)]) / 255;
            if (covered == 0) continue;
            const auto at = std::size_t((y + margin) * whole.x + x + margin);
            const float outside = std::max(0.5f - covered, 0.0f), inside = std::max(covered - 0.5f, 0.0f);
            toInside[at] = outside * outside;
            toOutside[at] = covered == 1 ? Far : inside * inside;
        }
    DistanceTransform transform(std::max(whole.x, whole.y));
    transform.Run(toInside, whole);
    transform.Run(toOutside, whole);

    distances.reserve(std::size_t(size.x * size.y));
    for (int y = detail / 2; y < whole.y; y += detail)
        for (int x = detail / 2; x < whole.x; x += detail) {
            const auto at = std::size_t(y * whole.x + x);
            const float inwards = (std::sqrt(toOutside[at]) - std::sqrt(toInside[at])) / float(margin);
            distances.push_back(std::uint8_t(std::clamp((inwards + 1) * 127.5f, 0.0f, 255.0f) + 0.5f));
        }
}
