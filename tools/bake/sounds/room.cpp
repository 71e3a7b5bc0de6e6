#include "tools/bake/sounds/room.h"

#include <algorithm>
#include <cmath>

namespace tools::sounds {
namespace {

// Takes away what lies below `frequency`, or above it.
class Slope {
  public:
    explicit Slope(double frequency) : share_(1 - std::exp(-2 * 3.14159265 * frequency / sampleRate)) {}
    double below(double in) { return low_ += share_ * (in - low_); }
    double above(double in) { return in - below(in); }

  private:
    double share_, low_ = 0;
};

// Eight delays of lengths without a common measure that feed each other evenly.
class Reverb {
  public:
    explicit Reverb(double seconds) {
        for (size_t i = 0; i < lines_.size(); i++) {
            lines_[i].resize(lengths[i]);
            loss_[i] = std::pow(10.0, -3.0 * lengths[i] / (seconds * sampleRate));
        }
    }
    void process(double& left, double& right) {
        std::array<double, 8> out;
        double sum = 0;
        for (size_t i = 0; i < out.size(); i++) {
            out[i] = soft_[i].below(lines_[i][at_ % lengths[i]]) * loss_[i];
            sum += out[i];
        }
        for (size_t i = 0; i < out.size(); i++) {
            double in = i % 2 == 0 ? left : right;
            lines_[i][at_ % lengths[i]] = float(in + out[i] - sum / 4);
        }
        at_++;
        left = out[0] - out[2] + out[4] - out[6];
        right = out[1] - out[3] + out[5] - out[7];
    }

  private:
    static constexpr std::array<size_t, 8> lengths = {1433, 1601, 1867, 2053, 2251, 2399, 2687, 2969};
    std::array<std::vector<float>, 8> lines_;
    std::array<double, 8> loss_;
    std::array<Slope, 8> soft_{Slope(5200), Slope(5200), Slope(5200), Slope(5200),
                               Slope(5200), Slope(5200), Slope(5200), Slope(5200)};
    size_t at_ = 0;
};

// Each echo is softer and duller than the one before and comes from the other side.
class Echo {
  public:
    Echo(double seconds, double strength)
        : strength_(strength), left_(size_t(seconds * sampleRate)), right_(left_.size()) {}
    void process(double& left, double& right) {
        size_t i = at_++ % left_.size();
        double fromLeft = left_[i], fromRight = right_[i];
        left_[i] = float(strength_ * softLeft_.below(left + fromRight));
        right_[i] = float(strength_ * softRight_.below(fromLeft));
        left += fromLeft;
        right += fromRight;
    }

  private:
    double strength_;
    std::vector<float> left_, right_;
    Slope softLeft_{3500}, softRight_{3500};
    size_t at_ = 0;
};

}  // namespace

void addRoom(const Sound& sound, Samples& samples) {
    bool echoes = sound.echo[1] > 0, reverberates = sound.reverb[0] > 0;
    if (!samples.loops) {
        double more = (reverberates ? sound.reverb[1] : 0) +
                      (echoes ? sound.echo[0] * std::ceil(std::log(0.001) / std::log(sound.echo[1])) : 0);
        samples.left.resize(samples.size() + size_t(more * sampleRate));
        samples.right.resize(samples.left.size());
    }
    Echo echo(echoes ? sound.echo[0] : 0.01, sound.echo[1]);
    Reverb reverb(reverberates ? sound.reverb[1] : 1);
    Slope lowLeft(220), lowRight(220), stillLeft(25), stillRight(25);
    // A loop goes through twice: the second time begins with what rings on from the first.
    std::vector<float> left(samples.size()), right(samples.size());
    for (int pass = samples.loops ? 0 : 1; pass < 2; pass++) {
        for (size_t i = 0; i < samples.size(); i++) {
            double l = samples.left[i], r = samples.right[i];
            if (echoes) echo.process(l, r);
            if (reverberates) {
                double roomLeft = lowLeft.above(l), roomRight = lowRight.above(r);
                reverb.process(roomLeft, roomRight);
                l += sound.reverb[0] * roomLeft;
                r += sound.reverb[0] * roomRight;
            }
            left[i] = float(stillLeft.above(l));
            right[i] = float(stillRight.above(r));
        }
    }
    samples.left = std::move(left);
    samples.right = std::move(right);
}

}  // namespace tools::sounds
