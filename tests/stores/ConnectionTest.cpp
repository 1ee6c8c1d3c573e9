/*
 * Runs the real client against a local server in the same process and checks the connection, the
 * questions asked over it, and the beats that keep it alive. Nothing moves by itself: until() and
 * frames() let server and client take turns, and a test provokes trouble with misbehave(). The
 * second fixture holds the game's time to test patience exactly, the third feeds real seconds to
 * the heartbeat by hand. Client, stage and `asked` are shared state, so the order of steps within
 * a test matters.
 */
#include "core/net/Connection.h"

#include "Upstairs.h"
#include "core/net/Questions.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/nodes/Node.h"
#include "localserver/Server.h"
#include "tests/TestFolder.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <fmt/core.h>

using localserver::Misbehaviour;
using upstairs::asked;
using Lines = std::vector<std::string>;
using namespace std::chrono_literals;

// Hears the number in message 41, and the texts in 43.
class Ear : public Object, public Listener<Ear>
{
public:
    // Keeps what arrives in order, so that tests can check for losses, repetitions and swaps.
    Ear()
    {
        on(41, [this](SerBuffer& reply) { numbers.push_back(reply.u32()); });
        on(43, [this](SerBuffer& reply) { texts.push_back(reply.text()); });
    }
    std::vector<uint32_t> numbers;
    std::vector<std::string> texts;
};

// A server that knows no answers but those that a test gives it.
static localserver::Options silent(const TestFolder& folder)
{
    localserver::Options options;
    options.players = folder.path("players");
    options.player = "lord";
    // Found without its namespace because the argument is a std::filesystem::path.
    create_directories(options.players / "common");
    create_directories(options.players / options.player);
    return options;
}

// A client and its server on this machine. Both run only inside until() and frames().
class ConnectionTest : public StoreTest
{
protected:
    ConnectionTest()
    {
        // Static, so it holds for later connections too and not just for this test.
        Connection::quietAtFirst = 0ms;
        // A script names the fields of a request and the reply it gets: here the number comes back
        // unchanged in 41. Fixtures below replace it by calling answer() again for the same
        // message.
        server.answer(40, "ask u32 number\nreply 41: u32 $number");
        server.answer(10013, "reply 10014: u32 1700000000");
        client()->setAddress(address());
    }

    static SocketClient* client() { return SocketClient::getInstance(); }
    std::string address() const { return "127.0.0.1:" + std::to_string(server.ports().game); }

    template <class Condition>
    void until(Condition condition)
    {
        const auto end = std::chrono::steady_clock::now() + 20s;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) FAIL() << "waited in vain";
            server.poll(1);
            frame();
        }
    }

    void frames(int count)
    {
        for (; count > 0; --count) {
            server.poll(1);
            frame();
        }
    }

    Lines requests() const
    {
        // Copies the list, so a result stays as it was while the server goes on.
        const auto all = server.requests();
        return {all.begin(), all.end()};
    }

    TestFolder folder;
    // Declared after the folder, since it is built from it. Members are destroyed in reverse
    // order, so the folder outlives the server that uses it.
    localserver::Server server{silent(folder)};
    Ref<Ear> ear = make<Ear>();
};

TEST_F(ConnectionTest, RepliesAreWholeHoweverTheyAreCut)
{
    // The reply arrives in tiny parts, and the client has to put the frames together again.
    server.misbehave(Misbehaviour::Bytes);
    Request(40).u32(1).send();
    Request(40).u32(2).send();
    until([&] { return ear->numbers.size() == 2; });

    // A frame that stops in the middle holds up those behind it, and nothing else.
    server.misbehave(Misbehaviour::Stall);
    Request(40).u32(3).send();
    until([&] { return requests().size() == 3; });
    // Gives a wrong third number the time to show up before the check.
    frames(20);
    EXPECT_EQ(ear->numbers.size(), 2u);
    server.pass(3);
    until([&] { return ear->numbers.size() == 3; });
    EXPECT_EQ(ear->numbers, (std::vector<uint32_t>{1, 2, 3}));
}

