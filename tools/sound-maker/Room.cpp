/*
 * Turns a mono signal into stereo echoes, one sample at a time. The input passes a filter and four
 * diffusers in a row, then enters eight delay lines of different lengths. What leaves these lines
 * is heard, damped, mixed and fed back, so echoes grow denser as they fade. The lines keep their
 * state between calls, so samples must come in order.
 */
#include "tools/sound-maker/Room.h"

#include "tools/sound-maker/Sound.h"

#include <cmath>
#include <utility>

namespace {

// In samples. Lengths without common divisors keep the echoes from coinciding.
constexpr std::array<std::size_t, 4> DiffuserLengths{107, 142, 277, 379};
constexpr std::array<std::size_t, 8> WallDistances{601, 739, 887, 1021, 1163, 1303, 1459, 1601};
constexpr double Diffusion = 0.6;
constexpr double CurtainHertz = 4000;
constexpr double Softness = 0.35;  // share of the high frequencies that each reflection absorbs

}  // namespace

double Room::Path::Exchange(double input) {
    const double output = std::exchange(air[place], input);
    place = (place + 1) % air.size();
    return output;
}

Room::Room(double reverbSeconds, double size) {
    for (std::size_t i = 0; i < _diffusers.size(); ++i) _diffusers[i].air.resize(DiffuserLengths[i]);
    for (std::size_t i = 0; i < WallCount; ++i) {
        _walls[i].air.resize(std::size_t(size * double(WallDistances[i])));
        // Fades a wave to 0.001, or -60 dB, after reverbSeconds whatever the line's length: 601
        // samples and 2 s give about 0.954 per pass.
        _reflection[i] = std::pow(0.001, double(_walls[i].air.size()) / (reverbSeconds * SampleRate));
    }
}

Room::Ears Room::Next(double input) {
    double entering = _curtain.Next(input, CurtainHertz).low;
    for (Path& diffuser : _diffusers) {
        // Peeks at what Exchange() will return, since the value to store depends on it.
        const double delayed = diffuser.air[diffuser.place];
        const double fed = entering + Diffusion * delayed;
        diffuser.Exchange(fed);
        entering = delayed - Diffusion * fed;
    }

    Ears heard{};
    std::array<double, WallCount> waves;
    for (std::size_t i = 0; i < WallCount; ++i) {
        const double arriving = _walls[i].air[_walls[i].place];
        // Moves 65% of the way to the arriving value, so fast changes shrink more than slow ones.
        _absorbed[i] += (1 - Softness) * (arriving - _absorbed[i]);
        waves[i] = _absorbed[i] * _reflection[i];
        (i % 2 ? heard.right : heard.left) += arriving / 2;
    }
    // Every wall reflects to every other one. A Hadamard matrix preserves the energy.
    for (std::size_t reach = 1; reach < WallCount; reach *= 2)
        for (std::size_t i = 0; i < WallCount; ++i)
            if (!(i & reach)) {
                // Scaling both by the root of one half keeps the sum of squares: 1 and 0 become
                // 0.707 and 0.707.
                const double sum = waves[i] + waves[i + reach], difference = waves[i] - waves[i + reach];
                waves[i] = sum * std::sqrt(0.5);
                waves[i + reach] = difference * std::sqrt(0.5);
            }
    for (std::size_t i = 0; i < WallCount; ++i) _walls[i].Exchange(waves[i] + entering);
    return heard;
}

Sound InRoom(const Sound& dry, double reverbSeconds, double reverbLevel) {
    Room room(reverbSeconds);
    // Leaves space for the tail, during which the room is fed silence.
    Sound sound(dry.Seconds() + reverbSeconds);
    for (std::size_t i = 0; i < sound.samples.size(); ++i) {
        const double input = i < dry.samples.size() ? dry.samples[i] : 0;
        const Room::Ears echo = room.Next(input);
        sound.samples[i] = input + reverbLevel * (echo.left + echo.right) / 2;
    }
    return sound;
}
