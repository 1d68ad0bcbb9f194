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

// One sound that plays. A handle whose sound has ended takes every call and does nothing.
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

// Plays the files of assets/sounds by name, many at a time. Without a loudspeaker it is silent, and
// everything else goes on as if it were not.
class Sounds {
public:
    static Sounds& Get();

    Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;
    ~Sounds();

    // Until this is called, the game is silent. Reads all sounds, so that none is late when it is first
    // heard.
    void OpenDevice();
    void SetPaused(bool isPaused);

    Voice Play(std::string_view name, const PlayOptions& options = {});
    // How many voices play a sound now.
    int CountPlaying(std::string_view name) const;

private:
    friend class Voice;

    struct Sound {
        double seconds = 0;
        unsigned buffer = 0;
    };
    struct Slot {
        const std::string* name = nullptr;
        unsigned number = 0;  // counts the sounds that have played here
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
