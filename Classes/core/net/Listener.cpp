/*
 * Hands what the server sends to the objects that asked for it. A message goes to its callbacks at
 * once, through callbacksFor and Callback::hear, and hear notes the listener as changed. Changes
 * and news only pile up, until tellFollowers passes them on, news first. Owners are held weakly,
 * and expired ones are swept out when a list is next gone through. The lists are plain globals
 * without a lock, so they belong to one thread.
 */
#include "core/net/Listener.h"

#include "core/net/Callback.h"
#include "engine/Log.h"
#include "engine/nodes/Node.h"

#include <algorithm>
#include <set>

namespace {

std::vector<std::shared_ptr<Callback>> callbacks; // in the order in which they hear

struct Follower {
    Weak<Object> owner;
    std::vector<Object*> listeners;
    std::function<void()> changed;
};
std::vector<Follower> followers;
std::vector<const Object*> changedOnes;

struct NewsHearer {
    std::type_index kind;
    Weak<Object> owner;
    std::function<void(const void*)> heard;
};
std::vector<NewsHearer> newsHearers;
struct News {
    std::type_index kind;
    std::shared_ptr<const void> what;
    std::function<void()> otherwise;
};
std::vector<News> news;

void end(const std::function<bool(const Callback&)>& which)
{
    // Lists that callbacksFor gave out share these callbacks; the flag keeps hear from calling one
    // that has ended meanwhile.
    for (auto& callback : callbacks) callback->ended |= which(*callback);
    std::erase_if(callbacks, [](auto& callback) { return callback->ended; });
}

void complain(int id)
{
    static std::set<int> known; // once is enough
    if (known.insert(id).second) logError("Message {} is shorter than it should be", id);
}

}

void registerResponseObject(int id, Object* owner, Heard heard, Hears how)
{
    // A handler that always hears stays beside the new one, even for the same owner and number.
    if (how == Hears::Once)
        end([&](auto& callback) { return callback.isFor(id, owner) && callback.how == Hears::Once; });
    callbacks.push_back(std::make_shared<Callback>(Callback{id, owner, std::move(heard), how}));
}

void unregisterResponseObject(int id, const Object* owner)
{
    end([&](auto& callback) { return callback.isFor(id, owner); });
}

void clearResponseObjects()
{
    end([](auto&) { return true; });
    followers.clear();
    changedOnes.clear();
    newsHearers.clear();
    news.clear();
}

// Gives a copy, so handlers may register and unregister while the caller walks through it.
std::vector<std::shared_ptr<Callback>> callbacksFor(int id)
{
    std::erase_if(callbacks, [](auto& callback) { return callback->owner.expired(); });
    std::vector<std::shared_ptr<Callback>> found;
    std::ranges::copy_if(callbacks, std::back_inserter(found), [id](auto& each) { return each->id == id; });
    return found;
}

bool Callback::hear(SerBuffer& reply)
{
    const Ref<Object> listener(owner.get());
    if (!listener || ended) return false;
    // This drops the list's own reference, so the caller must hold a shared_ptr to this callback
    // until hear returns.
    if (how == Hears::Once) end([this](auto& other) { return &other == this; });
    heard(reply);
    noteChange(listener);
    if (!reply.ok()) complain(reply.id());
    return true;
}

void followResponseObjects(Object* follower, std::vector<Object*> listeners, std::function<void()> changed)
{
    followers.push_back({follower, std::move(listeners), std::move(changed)});
}

// Only the address is compared later, nothing is read through it. Being noted twice counts once.
void noteChange(const Object* listener) { changedOnes.push_back(listener); }

void registerNews(std::type_index kind, Object* owner, std::function<void(const void* news)> heard)
{
    newsHearers.push_back({kind, owner, std::move(heard)});
}

void spreadNews(std::type_index kind, std::shared_ptr<const void> what, std::function<void()> otherwise)
{
    news.push_back({kind, std::move(what), std::move(otherwise)});
}

// A window that waits behind another one can't show anything, nor can a page beside the one that he sees.
static bool isOutOfSight(const Object* hearer)
{
    const auto* node = dynamic_cast<const Node*>(hearer);
    // What is no node, such as a store, counts as in sight; a node off the stage doesn't.
    if (!node || !node->onStage()) return node;
    const auto [width, height] = node->size();
    return !node->isReached(node->worldPoint({width / 2, height / 2}));
}

// News without `otherwise` reaches all living hearers of its kind, out of sight or not.
static void tell(const News& news)
{
    bool isHeard = false;
    for (const auto& hearer : std::vector(newsHearers)) {
        const Ref<Object> alive(hearer.owner.get());
        if (!alive || hearer.kind != news.kind || (news.otherwise && isOutOfSight(alive))) continue;
        hearer.heard(news.what.get());
        isHeard = true;
    }
    if (!isHeard && news.otherwise) news.otherwise();
}

static void tellNews()
{
    if (news.empty()) return;
    std::erase_if(newsHearers, [](auto& hearer) { return hearer.owner.expired(); });
    // Taken out first: news that a hearer spreads waits for the next tellFollowers.
    for (const auto& each : std::exchange(news, {})) tell(each);
}

void tellFollowers()
{
    // Goes first, so that changes noted by hearers of news still reach the followers below.
    tellNews();
    if (changedOnes.empty()) return;
    const auto changed = std::exchange(changedOnes, {});
    std::erase_if(followers, [](auto& follower) { return follower.owner.expired(); });
    const auto hasChanged = [&](Object* listener) { return std::ranges::count(changed, listener) > 0; };
    // A follower is called once, however many of its listeners have changed.
    for (const auto& follower : std::vector(followers))
        if (std::ranges::any_of(follower.listeners, hasChanged)) follower.changed();
}
