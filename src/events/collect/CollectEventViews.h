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

// The first adds the home screen widget, the second registers its services. After a win the widget animates
// the progress.
void AddCollectEventWidget(SceneObject& safeArea);
void RegisterCollectEventWidget(ContainerBuilder& home);
// Opens the intro popup once for each new event.
void RegisterCollectEventIntroStep(ContainerBuilder& home);

// Shows "+3" at a piece that has taken balls of the event's colour.
void AddCollectedGemCounts(SceneObject& scene);
