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
    // So much is paid, but the player hasn't seen it yet. It isn't shown until this is 0 again.
    virtual void SetHidden(int) {}
};
