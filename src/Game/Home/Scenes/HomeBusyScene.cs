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
        Game.Rewards.Grant([new(RewardTypes.Coin, 1950), new(RewardTypes.Star, 3)]);
        Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, 3);
        Reach(new(CharType.Character, 2), done: 5);
        Show("season/ButtonSeasonPass", hours: 493, progress: 0.6f);
        Show("races/ButtonChefLeague", hours: 62);
        Show("season/ButtonCookRush", hours: 1.99, progress: 0.3f);
        foreach (var outOfView in new[] { "races/ButtonChefBattle", "teamevents/QuestButton", "minigames/ButtonSecretBox" })
            Show(outOfView, hours: 30);
        var today = Ui.Texts["Home/Today"];
        App.Sockets.SideButtons.Add(new("Gift", "shop/SideDailyReward", () => new() { CanCollect = true, Caption = today }, DoNothing)
        { PrefersRight = true });
        Show("quests/ButtonWeeklyMenuLocked", hours: 157, progress: 0.6f, isRight: true);
        Show("season/ButtonTaskHunt", hours: 78, isRight: true);
        var full = 0f;
        App.Sockets.SideButtons.Add(new("Pig", "shop/SideSavings", () => new() { CanCollect = full >= 1, Progress = full }, DoNothing)
        { PrefersRight = true });
        App.Sockets.Pages.Add(new(HomePage.Team, () => StandInPages.Make(Ui, HomePage.Team)) { Badge = () => 4 });
        Ui.SceneLayer.Add(App.Home.Make().View);
        var buttons = App.Home.Screen!.SideButtons;

        Step("fill the pig", () => full = 1);
        Expect("the pig keeps its place", () => buttons.Right[3].Name == "Pig");
        Step("scroll to the pig", () => Click(buttons.Find("Pig")!));
    }

    private void Show(string picture, double hours, float? progress = null, bool isRight = false)
    {
        var end = Game.Calendar.Now.AddHours(hours);
        App.Sockets.SideButtons.Add(new(picture, picture, () => new() { EndsAt = end, Progress = progress }, DoNothing)
        { PrefersRight = isRight });
    }
}
