#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <optional>
#include <string>

// A reusable function that builds a tree of scene objects.
//
//     Template Badge() {
//         return {"Badge", [](SceneObject& root) {
//             root.AddChild("Plate").Add<SpriteRenderer>({.sprite = "pieces/badge", .order = 20});
//         }};
//     }
struct Template {
    std::string name;
    std::function<void(SceneObject& root)> build;

    explicit operator bool() const { return build != nullptr; }
};

struct InstantiateOptions {
    Resolver* services = nullptr;       // for the tree's components; null: those of the running scene
    bool active = true;                 // false: the caller activates the tree later
    std::optional<glm::vec3> position;  // local; null: as the template has it
};

// Builds the whole tree, injects it, then activates it: every OnCreate and OnEnable runs inside this call.
SceneObject& Instantiate(const Template& from, SceneObject& parent, const InstantiateOptions& options = {});

// The same, but returns one of the tree's components.
template <class T>
T& Instantiate(const Template& from, SceneObject& parent, const InstantiateOptions& options = {}) {
    SceneObject& made = Instantiate(from, parent, options);
    if (T* found = made.FindBelow<T>(true)) return *found;
    made.Destroy();
    throw std::logic_error("The template \"" + from.name + "\" has no " + std::string(TypeName<T>()));
}