TEST_F(ConnectionTest, ABurstOfRepliesIsHeardAtOnceAlsoWhenTheServerHasGone)
{
    Request(40).u32(0).send();
    until([&] { return ear->numbers.size() == 1; });

    std::string burst;
    // The numbers rise from the 0 heard before to 1000, which makes 1001 in all. The request that
    // follows makes the server close, and a late 0 from it would break the order checked below.
    for (int i = 1; i <= 1000; ++i) burst += "push 41: u32 " + std::to_string(i) + "\n";
    server.run(burst);
    server.misbehave(Misbehaviour::Close);
    Request(40).u32(0).send();
    until([&] { return !client()->isConnected(); });
    frames(50);
    ASSERT_EQ(ear->numbers.size(), 1001u);
    EXPECT_TRUE(std::ranges::is_sorted(ear->numbers));
}

TEST_F(ConnectionTest, RequestsAreWrittenWholeAndInOrderOnceTheAddressIsKnown)
{
    // The new client has no address yet, so requests have to wait in it. 200 texts of 50000 bytes
    // are about 10 MB, which forces it to go on writing where the socket stopped.
    SocketClient::destroyInstance();
    server.answer(42, "ask u32 number, str text\nreply 41: u32 $number");
    const std::string text(50000, 'x'); // more in all than a socket takes at once
    for (uint32_t i = 0; i < 200; ++i) Request(42).u32(i).text(text).send();
    frames(3);
    EXPECT_TRUE(requests().empty());

    client()->setAddress(address());
    until([&] { return ear->numbers.size() == 200; });
    for (uint32_t i = 0; i < 200; ++i) EXPECT_EQ(ear->numbers[i], i);
    EXPECT_TRUE(server.complaints().empty());
}

TEST_F(ConnectionTest, BeforeTheLoginTheNextRequestConnectsAnew)
{
    server.misbehave(Misbehaviour::Close);
    Request(40).u32(1).send();
    // Both sides must be done: the server has read the request and the client has noticed the end.
    // Otherwise the next request could still go into the old connection.
    until([&] { return requests().size() == 1 && !client()->isConnected() && !client()->isConnecting(); });

    server.misbehave(Misbehaviour::Refuse);
    Request(40).u32(2).send();
    until([&] { return !client()->isConnecting(); });

    server.misbehave(Misbehaviour::None);
    Request(40).u32(3).send();
    until([&] { return ear->numbers.size() == 1; });
    // Requests 1 and 2 are lost with their connections and aren't repeated; only the third is
    // answered.
    EXPECT_EQ(ear->numbers[0], 3u);

    // After the login nobody there would know us: the request is dropped.
    client()->stage = SocketClient::Stage::LoggedIn;
    server.misbehave(Misbehaviour::Close);
    Request(40).u32(4).send();
    until([&] { return !client()->isConnected(); });
    Request(40).u32(5).send();
    EXPECT_FALSE(client()->isConnecting());
}

TEST_F(ConnectionTest, NothingOfAnOldConnectionReachesTheNext)
{
    for (int round = 0; round < 20; ++round) {
        server.misbehave(Misbehaviour::Stall);
        Request(40).u32(1).send();
        until([&] { return client()->isConnected(); });
        // Odd rounds run a different number of frames, so the client is destroyed at varying
        // points of the half-sent reply.
        if (round % 2) frames(round);

        SocketClient::destroyInstance();
        server.misbehave(Misbehaviour::None);
        client()->setAddress(address());
        Request(40).u32(2).send();
        // Lets the stalled rest go on its way. If any of it reached the new client, a 1 would
        // stand beside the 2.
        server.pass(3);
        until([&] { return !ear->numbers.empty(); });
        frames(5);
        ASSERT_EQ(ear->numbers, std::vector<uint32_t>{2}) << "round " << round;
        ear->numbers.clear();
        SocketClient::destroyInstance();
        client()->setAddress(address());
    }
}

