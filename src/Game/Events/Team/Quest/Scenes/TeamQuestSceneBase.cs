using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>The team has 23 stars, and the player won one of them. The player has also opened the first chest.</summary>
public abstract class TeamQuestSceneBase : TeamEventScene
{
    protected Vexo_TeamQuestEvent Quest { get; private set; } = null!;

    protected Vexo_TeamQuestMainPopUp Page => Ui.Panels.OfType<Vexo_TeamQuestMainPopUp>().Single();

    /// <param name="questNumber">The number of the quest that the player holds, from 1.</param>
    protected void Begin(int questNumber, int progress)
    {
        var period = Reach(EventKeys.TeamQuest);
        (int Active, int[] Done)[] questsOfMates =
            [(1, [3, 6, 7, 8, 9, 10, 11, 12]), (2, [3, 5, 6, 7, 8, 9]), (4, [1, 2, 3, 5, 6]), (6, []), (5, [3, 7, 8])];
        foreach (var (mate, (active, done)) in Mates.Zip(questsOfMates))
            mate.TeamQuestPrefsDatastring = new Vexo_TeamQuestPlayerPrefs
            {
                EventStartDate = period.Id,
                currentTeamID = ClubId,
                myActiveTask = $"TeamQuest_{active}",
                myDoneTasks = [.. done.Select(number => $"TeamQuest_{number}")],
            }.ToText();
        Enter();
        // Leaves the player a few levels to win.
        Game.SPrefs.SetInt(DBKeys.Level, 98);
        Quest = App.Plug(new TeamQuestFeature()).Quest!;
        Quest.ForceCompleteQuestWithID(index: 2);
        Quest.OnQuestEventDataClaim("TeamQuest_Chest_1");
        Quest.OnChooseQuest(Quest.teamQuestData.TeamSingleQuestDatas[questNumber - 1]);
        Quest.ForceAddProgress(progress);
        // The page must not play the progress that the player begins with.
        Quest.OnProgressAnimationFetched();
    }
}
