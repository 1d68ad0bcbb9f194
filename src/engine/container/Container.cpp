/*
 * Builds, runs and ends scopes, whose services are created when first needed. Build() registers
 * and indexes them, creates the entry points and only then lists the scope in `scopes`, where
 * StartNew() and TickAll() find it. Lookups go through _byKind to Use(), or on to the parent if
 * the scope has nothing of that type. Dispose() ends the services in reverse order of creation,
 * but they are freed only with the Scope itself.
 */
#include "engine/container/Container.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"

#include <fmt/format.h>

#include <stdexcept>

// Weak, so that the list doesn't keep ended scopes in memory.
static ProcessWide<std::vector<std::weak_ptr<Scope>>> scopes;

Registration& ContainerBuilder::EnterType(TypeKey type) {
    // The registrations are in a deque, so this reference and the pointers in _byKind and _made
    // survive later additions.
    return _scope._registrations.emplace_back(type);
}

void ContainerBuilder::OnBuilt(std::function<void(Resolver&)> callback) {
    _scope._buildCallbacks.push_back(std::move(callback));
}

bool ContainerBuilder::HasKind(TypeKey kind) const {
    // The new scope's _byKind is filled only after the installation, so its registrations are
    // searched directly.
    for (const Registration& registration : _scope._registrations)
        if (registration.AnswersTo(kind)) return true;
    for (const Scope* above = _scope._parent.get(); above; above = above->_parent.get())
        if (above->_byKind.contains(kind)) return true;
    return false;
}

Scope::Owner Scope::Build(std::string name, Scope* parent, const Install& install) {
    const auto scope =
        std::make_shared<Scope>(std::move(name), parent ? parent->shared_from_this() : nullptr);
    scope->_self = scope;
    Owner owner(scope.get(), End{scope});  // undoes everything if something below throws
    ContainerBuilder builder(*scope);
    install(builder);
    // Comes before the callbacks, because resolving a service needs the index.
    scope->IndexKinds();
    for (const auto& callback : scope->_buildCallbacks) callback(*scope);
    scope->InitializeEntryPoints();
    // Comes last, so a build that throws is never started or ticked.
    scopes->push_back(scope);
    return owner;
}

Scope::Scope(std::string name, std::shared_ptr<Scope> parent)
    : _name(std::move(name)), _parent(std::move(parent)), _routes(Router::Get()) {
    if (!_parent) return;
    if (_parent->_isDisposed)
        throw std::logic_error(
            fmt::format("\"{}\" can't be built below \"{}\", which has ended", _name, _parent->_name));
    _parent->_children.push_back(this);
}

Scope::~Scope() {
    for (auto made = _made.rbegin(); made != _made.rend(); ++made) (*made)->Free();
}

void Scope::IndexKinds() {
    for (Registration& registration : _registrations)
        registration.ForEachKind([&](TypeKey kind) { _byKind[kind].push_back(&registration); });
}

void Scope::InitializeEntryPoints() {
    for (Registration& each : _registrations)
        if (each.IsEntryPoint()) Use(each);
    // Each phase is finished for all services before the next begins. An exception leaves Build(),
    // which then disposes the scope.
    for (const Registration& each : _registrations)
        if (auto* service = each.As<IInitializable>()) service->Initialize();
    for (const Registration& each : _registrations)
        if (auto* service = each.As<IPostInitializable>()) service->PostInitialize();
    for (const Registration& each : _registrations)
        if (auto* service = each.As<IRouteHandler>()) service->MapRoutes(_routes);
}

void Scope::StartNew() {
    // Scopes that are built by these calls start in the next frame.
    const std::size_t count = scopes->size();
    // The lock keeps the scope in memory during the call, even if one of its services ends it.
    for (std::size_t i = 0; i < count; ++i)
        if (const auto scope = (*scopes)[i].lock(); scope && !scope->_hasStarted) scope->Start();
}

void Scope::Start() {
    _hasStarted = true;
    for (const Registration& each : _registrations) {
        // The service called before may have ended the scope.
        if (_isDisposed) return;
        if (auto* service = each.As<IStartable>()) Guarded(*each.type, [&] { service->Start(); });
    }
    for (const Registration& each : _registrations) {
        if (_isDisposed) return;
        if (auto* service = each.As<IAsyncStartable>())
            Guarded(*each.type, [&] { service->StartAsync(_ending.Token()).Forget(); });
    }
}

void Scope::TickAll() {
    std::erase_if(*scopes, [](const auto& scope) { return scope.expired(); });
    for (std::size_t i = 0; i < scopes->size(); ++i)
        if (const auto scope = (*scopes)[i].lock(); scope && scope->_hasStarted) scope->Tick();
}

void Scope::Tick() {
    for (const Registration& each : _registrations) {
        if (_isDisposed) return;
        if (auto* service = each.As<ITickable>()) Guarded(*each.type, [&] { service->Tick(); });
    }
}

void Scope::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    // Services may still refer to those of child scopes, so the children's memory is freed last.
    std::vector<std::shared_ptr<Scope>> ended{std::exchange(_self, nullptr)};
    while (!_children.empty()) {
        // Taken before the child's Dispose(), which gives up the child's own _self.
        ended.push_back(_children.back()->shared_from_this());
        _children.back()->Dispose();
    }
    if (_parent) std::erase(_parent->_children, this);
    _routes.Clear();
    _ending.Cancel();
    // _made can't grow under these iterators, because Use() creates nothing more once _isDisposed
    // is set.
    for (auto made = _made.rbegin(); made != _made.rend(); ++made)
        Guarded(*(*made)->type, [&] { (*made)->Dispose(); });
}

void* Scope::FindService(TypeKey kind) {
    if (kind == KeyOf<Scope>()) return this;
    // The caller casts the void* straight back to Resolver*, so it has to be made from exactly
    // that type.
    if (kind == KeyOf<Resolver>()) return static_cast<Resolver*>(this);
    if (kind == KeyOf<Router>()) return &Router::Get();
    const auto found = _byKind.find(kind);
    // The last registration wins. It is created with its own scope as the resolver, so it never
    // gets services of a child scope.
    if (found != _byKind.end()) return Use(*found->second.back()).As(kind);
    return _parent ? _parent->FindService(kind) : nullptr;
}

const void* Scope::FindList(TypeKey kind, ListMaker make, bool alsoInParents) {
    const auto found = _byKind.find(kind);
    // Checked before _lists, where Own() may have left an empty list that would hide the parent's
    // services.
    if (found == _byKind.end() && alsoInParents && _parent) return _parent->FindList(kind, make, true);
    if (const auto made = _lists.find(kind); made != _lists.end()) return made->second.get();
    std::vector<void*> services;
    if (found != _byKind.end())
        for (Registration* registration : found->second) services.push_back(Use(*registration).As(kind));
    return (_lists[kind] = make(services)).get();
}

Registration& Scope::Use(Registration& registration) {
    if (registration.IsMade()) return registration;
    if (_isDisposed)
        throw std::logic_error(fmt::format("{} needs {} for the first time, but the scope \"{}\" has ended",
                                           Asking::Who(), *registration.type, _name));
    const Kept::Memory memory(weak_from_this());
    registration.Create(*this);
    // Added after Create(), so whatever the service needed comes first: if A needs B, the order is
    // B, A, and A is disposed before B.
    _made.push_back(&registration);
    return registration;
}
