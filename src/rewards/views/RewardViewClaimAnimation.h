#pragma once

class RewardView;
class UIRect;

// A copy of the view rises and fades within half a second. The view itself stays as it is.
void PlayClaimAnimation(const RewardView& view, UIRect& parent);
