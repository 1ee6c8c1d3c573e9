/*
 * Runs requests through curl on one worker thread and brings the answers back by way of the
 * scheduler. The callback stays in `waiting`, while the Transfer goes through the worker's queue
 * into its running set. When it is finished, answer() is posted, finds the callback by the id and
 * calls it. The id is all that links the two sides, so taking it out of `waiting` is enough to
 * silence a request.
 */
#include "engine/files/Http.h"

#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/files/Disk.h"

#include <atomic>
#include <curl/curl.h>
#include <deque>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <thread>

namespace http {
namespace {

// Who waits for an answer. Belongs to the main thread, as all counted objects do.
struct Waiting {
    Weak<Object> target;
    Then then;
    std::string tag;
};
std::map<int, Waiting> waiting;
int lastId = 0;

// The entry is taken out before the callback runs, so the callback may send or cancel requests
// without disturbing it. The counted reference keeps the target alive through the call, even if
// the callback drops the last other one.
void answer(int id, int code, std::string body, long long size)
{
    const auto found = waiting.extract(id);
    if (!found) return; // cancelled
    Waiting& asker = found.mapped();
    const Ref<Object> alive(asker.target.get());
    if (!asker.target.expired()) asker.then({std::move(asker.tag), code, std::move(body), size});
}

struct Transfer {
    int id = 0;
    std::string url = {};
    std::optional<std::string> form = {}; // posted when there is one
    std::filesystem::path file = {};      // that takes the answer's body, if there is one
    // That is 67,108,864 bytes; download() sets its own limit.
    long long longest = 64 << 20;         // bytes of a body
    long long size = 0;                   // of what has come
    std::string received = {};
    std::ofstream stored = {};
};

// Curl calls this for each piece, on the worker's thread. Returning less than the length makes the
// transfer fail, so an answer that is too long arrives with code 0. With a limit of 100, a piece
// of 60 is kept; a second one of 50 makes 110 and is refused, and `size` still says 110.
size_t receive(char* data, size_t size, size_t count, void* to)
{
    auto& transfer = *static_cast<Transfer*>(to);
    const size_t length = size * count;
    transfer.size += static_cast<long long>(length);
    if (transfer.size > transfer.longest) return 0; // which ends it
    if (transfer.file.empty())
        transfer.received.append(data, length);
    else
        transfer.stored.write(data, std::streamsize(length)); // or not, where there is no room
    return length;
}

// Who was asked, without what: that may be a secret.
std::string_view addressOf(std::string_view url) { return url.substr(0, url.find('?')); }

// Does a few transfers at a time on a thread of its own, while the others queue.
class Worker
{
public:
    // The flag is set before the wakeup, so that the thread sees it as soon as its poll returns.
    // Only after the join may this thread touch `m_running`. The handles leave before the multi
    // handle is cleaned up, and what was still queued or running gets no answer.
    ~Worker()
    {
        m_stopping = true;
        curl_multi_wakeup(m_curl);
        m_thread.join();
        for (auto& [handle, transfer] : m_running) end(handle);
        curl_multi_cleanup(m_curl);
    }

    void add(Transfer transfer)
    {
        const std::lock_guard lock(m_mutex);
        m_queue.push_back(std::move(transfer));
        // Curl allows this call from another thread, unlike the rest of what is done with the
        // multi handle.
        curl_multi_wakeup(m_curl);
    }

    void cancel(const std::set<int>& ids)
    {
        // startQueued() holds the same lock while it moves transfers, so none can slip from the
        // queue into the running set between these two steps.
        const std::lock_guard lock(m_mutex);
        std::erase_if(m_queue, [&ids](auto& transfer) { return ids.contains(transfer.id); });
        m_cancelled.insert(ids.begin(), ids.end());
        curl_multi_wakeup(m_curl);
    }

private:
    static constexpr size_t atOnce = 8;

    void run()
    {
        while (!m_stopping) {
            endCancelled();
            startQueued();
            int running = 0;
            curl_multi_perform(m_curl, &running);
            // After an answer the loop goes round at once, as a place may be free for the queue.
            // Otherwise it sleeps until the network stirs, somebody wakes it or a second is over.
            // A wakeup that comes just before the poll still counts.
            if (!answerFinished()) curl_multi_poll(m_curl, nullptr, 0, 1000, nullptr);
        }
    }

    void endCancelled()
    {
        const std::lock_guard lock(m_mutex);
        std::erase_if(m_running, [this](auto& each) {
            const bool isCancelled = m_cancelled.contains(each.second->id);
            // Must come before the entry is erased: that frees the Transfer, which curl writes
            // into.
            if (isCancelled) end(each.first);
            return isCancelled;
        });
        m_cancelled.clear();
    }

    void startQueued()
    {
        const std::lock_guard lock(m_mutex);
        while (!m_queue.empty() && m_running.size() < atOnce) {
            start(std::make_unique<Transfer>(std::move(m_queue.front())));
            m_queue.pop_front();
        }
    }

