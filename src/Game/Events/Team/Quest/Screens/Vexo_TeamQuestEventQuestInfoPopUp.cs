/*
 * Shows one quest in a panel that is built once, from the state calculated in the constructor. The
 * button leads either to leaving the quest or to taking it, with a question first if progress
 * would be lost. Taking is asynchronous: OnChooseSelectedTask asks the rules for a place, and
 * ShowChoice handles the answer, during which time the panel may have been closed. On success the
 * player's picture drops into the first free slot, which was remembered while the slots were
 * built, and the panel closes itself.
 */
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
    private const int SlotsPerRow = 5;
    private const float SlotSize = 136;

    private readonly Community community;
    private readonly Vexo_TeamQuestEvent rules;
    private readonly Vexo_TeamSingleQuestData quest;
    /// <summary>
    /// Null if no slot was free when the panel was built.
    /// </summary>
    private Column? firstFreeSlot;
    /// <summary>
    /// True from the request for a place onwards. It is reset only if no answer came, so a second
    /// tap can't ask for another place.
    /// </summary>
    private bool isChosen;

    public Vexo_TeamQuestEventQuestInfoPopUp(Community community, Vexo_TeamQuestEvent rules, Vexo_TeamSingleQuestData quest)
        : base(community.Ui, community.Ui.Texts["TeamQuest/Quest"], width: 960)
    {
        this.community = community;
        this.rules = rules;
        this.quest = quest;
        Name = "TeamQuestDetail";

        var state = rules.InitializeTeamQuestEventCalculationData().GetQuestCalculationDataOf(quest);
        // A quest that the player holds or has completed shows a progress view for each goal. Any
        // other quest shows the plain goals, since the player has no progress in it.
        Node goals = state.IsQuestCompletedByMe || state.IsQuestRunningByMe
            ? new Column(Gap.Tiny, quest.TaskSingleQuestGoalDatas.Select((goal, i) => SetProgressView(state, goal, i)))
            : new EventTargetView(Ui).SetUI(quest.GetEventTargetData(Ui));
        var eventQuestInfoText = Ui.Caption(quest.InfoString(Ui), TypeSize.Small - 2);
        // A completed quest or a finished event needs no reason why the quest is out of reach.
        // Null leaves the text out below.
        var refusal = state.isQuestCompleted || rules.IsOver ? null : rules.WhyOutOfReach(quest);

        Content.Spacing = Gap.Medium;
        Content.Put(
            eventQuestInfoText, Ui.Inset(goals), RewardOrStamp(state),
            Ui.Caption(state.TakenText(Ui), TypeSize.Small), SetCompletedQuestUsersInformation(state),
            refusal is null ? null : Ui.Text(Texts[refusal]),
            SetQuestChangeButton(state));
    }

    private Vexo_TeamQuestProgressView SetProgressView(TeamQuestSinglQuestCalculationData state, Vexo_TaskSingleQuestGoalData goal, int i)
    {
        var view = new Vexo_TeamQuestProgressView(Ui, goal);
        // ProgressOf takes a goal's index and no quest, so it fits the quest that is running. A
        // completed quest shows the full amounts instead.
        var count = state.IsQuestCompletedByMe ? goal.RequiredAmount : rules.TeamQuestPlayerPrefs.ProgressOf(i);
        // The goals fill one after another: with three of them, the delays are 0.3, 0.65 and 1
        // second.
        view.SetProgressAnimation(count, duration: 0.4, delay: 0.3 + 0.35 * i);
        return view;
    }

    private Node RewardOrStamp(TeamQuestSinglQuestCalculationData state)
    {
        if (state.isQuestCompleted) return Ui.Picture("teamevents/QuestDone", 104);
        var stars = new Row(Gap.Tiny, Ui.Picture(TeamQuestFeature.Star, 72), Ui.Text($"{quest.StarRewardOfQuest}"));
        var tick = state.IsPaidBefore ? Ui.Picture("ui/Checkmark", 72) : null;
        return new Row(Gap.Large, stars, new Row(Gap.Tiny, Ui.SmallPrize(quest.QuestReward, TypeSize.Body), tick));
    }

    /// <summary>The player is shown first, then the members who have completed the quest.</summary>
    private Node SetCompletedQuestUsersInformation(TeamQuestSinglQuestCalculationData state)
    {
        var slotCount = quest.TotalNumberOfTasks;
        // True sorts before false in descending order, and the sort is stable, so the player comes
        // first and the others keep their order of done before running. With 5 slots, 3 done
        // members and the player still running, the slots hold the player, the 3 members and a
        // free one.
        var takers = state.completedQuestByParticipants.Select(user => (User: user, IsDone: true))
            .Concat(state.runningQuestByParticipants.Select(user => (User: user, IsDone: false)))
            .OrderByDescending(taker => taker.User.ID == community.Me.ID).Take(slotCount).ToList();
        // Take above limits the takers to the slots, so this count can't be negative, which Range
        // would reject.
        var free = Enumerable.Range(takers.Count, slotCount - takers.Count).Select(_ => FreeSlot()).ToList();
        firstFreeSlot = free.FirstOrDefault();

        // Seven slots, for example, give a row of five and a row of two.
        var rows = takers.Select(taker => TakenSlot(taker.User, taker.IsDone)).Concat(free).Chunk(SlotsPerRow);
        var well = Ui.Well(Theme with { Well = "teamevents/WellQuest" }, rows.Select(slots => new Row(Gap.Tiny / 2, slots)));
        well.FillsHeight = false;
        well.Padding = new(Gap.Tiny, Gap.Medium + Gap.Tiny, Gap.Tiny, Gap.Medium);
        return well;
    }

    /// <summary>
    /// Offers taking the quest first, then leaving it. Null means that the player can do neither,
    /// for instance with the running quest once the event is over.
    /// </summary>
    private TextButton? SetQuestChangeButton(TeamQuestSinglQuestCalculationData state)
    {
        if (rules.CanChoose(quest))
            return Ui.MainButton(Texts[rules.DoIHaveAnyActiveTask ? "TeamQuest/Switch" : "Team/Choose"], OnButtonClick_SelectTask);
        if (state.IsQuestRunningByMe && !rules.IsOver)
            return Ui.Button(Texts["Button/Leave"], OnButtonClick_LevelTask, Tint.Red, 440);
        return null;
    }

    private Column FreeSlot() => NamedSlot(
        new Row(Gap.None) { Size = new(SlotSize), Corner = 28, Fill = Colour.Of("#1c6e2a"), Border = Colour.Of("#8fd47a") },
        Texts["TeamQuest/Free"]);

    private Column TakenSlot(LBUserDetail user, bool isDone)
    {
        var picture = new ProfilePictureController(community, user, SlotSize) { IsSolid = false };
        if (isDone) picture.Add(Ui.Picture("teamevents/QuestDone", 60)).Anchor = new(0.88f);
        return NamedSlot(picture, Words.Plain(user.DisplayName));
    }

    private Column NamedSlot(Node picture, Words name) =>
        new(Gap.Tiny, picture, Ui.OneLine(name, TypeSize.Tiny, Colour.White)) { Width = 158 };

    /// <summary>
    /// Switching loses the progress of the current quest, so it needs a confirmation. A player
    /// without a quest goes straight on.
    /// </summary>
    private void OnButtonClick_SelectTask()
    {
        if (isChosen) return;
        if (rules.DoIHaveAnyActiveTask) Ask("Do you want to switch Quest? Current Progress will be lost !", OnChooseSelectedTask);
        else OnChooseSelectedTask();
    }

    /// <summary>Leaves the quest, if the player confirms it.</summary>
    private void OnButtonClick_LevelTask() => Ask("Do you want to Leave Quest? Current Progress will be lost !", OnChooseToLeaveTask);

    private void OnChooseToLeaveTask()
    {
        // Without a connection, the team's record would bring the quest back at the next start.
        if (!community.CanActOnline()) return;
        rules.OnLeaveQuest(quest);
        Close();
    }

    private void Ask(string question, Action yes) =>
        Ui.ShowConfimationPopUp(Texts["Are you sure?"], Texts[question], yes, owner: Life);

    private void OnChooseSelectedTask()
    {
        // Checks again, because the answer to the question may come after the panel has closed or
        // a place has been requested.
        if (!IsOpen || isChosen || !community.CanActOnline()) return;
        // Set before the request starts, so that taps during the wait are ignored.
        isChosen = true;
        community.Await(rules.TakePlace(quest), ShowChoice);
    }

    /// <param name="hasPlace">False if somebody else has taken the last place meanwhile. Null if the cloud didn't answer.</param>
    private void ShowChoice(bool? hasPlace)
    {
        if (hasPlace is null)
        {
            // No answer came, so the button works again and the player can retry.
            isChosen = false;
            Ui.Toast(ToastMessage.Offline);
            return;
        }

        if (hasPlace is false) Ui.Toast("TeamQuest/NoPlace");
        // The player may have closed the panel during the wait. The message about a lost place has
        // been shown by then, and there is nothing left to draw.
        if (!IsOpen) return;
        // Without a free slot on the panel there is nowhere to put the picture, so it closes at
        // once, even if the place was won.
        if (hasPlace is false || firstFreeSlot is null)
        {
            Close();
            return;
        }

        // The slot's children are in the order of NamedSlot: the picture, then the name. The
        // player's picture starts 140 above the slot at one and a half times its size.
        var own = firstFreeSlot.Children[0].Add(new ProfilePictureController(community, community.Me, SlotSize) { IsSolid = false });
        own.Anchor = new(0.5f);
        own.Y = -140;
        own.Scale = 1.5f;
        ((Label)firstFreeSlot.Children[1]).Words = Words.Plain(community.Me.DisplayName);
        // The picture falls to the slot's centre while it shrinks to full fit. The panel closes
        // 0.3 seconds after the sound, so the player sees the place taken.
        own.MoveTo(0, 0, 0.2, AutoEase.QuadIn).Shrink(1, 0.2).Then(() => Stage.Sound("PlaceSound")).Wait(0.3).Then(Close);
    }
}
