/*
 * Connects the rules of the team quest to the app, and adds tools for testers. PlugInto builds the
 * event from the events, the community and the figures, and hands it to a TeamEventStartCheck,
 * which gets a factory for the page and two callbacks for the button. The page, the callbacks and
 * the testers' tools all work on that one event object.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Team;

/// <summary>An event with quests that earn a team stars, and chests that the stars open.</summary>
public sealed class TeamQuestFeature : IFeature
{
    public const string Star = "teamevents/QuestStar";

    private static readonly TeamEventLook Look = new("Quest", Star,
        [("teamevents/QuestCardMine", "TeamQuest/Step1"), (Star, "TeamQuest/Step2"), ("rewards/ChestGold", "TeamQuest/Step3")])
    {
        TooFewMembers = "Your Team Should Have At Least {0} Members to Participate In Team Quest!",
        FinishedWord = "Button/Continue",
    };

    /// <summary>The rules of the team quest. Null if teams, events or the quests' figures are missing.</summary>
    public Vexo_TeamQuestEvent? Quest { get; private set; }

    public void PlugInto(GameApp app)
    {
        // All three have to be available when this runs. Otherwise it returns early, Quest stays
        // null and no start check is created.
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Find<TeamsFeature>()?.Community is not { } community
            || app.Game.Figures.Read<Vexo_TeamQuestData>() is not { } data) return;
        var quest = new Vexo_TeamQuestEvent(events, community.Social, data);
        Quest = quest;
        // The with expression copies face and leaves it unchanged, so the call to
        // face.OpensByItself runs the earlier condition and not this new one.
        var start = new TeamEventStartCheck(community, quest, Look, check => new Vexo_TeamQuestMainPopUp(check, quest), face => face with
        {
            Button = state => OnCheckForTeamQuestIcon(app.Ui, quest, state),
            OpensByItself = () => face.OpensByItself!.Invoke() || HasJustCompleted(quest),
        });
        // Gathered progress lives only in memory until it is stored, and SaveData stores it before
        // the app pauses.
        app.Game.Paused.Listen(quest.SaveData, app.Life);

        start.AddTesterField(new("Quest number", Star, "Finish", CompleteTeamQuestNumber));
        start.AddTesterField(new("Quest progress", "editor/IconGoals", "Add", AddProgressTeamQuest));
        start.AddTesterAction("Add 50 to the quest", () => quest.ForceAddProgress(50));
        start.AddTesterAction("Complete the next quest", CompleteNextQuest);
        start.AddTesterAction("Make the first chest ready to open", () => quest.SetRewardChestIDToCollect(0));
        start.AddTesterAction("Show the invitation again", quest.ClearKey);
        start.AddTesterAction("Add made-up members", () => AddFakeData(quest));

        string? CompleteTeamQuestNumber(int number)
        {
            // Testers count from 1 and the list from 0. A number outside the list is refused here,
            // because the index would throw later.
            if (number < 1 || number > data.TeamSingleQuestDatas.Count) return null;
            quest.ForceCompleteQuestWithID(number - 1);
            return $"Quest {number} is finished";
        }

        void CompleteNextQuest()
        {
            var quests = data.TeamSingleQuestDatas;
            // Counts only the unbroken run of done quests from the start. With quests 1, 2 and 4
            // done it gives 2, the index of quest 3.
            var countDone = quests.TakeWhile(task => quest.TeamQuestPlayerPrefs.myDoneTasks.Contains(data.GetQuestIDOf(task))).Count();
            // Once all quests are done, the last one is marked as done again.
            quest.ForceCompleteQuestWithID(Math.Min(countDone, quests.Count - 1));
        }

        string? AddProgressTeamQuest(int amount)
        {
            if (amount <= 0) return null;
            quest.ForceAddProgress(amount);
            return $"{amount} added to each goal of the quest";
        }
    }

    /// <summary>
    /// Turns false once the page has opened, because the page clears the progress data then. The
    /// same completion therefore doesn't open it twice.
    /// </summary>
    private static bool HasJustCompleted(Vexo_TeamQuestEvent quest) => quest.Social.APIHandler.IsLoadedUsersAndTeams
        && quest is { TeamQuestProgressAnimationData.isTaskCompleted: true, IsOver: false, Obstacle: TeamObstacle.None };

    /// <summary>While the player holds a quest, the event's button shows the goals with their amounts, and the progress.</summary>
    private static SideButtonState OnCheckForTeamQuestIcon(Ui ui, Vexo_TeamQuestEvent quest, SideButtonState state)
    {
        var own = quest.TeamQuestPlayerPrefs;
        // A player without a quest has an empty id, which matches no quest, so the button keeps
        // its usual state.
        if (quest.IsOver || quest.teamQuestData.GetQuestOf(own.myActiveTask) is not { } task) return state;
        // At least one goal is expected, as goals[0] is read. With a single goal the second emblem
        // is null. Amounts of 20 and 20 give "x20", and 20 and 5 give "x20 x5".
        var goals = task.GetEventTargetData(ui).taskGoals;
        return state with
        {
            Face = "ui/ButtonRoundGreen",
            Emblem = goals[0].iconImage,
            SecondEmblem = goals.ElementAtOrDefault(1)?.iconImage,
            // Goals with the same amount share one entry.
            Amounts = string.Join(' ', goals.Select(goal => $"x{goal.requiredAmount}").Distinct()),
            Progress = (float)own.myActiveTaskProgress.Sum() / task.TotalTarget,
            CanCollect = state.CanCollect || quest.IsRewardCollectionPending(own.myActiveTask),
        };
    }

    private static void AddFakeData(Vexo_TeamQuestEvent quest)
    {
        var people = new TestPeople(quest.Social);
        people.GenerateDummyUsers(10);
        quest.fakeLBUserDetails.AddRange(people.AllUserList);
        // Comes after the list is filled, so that the update includes the new members.
        quest.UpdatedMembers();
    }
}