TEST_F(ConnectionTest, AnotherServerMeansAnotherConnection)
{
    localserver::Server other{silent(folder)};
    other.answer(40, "ask u32 number\nreply 41: u32 7");
    Request(40).u32(1).send();
    until([&] { return ear->numbers.size() == 1; });

    // A changed address must end the old connection, though it works. The name instead of a number
    // also has to be resolved.
    client()->setAddress("localhost:" + std::to_string(other.ports().game));
    Request(40).u32(1).send();
    until([&] {
        // until() serves only the fixture's own server, so the other one has to be polled here.
        other.poll(1);
        return ear->numbers.size() == 2;
    });
    EXPECT_EQ(ear->numbers[1], 7u);
}

TEST_F(ConnectionTest, AFrameThatCannotBeRightEndsTheConnection)
{
    // Port 0 lets the system choose a free one. A bare door is used because the test writes the
    // bytes itself.
    localserver::Door door(0);
    client()->setAddress("127.0.0.1:" + std::to_string(door.port()));
    Request(40).u32(1).send();
    localserver::Socket visitor;
    // Takes the visitor once: as soon as there is one, the second half isn't evaluated any more.
    until([&] { return visitor || (visitor = door.visitor()); });

    std::vector<uint8_t> bytes = Request(41).u32(5).frame();
    // A whole frame with the beginning of an impossible one behind it. The first must still be
    // heard before the connection ends.
    bytes.insert(bytes.end(), {0, 4, 0, 0});
    ASSERT_EQ(write(visitor.handle(), bytes.data(), bytes.size()), static_cast<ssize_t>(bytes.size()));
    until([&] { return !client()->isConnected() && !client()->isConnecting(); });
    frames(2);
    EXPECT_EQ(ear->numbers, std::vector<uint32_t>{5});
}

// Somebody asks 40, which the server answers with 41 when a test says so.
class QuestionsTest : public ConnectionTest
{
protected:
    QuestionsTest()
    {
        // Replaces the scripts so that the server reads these requests but stays silent. With the
        // time held, patience runs out only through frames and steps.
        server.answer(40, "ask u32 number");
        server.answer(42, "ask u32 number"); // another kind
        scheduler::holdTime();
    }
    // Notes the outcome in the log: "1=7" for an answer of 7 to question 1, "1 given up" when the
    // waiting ends without one. The default patience outlasts the few frames that most tests run.
    void askFor(uint32_t number, float patience = 10)
    {
        ask(
            ear, Request(40).u32(number), patience,
            [this, number](SerBuffer& reply) { log += fmt::format("{}={} ", number, reply.u32()); },
            [this, number] { log += fmt::format("{} given up ", number); });
    }
    // Returns only when the client has heard the lines. The two frames at the end let it send what
    // had been waiting for them.
    void say(const std::string& lines)
    {
        server.run(lines);
        hearBeat();
        frames(2);
    }
    std::string heard() { return std::exchange(log, {}); }
    // The beat makes sure that the server has read all that was sent before. It isn't counted
    // itself: one question gives 1.
    size_t sent()
    {
        hearBeat();
        return requests().size();
    }
    std::string log;

private:
    // Each side hears the other in order: once a beat is answered, all that was said before has been heard. Meanwhile the
    // game's time stands still.
    void hearBeat()
    {
        const auto listener = make<Node>();
        bool isAnswered = false;
        registerResponseObject(10014, listener, [&](SerBuffer&) { isAnswered = true; });
        Request(10013).send();
        while (!isAnswered) {
            server.poll(1);
            // A frame of no length moves the messages but uses up nobody's patience.
            director::frame(0);
        }
    }
};

