/*
 * Registers tester actions for the tournament's groups, and a deletion step that takes the player
 * out of theirs. The actions share one group manager and one local copy of the fetched group. Each
 * runs asynchronously and shows its result as a toast.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The groups of the star tournament. There is no screen for players yet, but testers can try each step.</summary>
public sealed class StarTournamentFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        // Without the social data nothing is registered, so that feature must be plugged in
        // earlier.
        if (app.Find<SocialDataFeature>()?.Social is not { } social) return;
        var groups = new StarTournamentUsersManager(social);
        var loaded = new StarTournamentUsers(app.Game);
        // A player whose StarLeagueID has no underscore is in no group, so there is nothing to remove.
        app.Sockets.Deletions.Add(async () => !Me().StarLeagueID.Contains('_') || await groups.RemoveStarTournamentUser(Me()));

        AddTest("Join a group", async () => await groups.AddStarTournamentUser(Me()) is { } number ? $"In group {number}" : Result(false));
        AddTest("Show my group", Fetch);
        AddTest("Update my copy", async () => Result(await groups.UpdateStarTournamentUser(Me())));
        AddTest("Leave my group", async () => Result(await groups.RemoveStarTournamentUser(Me())));
        AddTest("Count all members", async () => $"{await groups.GetStartTournamentUserCount()} members");
        AddTest("Empty all groups", async () => Result(await groups.FlusAllStarTournamentUserList()));

        // A function, so that each action reads the user who is current when it runs.
        LBUserDetail Me() => social.CurrentUser.User;

        static string Result(bool isDone) => isDone ? "Done" : "Not done";

        void AddTest(string name, Func<Task<string>> run) => app.Sockets.TesterActions.Add(
            new("Star tournament", name, () => run().ThenWith(app.Life, app.Game.Log, result => app.Ui.Toast(Words.Plain(result)))));

        async Task<string> Fetch()
        {
            loaded.Initialize();
            // A fetch that returns null counts as an empty group. Offline, SetUsers changes
            // nothing, and the list stays empty after Initialize.
            loaded.SetUsers(await groups.FetchStarTournamentUserList(Me()) ?? []);
            // Sorting comes before the text is built, because only the first three names are
            // shown.
            loaded.SortingAccordingToReachTruck();
            return $"{loaded.Users.Count} members: {string.Join(", ", loaded.Users.Take(3).Select(user => user.DisplayName))}";
        }
    }
}
