/*
 * Runs the task screen of a room. Opened registers PlayTaskWithChoiceSelection with
 * Areas.Execution, then tells the introduction or calls ShowTasks. A press goes through Buy and
 * the flight of the stars to PlayTask; the registered method then moves the camera, applies the
 * new look and reports back. OnTaskComplete follows with the dialogue, and after it come the
 * bubbles again or, when the room is complete, RevealArea. IsChoiceScreenOpen decides what the
 * back button does and whether it stays in view.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// The tasks of the current room: its progress, and a bubble for each task. A press on a bubble pays for the task, plays it, and
/// continues the story.
/// </summary>
public sealed class DecorationUIHandler : RoomOverlay
{
    private const float TopY = 112;
    private const double AnimationInDuration = 0.5;
    private const double AnimationOutDuration = 0.25;

    public bool IsChoiceScreenOpen { get; private set; }
    public Button LeftSideButton { get; }
    public Button RightSideButton { get; }
    public IReadOnlyList<RoomBubble> TasksThumbs => Bubbles.GetActiveTaskThumbs;

    /// <summary>The first task that the player can afford, or else the first one.</summary>
    public RoomBubble? Focused => TasksThumbs.OfType<HotspotClickable>().OrderByDescending(bubble => bubble.IsAffordable).FirstOrDefault();

    private readonly Control topPanel;
    private readonly ProgressBar progressSlider;
    private readonly RewardCounter stars;
    private readonly AvailableGiftPopupScript gift;
    private readonly Ribbon hint;

    private TaskManager Tasks => Areas.TaskManager;

    public DecorationUIHandler(RoomPage page) : base(page)
    {
        Name = "Tasks";
        // Starts at y = -112 - 120 = -232, the same place to which PlayHideAnimations returns it.
        topPanel = Body.Add(new Control { Place = new(0, -TopY - 120), Pivot = TopLeft });
        var plate = topPanel.Add(new Panel(Ui.Art["ui/PanelSmall"]) { Size = new(736, 160), X = 402 });
        var title = plate.Add(Ui.Text(Texts.NameOf(Room.Content.Layout.Name), 42));
        title.Place = new(332, 46);
        title.SingleLineWidth = 520;
        progressSlider = plate.Add(new ProgressBar(Stage, 590) { Place = new(336, 106) });
        gift = plate.Add(new AvailableGiftPopupScript(Ui, Areas.Episodes.RewardsOf(Area), 140) { Place = new(660, 84) });
        stars = topPanel.Add(new RewardCounter(Ui, RewardTypes.Star, 236) { X = 934 });
        hint = Body.Add(new Ribbon(Ui, Texts["Rooms/ChooseAgain"], height: 120) { Place = new(540, 124), MaxWidth = 860, Scale = 0 });
        LeftSideButton = AddCornerButton(BackButton(), isLeft: true);
        RightSideButton = AddCornerButton(PaletteButton(ShowChoicePanel), isLeft: false);
        // Slide tells a button's side by the half of the screen it is in, so each button has to
        // start on its own side.
        LeftSideButton.X = -120;
        RightSideButton.X = Width + 120;
    }

    protected override void Opened()
    {
        // Ends when the panel closes, or earlier with the panel's own life. The listener and the
        // registration below depend on it.
        var whileOpen = new Life(Life);
        var execution = Areas.Execution;
        var hub = Ui.Game.Vexo_GameDelegates;
        Closed += whileOpen.End;
        execution.CallAreaManagerTask = PlayTaskWithChoiceSelection;
        execution.OnTaskCompleted.Listen(task => OnTaskComplete(task, whileOpen), whileOpen);
        hub.RaiseOnChangeTaskView(isOn: true);
        whileOpen.AtEnd(() =>
        {
            // Unregisters before the running task is finished, so that Execution no longer holds a
            // method of a closing panel.
            execution.CallAreaManagerTask = null;
            execution.FinishCurrentTask();
            hub.RaiseOnChangeTaskView(isOn: false);
        });

        // Fills the bar without animation. ShowTasks animates it later, when the panel has come
        // down.
        SetProgressBar(seconds: 0);
        if (Areas.Save.ShouldTriggerIntroduction(Area)) AreaChangeComplete();
        else ShowTasks();
    }

    protected override void HidePanel()
    {
        // Going back from the choice screen leads to the tasks; only from there does it close the
        // panel.
        if (IsChoiceScreenOpen) ShowTasks();
        else Close();
    }

    /// <summary>
    /// The returned time is that of the panel and the buttons sliding out.
    /// </summary>
    protected override double OutEffectAnim()
    {
        Bubbles.HideThumb();
        PlayHideAnimations(topMove: true);
        Camera.ScrollToWorldPosition(Camera.DefaultPosition.X);
        return AnimationOutDuration;
    }

    /// <summary>Tells the introduction, because the player is in this room for the first time.</summary>
    private void AreaChangeComplete()
    {
        AllowOnlySkipping();
        RoomPage.TellIntroduction(Area, ShowTasks);
    }

    /// <summary>
    /// The common way back to the bubbles: after the introduction, the choice screen, a dialogue or
    /// a refused purchase. It lifts the block on presses that those steps have set.
    /// </summary>
    private void ShowTasks()
    {
        IsChoiceScreenOpen = false;
        AllowPresses();
        PlayShowAnimations();
        GenerateTaskIcons();
    }

    private void PlayShowAnimations()
    {
        hint.Shrink(0, 0.15);
        // The bar moves only after the panel has arrived, so that the player sees the progress.
        topPanel.MoveTo(0, TopY, AnimationInDuration, AutoEase.BackOut).Then(() => SetProgressBar(seconds: 0.5));
        Slide(LeftSideButton, isIn: true, wait: 0.1);
        // The palette button comes in only if there is a choice to change.
        Slide(RightSideButton, isIn: ActiveChoiceList().Count > 0, wait: 0.2);
    }

    private void GenerateTaskIcons()
    {
        Bubbles.Show(Tasks.ActiveTasks.Select(task => Room.GetDecorationObjectByTaskId(task.LocalNo)!)
            .Select(spot => new HotspotClickable(Ui, Room.Content, Tasks, spot, () => Buy(spot))));
        // The camera goes to an affordable task if there is one, and stays where it is if no task
        // is on offer.
        if (Focused is { } first) ScrollTo(first.Spot);
    }

    /// <summary>Slides a corner button in from its side, or out. It ignores presses while it is out.</summary>
    private void Slide(Button button, bool isIn, double wait = 0)
    {
        // Distance from the button's own edge. On a screen 1080 wide, the right button rests at
        // 968 and hides at 1200.
        var fromSide = isIn ? 112 : -120;
        button.IsSolid = isIn;
        var seconds = isIn ? AnimationInDuration : AnimationOutDuration;
        Easer? ease = isIn ? AutoEase.BackOut : null;
        button.Begin().Wait(wait).MoveTo(button.X < Width / 2 ? fromSide : Width - fromSide, button.Y, seconds, ease);
    }

    /// <summary>
    /// Buy keeps the top panel in place, because the stars fly from its counter.
    /// </summary>
    private void PlayHideAnimations(bool topMove)
    {
        if (topMove) topPanel.MoveTo(0, -TopY - 120, AnimationOutDuration);
        // The player leaves the choice screen by the left button, so it stays.
        Slide(LeftSideButton, isIn: IsChoiceScreenOpen);
        Slide(RightSideButton, isIn: false);
    }

    private void SetProgressBar(double seconds)
    {
        var done = Tasks.GetCompletedTasks(Area);
        var total = Tasks.GetTotalTasks(Area);
        progressSlider.FillTo(Tasks.GetAreaTaskProgress(Area) / 100, seconds);
        progressSlider.Words = done == total ? Texts["Completed"] : $"{done}/{total}";
        // The gift shows how many tasks remain: with 3 of 8 done, the bar reads 3/8 and the gift
        // gets 5.
        gift.SetDescription(total - done);
    }

    private void ShowChoicePanel()
    {
        // Has to be set before PlayHideAnimations, which reads it to keep the left button in view.
        IsChoiceScreenOpen = true;
        PlayHideAnimations(topMove: true);
        Bubbles.HideThumb();
        ShowHintAndBackButton(isShown: true);
        AllowOnlySkipping();
        // The choice bubbles appear, and presses count again, only once the camera has arrived.
        Camera.SetDefaultCameraPosition(0.2, () =>
        {
            AllowPresses();
            // While the player is choosing, the hint and the back button make way.
            GenerateChoiceIcons(isChoosing => ShowHintAndBackButton(!isChoosing));
        });

        void ShowHintAndBackButton(bool isShown)
        {
            Slide(LeftSideButton, isIn: isShown);
            if (isShown) hint.Grow(1, 0.25, AutoEase.BackOut);
            else hint.Shrink(0, 0.25);
        }
    }

    private void Buy(DecorationObject spot)
    {
        // Ignores presses while another step is under way or the panel is closing.
        if (IsBusy || !IsOpen) return;
        if (!Tasks.CanAfford(spot.Task))
        {
            OpenNotEnoughBuildPanel();
            return;
        }

        // Looked up before HideThumb, because TasksThumbs lists only bubbles that are still solid.
        var bubble = FindTaskThumbById(spot.Task.LocalNo);
        spot.IsAboutToChange = true;
        AllowOnlySkipping();
        Stage.Sound("ButtonTap");
        bubble.PlayClickAnimation();
        Bubbles.HideThumb(but: bubble);
        PlayHideAnimations(topMove: false);
        // The order is camera, stars, payment. Nothing has been paid until Pay runs.
        ScrollTo(spot, () => bubble.PlayStarDeductionAnimation(RoomPage.SkippableMotions, stars.Icon, Pay));

        void Pay()
        {
            var isPlaying = Areas.Execution.PlayTask(spot.Task.LocalNo);
            // Without this, a refused task would leave the player with no bubbles and with presses
            // blocked.
            if (!isPlaying) ShowTasks();
        }
    }

    /// <summary>
    /// Close is handed over as the way to leave: whoever closes that dialog without getting a star
    /// leaves the tasks too.
    /// </summary>
    private void OpenNotEnoughBuildPanel() => Ui.Open(new NotEnoughBuildPanel(RoomPage.App, Close));

    private HotspotClickable FindTaskThumbById(int task) =>
        TasksThumbs.OfType<HotspotClickable>().First(bubble => bubble.Spot.Task.LocalNo == task);

    /// <summary>
    /// Tasks arrive here from Buy, but also from other callers of PlayTask such as
    /// AutoTaskController, so the spot and the screen are prepared again. The argument then reports
    /// that the task has been played.
    /// </summary>
    private void PlayTaskWithChoiceSelection(TaskData task, Action then)
    {
        var spot = Room.GetDecorationObjectByTaskId(task.LocalNo)!;
        spot.IsAboutToChange = true;
        TaskPerform();
        LookAt(() =>
        {
            if (task.ShouldHideCharacterForTask) Room.CharacterDecorationObject.MakeWay(Play);
            else Play();
        });

        void LookAt(Action arrived)
        {
            // A task without a zoom value gets a plain scroll to its spot.
            if (task.ZoomValue > 0) task.SetCameraPosition(Camera, arrived);
            else ScrollTo(spot, arrived);
        }

        void Play()
        {
            // A task without a choice uses look 0, and so does a choice that ends without a pick.
            if (!task.IsChoiceTask) spot.ApplyChoice(choice: 0, Rejoice);
            else ShowChoiceSelectionWithPreview(spot, mayClose: false, picked => spot.ApplyChoice(picked ?? 0, Rejoice));
        }

        void Rejoice()
        {
            spot.IsAboutToChange = false;
            Ui.Game.Vexo_GameDelegates.Raise_AreaTaskAnimationEnd();
            Room.CharacterDecorationObject.TakePlaces(Tasks.IsTaskCompleted, walks: true);
            Room.CharacterDecorationObject.FadeIn();
            Room.CharacterDecorationObject.Cheer();
            Room.Sound("levelcompleteCharacterClap");
            Camera.ZoomCamera(Camera2D.ZoomSoftLimit);
            RoomPage.SkippableMotions.Begin(this).Wait(1.1).Then(() =>
            {
                // The task may have ended during the celebration. Its callback is then out of
                // date, so only the bubbles are brought back.
                var hasEndedAlready = Areas.Execution.CurrentTask != task;
                if (hasEndedAlready) ShowTasks();
                else then();
            });
        }
    }

    /// <summary>Removes everything that would cover the task while it plays.</summary>
    private void TaskPerform()
    {
        // After Buy, presses are already blocked.
        if (!IsBusy) AllowOnlySkipping();
        IsChoiceScreenOpen = false;
        Bubbles.HideThumb();
        PlayHideAnimations(topMove: true);
    }

    private void OnTaskComplete(TaskData task, Life whileOpen)
    {
        // Closing the panel completes the running task, but no dialogue follows.
        if (whileOpen.HasEnded) return;
        // The dialogue comes first, so even the last task of a room has its story told before the
        // reveal.
        RoomPage.Dialogues.StartDialogue(Area, task.LocalNo, () =>
        {
            if (Tasks.IsCurrentAreaComplete) RevealArea();
            else ShowTasks();
        });
    }

    private void RevealArea()
    {
        // Comes before the reveal, so that finishing the room doesn't depend on the player
        // watching to the end.
        Areas.Episodes.FinishCurrentArea();
        var reveal = new SimpleAreaReveal(Room, Camera, Areas.Save.GetAreaData(Area), Stage.Log);
        // Both handlers are attached before the camera move below can start the reveal. Skipping
        // it becomes possible only once it has started.
        reveal.OnAreaRevealStarted += () => AllowOnlySkipping(StopRevealArea);
        reveal.OnAreaRevealCompleted += OnAreaRevealCompleted;
        // Stops the reveal if the panel goes away in the middle of it.
        Life.AtEnd(reveal.StopReveal);
        AllowOnlySkipping();
        // The move takes 0.3 seconds if the camera is already in place, and otherwise 1.
        Camera.SetDefaultCameraPosition(Camera.CameraPosition == Camera.DefaultPosition ? 0.3 : 1, reveal.StartReveal);

        // Skipping leads to the same ending as watching the whole reveal.
        void StopRevealArea()
        {
            reveal.CompleteAllImmediately();
            OnAreaRevealCompleted();
        }

        void OnAreaRevealCompleted()
        {
            // StopRevealArea is left out this time, because the reveal is over.
            AllowOnlySkipping();
            EpisodeCompleteController.WellDoneScreenAppear(Ui, Areas, Area, Room.Content, Life, Close);
        }
    }
}
