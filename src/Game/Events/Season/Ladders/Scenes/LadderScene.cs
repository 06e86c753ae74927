using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A small scene of one of the ladders.</summary>
public abstract class LadderScene : EventScene
{
    protected T Plug<T>(string eventName, T feature) where T : IFeature
    {
        Reach(eventName);
        return App.Plug(feature);
    }

    /// <summary>Claims this many steps, and fills a share of the next.</summary>
    protected static void AdvanceLadder(LadderEvent ladder, int steps, double shareOfNext = 0)
    {
        for (var step = 0; step < steps; step++)
        {
            ladder.AddIntoCollection(ladder.Current!.Goal);
            ladder.ClaimRewards();
        }

        ladder.AddIntoCollection((int)Math.Round((ladder.Current?.Goal ?? 0) * shareOfNext));
        // Prevents the home screen from showing these points flying in.
        (ladder as Vexo_BoosterFeastEvent)?.OnCollectionFinish();
        ladder.LastAddedProgress = 0;
    }

    protected void OpenHome() => Ui.SceneLayer.Add(App.Home.Make().View);

    /// <summary>Waits for a chest, and presses until its rewards are taken.</summary>
    protected void TakeChest()
    {
        for (var tenths = 0; tenths < 40 && Chest() is null; tenths++) AdvanceTime(0.1);

        var chest = Chest();
        for (var presses = 0; presses < 10 && chest is { IsOpen: true }; presses++)
        {
            AdvanceTime(0.35);
            chest.HandlePress();
        }

        Vexo_RewardChestClaimUI? Chest() => Ui.Panels.OfType<Vexo_RewardChestClaimUI>().FirstOrDefault();
    }
}
