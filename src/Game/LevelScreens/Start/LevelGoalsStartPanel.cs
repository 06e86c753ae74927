/*
 * Lists the type and amount of each goal in a dialog without a cross. Once open, it drops in from
 * above and starts the timer that closes it.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the goals before the first move, and closes by itself.</summary>
public sealed class LevelGoalsStartPanel : Dialog
{
    /// <summary>
    /// Counted from the opening, so it includes the drop of 0.25 s and leaves 0.65 s at rest.
    /// </summary>
    private const double StayTime = 0.9;
    private const float AboveScreen = -300;

    public LevelGoalsStartPanel(Ui ui, IReadOnlyList<Match3TargetItemBaseModel> goals, CandyLevelData? level = null)
        : base(ui, ui.Texts["Level/Goals"], hasCross: false)
    {
        PlayPopUpSound = false;
        Content.Add(new TargetPanel(ui, [.. goals.Select(goal => (goal.Type, goal.Amount))], level));
    }

    protected override void Opened()
    {
        Body.Begin().MoveFrom(Body.X, AboveScreen, 0.25, AutoEase.BackOut);
        Clock.After(StayTime, Close, Life);
    }
}
