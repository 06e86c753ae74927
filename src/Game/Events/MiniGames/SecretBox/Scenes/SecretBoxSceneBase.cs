using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A small scene on a day of the secret box.</summary>
public abstract class SecretBoxSceneBase : EventScene
{
    protected SecretBoxFeature Feature => field ??= Plug();

    protected Vexo_SecretBoxController Box => Feature.Box!;

    /// <summary>The number of steps already won when a scene opens a game halfway. At least two remain.</summary>
    protected int Midway => Math.Min(7, Box.Data.MyRewardData.Count - 2);

    /// <summary>Returns the index of a cloche that hides coal, or of one that hides a reward.</summary>
    protected int Find(bool coal) => Box.Current!.randomizedWithFixData.ToList()
        .FindLastIndex(reward => (reward.SelectRewardType == RewardTypes.Coal) == coal);

    /// <summary>Opens a game in which this many steps are won.</summary>
    protected Vexo_SecretBoxView OpenGame(int steps, bool atCoal = false)
    {
        Box.OnPlayButtonClicked();
        Box.Begin();
        for (var step = 0; step < steps; step++) Box.ClickedOnGift(Find(coal: false));
        if (atCoal) Box.ClickedOnGift(Find(coal: true));
        return Ui.Open(new Vexo_SecretBoxView(Ui, Box, Feature.Shown!));
    }

    private SecretBoxFeature Plug()
    {
        Reach(EventKeys.SecretBox);
        Game.MyDB.SaveRewardData(RewardTypes.Coin, 1250);
        return App.Plug(new SecretBoxFeature());
    }
}