TEST_F(QuestionsTest, OfOneKindOneIsUnderWayAndEachHearsItsOwnAnswer)
{
    askFor(1);
    askFor(2);
    // Joins the first question instead of waiting as a third, so the log has a single "1=7".
    askFor(1); // pressed twice
    EXPECT_EQ(sent(), 1u);
    say("push 43: str \"a letter\"");
    EXPECT_EQ(heard(), "");
    // 41 doesn't say which question it answers, so it goes to the one under way. Only then is 2
    // sent, and the wheel goes on turning for it.
    say("push 41: u32 7");
    EXPECT_EQ(heard(), "1=7 ");
    EXPECT_EQ(sent(), 2u);
    EXPECT_TRUE(upstairs::isWheelTurning());
    say("push 41: u32 8");
    EXPECT_EQ(heard(), "2=8 ");
    EXPECT_FALSE(upstairs::isWheelTurning());
    say("push 41: u32 9"); // comes unasked
    EXPECT_EQ(heard(), "");
}

TEST_F(QuestionsTest, ALateAnswerIsStillForWhatWasAsked)
{
    askFor(1, 1);
    // 70 frames are a little more than the patience of one second.
    frames(70);
    EXPECT_EQ(heard(), "1 given up ");
    EXPECT_FALSE(upstairs::isWheelTurning());
    // Nothing is sent again, since the server still owes the first answer. It is the later 7 that
    // answers, even after the second giving up.
    askFor(1, 1); // again: its answer is on its way
    frames(70);
    askFor(2); // something else, then
    EXPECT_EQ(sent(), 1u);
    say("push 41: u32 7");
    // Question 2 was never sent: once the late answer has come, it is dropped instead of being
    // asked.
    EXPECT_EQ(heard(), "1 given up 1=7 2 given up ") << "what he saw when he chose the other has changed";
    EXPECT_EQ(sent(), 1u);
    EXPECT_FALSE(upstairs::isWheelTurning());
}

TEST_F(QuestionsTest, OneTapMayAskForSeveral)
{
    askFor(1, 1);
    askFor(2);
    // Question 1 alone would be given up by now. Asked together with 2, it shares the longer
    // patience, and its answer lets 2 go out.
    frames(70);
    say("push 41: u32 7");
    EXPECT_EQ(heard(), "1=7 ") << "he waits for both";
    EXPECT_EQ(sent(), 2u);
    EXPECT_TRUE(upstairs::isWheelTurning());
}

// Else he would press in vain for a minute.
TEST_F(QuestionsTest, OneThatIsForgottenHoldsUpNoOtherKind)
{
    // Also brings the connection up, as the beat inside it is the first thing sent.
    EXPECT_EQ(sent(), 0u);
    frames(2); // the line is up, and its first beat is under way
    askFor(1, 1);
    frames(70);
    ask(ear, Request(42).u32(2), 10);
    // The beat of the test's own doesn't release 42. Only after the client's heartbeat has been
    // answered is it clear that 40 won't be, and the other kind may go.
    EXPECT_EQ(sent(), 1u);
    client()->heartBit().cs_account_heart();
    until([&] { return requests().size() == 2; });
}

// In a tunnel nothing is lost: an answer isn't expected any more when the server has answered a later beat.
TEST_F(QuestionsTest, OneThatIsOnlyLateIsntAskedTwice)
{
    frames(5);
    askFor(1, 60);
    // Skips more than the 60 seconds of patience without polling the server, so the answer to
    // nothing can be judged in between.
    scheduler::step(70); // neither side hears the other
    frame();
    EXPECT_EQ(heard(), "1 given up ");
    askFor(1);
    askFor(2);
    frame();
    client()->heartBit().cs_account_heart();
    frame();
    until([&] { return std::ranges::count(requests(), "40 number 2") == 1; });
    // The repeated question 1 has been joined with the one on its way, while question 2 was sent
    // as soon as the beat was answered.
    EXPECT_EQ(std::ranges::count(requests(), "40 number 1"), 1);
    EXPECT_EQ(heard(), "1 given up ");
}

// Else the server thinks that he has gone.
TEST_F(QuestionsTest, WhoHasLeftSinceLooksAnew)
{
    const auto look = [this] { ask(ear, Request(Question{looking, 40, 41}).u32(1), 10); };
    look();
    // The second look joins the first. After outdateLooks() a third doesn't: what is on its way
    // may be too old, so it is sent once the first answer has come.
    look();
    EXPECT_EQ(sent(), 1u);
    questions::outdateLooks();
    look();
    say("push 41: u32 7");
    EXPECT_TRUE(upstairs::isWheelTurning());
    EXPECT_EQ(sent(), 2u);
    say("push 41: u32 8");
    EXPECT_FALSE(upstairs::isWheelTurning());
}

