using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Home;

/// <summary>
/// The player signs in, but the save on the device isn't the one in the account, so they choose between the two. At the next sign-in
/// they can still change to the other.
/// </summary>
public sealed class TwoGamesScene : RoomScene
{
    /// <summary>The panel takes this date for the day on which a save was last played.</summary>
    private const string LastPlayed = DBKeys.WelcomeRewardCollectDate;

    protected override void Build()
    {
        Reach(new(CharType.Character, 1), done: 11);
        var device = Game.CloudSave.UserData.GetUserData();
        device[DBKeys.Level] = 12;
        device[DBKeys.BuildStorage] = 4;
        device[DBKeys.CoinsStorage] = 1250;
        Reach(new(CharType.Character, 2), done: 9);
        var account = Game.CloudSave.UserData.GetUserData();
        account[DBKeys.Level] = 42;
        account[DBKeys.BuildStorage] = 9;
        account[DBKeys.CoinsStorage] = 6800;
        account[LastPlayed] = Timers.Text(Game.Days.Now.AddDays(-21));
        var answer = TwoGames.Ask(App, device, account);

        Step("choose the account's save", () => Click(Ui.Panels[^1].Tree().First(node => node.Name == "Your account")));
        Expect("the game continues with it", () => answer is { IsCompleted: true, Result: TwoGames.Choice.Account });
        device[LastPlayed] = Timers.Text(Game.Days.Now.AddDays(-2));
        Step("sign in again", () => answer = TwoGames.Ask(App, device, account, isAside: true));
        Step("choose the save that was set aside", () => Click(Ui.Panels[^1].Tree().First(node => node.Name == "Set aside")));
        Expect("the game continues with it", () => answer is { IsCompleted: true, Result: TwoGames.Choice.Device });
    }
}
