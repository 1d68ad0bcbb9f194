#pragma once

class ContainerBuilder;

// Registers who chooses the looks of the board's parts: the BoardView…Providers, the home screen's background
// and the palette. Without a game configuration all of them show the default theme.
void InstallBoardViews(ContainerBuilder& builder);