TEST_F(QuestionsTest, WhatDependsOnNothingIsSentAfterALateYes)
{
    askFor(1, 1);
    frames(70);
    // Looking depends on nothing that the late answer may change, so it only waits for it. A
    // question that isn't a look would be given up here.
    ask(ear, Request(Question{looking, 42, 41}).u32(2), 10);
    EXPECT_EQ(sent(), 1u);
    say("push 41: u32 7");
    EXPECT_EQ(sent(), 2u);
}

// Three kinds of battles are answered by one message: a lost one mustn't count for another.
TEST_F(QuestionsTest, WhatIsAnsweredAlikeIsntTakenForEachOther)
{
    askFor(1, 1);
    frames(70);
    EXPECT_EQ(heard(), "1 given up ");
    // Another request with the same reply as 40. While the 41 for question 1 is outstanding it
    // can't be sent, or the 7 might be taken for its own. It is dropped when that comes and has to
    // be asked again.
    const auto askOther = [this] {
        ask(ear, Request(Question{42, 41}).u32(2), 10,
            [this](SerBuffer& reply) { log += fmt::format("other={} ", reply.u32()); });
    };
    askOther();
    EXPECT_EQ(sent(), 1u);
    say("push 41: u32 7");
    EXPECT_EQ(heard(), "1=7 ");
    askOther();
    EXPECT_EQ(sent(), 2u);
    say("push 41: u32 8");
    EXPECT_EQ(heard(), "other=8 ");
}

TEST_F(QuestionsTest, WhoAsksOnInItsAnswerKeepsTheWheelTurning)
{
    ask(ear, Request(40).u32(1), 10, [this](SerBuffer&) { askFor(2); });
    EXPECT_EQ(sent(), 1u);
    // Uses run() and single frames instead of say(), which would run past a short gap in the
    // wheel's turning between the two questions.
    server.run("push 41: u32 7");
    while (requests().size() < 2) {
        frames(1);
        ASSERT_TRUE(upstairs::isWheelTurning());
    }
    say("push 41: u32 8");
    EXPECT_EQ(heard(), "2=8 ");
}

TEST_F(QuestionsTest, WhoHasStoppedWaitingIsntStoppedByWhatFollows)
{
    // Given up after one second, but its answer still comes and asks question 2. That is sent and
    // answered, yet the wheel stays away because he no longer waits.
    ask(ear, Request(40).u32(1), 1, [this](SerBuffer&) { askFor(2); });
    frames(70);
    say("push 41: u32 7");
    EXPECT_EQ(sent(), 2u);
    EXPECT_FALSE(upstairs::isWheelTurning());
    say("push 41: u32 8");
    EXPECT_EQ(heard(), "2=8 ");
}

TEST_F(QuestionsTest, NobodyWaitsForWhoHasGoneOrForALostConnection)
{
    askFor(1);
    EXPECT_EQ(sent(), 1u);
    // The question held for this listener ends with it, and the wheel stops. The server still owes
    // the reply, so question 2 has to wait behind it.
    ear = nullptr;
    frames(1);
    EXPECT_FALSE(upstairs::isWheelTurning());

    ear = make<Ear>();
    askFor(2); // waits for the first one's answer
    server.misbehave(Misbehaviour::Close);
    Request(40).u32(0).send();
    until([&] { return !client()->isConnected(); });
    frames(2);
    EXPECT_EQ(heard(), "2 given up ");
    EXPECT_FALSE(upstairs::isWheelTurning());

    client()->stage = SocketClient::Stage::Playing;
    // Without a connection nobody would answer, so in this stage the question must not cover the
    // box with the wheel.
    askFor(3);
    EXPECT_FALSE(upstairs::isWheelTurning()) << "the box of the lost connection can be pressed";
}

