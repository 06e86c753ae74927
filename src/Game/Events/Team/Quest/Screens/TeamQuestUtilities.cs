using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Team;

public static class TeamQuestUtilities
{
    extension(Vexo_TeamSingleQuestData quest)
    {
        public EventTargetData GetEventTargetData(Ui ui) => new([.. quest.TaskSingleQuestGoalDatas.Select(goal =>
            new QuestTaskGoal(ui.Art.GetTargetSpirteForCollection(goal.TaskTarget).Name, goal.TaskTarget, goal.RequiredAmount))]);

        public Words InfoString(Ui ui) =>
            ui.Texts[quest.QuestInfoString, [.. quest.TaskSingleQuestGoalDatas.Select((goal, i) => ($"{i}", (object)goal.RequiredAmount))]];
    }

    public static Words TakenText(this TeamQuestSinglQuestCalculationData places, Ui ui) =>
        ui.Texts["{0}/{1} is taken", ("0", Math.Min(places.Taken, places.totalQuestsNumber)), ("1", places.totalQuestsNumber)];
}
