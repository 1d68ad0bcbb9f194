#pragma once

// Shows a balance while rewards fly to it. The balance itself has grown already when the first one starts.
class IRewardCounter {
public:
    virtual ~IRewardCounter() = default;

    // So much is on its way: it isn't shown yet. Telling the same flight twice counts once.
    virtual void BeginCollect(int total) = 0;
    virtual void AddChunk(int amount) = 0;
    // Whatever is still on its way counts now.
    virtual void CompleteCollect() = 0;
    // So much more is paid, but the player hasn't seen it yet: it isn't shown. Less than 0 takes it back.
    virtual void Hide(int) {}
};
