#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace scheduler {
struct Timer;
}

// The counted base of nodes, records and windows. Everything here belongs to the main thread.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    // make<Label>(…) builds one that goes when nobody holds it any more.
    static void* operator new(size_t) = delete;

    void retain() { ++m_references; }
    void release()
    {
        if (--m_references > 0) return;
        if (m_life) *m_life = false;
        m_references = 1; // whatever looks at it while it is taken apart can't end it again
        delete this;
    }

    bool isShared() const { return m_references > 1; }

    // Says that this object could not be built; make<T>() then gives null.
    void fail() { m_failed = true; }
    bool failed() const { return m_failed; }

    // What weak references look at: true until the object goes.
    const std::shared_ptr<bool>& life() const
    {
        if (!m_life) m_life = std::make_shared<bool>(true);
        return m_life;
    }

    std::vector<std::shared_ptr<scheduler::Timer>> timers;
    bool asleep = false; // a node off stage: timers and actions wait

protected:
    Object() = default;
    virtual ~Object()
    {
        if (m_life) *m_life = false;
    }

private:
    int m_references = 1; // the maker's own, which make<T>() hands on
    bool m_failed = false;
    mutable std::shared_ptr<bool> m_life;
};

// A counted reference.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object)
    {
        if (m_object) m_object->retain();
    }
    Ref(const Ref& other) : Ref(other.m_object) {}
    Ref(Ref&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
    ~Ref()
    {
        if (m_object) m_object->release();
    }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_object, other.m_object);
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object; }
    operator T*() const& { return m_object; }
    operator T*() const&& = delete; // Node* node = make<Node>() would look at what has gone already

    // Takes over a reference that the caller already owns.
    static Ref adopt(T* object)
    {
        Ref ref;
        ref.m_object = object;
        return ref;
    }

private:
    T* m_object = nullptr;
};

// Builds a T; null when the T says that it failed. One that has more to do when its constructor has ended has a built().
template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments)
{
    auto object = Ref<T>::adopt(::new T(std::forward<Arguments>(arguments)...));
    if constexpr (requires { object->built(); }) object->built();
    return object->failed() ? nullptr : object;
}

// A reference that does not keep its object alive, and knows when it has gone.
template <class T>
class Weak
{
public:
    Weak() = default;
    Weak(T* object) : m_object(object)
    {
        if (object) m_life = object->life();
    }
    Weak(const Ref<T>& object) : Weak(object.get()) {}

    T* get() const { return m_life && *m_life ? m_object : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get(); }
    bool expired() const { return m_life && !*m_life; }

private:
    T* m_object = nullptr;
    std::shared_ptr<bool> m_life;
};

// Ties a function to its owner: once the owner is gone, calls do nothing and return a default value; while
// the function runs, the owner stays alive, whatever it closes or removes.
template <class T, class F>
auto bound(T* owner, F function)
{
    return [weak = Weak<T>(owner), function = std::move(function)](auto&&... arguments) mutable {
        using Result = decltype(function(std::forward<decltype(arguments)>(arguments)...));
        const Ref<T> alive(weak.get());
        if constexpr (std::is_void_v<Result>) {
            if (alive) function(std::forward<decltype(arguments)>(arguments)...);
        } else {
            return alive ? function(std::forward<decltype(arguments)>(arguments)...) : Result();
        }
    };
}
