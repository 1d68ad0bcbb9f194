/*
 * Plays named WAV files through OpenAL on a fixed set of slots. Play looks the sound up, loading
 * it at first use, takes a slot and returns a Voice with the slot's index and number. Whether a
 * slot still plays is judged by comparing its end with the unscaled clock, not by asking OpenAL,
 * so the bookkeeping is the same without a device. Voice calls go through FindSlot, which turns
 * away handles whose slot has ended or been reused.
 */
#include "engine/sound/Sounds.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Resources.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL2/SDL_audio.h>

#include <algorithm>
#include <filesystem>
#include <limits>
#include <utility>

// The open audio device.
struct Sounds::Output {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    // Both stay null when the device lacks the extension; SetPaused then does nothing.
    LPALCDEVICEPAUSESOFT pause = nullptr;
    LPALCDEVICERESUMESOFT resume = nullptr;

    Output() {
        device = alcOpenDevice(nullptr);
        if (device) context = alcCreateContext(device, nullptr);
        if (!context) return;
        alcMakeContextCurrent(context);
        if (!alcIsExtensionPresent(device, "ALC_SOFT_pause_device")) return;
        pause = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, "alcDevicePauseSOFT"));
        resume = reinterpret_cast<LPALCDEVICERESUMESOFT>(alcGetProcAddress(device, "alcDeviceResumeSOFT"));
    }
    ~Output() {
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
};

Sounds& Sounds::Get() {
    static ProcessWide<Sounds> sounds;
    return *sounds;
}

Sounds::Sounds() = default;

Sounds::~Sounds() {
    if (!_output) return;
    // Sources go first, as OpenAL refuses to delete a buffer that a source still uses. The context
    // still exists here, since _output is destroyed after this body.
    for (Slot& slot : _slots)
        if (slot.source) alDeleteSources(1, &slot.source);
    for (auto& [name, sound] : _sounds)
        if (sound.buffer) alDeleteBuffers(1, &sound.buffer);
}

void Sounds::OpenDevice() {
    auto output = std::make_unique<Output>();
    if (!output->context) {
        Log::Warning("[Sounds] No audio device: sound is off");
        return;
    }
    // Set before the preload, because Load makes OpenAL buffers only when there is an output.
    _output = std::move(output);
    _sounds.clear();
    const std::filesystem::path folder = Resources::PathOf("sounds");
    if (!std::filesystem::exists(folder)) return;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".wav") FindSound(file.path().stem().string());
}

void Sounds::SetPaused(bool isPaused) {
    if (!_output || !_output->pause || !_output->resume) return;
    (isPaused ? _output->pause : _output->resume)(_output->device);
}

// A failed load is cached too, with zero seconds, so the file is tried and logged once and later
// calls just get null. Entries keep their address as the map grows, which Slot::name relies on.
const std::pair<const std::string, Sounds::Sound>* Sounds::FindSound(std::string_view name) {
    auto found = _sounds.find(name);
    if (found == _sounds.end()) {
        std::string key(name);
        const Sound sound = Load(key);
        found = _sounds.emplace(std::move(key), sound).first;
    }
    return found->second.seconds > 0 ? &*found : nullptr;
}

Sounds::Sound Sounds::Load(const std::string& name) const {
    SDL_AudioSpec spec{};
    Uint8* data = nullptr;
    Uint32 size = 0;
    const std::filesystem::path path = Resources::PathOf("sounds/" + name + ".wav");
    if (!SDL_LoadWAV(path.c_str(), &spec, &data, &size)) {
        Log::Error("[Sounds] {} can't be read: {}", path.string(), SDL_GetError());
        return {};
    }
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> samples(data, &SDL_FreeWAV);
    if (spec.format != AUDIO_S16LSB || spec.channels < 1 || spec.channels > 2) {
        Log::Error("[Sounds] {} has to be of 16 bit, mono or stereo", path.string());
        return {};
    }
    Sound sound;
    // Two bytes per sample: 176400 bytes of stereo at 44100 Hz are 176400 / (2 * 2 * 44100) = 1
    // second.
    sound.seconds = double(size) / (2.0 * spec.channels * spec.freq);
    if (_output) {
        alGenBuffers(1, &sound.buffer);
        alBufferData(sound.buffer, spec.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, data,
                     ALsizei(size), spec.freq);
    }
    return sound;
}

Voice Sounds::Play(std::string_view name, const PlayOptions& options) {
    const auto* sound = FindSound(name);
    if (!sound) return {};
    Slot& slot = TakeSlot();
    slot.name = &sound->first;
    // A 3 second sound at pitch 2 ends after 1.5 seconds. A loop lasts until it is stopped or its
    // slot is taken.
    slot.end = options.loops ? std::numeric_limits<double>::infinity()
                             : Clock::Get().UnscaledTime() + sound->second.seconds / options.pitch;
    if (_output) {
        if (!slot.source) alGenSources(1, &slot.source);
        alSourcei(slot.source, AL_BUFFER, ALint(sound->second.buffer));
        alSourcei(slot.source, AL_LOOPING, options.loops);
        alSourcef(slot.source, AL_GAIN, options.volume);
        alSourcef(slot.source, AL_PITCH, options.pitch);
        alSourcePlay(slot.source);
    }
    return {int(&slot - _slots.data()), slot.number};
}

int Sounds::CountPlaying(std::string_view name) const {
    // The time is tested first, as a slot that was never used has no name to compare.
    return int(std::count_if(_slots.begin(), _slots.end(),
                             [name](const Slot& slot) { return IsPlaying(slot) && *slot.name == name; }));
}

bool Sounds::IsPlaying(const Slot& slot) {
    return slot.end > Clock::Get().UnscaledTime();
}

// Returns a free slot, or else stops the sound that would end first.
Sounds::Slot& Sounds::TakeSlot() {
    // Ended slots have the smallest ends, so one search serves both cases. At time 3, ends of 0,
    // 4.2 and infinity give up the first. A loop is cut off only when every slot loops; then the
    // first slot goes.
    Slot& slot = *std::min_element(_slots.begin(), _slots.end(),
                                   [](const Slot& a, const Slot& b) { return a.end < b.end; });
    Stop(slot);
    ++slot.number;
    return slot;
}

void Sounds::Stop(Slot& slot) {
    slot.end = 0;
    if (!slot.source) return;
    alSourceStop(slot.source);
    // OpenAL rejects a change of buffer on a playing source, hence the stop before it.
    alSourcei(slot.source, AL_BUFFER, 0);
}

Sounds::Slot* Sounds::FindSlot(const Voice& voice) {
    if (voice._index < 0) return nullptr;
    Slot& slot = _slots[std::size_t(voice._index)];
    return slot.number == voice._number && IsPlaying(slot) ? &slot : nullptr;
}

bool Voice::IsPlaying() const {
    return Sounds::Get().FindSlot(*this) != nullptr;
}

void Voice::Stop() const {
    Sounds& sounds = Sounds::Get();
    if (Sounds::Slot* slot = sounds.FindSlot(*this)) sounds.Stop(*slot);
}