    void start(std::unique_ptr<Transfer> transfer)
    {
        if (!transfer->file.empty()) {
            std::error_code ignored;
            std::filesystem::create_directories(transfer->file.parent_path(), ignored);
            transfer->stored.open(transfer->file, std::ios::binary);
        }
        CURL* handle = curl_easy_init();
        curl_easy_setopt(handle, CURLOPT_URL, transfer->url.c_str());
        // Keeps an address from reaching other schemes that curl may know, such as "file:".
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, transfer.get());
        if (transfer->form) {
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer->form->size()));
            // Curl copies the address but not this: it reads the form from the Transfer while
            // sending. That stays in its place on the heap, as only the pointer to it is moved.
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, transfer->form->data());
        }
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 10L);
        // Ends a transfer that stays below this speed for 30 seconds. The whole time isn't
        // limited, so a big download may take as long as it needs.
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 100L); // bytes a second
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 30L);
        // Without this, curl may use signals for its timeouts, which doesn't go with threads.
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // ending it doesn't wait for a slow name server
        curl_multi_add_handle(m_curl, handle);
        m_running.emplace(handle, std::move(transfer));
    }

    bool answerFinished()
    {
        bool any = false;
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(m_curl, &left)) {
            // Both are copied out, because the message is no longer valid once the handle is
            // removed.
            CURL* handle = message->easy_handle;
            const CURLcode result = message->data.result;
            // Stays 0 when the transfer failed, even if a status had come before.
            long code = 0;
            if (result == CURLE_OK)
                curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code);
            else
                logInfo("{} gives no answer: {}", addressOf(m_running[handle]->url),
                        curl_easy_strerror(result));

            const auto transfer = std::move(m_running.extract(handle).mapped());
            end(handle);
            // Closing empties the stream's buffer into the file; a sync before it would miss the
            // rest.
            transfer->stored.close();
            std::error_code ignored;
            if (!transfer->file.empty() && !files::syncToDisk(transfer->file)) // it hasn't really come
                std::filesystem::remove(transfer->file, ignored);
            scheduler::post(
                [id = transfer->id, code, body = std::move(transfer->received),
                 size = transfer->size]() mutable { answer(id, int(code), std::move(body), size); });
            any = true;
        }
        return any;
    }

    void end(CURL* handle)
    {
        curl_multi_remove_handle(m_curl, handle);
        curl_easy_cleanup(handle);
    }

    CURLM* m_curl = curl_multi_init();
    std::map<CURL*, std::unique_ptr<Transfer>> m_running; // seen by the thread alone
    std::mutex m_mutex;
    std::deque<Transfer> m_queue;
    std::set<int> m_cancelled;
    std::atomic<bool> m_stopping = false;
    // The last member, since the thread starts at once and run() uses the others, which are made
    // in the order of their declaration.
    std::thread m_thread{&Worker::run, this};
};

std::unique_ptr<Worker>& worker()
{
    static std::unique_ptr<Worker> only; // made late, so that it ends before the scheduler that it posts to
    return only;
}

void send(Transfer transfer, Object* target, Then then, std::string tag = {})
{
    if (!worker()) worker() = std::make_unique<Worker>();
    transfer.id = ++lastId;
    waiting.emplace(transfer.id, Waiting{target, std::move(then), std::move(tag)});
    worker()->add(std::move(transfer));
}

}

void get(std::string url, Object* target, Then then, std::string tag)
{
    send({.url = std::move(url)}, target, std::move(then), std::move(tag));
}

void post(std::string url, std::string form, Object* target, Then then, std::string tag)
{
    send({.url = std::move(url), .form = std::move(form)}, target, std::move(then), std::move(tag));
}

void download(std::string url, const std::string& file, long long size, Object* target, Then then)
{
    // The expected size is the limit: with 10, ten bytes pass and the eleventh ends it. No tag is
    // given, so the answer's is empty.
    send({.url = std::move(url), .file = file, .longest = size}, target, std::move(then));
}

void cancel(Object* target)
{
    std::set<int> ids;
    std::erase_if(waiting, [&](auto& asker) {
        const bool isHis = asker.second.target.get() == target;
        if (isHis) ids.insert(asker.first);
        return isHis;
    });
    // There is a worker whenever an id was found, since send() makes it first. An answer that is
    // already posted is dropped by answer(), as its entry has gone.
    if (!ids.empty()) worker()->cancel(ids);
}

std::string escape(std::string_view value)
{
    // Curl takes a length of 0 as a wish to measure the text itself, and a view needn't end in a
    // zero. Otherwise "a b&c" becomes "a%20b%26c".
    if (value.empty()) return {};
    const std::unique_ptr<char, decltype(&curl_free)> escaped(
        curl_easy_escape(nullptr, value.data(), int(value.size())), curl_free);
    return escaped.get();
}

// Waits for the thread first, so that no more answers are posted; those already posted then find
// nobody waiting.
void shutDown()
{
    worker().reset();
    waiting.clear();
}

}
