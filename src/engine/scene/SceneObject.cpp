/*
 * Forms the scene tree, in which each object owns its components and children and points back to
 * its parent. Activity and world pose both depend on the ancestors but are cached: a change of
 * activity is pushed down the tree at once, while a change of pose only drops the cached poses
 * below, which are computed again when read. Work that calls components collects them first,
 * because their callbacks may change the tree.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Guard.h"
#include "engine/scene/FrameCallbacks.h"
#include "engine/scene/Scene.h"

#include <glm/common.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>

SceneObject::SceneObject(Key, std::string name) : _name(std::move(name)), _life(std::make_shared<char>()) {}

// Components are removed from the last to the first, so that each one goes before those added
// ahead of it; a vector's own destructor promises no such order.
SceneObject::~SceneObject() {
    while (!_components.empty()) _components.pop_back();
    // A task may keep a child's memory alive for longer.
    for (const auto& child : _children) child->_parent = nullptr;
}

std::shared_ptr<SceneObject> SceneObject::MakeRoot(std::string name, bool isActive) {
    auto root = std::make_shared<SceneObject>(Key{}, std::move(name));
    root->_isSwitchedOn = root->_isActive = isActive;
    return root;
}

void SceneObject::SetLayerRecursive(Layer layer) {
    VisitTree([layer](SceneObject& object) { object._layer = layer; });
}

void SceneObject::SetActive(bool isActive) {
    _isSwitchedOn = isActive;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    const bool isActive = _isSwitchedOn && !IsDestroyed() && (!_parent || _parent->_isActive);
    if (isActive == _isActive) return;

    // Callbacks may change the tree, so all components are collected first and checked again at their turn.
    std::vector<Component*> changed;
    // The pointers stay valid even if a callback destroys an object, as its memory is kept until
    // the frame ends.
    SetActiveInTree(isActive, changed);
    if (!isActive) {
        for (Component* component : changed) component->RefreshActive();
        return;
    }
    try {
        // Each step finishes for the whole tree before the next begins, so OnCreate finds the
        // other collected components injected, and OnEnable finds them created.
        for (Component* component : changed) component->InjectIfMissing();
    } catch (...) {
        // None of the collected components has been created or enabled by this call yet, so
        // resetting the flags is enough. Switching the object off as well keeps a later activation
        // of its parent from trying again.
        changed.clear();
        SetActiveInTree(false, changed);
        _isSwitchedOn = false;
        throw;
    }
    for (Component* component : changed) component->CreateIfActive();
    for (Component* component : changed) component->RefreshActive();
}

// Adds an object's components before those of its children. A child that is switched off is
// already inactive, so it and everything below it are skipped when the parent becomes active.
void SceneObject::SetActiveInTree(bool isActive, std::vector<Component*>& changed) {
    _isActive = isActive;
    for (const auto& component : _components) changed.push_back(component.get());
    for (const auto& child : _children) {
        const bool isChildActive = isActive && child->_isSwitchedOn;
        if (child->_isActive != isChildActive) child->SetActiveInTree(isChildActive, changed);
    }
}

void SceneObject::Enter(std::unique_ptr<Component> made) {
    Component& component = *made;
    _components.push_back(std::move(made));
    // A component added to a destroyed object is stored, so references to it hold until the object
    // is freed, but its life ends at once and OnCreate never runs.
    if (IsDestroyed()) {
        component.EndLife();
        return;
    }
    // On an inactive object the component waits: RefreshActive does these same steps when the
    // object becomes active.
    if (!_isActive) return;
    component.InjectIfMissing();
    component.CreateIfActive();
    component.RefreshActive();
}

void SceneObject::Inject(Resolver& services) {
    // Collected first, since an Inject may add components and so change the vectors being walked.
    // Those added meanwhile are injected when they become active.
    std::vector<Component*> all;
    VisitTree([&](SceneObject& object) {
        for (const auto& component : object._components) all.push_back(component.get());
    });
    for (Component* component : all) component->InjectFrom(services);
}

void SceneObject::Destroy() {
    if (IsDestroyed()) return;
    // Leaving the parent gives up its ownership, so the pointer is handed on to keep this object
    // alive through the callbacks below.
    FrameCallbacks::Get().KeepUntilFrameEnds(LeaveParent());

    std::vector<Component*> ending;
    VisitTree([&](SceneObject& object) {
        // All lives in the tree end before any callback runs, so callbacks see every Ref into it
        // as empty, and a nested Destroy on any of its objects returns at once.
        object._life.reset();
        object._isActive = false;
        for (const auto& component : object._components) {
            component->EndLife();
            ending.push_back(component.get());
        }
    });
    // With its life over, an active component becomes inactive here and gets OnDisable; the others
    // are unaffected. OnDestroy follows only for those that were created, and tokens are cancelled
    // last.
    for (Component* component : ending) component->RefreshActive();
    for (Component* component : ending)
        if (component->_isCreated) Guarded(component->_kind->name, [&] { component->OnDestroy(); });
    for (Component* component : ending)
        if (component->_cancellation) component->_cancellation->Cancel();
}

// Each Destroy takes the child out of `_children`, which moves the loop on. Reading the front anew
// each time allows for callbacks that add or remove siblings.
void SceneObject::DestroyChildren() {
    // Callbacks may destroy this object, too. It then keeps its destroyed children.
    while (!IsDestroyed() && !_children.empty()) _children.front()->Destroy();
}

SceneObject& SceneObject::AddChild(std::string name) {
    if (IsDestroyed())
        throw std::logic_error("\"" + _name + "\" is destroyed and can't get the child \"" + name + "\"");
    const auto& child = _children.emplace_back(std::make_shared<SceneObject>(Key{}, std::move(name)));
    child->_parent = this;
    // The new child has no components to notify, so the flag can be copied without RefreshActive.
    child->_isActive = _isActive;
    return *child;
}

void SceneObject::SetParent(SceneObject& parent, Keep keep) {
    // IsBelow counts the object itself, so this also refuses making it its own parent.
    if (parent.IsBelow(*this)) throw std::logic_error("\"" + _name + "\" can't be moved below itself");
    if (parent.IsDestroyed() || IsDestroyed())
        throw std::logic_error("\"" + _name + "\" can't be moved to \"" + parent._name +
                               "\": one is destroyed");
    // Read before LeaveParent, after which these would give the local values.
    const glm::vec3 position = WorldPosition();
    const float rotation = WorldRotation();
    const glm::vec2 scale = WorldScale();

    auto self = LeaveParent();
    parent._children.push_back(std::move(self));
    _parent = &parent;
    // Needed even if the local pose stays the same, because the cached world pose still belongs to
    // the old parent.
    Moved();
    if (keep == Keep::WorldPose) {
        SetWorldPosition(position);
        SetWorldRotation(rotation);
        SetWorldScale(scale);
    }
    RefreshActive();
}

std::shared_ptr<SceneObject> SceneObject::LeaveParent() {
    // Taken before the erase, which may drop the last other reference to this object. It must be
    // owned by a shared_ptr, as MakeRoot and AddChild ensure.
    auto self = shared_from_this();
    if (_parent) std::erase(_parent->_children, self);
    _parent = nullptr;
    return self;
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& child : _children) {
        if (child->_name != name) continue;
        if (slash == path.npos) return child.get();
        // Siblings may share a name. For "Arm/Hand" with two children called Arm, the second is
        // searched if the first has no Hand.
        if (SceneObject* found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const {
    if (!_parent) return 0;
    const auto& siblings = _parent->_children;
    return int(
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& each) { return each.get() == this; }) -
        siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    const auto from = siblings.begin() + SiblingIndex();
    // An index out of range means the nearest end. The rotation shifts only the siblings in
    // between: in A B C D, moving A to 2 gives B C A D, and moving D to 1 gives A D B C.
    const auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

void SceneObject::MoveToLast() {
    if (_parent) SetSiblingIndex(_parent->ChildCount() - 1);
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (object == &ancestor) return true;
    return false;
}

// The columns are the images of the x and y axes. For 90 degrees and a scale of (2, 3) they are
// (0, 2) and (-3, 0). One negative scale makes the determinant negative, which marks a mirrored
// pose.
static glm::mat2 AxesOf(float degrees, glm::vec2 scale) {
    const float angle = glm::radians(degrees);
    const glm::vec2 right(std::cos(angle), std::sin(angle));
    return {right * scale.x, glm::vec2(-right.y, right.x) * scale.y};
}

// A scale of 0 can't be inverted.
static float Divided(float value, float by) {
    return by == 0 ? 0 : value / by;
}

void SceneObject::SetPosition(glm::vec3 position) {
    _position = position;
    Moved();
}

void SceneObject::SetRotation(float degrees) {
    _rotation = degrees;
    Moved();
}

void SceneObject::SetScale(glm::vec2 scale) {
    _scale = scale;
    Moved();
}

// If this pose isn't cached, none below is either, since reading one caches all above it.
void SceneObject::Moved() {
    if (!_isWorldKnown) return;
    _isWorldKnown = false;
    // Rises only when a cached pose is dropped. Whoever compares versions must read the pose in
    // between, or further moves go unnoticed.
    ++_poseVersion;
    for (const auto& child : _children) child->Moved();
}

const WorldPose& SceneObject::GetWorldPose() const {
    if (_isWorldKnown) return _world;
    _world = {AxesOf(_rotation, _scale), _position};
    if (_parent) {
        // The parent's axes turn and scale the local position, while z is only added. Below a
        // parent at (10, 0), turned by 90 degrees and scaled by 2, a child at (3, 0) is at (10,
        // 6).
        const WorldPose& above = _parent->GetWorldPose();
        _world.axes = above.axes * _world.axes;
        _world.position = above.position + glm::vec3(above.axes * glm::vec2(_position), _position.z);
    }
    _isWorldKnown = true;
    return _world;
}

// A mirrored parent reverses the sense of rotation: below one with scale (-1, 1) and rotation 0, a
// local 30 counts as -30. The sum isn't wrapped to a full turn.
float SceneObject::WorldRotation() const {
    if (!_parent) return _rotation;
    const bool isMirrored = glm::determinant(_parent->GetWorldPose().axes) < 0;
    return _parent->WorldRotation() + (isMirrored ? -_rotation : _rotation);
}

// Multiplies axis by axis without regard to rotation, so with uneven scales above a turned object
// the result can differ from the lengths of the axes in GetWorldPose().
glm::vec2 SceneObject::WorldScale() const {
    return _parent ? _parent->WorldScale() * _scale : _scale;
}

void SceneObject::SetWorldPosition(glm::vec3 position) {
    SetPosition(_parent ? _parent->ToLocal(position) : position);
}

// Undoes WorldRotation: to get 45 below a mirrored parent at 20, the difference of 25 is negated,
// and 20 - (-25) gives 45 again.
void SceneObject::SetWorldRotation(float degrees) {
    if (_parent) {
        const bool isMirrored = glm::determinant(_parent->GetWorldPose().axes) < 0;
        degrees -= _parent->WorldRotation();
        if (isMirrored) degrees = -degrees;
    }
    SetRotation(degrees);
}

void SceneObject::SetWorldScale(glm::vec2 scale) {
    const glm::vec2 above = _parent ? _parent->WorldScale() : glm::vec2(1);
    SetScale(glm::vec2(Divided(scale.x, above.x), Divided(scale.y, above.y)));
}

glm::vec3 SceneObject::ToWorld(glm::vec3 local) const {
    const WorldPose& world = GetWorldPose();
    return world.position + glm::vec3(world.axes * glm::vec2(local), local.z);
}

// Inverts ToWorld by dividing through the determinant. With axes (0, 2) and (-2, 0) at (10, 0),
// the point (10, 6) is (0, 6) apart, the area is 4, and x becomes 12 / 4 = 3. If a scale of 0
// makes the area 0, x and y become 0.
glm::vec3 SceneObject::ToLocal(glm::vec3 point) const {
    const WorldPose& world = GetWorldPose();
    const glm::vec3 apart = point - world.position;
    const glm::mat2& axes = world.axes;
    const float area = glm::determinant(axes);
    return {Divided(apart.x * axes[1].y - apart.y * axes[1].x, area),
            Divided(apart.y * axes[0].x - apart.x * axes[0].y, area), apart.z};
}

SceneObject& SceneObject::CopyLook(SceneObject& parent) const {
    SceneObject& copy = parent.AddChild(_name);
    // Kept inactive while it is being filled, so that its components are created together, once
    // the whole copy stands in its final pose.
    copy.SetActive(false);
    copy.TakeLook(*this);
    // TakeLook copies local values, which mean something else below another parent, so the world
    // pose is set afterwards. The children need no such step, as their parent is copied with them.
    copy.SetWorldPosition(WorldPosition());
    copy.SetWorldRotation(WorldRotation());
    copy.SetWorldScale(WorldScale());
    copy.SetActive(true);
    return copy;
}

void SceneObject::TakeLook(const SceneObject& from) {
    _position = from._position;
    _rotation = from._rotation;
    _scale = from._scale;
    _layer = from._layer;
    for (const auto& component : from._components) component->CopyLook(*this);
    // Children that are switched off don't show and are left out, along with everything below
    // them.
    for (const auto& child : from._children)
        if (child->_isSwitchedOn) AddChild(child->_name).TakeLook(*child);
}
