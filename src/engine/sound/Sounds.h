#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>

struct PlayOptions {
    float volume = 1;
    float pitch = 1;  // 2 is an octave higher and twice as fast
    bool loops = false;
};

// A handle to a playing sound. Once the sound has ended, calls are no-ops.
class Voice {
public:
    Voice() = default;

    bool IsPlaying() const;
    void Stop() const;

private:
    friend class Sounds;
    Voice(int index, unsigned number) : _index(index), _number(number) {}

    int _index = -1;
    unsigned _number = 0;
};

// Plays the files of assets/sounds by name. Without an audio device it is silent, but voices still expire.
class Sounds {
public:
    static Sounds& Get();

    Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;
    ~Sounds();

    // The game is silent until this is called. Preloads all sounds, so that none is late at its first use.
    void OpenDevice();
    void SetPaused(bool isPaused);

    Voice Play(std::string_view name, const PlayOptions& options = {});
    int CountPlaying(std::string_view name) const;

private:
    friend class Voice;

    struct Sound {
        double seconds = 0;
        unsigned buffer = 0;
    };
    struct Slot {
        const std::string* name = nullptr;
        unsigned number = 0;  // incremented with each sound, so that old handles expire
        unsigned source = 0;
        double end = 0;
    };

    const std::pair<const std::string, Sound>* FindSound(std::string_view name);
    Sound Load(const std::string& name) const;
    static bool IsPlaying(const Slot& slot);
    Slot* FindSlot(const Voice& voice);
    Slot& TakeSlot();
    void Stop(Slot& slot);

    struct Output;
    std::unique_ptr<Output> _output;
    std::map<std::string, Sound, std::less<>> _sounds;
    std::array<Slot, 32> _slots;
};
