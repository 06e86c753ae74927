using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>The panel of a quest: its goals, the members who have taken it, and the button to take or leave it.</summary>
public sealed class Vexo_TeamQuestEventQuestInfoPopUp : Dialog
{
    private const int PerRow = 5;
    private const float Slot = 136;

    private readonly Community community;
    private readonly Vexo_TeamQuestEvent rules;
    private readonly Vexo_TeamSingleQuestData quest;
    private Column? freePlace;
    private bool isChosen;

    public Vexo_TeamQuestEventQuestInfoPopUp(Community community, Vexo_TeamQuestEvent rules, Vexo_TeamSingleQuestData quest)
        : base(community.Ui, community.Ui.Texts["TeamQuest/Quest"], width: 960)
    {
        this.community = community;
        this.rules = rules;
        this.quest = quest;
        Name = "TeamQuestDetail";
        var places = rules.InitializeTeamQuestEventCalculationData().GetQuestCalculationDataOf(quest);
        Node goals = places.IsQuestCompletedByMe || places.IsQuestRunningByMe
            ? new Column(Gap.Tiny, quest.TaskSingleQuestGoalDatas.Select((goal, i) => SetProgressView(places, goal, i)))
            : new EventTargetView(Ui).SetUI(quest.GetEventTargetData(Ui));
        Content.Spacing = Gap.Medium;
        var eventQuestInfoText = Ui.Caption(quest.InfoString(Ui), TypeSize.Small - 2);
        Content.Put(
            eventQuestInfoText, Ui.Inset(goals), Worth(places),
            Ui.Caption(places.TakenText(Ui), TypeSize.Small), SetCompletedQuestUsersInformation(places),
            !places.isQuestCompleted && !rules.IsOver && rules.WhyOutOfReach(quest) is { } reason ? Ui.Text(Texts[reason]) : null,
            SetQuestChangeButton(places));
    }

    private Vexo_TeamQuestProgressView SetProgressView(TeamQuestSinglQuestCalculationData places, Vexo_TaskSingleQuestGoalData goal, int i)
    {
        var view = new Vexo_TeamQuestProgressView(Ui, goal);
        var count = places.IsQuestCompletedByMe ? goal.RequiredAmount : rules.TeamQuestPlayerPrefs.ProgressOf(i);
        view.SetProgressAnimation(count, 0.4, 0.3 + 0.35 * i);
        return view;
    }

    private Node Worth(TeamQuestSinglQuestCalculationData places) => places.isQuestCompleted ? Ui.Picture("teamevents/QuestDone", 104)
        : new Row(Gap.Large, new Row(Gap.Tiny, Ui.Picture(TeamQuestFeature.Star, 72), Ui.Text($"{quest.StarRewardOfQuest}")),
            new Row(Gap.Tiny, Ui.SmallPrize(quest.QuestReward, TypeSize.Body),
                places.IsPaidBefore ? Ui.Picture("ui/Checkmark", 72) : null));

    /// <summary>The player is shown first, then the members who have completed the quest.</summary>
    private Node SetCompletedQuestUsersInformation(TeamQuestSinglQuestCalculationData places)
    {
        var takers = places.completedQuestByParticipants.Select(user => (User: user, IsDone: true))
            .Concat(places.runningQuestByParticipants.Select(user => (User: user, IsDone: false)))
            .OrderByDescending(taker => taker.User.ID == community.Me.ID).Take(quest.TotalNumberOfTasks).ToList();
        var free = Enumerable.Range(takers.Count, quest.TotalNumberOfTasks - takers.Count).Select(_ => Free()).ToList();
        freePlace = free.FirstOrDefault();
        var slots = takers.Select(taker => Taken(taker.User, taker.IsDone)).Concat(free).Chunk(PerRow);
        var well = Ui.Well(Theme with { Well = "teamevents/WellQuest" }, slots.Select(some => new Row(Gap.Tiny / 2, some)));
        well.FillsHeight = false;
        well.Padding = new(Gap.Tiny, Gap.Medium + Gap.Tiny, Gap.Tiny, Gap.Medium);
        return well;
    }

    private TextButton? SetQuestChangeButton(TeamQuestSinglQuestCalculationData places) => rules.CanChoose(quest)
        ? Ui.MainButton(Texts[rules.DoIHaveAnyActiveTask ? "TeamQuest/Switch" : "Team/Choose"], OnButtonClick_SelectTask)
        : places.IsQuestRunningByMe && !rules.IsOver ? Ui.Button(Texts["Button/Leave"], OnButtonClick_LevelTask, Tint.Red, 440) : null;

    private Column Free() => Named(
        new Row(0) { Size = new(Slot), Corner = 28, Fill = Colour.Of("#1c6e2a"), Border = Colour.Of("#8fd47a") }, Texts["TeamQuest/Free"]);

    private Column Taken(LBUserDetail user, bool isDone)
    {
        var picture = new ProfilePictureController(community, user, Slot) { IsSolid = false };
        if (isDone) picture.Add(Ui.Picture("teamevents/QuestDone", 60)).Anchor = new(0.88f);
        return Named(picture, Words.Plain(user.DisplayName));
    }

    private Column Named(Node picture, Words name) => new(Gap.Tiny, picture, Ui.OneLine(name, TypeSize.Tiny, Colour.White)) { Width = 158 };

    private void OnButtonClick_SelectTask()
    {
        if (isChosen) return;
        if (rules.DoIHaveAnyActiveTask) Ask("Do you want to switch Quest? Current Progress will be lost !", OnChooseSelectedTask);
        else OnChooseSelectedTask();
    }

    private void OnButtonClick_LevelTask() => Ask("Do you want to Leave Quest? Current Progress will be lost !", OnChooseToLeaveTask);

    private void OnChooseToLeaveTask()
    {
        rules.OnLeaveQuest(quest);
        Close();
    }

    private void Ask(string question, Action yes) =>
        Ui.ShowConfimationPopUp(Texts["Are you sure?"], Texts[question], yes, owner: Life);

    // The last place may have been taken while the player was looking.
    private void OnChooseSelectedTask()
    {
        if (!IsOpen || isChosen || !community.CanActOnline()) return;
        isChosen = true;
        community.Await(rules.TakePlace(quest), ShowChoice);
    }

    private void ShowChoice(bool? hasPlace)
    {
        isChosen = hasPlace is not null;
        if (hasPlace is null) Ui.Toast(ToastMessage.Offline);
        else if (hasPlace is false) Ui.Toast("TeamQuest/NoPlace");
        if (hasPlace is null || !IsOpen) return;
        if (hasPlace is false || freePlace is null)
        {
            Close();
            return;
        }

        var own = freePlace.Children[0].Add(new ProfilePictureController(community, community.Me, Slot) { IsSolid = false });
        own.Anchor = new(0.5f);
        own.Y = -140;
        own.Scale = 1.5f;
        ((Label)freePlace.Children[1]).Words = Words.Plain(community.Me.DisplayName);
        own.MoveTo(0, 0, 0.2, AutoEase.QuadIn).Shrink(1, 0.2).Then(() => Stage.Sound("PlaceSound")).Wait(0.3).Then(Close);
    }
}
