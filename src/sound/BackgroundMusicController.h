#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sounds.h"

#include <string>

class MusicService;

// Loops the music of a scene while music is enabled. Enabling it starts from the beginning.
class BackgroundMusicController final : public Component {
public:
    struct Settings {
        std::string clip = "music";
        float volume = 0.5f;
    };
    explicit BackgroundMusicController(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& services) override;
    void OnStart() override;
    void OnDestroy() override { _voice.Stop(); }

private:
    void SetPlaying(bool isPlaying);

    Settings _settings;
    MusicService* _music = nullptr;
    Voice _voice;
};
