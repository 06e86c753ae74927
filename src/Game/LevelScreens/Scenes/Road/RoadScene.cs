using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

/// <summary>A small scene around a level.</summary>
public abstract class RoadScene : AppScene
{
    protected LevelRoadData Data => field ??= Game.Figures.Read<LevelRoadData>()!;

    /// <summary>The player's coins. A new player has 500.</summary>
    protected int Coins => Game.MyDB.GetRewardData(RewardTypes.Coin);

    /// <summary>Brings the player to this level. From now on, advertisements take no time.</summary>
    protected void Reach(int level)
    {
        Ui.Ads = new InstantAds();
        App.Levels.Score.SetLevelCheat(level);
    }

    protected LevelEnterPopup OpenEntry(int level, DifficultyLook look) =>
        Ui.Open(new LevelEnterPopup(App, level, look, Data.randomBoosters));

    /// <summary>Opens the panel that follows a lost level.</summary>
    /// <param name="comfort">Chooses the words that comfort the player, and who says them. See <see cref="Comfort"/>.</param>
    protected LevelEnterPopup OpenRetry(int level, int lives, int comfort)
    {
        Reach(level);
        Game.HeartRefillTimer.SetLifeAmount(lives);
        var popup = new LevelEnterPopup(App, level, DifficultyLook.Normal, [], match3Mode: true);
        popup.SetFigure(new Comfort(Ui, comfort), Comfort.HiddenHeight);
        return Ui.Open(popup);
    }

    /// <summary>Starts a level up to its first move, with a part of each goal collected.</summary>
    /// <param name="share">The collected share of each goal.</param>
    protected MyCandyLevelMaster Begin(int level, double share = 0.5)
    {
        Reach(level);
        var play = App.Levels.Enter()!;
        App.Life.Own(play);
        App.Scene.NoteChange(MyScenes.Match3Scene, play);
        play.State.PlayLevel();
        AdvanceTime(2);
        foreach (var goal in play.Goals.Targets) play.Goals.AddToTargetItem(goal.Type, (int)(goal.Amount * share));
        return play;
    }

    protected void RunOutOfMoves(MyCandyLevelMaster play)
    {
        play.Moves.SetMoveLimit(1);
        play.Moves.TriggerMove();
        for (var i = 0; i < 20 && play.State.Step != PlayStep.OutOfMoves; i++) AdvanceTime(0.5);
    }
}
