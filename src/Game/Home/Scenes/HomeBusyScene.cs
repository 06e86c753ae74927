/*
 * Fills both sides of the home screen with event buttons and checks that one of them keeps its
 * place when its state changes. The buttons and the team page are registered in App.Sockets before
 * App.Home.Make builds the view. Each button has a function that returns its state from captured
 * values, so a step can change a button just by setting a local variable.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

/// <summary>The home at level 50 with all events running at once. The room must still be visible.</summary>
public sealed class HomeBusyScene : RoomScene
{
    protected override void Build()
    {
        Game.SPrefs.SetInt(DBKeys.Level, 50);
        const int stars = 3;
        Game.Rewards.Grant([new(RewardTypes.Coin, 1950), new(RewardTypes.Star, stars)]);
        // The top bar shows all stars at once, instead of counting up to them.
        Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, stars);
        Reach(new(CharType.Character, 2), done: 5);
        AddEventButton("season/ButtonSeasonPass", hours: 493, progress: 0.6f);
        AddEventButton("races/ButtonChefLeague", hours: 62);
        AddEventButton("season/ButtonCookRush", hours: 1.99, progress: 0.3f);
        foreach (var outOfView in new[] { "races/ButtonChefBattle", "teamevents/QuestButton", "minigames/ButtonSecretBox" })
            AddEventButton(outOfView, hours: 30);
        var today = Ui.Texts["Home/Today"];
        App.Sockets.SideButtons.Add(new("Gift", "shop/SideDailyReward", () => new() { CanCollect = true, Caption = today }, DoNothing)
        { PrefersRight = true });
        AddEventButton("quests/ButtonWeeklyMenuLocked", hours: 157, progress: 0.6f, isRight: true);
        AddEventButton("season/ButtonTaskHunt", hours: 78, isRight: true);
        // The pig's state function captures this variable. At 0 the pig can't be collected; the
        // step sets it to 1, which fills the progress and satisfies savings >= 1.
        var savings = 0f;
        App.Sockets.SideButtons.Add(new("Pig", "shop/SideSavings", () => new() { CanCollect = savings >= 1, Progress = savings }, DoNothing)
        { PrefersRight = true });
        App.Sockets.Pages.Add(new(HomePage.Team, () => StandInPages.Make(Ui, HomePage.Team)) { Badge = () => 4 });
        Ui.SceneLayer.Add(App.Home.Make().View);
        var buttons = App.Home.Screen!.SideButtons;

        Step("fill the pig", () => savings = 1);
        // The pig is the fourth button added with PrefersRight, so its index is 3.
        Expect("the pig keeps its place", () => buttons.Right[3].Name == "Pig");
        // Find scrolls to the button.
        Step("scroll to the pig", () => Click(buttons.Find("Pig")!));
    }

    /// <summary>
    /// The end is computed once, outside the state function, so that the remaining time runs down.
    /// Computed inside, it would move along with the clock.
    /// </summary>
    private void AddEventButton(string picture, double hours, float? progress = null, bool isRight = false)
    {
        var end = Game.Calendar.Now.AddHours(hours);
        App.Sockets.SideButtons.Add(new(picture, picture, () => new() { EndsAt = end, Progress = progress }, DoNothing)
        { PrefersRight = isRight });
    }
}
