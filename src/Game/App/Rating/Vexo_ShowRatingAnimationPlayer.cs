using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Asks for a rating after a win, and then waits some levels before the next time.</summary>
/// <param name="ask">Opens the panel, and calls back when it has closed.</param>
internal sealed class Vexo_ShowRatingAnimationPlayer(GameApp app, Action<Action> ask) : BaseLevelSceneStartAnimation
{
    private SPrefs Prefs => app.Game.SPrefs;

    private int Level => app.Game.MyDB.CurrentLevel;

    /// <summary>The level from which the player may be asked again.</summary>
    private int NextLevelToAsk => Prefs.GetInt(DBKeys.IsLastAskedForReview);

    private bool HasRatedWell => Prefs.GetInt(DBKeys.IsAskedForReview) != 0;

    public override bool CheckForAnimationPlay() => app.SceneController.isWonLastLevel && Level >= Globalvariables.RateUsShowAfterLevel
        && Level >= NextLevelToAsk && !HasRatedWell;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        Prefs.SetInt(DBKeys.IsLastAskedForReview, Level + Globalvariables.RateUsIntervelAmountLevel);
        ask(actionToCallOnAnimationOver);
    }
}
