using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A small scene of the season pass.</summary>
public abstract class PassScene : EventScene
{
    protected SeasonPassScreens Screens { get; private set; } = null!;

    protected Vexo_VerirEduzController Pass => Screens.Pass;

    protected int Coins => Game.MyDB.GetRewardData(RewardTypes.Coin);

    /// <summary>
    /// Gives the player the keys for all steps up to <paramref name="step"/> and <paramref name="moreKeys"/> more, and claims the steps
    /// before <paramref name="unclaimedFrom"/>.
    /// </summary>
    protected void ReachStep(int step, int moreKeys = 0, int unclaimedFrom = 0, bool isBought = false)
    {
        App.Plug(new SocialDataFeature());
        App.Plug(new TeamsFeature());
        Reach(EventKeys.SeasonPass);
        Screens = App.Plug(new SeasonPassFeature()).Screens!;
        var keysOfSteps = Enumerable.Range(0, step + 1).Sum(number => Screens.CurrentPassData.StepAt(number).passRewardTarget);
        Pass.AddSeasonPassKeys(keysOfSteps + moreKeys);
        if (isBought) Pass.OnSeasonPassPurchased();
        for (var claimed = 0; claimed < unclaimedFrom; claimed++)
        {
            Pass.OnClaimSeasonPassReward(claimed, SeasonPassState.NORMAL);
            Pass.OnClaimSeasonPassReward(claimed, SeasonPassState.PURCHASED);
        }
    }

    protected Vexo_VerirEduzUIPanel OpenPass() => Ui.Open(new Vexo_VerirEduzUIPanel(Screens));

    /// <summary>Presses until the show in front is gone.</summary>
    protected void FinishShow()
    {
        for (var presses = 0; presses < 20 && Ui.Panels is [.., RewardShow show]; presses++)
        {
            Click(show);
            AdvanceTime(0.5);
        }
    }
}
