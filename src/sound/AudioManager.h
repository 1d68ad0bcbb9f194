#pragma once

#include "framework/records/EnumNames.h"

#include <map>
#include <string>

class SoundService;

// Sound effects of the board and the screens. Their files have the same names in snake_case.
enum class AudioType {
    PopupOpen,
    PopupClose,
    MysteryReveal,
    StitchTear,
    BallDrag,
    IceShatter,
    LockUnlock,
    CrateBreak,
    IceLayerHit,  // this and the next two have a series of clips that rise with the progress
    CrateHit,
    LockKey,
    Reward,
    LevelCompleteOpen,
    StarAppear,
    WisdomAppear,
    ChestBarAppear,
    WeeklyBarAppear,
    ButtonAppear,
    WisdomGain,
    Button,
    PieceClose,
    WheelTick,
};
ENUM_NAMES(AudioType, PopupOpen, PopupClose, MysteryReveal, StitchTear, BallDrag, IceShatter, LockUnlock,
           CrateBreak, IceLayerHit, CrateHit, LockKey, Reward, LevelCompleteOpen, StarAppear, WisdomAppear,
           ChestBarAppear, WeeklyBarAppear, ButtonAppear, WisdomGain, Button, PieceClose, WheelTick)

// Plays overlapping sound effects, unless the player has disabled them.
class AudioManager {
public:
    explicit AudioManager(SoundService& sounds) : _sounds(sounds) {}

    void PlaySound(AudioType type);
    // Plays one clip of a series. The index wraps around, and its sign is ignored.
    void PlayMultiSound(AudioType type, int index);
    // For sounds that are triggered many times in a row: suppresses repeats for longer than PlaySound.
    void PlayRepeatSound(AudioType type);

private:
    void Play(AudioType type, const std::string& clip, double blockSeconds);

    SoundService& _sounds;
    std::map<std::string, double> _startedAt;  // by clip
};
