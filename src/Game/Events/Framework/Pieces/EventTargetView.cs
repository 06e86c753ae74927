using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Framework;

/// <summary>Shows the one or two goals of a task side by side, with their amounts.</summary>
public sealed class EventTargetView(Ui ui, float size = 120, bool hasAmounts = true) : Column(Gap.None)
{
    /// <summary>Shows the goals. Without goals, or with more than two, the view stays empty.</summary>
    public EventTargetView SetUI(EventTargetData data)
    {
        var goals = data.taskGoals.Count <= 2 ? data.taskGoals : [];
        Refill(new Row(Gap.Tiny, goals.Select(goal => new Column(Gap.None, ui.Picture(goal.iconImage, size), Amount(goal)))));
        return this;
    }

    private Heading? Amount(QuestTaskGoal goal) => hasAmounts ? ui.Heading($"x{goal.requiredAmount}", size * 0.36f) : null;
}
