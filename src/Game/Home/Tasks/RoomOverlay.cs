using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A panel over the room, in place of the home's bars. It doesn't darken the room, and closes when the room is removed.</summary>
public abstract class RoomOverlay : Popup
{
    /// <summary>
    /// The time in seconds after a press in which nothing can be skipped, so that a double click doesn't skip by mistake.
    /// </summary>
    private const double SkipDelay = 0.35;

    protected RoomPage RoomPage { get; }
    protected AreaDecorationObjectsManager Room { get; }
    protected InitializerManager Areas => RoomPage.Areas;
    protected Camera2D Camera => RoomPage.Camera;
    protected AreaId Area => Room.Content.Id;

    /// <summary>The layer of the bubbles. A drag on it moves the room.</summary>
    protected BubbleLayer Bubbles { get; }

    /// <summary>Whether something is playing that the player can only watch or skip.</summary>
    public bool IsBusy => skipArea.IsVisible;

    private readonly TouchAreaDetector skipArea;
    private Action? skip;
    private double skippableFrom;

    protected RoomOverlay(RoomPage page) : base(page.App.Ui)
    {
        RoomPage = page;
        Room = page.CurrentAreaDecorationObjectsManager!;
        PlayPopUpSound = false;
        PopupAnim = SelectPopupAnimation.None;
        BlackBG.IsVisible = false;
        Bubbles = Body.Add(new BubbleLayer(page.Camera, Room));
        skipArea = Body.Add(
            new TouchAreaDetector { Name = "Skip", IsMain = true, Size = Size, Pivot = TopLeft, Order = 10, IsVisible = false });
        skipArea.Pressed += Skip;
    }

    /// <summary>Opens the panel over the room, and moves the home's bars out of the way.</summary>
    /// <param name="closed">Called exactly once, however the panel closes.</param>
    public void OpenOverRoom(Action? closed = null)
    {
        var whileOpen = new Life(Life);
        var screen = RoomPage.App.Home.Screen;
        screen?.MoveCanvasAnimation(clear: true);
        Closed += whileOpen.End;
        whileOpen.AtEnd(() =>
        {
            if (screen is { Life.HasEnded: false }) screen.MoveCanvasAnimation(clear: false);
            closed?.Invoke();
        });
        Ui.Open(this, Room.Life);
    }

    /// <summary>Blocks all presses except for skipping.</summary>
    /// <param name="skip">Called when the player skips. By default, the running animations jump to their end.</param>
    protected void AllowOnlySkipping(Action? skip = null)
    {
        this.skip = skip;
        skipArea.IsVisible = true;
        skippableFrom = Clock.Now + SkipDelay;
    }

    protected void AllowPresses() => skipArea.IsVisible = false;

    /// <summary>Called by Escape and by the back button, while nothing is playing.</summary>
    protected abstract void HidePanel();

    protected sealed override void OnTryClose()
    {
        if (IsBusy) Skip();
        else HidePanel();
    }

    /// <summary>Shows a bubble at each spot that has a chosen look.</summary>
    /// <param name="choosing">Receives true when the player begins to choose, and false when they have finished.</param>
    protected void GenerateChoiceIcons(Action<bool> choosing)
    {
        Bubbles.Show(ActiveChoiceList().Select(spot => new ChoiceHotspotClickable(Ui, Room.Content, spot, () => ChoiceSelection(spot))));

        void ChoiceSelection(DecorationObject spot)
        {
            var oldChoice = spot.GetActiveChoiceIndex;
            spot.IsAboutToChange = true;
            Stage.Sound("ButtonTap");
            AllowOnlySkipping();
            Bubbles.HideThumb();
            choosing(true);
            if (spot.Task.ShouldHideCharacterForTask) Room.CharacterDecorationObject.MakeWay();
            ScrollTo(spot, () => ShowChoiceSelectionWithPreview(spot, mayClose: true, OnChoiceMade));

            void OnChoiceMade(int? picked)
            {
                if (picked is { } choice) spot.ApplyChoice(choice, () => OnChoiceComplete(cheers: true));
                else
                {
                    Stage.Log.Debug($"Choice selection cancelled for task {spot.Task.LocalNo}");
                    spot.ChoiceShowTask(oldChoice);
                    OnChoiceComplete(cheers: false);
                }
            }

            void OnChoiceComplete(bool cheers)
            {
                spot.IsAboutToChange = false;
                Room.CharacterDecorationObject.FadeIn(cheers ? Room.CharacterDecorationObject.Cheer : null);
                AllowPresses();
                choosing(false);
                GenerateChoiceIcons(choosing);
            }
        }
    }

    protected IReadOnlyList<DecorationObject> ActiveChoiceList() =>
        [.. Areas.Save.ActiveChoiceList(Area).Select(Room.GetDecorationObjectByTaskId).OfType<DecorationObject>()
            .Where(spot => spot.Task.IsChoiceTask)];

    protected void ScrollTo(DecorationObject spot, Action? then = null) =>
        Camera.ScrollToWorldPosition(Room.WorldXOf(spot.Spot.TIcon.X), then);

    /// <param name="then">Receives the look that was confirmed and stored, or null.</param>
    protected void ShowChoiceSelectionWithPreview(DecorationObject spot, bool mayClose, Action<int?> then) =>
        Ui.Open(new TaskChoiceSelectionUI(Ui, Areas.Save, Room.Content, spot, mayClose, picked =>
        {
            AllowOnlySkipping();
            then(picked);
        }), Life);

    protected Button AddCornerButton(Button button, bool isLeft)
    {
        button.Place = new(isLeft ? 112 : Width - 112, 1792);
        return Body.Add(button);
    }

    protected Button BackButton()
    {
        var button = Ui.RoundButton("Close", "ui/Arrow", HidePanel, size: 150);
        var arrow = button.Content.Children[0];
        arrow.Stretch = new(-1, 1);
        return button;
    }

    protected Button PaletteButton(Action press)
    {
        // The button slides in where the player was pressing to continue a dialogue. IsCostly makes it ignore a press meant for that.
        var button = new Button(Ui.Art["ui/Slot"]) { Name = "Change looks", Size = new(164), IsCostly = true };
        button.Content.Add(Ui.Picture("story/Palette", 116));
        button.Pressed += press;
        return button;
    }

    private void Skip()
    {
        if (Clock.Now < skippableFrom) return;
        skippableFrom = Clock.Now + SkipDelay;
        if (skip is null) RoomPage.SkippableMotions.Skip();
        else skip();
    }
}
