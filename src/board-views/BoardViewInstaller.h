#pragma once

class ContainerBuilder;

// Registers the theme providers: the BoardView…Providers, the home screen's background and the palette.
// Without a game configuration all of them use the default theme.
void RegisterBoardView(ContainerBuilder& builder);
