#pragma once

// A counter to which rewards fly. The balance itself has been credited before the first one starts.
class IRewardCounter {
public:
    virtual ~IRewardCounter() = default;

    // Holds back `total` until it arrives in chunks. Repeated calls for the same flight don't add up.
    virtual void BeginCollect(int total) = 0;
    virtual void AddChunk(int amount) = 0;
    // Shows everything that is still on its way.
    virtual void CompleteCollect() = 0;
    // Hides an amount that is paid but not yet presented; a negative amount shows it again.
    virtual void Hide(int) {}
};
