#pragma once

#include "ui-framework/navigation/ViewEntry.h"

class ContainerBuilder;
class SceneObject;

inline constexpr const char* CollectEventViewId = "collect_event";
inline constexpr const char* CollectEventStartViewId = "collect_event_start";
inline constexpr const char* CollectEventInfoViewId = "collect_event_info";
ViewEntry CollectEventPopup();       // all tiers
ViewEntry CollectEventStartPopup();  // a new event has begun
ViewEntry CollectEventInfoPopup();   // how it works

// The event on the home screen, for the template and for the services of that screen. After a win it shows
// what the gems have filled.
void AddCollectEventWidget(SceneObject& safeArea);
void InstallCollectEventWidget(ContainerBuilder& home);
// Introduces a new event, once.
void InstallCollectEventIntro(ContainerBuilder& home);

// "+3" at a piece that has swallowed balls of the event.
void AddCollectedGemCounts(SceneObject& scene);
