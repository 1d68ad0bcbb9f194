#include "app/boot/BootScene.h"

#include "app/boot/AppLoadingSceneController.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

#include <algorithm>

constexpr glm::vec2 PictureSize{1080, 2340};

// On screens of another shape than the picture's its edges are cut off.
static void AddPicture(SceneObject& root) {
    SceneObject& splash = root.AddChild("Splash");
    const auto& canvas = splash.Add<Canvas>();
    const glm::vec2 fit = Device::Get().ScreenSize() / canvas.Scale() / PictureSize;
    SceneObject& picture = splash.AddChild("Picture");
    picture.Add<UIRect>({.size = PictureSize * std::max(fit.x, fit.y)});
    picture.Add<Image>({.sprite = "app/splash"});
}

Scene BootScene(Scene next) {
    return {"Boot", [next = std::move(next)](SceneObject& root, ContainerBuilder& services) {
                services.Add<AppLoadingSceneController>(next);
                AddPicture(root);
            }};
}
