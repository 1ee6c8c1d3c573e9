/*
 * Sends http requests to a small server on the loopback address, which runs on a thread of its own
 * within the test. A request returns at once, and its answer arrives when wait runs the
 * scheduler's posted work. The callback from remember files answers under their tags in a map,
 * where the tests look them up. The fixture's destructor shuts http down and resets the scheduler
 * while the server and the map, which callbacks write to, still exist.
 */
#include "engine/files/Http.h"

#include "engine/Scheduler.h"
#include "tests/TestFolder.h"

#include <atomic>
#include <filesystem>
#include <fmt/core.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

// Answers each request with its own first line and body; "/short" promises more than comes, "/never" waits.
class EchoServer
{
public:
    EchoServer()
    {
        bind(m_socket, reinterpret_cast<sockaddr*>(&m_address), sizeof m_address);
        listen(m_socket, 500);
        socklen_t size = sizeof m_address;
        // Binding to port 0 lets the system choose a free port, so the address is read back for
        // url to know the number.
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&m_address), &size);
        m_thread = std::thread([this] {
            for (int client; (client = accept(m_socket, nullptr, nullptr)) >= 0; close(client)) serve(client);
        });
    }
    ~EchoServer()
    {
        // Shutting down the listening socket makes the blocked accept fail, which ends the
        // thread's loop. The descriptor is closed after the join, when the thread no longer uses
        // it.
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string url(std::string_view path) const
    {
        return fmt::format("http://127.0.0.1:{}{}", ntohs(m_address.sin_port), path);
    }
    std::atomic<int> served = 0;

private:
    void serve(int client)
    {
        std::string request(4096, '\0');
        // recv gives -1 when it fails; without the lower bound resize would take that for a huge
        // size.
        request.resize(std::max<ssize_t>(0, recv(client, request.data(), request.size(), 0)));
        const std::string line = request.substr(0, request.find(" HTTP"));
        const std::string body =
            line + request.substr(std::min(request.size(), request.find("\r\n\r\n") + 4));
        const int code = line.ends_with("missing") ? 404 : 200;
        // For "/short" the body "GET /short" has 10 bytes and 15 are promised, so the connection
        // closes 5 bytes early.
        const size_t promised = body.size() + (line.ends_with("short") ? 5 : 0);
        const std::string answer =
            fmt::format("HTTP/1.0 {} x\r\nContent-Length: {}\r\n\r\n{}", code, promised, body);
        ::send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        ++served;
    }

    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in m_address{
        .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    std::thread m_thread;
};

struct Asker : Object {};

class Http : public testing::Test
{
protected:
    ~Http() override
    {
        http::shutDown();
        scheduler::reset();
    }
    // Frames without a pause, until all answers are there.
    void wait(size_t count)
    {
        const double start = scheduler::realTime();
        // After 20 seconds the loop gives up, so a lost answer fails the test instead of hanging
        // it.
        while (answers.size() < count && scheduler::realTime() < start + 20) {
            scheduler::runPosted();
            std::this_thread::yield();
        }
        ASSERT_EQ(answers.size(), count);
    }
    // A second answer with the same tag replaces the first, so wait counts different tags, not
    // answers.
    http::Then remember()
    {
        return [this](const http::Answer& answer) { answers[answer.tag] = answer; };
    }

    EchoServer server;
    std::map<std::string, http::Answer> answers;
    Ref<Asker> asker = make<Asker>();
};

TEST_F(Http, HundredsAtOnceAreAllAnsweredWhateverBecomesOfThem)
{
    for (int i = 0; i < 300; ++i)
        http::get(server.url(fmt::format("/{}", i)), asker, remember(), std::to_string(i));
    http::post(server.url("/form"), "name=" + http::escape("a&b 劉"), asker, remember(), "post");
    http::get(server.url("/missing"), asker, remember(), "missing");
    http::get(server.url("/short"), asker, remember(), "short");
    http::get("http://127.0.0.1:1/", nullptr, remember(), "refused");
    http::get("file:///etc/hostname", nullptr, remember(), "file");
    EXPECT_TRUE(answers.empty()) << "never inside the call";
    wait(305);

    for (int i = 0; i < 300; ++i) EXPECT_EQ(answers[std::to_string(i)].body, fmt::format("GET /{}", i));
    // The server puts the form straight behind the request line, hence "/formname". The character
    // at the end is three bytes in UTF-8 and so becomes three escapes.
    EXPECT_EQ(answers["post"].body, "POST /formname=a%26b%20%E5%8A%89");
    EXPECT_EQ(answers["missing"].code, 404);
    EXPECT_EQ(answers["missing"].body, "GET /missing");
    for (const char* failed : {"missing", "short", "refused", "file"})
        EXPECT_FALSE(answers[failed].ok()) << failed;
}

TEST_F(Http, ADownloadGoesIntoItsFileUnlessItIsTooLong)
{
    const TestFolder folder;
    const std::string file = folder.path("New/file");
    const auto download = [&](long long size) {
        // Without this, wait(1) would be content with the answer of the previous download.
        answers.clear();
        http::download(server.url("/"), file, size, asker, remember());
        wait(1);
        return answers[""];
    };
    // The body is "GET /", 5 bytes: a limit of 5 lets it through, a limit of 4 doesn't.
    EXPECT_TRUE(download(5).ok());
    EXPECT_EQ(answers[""].size, 5);
    EXPECT_EQ(std::filesystem::file_size(file), 5u);
    EXPECT_FALSE(download(4).ok());
}

TEST_F(Http, NobodyHearsAnswersAfterCancellingOrLeaving)
{
    auto leaving = make<Asker>();
    for (int i = 0; i < 50; ++i) {
        http::get(server.url("/"), asker, remember(), "cancelled");
        http::get(server.url("/"), leaving, remember(), "left");
    }
    http::cancel(asker);
    leaving = nullptr;
    http::get(server.url("/"), asker, remember(), "last"); // comes after all others
    wait(1);
    EXPECT_TRUE(answers.contains("last"));
    // 50 + 50 + 1 requests were started. Fewer served means that cancelling also withdraws
    // requests which haven't reached the server, not just their answers.
    EXPECT_LT(server.served, 101);
}
