/*
 * Builds a session with just the features that a team chat needs, fills the chat through the
 * game's cloud and then times real frames on the given surface. The order matters: sign-in before
 * the features start, a team before its messages, and idle frames before each measurement so that
 * earlier work doesn't count. The local functions share the session, and Draw leaves its graphics
 * time in a variable that the first report reads.
 */
using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>Measures how long a team's chat of 5,000 messages takes to open, and its frames while it scrolls.</summary>
internal static class Chats
{
    private const int Senders = 50;
    private const int Frames = 1200;
    /// <summary>
    /// At 60 frames a second this makes 6,000 units a second, the figure in the report.
    /// </summary>
    private const float UnitsPerFrame = 100;

    public static void Measure(DrawingSurface surface, AssetFiles assets)
    {
        using var session = new Session(new GameOptions { ReadData = name => assets.ReadIfThere($"data/{name}") });
        var game = session.Game;
        var graphicsMilliseconds = 0.0;
        game.SPrefs.SetInt(DBKeys.Level, 30);
        // The features start further down and should find a player who is already signed in.
        game.SPrefs.SetString(DBKeys.UserUniqueIDForDataSave, Await(game.Cloud.SignIn()).Value!.PlayerId);
        game.GameUtilities.SetLogin();
        // Other features would add their own work to the frames.
        session.Start(Features.All().Where(feature => feature is SocialDataFeature or TeamsFeature or TeamChatFeature));
        var community = session.App.Find<TeamsFeature>()!.Community!;
        var social = community.Social;
        Rest(frames: 600);
        Await(social.TeamMembership.CreateTeam(new() { TeamName = "Chatterboxes" }));
        Fill();
        Rest(frames: 60);

        // The time covers the click, building the list and its first frame. Only this one Draw
        // lies in between, so the graphics time printed below belongs to it.
        var start = Stopwatch.GetTimestamp();
        community.ChatButtonClick();
        Draw();
        // The list exists only once the chat is open, so it can't be looked up earlier.
        var list = Find(session.Stage.Root)!;
        Console.WriteLine($"The first opening, with {list.Items.Count} rows: {Since(start):0} ms to its first frame, "
            + $"{graphicsMilliseconds:0} of them in the graphics driver");
        Rest(frames: 120);

        var times = new double[Frames];
        // Messages are sent in frames 50, 150 and so on up to 1150, twelve in all. Sending lies
        // before the timestamp, so only what it causes while drawing is counted.
        for (var frame = 0; frame < Frames; frame++)
        {
            // A new message comes every hundred frames.
            if (frame % 100 == 50) _ = session.App.Find<TeamChatFeature>()!.Chat!.SendMessage(MessageType.ChatType, "And one more!");
            start = Stopwatch.GetTimestamp();
            list.Offset -= UnitsPerFrame;
            Draw();
            times[frame] = Since(start);
        }
        // Sorting lets the report read shares by index: of 1,200 frames, number 600 is the middle
        // and number 1188 marks 99 of 100.
        Array.Sort(times);
        Console.WriteLine($"Scrolling {UnitsPerFrame * 60} units a second, while messages come: "
            + $"half the frames take {times[Frames / 2]:0.0} ms or less, 99 of 100 {times[Frames * 99 / 100]:0.0}, "
            + $"the slowest {times[^1]:0.0}; {times.Count(time => time > 33)} over 33");

        void Fill()
        {
            var people = new TestPeople(social);
            people.GenerateDummyUsers(Senders);
            Await(people.LoadUsersAndTeamsOnServer());
            // Each sender has a document of their own, so the messages are gathered per sender and
            // written in one commit. Sender 3 gets the numbers 3, 53, 103 and so on. The number is
            // part of the key, so the senders' messages interleave in time.
            foreach (var (index, sender) in people.AllUserList.Index())
            {
                var messages = new Fields();
                // The senders take turns, so each has every fiftieth message.
                for (var number = index; messages.Count < SenderDocument.MaxEntries; number += Senders)
                    messages[SenderDocument.Key(social.Now - 10_000 + number)] = MessageOf(number);
                Await(game.Cloud.Commit([Write.Set(DocumentPaths.GetChatUserDoc(social.CurrentTeam.Team.TeamID, sender.ID), messages)]));
            }
        }

        // Just blocking on the task could wait forever, because nobody else moves the game's
        // clock. So this loop advances it frame by frame until the answer is there.
        T Await<T>(Task<T> task)
        {
            // Some answers come only as the game's time passes. Settle returns false after its time-out.
            while (game.Clocks.Mailbox.Settle() && !task.IsCompleted) game.Clocks.Advance(Clock.Frame);
            return task.Result;
        }

        void Rest(int frames)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                var isComplete = Draw();
                // Pictures still loading would otherwise arrive during a measurement.
                if (!isComplete) session.Stage.Gallery.WaitForPictures();
            }
        }

        bool Draw()
        {
            session.Stage.Clocks.Advance(Clock.Frame);
            var isComplete = session.Stage.Draw(surface.Canvas, 540, 960);
            var drawn = Stopwatch.GetTimestamp();
            surface.Finish();
            // Finish is timed apart from the drawing calls, since it waits for the graphics
            // processor.
            graphicsMilliseconds = Since(drawn);
            return isComplete;
        }
    }

    /// <summary>Every ninth message is a sticker. The others have one to six sentences, and a few have many.</summary>
    private static string MessageOf(int number)
    {
        // Message 18 is a sticker, 7 has two sentences, 5 has six and 41 has 33. The uneven
        // lengths give the rows different heights.
        if (number % 9 == 0) return $"EmojiType:{number % 24}";
        var sentences = number % 41 == 0 ? 33 : 1 + number % 6;
        return $"ChatType:{string.Join(' ', Enumerable.Repeat("Save a rocket!", sentences))}";
    }

    private static double Since(long start) => Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    /// <summary>
    /// Searches a node before its children and stops at the first match. Null means that the tree
    /// contains no chat list.
    /// </summary>
    private static TeamChatMessageUIHandler? Find(Node node) =>
        node as TeamChatMessageUIHandler ?? node.Children.Select(Find).FirstOrDefault(list => list is not null);
}
