using Dornapel.Game.App;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The progress of the goals, and what the player would lose by leaving now.</summary>
internal sealed class LevelLeaveConfirmation : Column
{
    /// <summary>The width of each goal when five stand side by side.</summary>
    private const float NarrowWidth = 132;

    /// <param name="isReal">False in a level from the editor or the testers' tools, where the player has nothing to lose.</param>
    public LevelLeaveConfirmation(GameApp app, MyCandyLevelMaster play, bool isReal) : base(Gap.Small)
    {
        var ui = app.Ui;
        app.Game.Log.Debug("Exit : ActivatePanelView :showTargetProgress");
        FillsWidth = true;
        var progress = ui.Inset(LevelTargetProgressPanel(ui, play));
        progress.MaxPerLine = TargetPanel.GoalsPerLine(play.Goals.Targets.Count);
        if (progress.MaxPerLine > 4)
        {
            progress.Spacing = Gap.Small;
            foreach (var goal in progress.Children) goal.Width = NarrowWidth;
        }
        Put(progress);
        if (!isReal) return;

        var losesLife = !app.SceneController.startedLevelWithUnlimitedLife;
        var eventRewardBoard = new LossCollectionBoard(app, losesLife);
        var stakeCount = eventRewardBoard.Children.Count;
        var losesOnlyLife = losesLife && stakeCount == 1;
        var key = stakeCount == 0 ? "Quit/Progress"
            : losesOnlyLife ? "Quit/Price"
            : "Quit/Stakes";
        Put(ui.Caption(ui.Texts[key]), stakeCount > 0 ? eventRewardBoard : null);
    }

    private static IEnumerable<Node> LevelTargetProgressPanel(Ui ui, MyCandyLevelMaster play)
    {
        if (play.Goals.isTargetItemExist) return play.Goals.Targets.Select(RowOf);

        // Only the coins that have flown in so far: those for the win aren't won yet.
        var coins = play.Goals.Coins?.ExtraCoinAmount ?? 0;
        return [new Column(Gap.None, ui.Picture("rewards/Coin", LevelQuitPopupTargetItem.Side), ui.Text($"{coins}"))];

        LevelQuitPopupTargetItem RowOf(Match3TargetItemBaseModel goal) => new(ui, Match3TargetItemsImages.Of(goal.Type, play.Data), goal);
    }
}
