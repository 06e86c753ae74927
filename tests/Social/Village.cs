using System.Collections.Concurrent;
using Dornapel.Game;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Social;

/// <summary>Signed-in players without screens, who share one cloud under the server's rules. An error in a log fails the test.</summary>
internal sealed class Village : IDisposable
{
    public TestCloud Cloud { get; init; } = new();

    public ConcurrentQueue<string> Warnings { get; } = [];

    private readonly AssetFiles assets = new(AssetFolder.Find());
    private readonly List<SocialData> players = [];
    private readonly ConcurrentQueue<string> errors = [];

    /// <summary>Adds a signed-in player with a game of their own.</summary>
    /// <param name="loads">Whether the game loads the other players and the teams.</param>
    public SocialData Enter(string name, int level, bool loads = true, string? staffKey = null)
    {
        var game = new GameRoot(new()
        {
            CloudHost = Cloud,
            StaffKey = staffKey,
            Seed = (ulong)players.Count + 100,
            ReadData = file => assets.ReadIfThere($"data/{file}"),
            Log = new((kind, line) =>
            {
                if (kind == LogLevel.Error) errors.Enqueue(line);
                if (kind == LogLevel.Warning) Warnings.Enqueue(line);
            }),
        });
        var player = new SocialData(game, new());
        players.Add(player);
        game.SPrefs.SetString(DBKeys.UserUniqueIDForDataSave, Await(game.Cloud.SignIn()).Value!.PlayerId);
        game.SPrefs.SetString(DBKeys.Login_UserName, name);
        game.SPrefs.SetInt(DBKeys.Level, level);
        game.GameUtilities.SetLogin();
        if (loads) Assert.True(Await(player.APIHandler.LoadUserAndTeamsIfNotLoaded()));
        return player;
    }

    /// <summary>Founds a public team, and returns it as its leader sees it.</summary>
    public TeamDetail CreateTeam(SocialData leader, params SocialData[] members)
    {
        Assert.Equal(TeamResult.Done, Await(leader.TeamMembership.CreateTeam(new() { TeamName = $"Team {leader.PlayerId}" })));
        foreach (var member in members)
            Assert.Equal(TeamResult.Done, Await(member.TeamMembership.LeaveTeam_JoinNewIfProvided(leader.CurrentTeam.Team)));
        return leader.CurrentTeam.Team;
    }

    /// <summary>Runs all games until no news is left to deliver.</summary>
    public void Settle() => Await(Task.FromResult(true));

    /// <summary>Runs all games until the task has ended and no news is left to deliver.</summary>
    public T Await<T>(Task<T> task)
    {
        for (var frames = 0; !task.IsCompleted || players.Exists(player => player.Game.Clocks.Mailbox.Outstanding > 0); frames++)
        {
            Assert.True(frames < 3000, "The task never ends.");
            foreach (var player in players) player.Game.Clocks.Mailbox.Settle();
            foreach (var player in players) player.Game.Clocks.Advance(0.01);
        }
        Assert.Empty(errors);
        return task.Result;
    }

    public void Dispose() => players.ForEach(player => player.Game.Dispose());
}
