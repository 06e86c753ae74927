/*
 * Shows one goal by counting up from zero to the amount reached, and lets the tick grow afterwards
 * if that amount meets the requirement. The constructor and each step of the animation go through
 * SetProgress.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>A goal of a quest: its picture, its progress bar, and a tick once it is reached.</summary>
public sealed class Vexo_TeamQuestProgressView : Row
{
    private readonly int maxProgressValue;
    private readonly ProgressBar progressFill;
    private readonly Sprite tick;

    public Vexo_TeamQuestProgressView(Ui ui, Vexo_TaskSingleQuestGoalData goal) : base(Gap.Tiny)
    {
        maxProgressValue = goal.RequiredAmount;
        Clock = ui.Stage.Clocks.Real;
        Add(new Sprite(ui.Art.GetTargetSpirteForCollection(goal.TaskTarget)) { Size = new(120) });
        progressFill = Add(new ProgressBar(ui.Stage, 560, ProgressFill.Green));
        tick = Add(ui.Picture("ui/Checkmark", 84));
        tick.Scale = 0;
        SetProgress(0);
    }

    /// <summary>
    /// With 4 reached, the step at t = 0.5 shows 2. The tick waits for the end of the count.
    /// </summary>
    public void SetProgressAnimation(int reached, double duration, double delay) =>
        Begin().Wait(delay).Then().Change(duration, t => SetProgress(reached * t), AutoEase.QuadOut).Then(() =>
        {
            if (reached >= maxProgressValue) tick.Grow(1, 0.25, AutoEase.BackOut);
        });

    private void SetProgress(double current)
    {
        // Only the fill is limited: 12 of 10 gives a full bar, but the text reads 12/10.
        progressFill.Value = Math.Clamp((float)current / maxProgressValue, 0, 1);
        progressFill.Text = $"{(int)current}/{maxProgressValue}";
    }
}
