/*
 * Draws one quest as a card whose parts are all created in the constructor and then shown or
 * hidden by state. SetUIData sets the resting look from the calculated state. The animation
 * methods change the same nodes for a while without touching the quest's data, so a later
 * SetUIData settles the card on the real values. Bar and numbers are separate: ShowProgress sets
 * both, while the progress animation moves the bar alone through Fill.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>A quest as a card: its goals, its reward or stamp, and the number of members who have taken it.</summary>
public sealed class Vexo_SingleTeamQuestInfoUI : Button
{
    public const float CardHeight = 410;

    public Vexo_TeamSingleQuestData teamSingleQuestData { get; }

    public Sprite Star { get; }

    private readonly Ui ui;
    private readonly EventTargetView eventTargetView;
    private readonly Row reward;

    /// <summary>The tick beside a reward that the player has already had with another team.</summary>
    private readonly Sprite paidBefore;

    private readonly ProgressBar progressFillBar;
    private readonly Sprite stamp;
    private readonly Label taskTakenText;

    public Vexo_SingleTeamQuestInfoUI(Ui ui, Vexo_TeamSingleQuestData quest, int number) : base(ui.Art["teamevents/QuestCard"])
    {
        this.ui = ui;
        teamSingleQuestData = quest;
        Name = $"Quest {number}";
        Clock = ui.Stage.Clocks.Real;

        eventTargetView = AddAt(-72, new EventTargetView(ui, 116).SetUI(quest.GetEventTargetData(ui)));
        paidBefore = ui.Picture("ui/Checkmark", 56);
        reward = AddAt(0, new Row(Gap.Tiny, ui.SmallPrize(quest.QuestReward, TypeSize.Small + 2), paidBefore));
        progressFillBar = AddAt(88, new ProgressBar(ui.Stage, 380, ProgressFill.Green) { Scale = 0.72f });
        stamp = AddAt(60, ui.Picture("teamevents/QuestDone", 104));
        taskTakenText = AddAt(142, ui.Caption("", TypeSize.Tiny));

        Star = Content.Add(ui.Picture(TeamQuestFeature.Star, 84));
        Star.Place = new(122, -162);
        // A single star needs no number, so the number appears from two stars on.
        if (quest.StarRewardOfQuest > 1) Star.Add(ui.Heading($"{quest.StarRewardOfQuest}", TypeSize.Small)).Anchor = new(0.5f, 0.9f);

        T AddAt<T>(float y, T node) where T : Node
        {
            Content.Add(node).Y = y;
            return node;
        }
    }

    /// <summary>
    /// Done wins over active when both are true, for the card's face as for its colours. A done
    /// quest shows the stamp in place of the reward.
    /// </summary>
    public void SetUIData(TeamQuestSinglQuestCalculationData state, int questProgress)
    {
        var isDone = state.isQuestCompleted;
        var isQuestActive = state.IsQuestRunningByMe;
        Face = ui.Art[
            isDone ? "teamevents/QuestCardDone"
            : isQuestActive ? "teamevents/QuestCardMine"
            : "teamevents/QuestCard"];
        stamp.IsVisible = isDone;
        reward.IsVisible = !isDone;
        progressFillBar.IsVisible = isQuestActive;
        paidBefore.IsVisible = state.IsPaidBefore;
        Star.IsVisible = isQuestActive || state.CanTakeQuest;
        eventTargetView.Opacity = isDone ? 0.7f : 1;
        // An active quest also shows its bar at 88, so the reward moves up to make room.
        reward.Y = isQuestActive ? 36 : 62;
        taskTakenText.Words = state.TakenText(ui);
        taskTakenText.Colour = isDone ? Colour.Of("#3d7a22") : Ink.Caramel;
        ShowProgress(questProgress);
    }

    public void ShowProgress(int questProgress)
    {
        Fill(questProgress);
        progressFillBar.Text = $"{questProgress}/{teamSingleQuestData.TotalTarget}";
    }

    /// <summary>Fills the bar. The numbers on it change when the card is next updated.</summary>
    public void OnPlayProgressAnimation(int startValue, int endValue)
    {
        ui.Stage.Sound("event_collection_progressBarLoop");
        // Halfway from 5 to 20 the value is 12.5, which Fill accepts as a fraction, so the bar
        // moves smoothly between whole steps.
        Begin().Change(0.6, t => Fill(double.Lerp(startValue, endValue, t)), AutoEase.QuadOut);
    }

    public void SwingIn(double delay)
    {
        // Hides and tilts the card at once, before the delay, so that it can't be seen at rest
        // before it swings in.
        Opacity = 0;
        Turn = -14;
        Begin().Wait(delay).Then().FadeIn(0.12).RotateTo(0, 0.45, AutoEase.BackOut);
    }

    /// <summary>
    /// Progress may exceed the target: 25 of 20 gives 1.25, which is clamped to a full bar.
    /// </summary>
    private void Fill(double questProgress) =>
        progressFillBar.Value = Math.Clamp((float)questProgress / teamSingleQuestData.TotalTarget, 0, 1);

    /// <summary>Slams the stamp down. Then the star shrinks and grows back.</summary>
    public void OnPlayTaskCompleteAnimation()
    {
        // Clears the space first, because the stamp lands where the reward and the bar are.
        reward.IsVisible = false;
        progressFillBar.IsVisible = false;
        stamp.IsVisible = true;
        stamp.Scale = 2.4f;
        // Sound, particles and the card's bounce wait for the shrink to end, so they coincide with
        // the moment the stamp lands.
        stamp.Shrink(1, 0.16, AutoEase.QuadIn).Then(() =>
        {
            ui.Stage.Sound("BellReach");
            ui.ItemMover.PlayHitParticle(stamp.ToSurface(stamp.Size / 2));
            this.DoClickAnimation();
            ui.EnableStarParticles(stamp);
        });
        // Starts at 0.25 seconds, shortly after the stamp has landed at 0.16. The star ends at its
        // normal scale of 1, ready for what follows.
        Star.Begin().Wait(0.25).Then().Shrink(0.75f, 0.15).Then().Grow(1, 0.1);
    }
}
