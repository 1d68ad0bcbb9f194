/*
 * Builds a template's tree below a parent and removes it again if a step throws.
 */
#include "engine/scene/Template.h"

SceneObject& Instantiate(const Template& from, SceneObject& parent, const InstantiateOptions& options) {
    if (!from) throw std::logic_error("A template without content can't be made");
    SceneObject& root = parent.AddChild(from.name);
    // Switched off before build runs, so that components added there aren't activated before they
    // are injected.
    root.SetActive(false);
    try {
        from.build(root);
        if (options.position) root.SetPosition(*options.position);
        if (options.services) root.Inject(*options.services);
        if (options.active) root.SetActive(true);
    } catch (...) {
        root.Destroy();
        throw;
    }
    return root;
}
