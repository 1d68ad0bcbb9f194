/*
 * Collects reported keys and text apart from those the game reads, and swaps them in at
 * BeginFrame, which also empties the collection so that nothing is seen twice.
 */
#include "engine/device/Keyboard.h"

#include "engine/core/ProcessWide.h"

#include <SDL2/SDL_keyboard.h>

#include <algorithm>
#include <utility>

Keyboard& Keyboard::Get() {
    static ProcessWide<Keyboard> keyboard;
    return *keyboard;
}

bool Keyboard::WasPressed(std::string_view key) const {
    return std::ranges::find(_pressed, key) != _pressed.end();
}

void Keyboard::Open() {
    SDL_StartTextInput();
}

void Keyboard::Close() {
    SDL_StopTextInput();
}

void Keyboard::BeginFrame() {
    _pressed = std::exchange(_reportedKeys, {});
    _typed = std::exchange(_reportedText, {});
}
