#pragma once

#include "framework/records/EnumNames.h"

#include <map>
#include <string>

class SoundService;

// What can be heard of board and screens. The sounds' files have the same names in snake_case.
enum class AudioType {
    PopupOpen,
    PopupClose,
    MysteryReveal,
    StitchTear,
    BallDrag,
    IceShatter,
    LockUnlock,
    CrateBreak,
    IceLayerHit,  // this and the next two have a row of clips that rise with the progress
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

// Plays sound effects over each other, each at its own volume, unless the player has switched them off.
class AudioManager {
public:
    explicit AudioManager(SoundService& sounds) : _sounds(sounds) {}

    void PlaySound(AudioType type);
    // One clip of a row; after the last one it begins anew. The sign doesn't matter.
    void PlayMultiSound(AudioType type, int index);
    // For what may be asked for many times a moment: one at a time is enough.
    void PlayRepeatSound(AudioType type);

private:
    void Play(AudioType type, const std::string& clip, double blockSeconds);

    SoundService& _sounds;
    std::map<std::string, double> _startedAt;  // by clip
};
