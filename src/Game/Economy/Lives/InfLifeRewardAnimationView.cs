/*
 * Shows a gift of unlimited lives, and grants it first unless the caller has done so. The private
 * constructor makes PlayWelcomeRewardAnimation the way in, which grants before it opens the view,
 * so the gift does not depend on the view being closed.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Welcomes the player with some minutes of unlimited lives.</summary>
public sealed class InfLifeRewardAnimationView : PresentShow
{
    private InfLifeRewardAnimationView(Ui ui, int minutes) : base(
        ui, new(RewardTypes.Unlimited_Life, minutes), ui.Texts["Lives/Welcome"], ui.Texts["Time/Min", minutes],
        ui.Texts["Lives/Unlimited"], ui.Texts["Lives/PlayFreely"])
    {
    }

    /// <param name="saveRewardDataInDB">False if the caller has already granted the minutes.</param>
    public static InfLifeRewardAnimationView PlayWelcomeRewardAnimation(
        Ui ui, int minutes, Action? actionToCallOnAnimationOver = null, bool saveRewardDataInDB = true)
    {
        if (saveRewardDataInDB) ui.Game.Rewards.Grant([new(RewardTypes.Unlimited_Life, minutes)]);
        var view = new InfLifeRewardAnimationView(ui, minutes);
        view.Closed += () => ui.Stage.Sound("HammerReachUpperBar");
        // Adding null to an event does nothing, so the callback may be left out.
        view.Closed += actionToCallOnAnimationOver;
        return ui.Open(view);
    }
}
