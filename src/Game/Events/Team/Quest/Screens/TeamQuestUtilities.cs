/*
 * Turns quest data into what the quest screens show: goals, description and the count of taken
 * places, plus a short burst of stars. The card and the quest's panel share these helpers, so both
 * word the same state alike.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Team;

public static class TeamQuestUtilities
{
    private const string TaskTakenFormat = "{0}/{1} is taken";

    extension(Vexo_TeamSingleQuestData quest)
    {
        public EventTargetData GetEventTargetData(Ui ui) => new([.. quest.TaskSingleQuestGoalDatas.Select(goal =>
            new QuestTaskGoal(ui.Art.GetTargetSpirteForCollection(goal.TaskTarget).Name, goal.TaskTarget, goal.RequiredAmount))]);

        /// <summary>The quest's description, in which {0} and {1} are the goals' amounts.</summary>
        public Words InfoString(Ui ui) =>
            ui.Texts[quest.QuestInfoString, [.. quest.TaskSingleQuestGoalDatas.Select((goal, i) => ($"{i}", (object)goal.RequiredAmount))]];
    }

    /// <summary>Shows twinkling stars around a node for three seconds.</summary>
    public static void EnableStarParticles(this Ui ui, Node around)
    {
        var starParticles = around.Add(new Particles(ui.Art, ui.Game.DiceFor("team event sparkles")) { Anchor = new(0.5f) });
        starParticles.Start(RewardBursts.Twinkles with { Rate = 6, Distance = new(30, 90), Size = new(26, 52) }, x: 0, y: 0);
        // The wait of 2.8 and the fade of 0.2 make up the three seconds. Removing the node at the
        // end keeps bursts from piling up on the node around which they play.
        starParticles.Begin(ui.Stage.Clocks.Real).Wait(2.8).Then().FadeOut(0.2).Then(starParticles.Remove);
    }

    /// <summary>
    /// The count is capped at the number of places: 6 takers of 5 places read as 5/5.
    /// </summary>
    public static Words TakenText(this TeamQuestSinglQuestCalculationData state, Ui ui) =>
        ui.Texts[TaskTakenFormat, ("0", Math.Min(state.Taken, state.totalQuestsNumber)), ("1", state.totalQuestsNumber)];
}