// The beats, the clock and the way back; the tests let real time pass by ticking themselves.
class HeartBitTest : public ConnectionTest
{
protected:
    // Stands in for real time, in seconds, independently of the frames.
    static void pass(double seconds) { client()->heartBit().Tick(seconds); }

    // Not a real login: any request opens the connection, and a server time other than 0 shows
    // that the first beat has been answered. Only then is the stage set, and `asked` starts empty.
    void logIn(SocketClient::Stage stage)
    {
        client()->isStranger = false;
        Request(40).u32(0).send();
        until([&] { return client()->getServerTime() != 0; });
        client()->stage = stage;
        asked.clear();
    }

    // Waits for the box as well as for the end of the connection. Afterwards the server behaves
    // again, so that the way back is open unless a test closes it.
    void lose()
    {
        server.misbehave(Misbehaviour::Close);
        Request(40).u32(0).send();
        until([&] { return !client()->isConnected() && !asked.empty(); });
        server.misbehave(Misbehaviour::None);
    }

    static constexpr const char* lost = "box |服务器断开，请重新连接";
};

TEST_F(HeartBitTest, TheServersClockGoesOnInWholeSecondsBetweenBeats)
{
    pass(5);
    EXPECT_EQ(client()->getServerTime(), 0u); // nobody has told it yet
    hear(Request(10014).u32(1000));
    pass(0.9);
    EXPECT_EQ(client()->getServerTime(), 1000u);
    // 0.9 + 2.6 = 3.5 seconds show as 1003. Fractions are kept: the 0.6 below make 4.1 and thus
    // 1004, also after a beat with time 0, which is ignored.
    pass(2.6);
    EXPECT_EQ(client()->getServerTime(), 1003u);
    hear(Request(10014).u32(0)); // no time given
    pass(0.6);
    EXPECT_EQ(client()->getServerTime(), 1004u);
}

TEST_F(HeartBitTest, ADayBeginsOnceThoughTheClockIsPutBackByAMoment)
{
    // A whole multiple of 86400 seconds, so a day begins exactly here. The day is counted at 2
    // seconds past it; going back to 1 and on to 2 again must not count it twice.
    constexpr uint32_t midnight = 1766707200;
    int days = 0;
    registerResponseObject(newDay, ear, [&](SerBuffer&) { ++days; });
    for (const uint32_t time : {midnight - 5, midnight + 2, midnight + 1, midnight + 2, midnight + 12})
        hear(Request(10014).u32(time));
    EXPECT_EQ(days, 1);
}

TEST_F(HeartBitTest, AServerThatAnswersNoBeatIsGivenUp)
{
    logIn(SocketClient::Stage::Playing);
    server.answer(10013, "");
    for (int beat = 0; beat < 29; ++beat) pass(10.1);
    // One answer starts the count anew. So 29 beats before it and 30 after it are borne, and only
    // the next one ends the connection.
    hear(Request(10014).u32(1));
    for (int beat = 0; beat < 30; ++beat) pass(10.1);
    EXPECT_TRUE(client()->isConnected());
    EXPECT_TRUE(asked.empty());

    pass(10.1);
    EXPECT_FALSE(client()->isConnected());
    frames(5);
    EXPECT_EQ(asked, Lines{lost}); // once
}

TEST_F(HeartBitTest, ALostConnectionLeadsBackWhereThePlayerWas)
{
    for (const auto& [stage, way] : {std::pair(SocketClient::Stage::LoggedIn, "backToLogin"),
                                     std::pair(SocketClient::Stage::Playing, "reenterGame")}) {
        logIn(stage);
        lose();
        EXPECT_EQ(asked, Lines{lost});

        // Nothing may happen while the box is open, however long he takes. The way back begins
        // with the press.
        pass(500); // the player reads
        upstairs::press();
        until([&] { return asked.back() == way; });
        EXPECT_EQ(asked, (Lines{lost, way}));
        // Another beat passes, and neither a second box nor a second return may follow.
        pass(11);
        frames(20);
        EXPECT_TRUE(client()->isConnected());
        EXPECT_EQ(asked.size(), 2u);
    }
}

