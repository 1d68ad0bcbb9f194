#include "app/views/GameViews.h"

#include "screens/NoInternetPopup.h"

std::vector<ViewEntry> GameViews() {
    return {
        NoInternetPopup(),
    };
}
