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

/// <summary>A team's chat of 5,000 messages in the whole game: how long it takes to open, and its frames while it scrolls.</summary>
internal static class Chats
{
    private const int Senders = 50;
    private const int Frames = 1200;
    private const float Speed = 100;

    public static void Measure(DrawingTarget target, AssetFiles assets)
    {
        using var session = new Session(new GameOptions { ReadData = name => assets.ReadIfThere($"data/{name}") });
        var game = session.Game;
        var finishing = 0.0;
        game.SPrefs.SetInt(DBKeys.Level, 30);
        game.SPrefs.SetString(DBKeys.UserUniqueIDForDataSave, Await(game.Cloud.SignIn()).Value!.PlayerId);
        game.GameUtilities.SetLogin();
        session.Start(Features.All().Where(feature => feature is SocialDataFeature or TeamsFeature or TeamChatFeature));
        var community = session.App.Find<TeamsFeature>()!.Community!;
        var social = community.Social;
        Rest(600);
        Await(social.TeamMembership.CreateTeam(new() { TeamName = "Chatterboxes" }));
        Fill();
        Rest(60);

        var start = Stopwatch.GetTimestamp();
        community.ChatButtonClick();
        Draw();
        var list = Find(session.Stage.Root)!;
        Console.WriteLine($"The first opening, with {list.Items.Count} rows: {Since(start):0} ms to its first frame, "
            + $"{finishing:0} of them in the graphics driver");
        Rest(120);

        var times = new double[Frames];
        for (var frame = 0; frame < Frames; frame++)
        {
            if (frame % 100 == 50) _ = session.App.Find<TeamChatFeature>()!.Chat!.SendMessage(MessageType.ChatType, "And one more!");
            start = Stopwatch.GetTimestamp();
            list.Offset -= Speed;
            Draw();
            times[frame] = Since(start);
        }
        Array.Sort(times);
        Console.WriteLine($"Scrolling {Speed * 60} units a second, while messages come: half the frames take {times[Frames / 2]:0.0} ms "
            + $"or less, 99 of 100 {times[Frames * 99 / 100]:0.0}, the slowest {times[^1]:0.0}; {times.Count(time => time > 33)} over 33");

        void Fill()
        {
            var people = new TestPeople(social);
            people.GenerateDummyUsers(Senders);
            Await(people.LoadUsersAndTeamsOnServer());
            foreach (var (index, sender) in people.AllUserList.Index())
            {
                var said = new Fields();
                for (var number = index; said.Count < SenderDocument.MaxEntries; number += Senders)
                    said[SenderDocument.Key(social.Now - 10_000 + number)] = number % 9 == 0 ? $"EmojiType:{number % 24}"
                        : $"ChatType:{string.Join(' ', Enumerable.Repeat("Save a rocket!", number % 41 == 0 ? 33 : 1 + number % 6))}";
                Await(game.Cloud.Commit([Write.Set(DocumentPaths.GetChatUserDoc(social.CurrentTeam.Team.TeamID, sender.ID), said)]));
            }
        }

        T Await<T>(Task<T> task)
        {
            while (game.Clocks.Mailbox.Settle() && !task.IsCompleted) game.Clocks.Advance(Clock.Frame);
            return task.Result;
        }

        void Rest(int frames)
        {
            for (var frame = 0; frame < frames; frame++)
                if (!Draw()) session.Stage.Gallery.WaitForPictures();
        }

        bool Draw()
        {
            session.Stage.Clocks.Advance(Clock.Frame);
            var isComplete = session.Stage.Draw(target.Canvas, 540, 960);
            var drawn = Stopwatch.GetTimestamp();
            target.Finish();
            finishing = Since(drawn);
            return isComplete;
        }
    }

    private static double Since(long start) => Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    private static TeamChatMessageUIHandler? Find(Node node) =>
        node as TeamChatMessageUIHandler ?? node.Children.Select(Find).FirstOrDefault(list => list is not null);
}