TEST_F(HeartBitTest, WhoIsForcedOfflineCanReadWhy)
{
    logIn(SocketClient::Stage::Playing);
    // The first element fixes the type, so the others can be plain braces. 9 is a reason without a
    // text of its own.
    for (const auto& [reason, text] :
         {std::pair(1, "帐号异地登录强制下线"), {2, "帐号被封禁强制下线"}, {9, "帐号强制下线，未知原因"}}) {
        server.run(fmt::format("push 41: u32 1\npush 10007: u8 {}", reason));
        lose();
        until([&] { return asked.size() == 2; });
        // The reason is shown twice: at once as a toast, and as the title of the box when the
        // connection is lost.
        EXPECT_EQ(asked,
                  (Lines{fmt::format("toast {}", text), fmt::format("box {}|服务器断开，请重新连接", text)}));
        upstairs::press();
        until([&] { return asked.back() == "reenterGame"; });
        logIn(SocketClient::Stage::Playing);
    }
    // After a new login the old reason must be forgotten, so the title is empty again.
    lose();
    EXPECT_EQ(asked, Lines{lost});
}

TEST_F(HeartBitTest, TheBoxComesBackUntilTheWayBackIsFound)
{
    logIn(SocketClient::Stage::Playing);
    lose();
    const auto clock = make<Node>();
    ::ask(clock, Request(40).u32(0), 15); // a window's countdown asks the server for news
    frames(2);
    EXPECT_EQ(asked, Lines{lost});
    EXPECT_FALSE(upstairs::isWheelTurning()) << "it would cover the box";

    // The first way back fails because nobody lets him in. The wheel stays for a second and then
    // the box returns, which makes two.
    server.misbehave(Misbehaviour::Refuse);
    upstairs::press();
    until([&] { return !client()->isConnecting(); });
    frames(2);
    EXPECT_TRUE(upstairs::isWheelTurning()); // for a moment, or the button would seem to do nothing
    pass(1);
    EXPECT_FALSE(upstairs::isWheelTurning());
    EXPECT_EQ(asked, (Lines{lost, lost}));

    server.misbehave(Misbehaviour::None);
    server.answer(10013, ""); // it is there, but says nothing
    upstairs::press();
    until([&] { return client()->isConnected(); });
    // The second way back gets a connection but no beat. Two beats are waited for, and the third
    // brings the box again.
    pass(10.1);
    pass(10.1);
    EXPECT_TRUE(upstairs::isWheelTurning());
    pass(10.1);
    frames(2);
    EXPECT_FALSE(upstairs::isWheelTurning());
    EXPECT_EQ(asked, (Lines{lost, lost, lost}));

    server.answer(10013, "reply 10014: u32 1700000000");
    upstairs::press();
    until([&] { return asked.back() == "reenterGame"; });
}

TEST_F(HeartBitTest, ALongAbsenceReconnectsThoughTheOldConnectionIsStillUp)
{
    logIn(SocketClient::Stage::Playing);
    server.answer(10013, ""); // a beat on the old connection that is still to be answered
    // The old connection is still up and its beat unanswered. Its answer must not pass for one of
    // the new connection.
    pass(400);
    server.answer(10013, "reply 10014: u32 1700000500");
    const double wayBack = scheduler::realTime();
    client()->heartBit().cs_autoconnect();
    // Sent while the way back is under way. It must not go out, so the server has seen only the
    // request from logIn().
    Request(40).u32(0).send(); // a window's clock goes on
    until([&] { return !asked.empty(); });
    EXPECT_EQ(asked, Lines{"reenterGame"});
    EXPECT_EQ(std::ranges::count(requests(), "40 number 0"), 1) << "only the greeting goes out";
    EXPECT_EQ(client()->getServerTime(), 1700000500u);
    EXPECT_GE(client()->heartBit().answeredUntil(), wayBack)
        << "the old connection's beat isn't answered here";
}
