/*
 * Pins down who is called when listeners come and go, or the event itself is destroyed, in the
 * middle of a raise.
 */
#include "engine/core/Event.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TEST(Event, CallsASnapshotOfItsListeners) {
    std::string log;
    Event<int> event;
    Subscription leaver, late;
    auto dying = std::make_unique<Subscription>();
    auto first = event.Subscribe([&](int round) {
        log += "a";
        // Only the first raise changes the listeners. Without this check the nested raise would
        // nest without end.
        if (round != 1) return;
        leaver.Unsubscribe();                              // still called by this raise
        dying.reset();                                     // not called any more
        late = event.Subscribe([&](int) { log += "d"; });  // called by the next raise
        event(2);                                          // a nested raise
        log += "|";
    });
    leaver = event.Subscribe([&](int) { log += "b"; });
    *dying = event.Subscribe([&](int) { log += "c"; });

    event(1);
    // The nested raise writes "ad", as b and c have left and d has joined. Then the outer raise
    // goes on with its own snapshot: b is still called, but c isn't, because its Subscription was
    // destroyed rather than unsubscribed.
    EXPECT_EQ(log, "aad|b");
    log.clear();
    event(3);
    EXPECT_EQ(log, "ad");
}

TEST(Event, SurvivesTheDestructionOfItsOwnerDuringARaise) {
    auto event = std::make_unique<Event<>>();
    int heard = 0;
    // Both subscriptions outlive the event here, so their destructors must cope with its absence.
    auto first = event->Subscribe([&] { event.reset(); });
    auto second = event->Subscribe([&] { ++heard; });
    (*event)();
    EXPECT_EQ(heard, 1);
}

}  // namespace
