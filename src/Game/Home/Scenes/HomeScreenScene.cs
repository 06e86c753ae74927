/*
 * Takes the home screen through growing button columns, scrolling, a change of tab, hidden bars
 * and going back. The buttons and the events page are registered in App.Sockets before
 * App.Home.Make builds the view. The steps share that one screen, and each starts from the state
 * that the previous one left.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Home;

/// <summary>The home screen around the first room, with made-up side buttons.</summary>
public sealed class HomeScreenScene : RoomScene
{
    protected override void Build()
    {
        Game.SPrefs.SetInt(DBKeys.Level, 12);
        const int stars = 3;
        Game.Rewards.Grant([new(RewardTypes.Coin, 1950), new(RewardTypes.Star, stars)]);
        // The top bar shows all stars at once, instead of counting up to them.
        Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, stars);
        Reach(new(CharType.Character, 1), done: 9);
        string[] pictures = ["Treasure", "DailyBonus", "Savings", "DailyReward", "StarterPack", "FestiveBag"];
        // The state functions capture this variable. Numbers below it return a state and the
        // others null, so 6 buttons are shown at first, and raising it to 12 adds numbers 6 to 11.
        var shown = pictures.Length;
        for (var i = 0; i < 12; i++)
        {
            // The closure needs its own copy, because a for loop has one i for all its rounds, and
            // it would be 12 by the time State runs.
            var number = i;
            var end = Game.Calendar.Now.AddHours(5.2 + 11 * i);
            SideButtonState? State() =>
                number < shown ? new() { EndsAt = end, CanCollect = number == 4, Count = number == 1 ? 1 : 0 } : null;
            // Odd numbers prefer the right, so the first six buttons make three in each column.
            App.Sockets.SideButtons.Add(new($"Side {i}", $"shop/Side{pictures[i % pictures.Length]}", State, DoNothing)
            { PrefersRight = i % 2 == 1 });
        }
        App.Sockets.Pages.Add(new(HomePage.Events, () => StandInPages.Make(Ui, HomePage.Events)) { Badge = () => 2 });
        Ui.SceneLayer.Add(App.Home.Make().View);
        var screen = App.Home.Screen!;

        Expect("each column has three buttons", () => screen.SideButtons is { Left.Count: 3, Right.Count: 3 });
        Step("let more events begin", () => shown = 12);
        Expect("the first buttons have kept their places", () => screen.SideButtons.Left is [{ Name: "Side 0" }, { Name: "Side 2" }, ..]);
        Step("scroll down", () => Click(screen.Find("More buttons")!));
        Step("open the leaderboard", () => Click(screen.Find("Leaderboard")!));
        Expect("the leaderboard is open", () => screen.Tabs.CurrentTabIndex == HomePage.Leaderboard);
        Step("go back", () => Type(Key.Escape));
        Step("hide the bars", () => screen.MoveCanvasAnimation(clear: true));
        Step("show the bars again", () => screen.MoveCanvasAnimation(clear: false));
        // The first Escape left the leaderboard. With no tab to go back from, this one opens the
        // question about quitting.
        Step("go back again", () => Type(Key.Escape));
        Expect("the game asks whether to quit", () => Ui.Panels is [ExitPanelController]);
    }
}
