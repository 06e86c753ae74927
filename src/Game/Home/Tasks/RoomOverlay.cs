using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>What lies over the room in the place of the home's bars. It darkens nothing, and goes when the room goes.</summary>
public abstract class RoomOverlay : Popup
{
    /// <summary>The second half of a double click skips nothing.</summary>
    private const double SkipRests = 0.35;

    protected RoomPage RoomPage { get; }
    protected AreaDecorationObjectsManager Room { get; }
    protected InitializerManager Areas => RoomPage.Areas;
    protected Camera2D Camera => RoomPage.Camera;
    protected AreaId Area => Room.Content.Id;

    /// <summary>The bubbles; a drag on it moves the room.</summary>
    protected BubbleLayer Bubbles { get; }

    /// <summary>Something plays that the player can only watch or skip.</summary>
    public bool IsBusy => veil.IsVisible;

    private readonly TouchAreaDetector veil;
    private Action? skip;
    private double skipsFrom;

    protected RoomOverlay(RoomPage page) : base(page.App.Ui)
    {
        RoomPage = page;
        Room = page.CurrentAreaDecorationObjectsManager!;
        PlayPopUpSound = false;
        PopupAnim = SelectPopupAnimation.None;
        BlackBG.IsVisible = false;
        Bubbles = Body.Add(new BubbleLayer(page.Camera, Room));
        veil = Body.Add(
            new TouchAreaDetector { Name = "Skip", IsMain = true, Size = Size, Pivot = default, Order = 10, IsVisible = false });
        veil.Pressed += Skip;
    }

    /// <summary>Opens it over the room, with the home's bars out of the way.</summary>
    /// <param name="gone">Runs once, however it leaves.</param>
    public void OpenOverRoom(Action? gone = null)
    {
        var staying = new Life(Life);
        var screen = RoomPage.App.Home.Screen;
        screen?.MoveCanvasAnimation(clear: true);
        Closed += staying.End;
        staying.AtEnd(() =>
        {
            if (screen is { Life.HasEnded: false }) screen.MoveCanvasAnimation(clear: false);
            gone?.Invoke();
        });
        Ui.Open(this, Room.Life);
    }

    /// <param name="skip">What a press does; without it, the room's shows go to their end.</param>
    protected void Watch(Action? skip = null)
    {
        this.skip = skip;
        veil.IsVisible = true;
        skipsFrom = Clock.Now + SkipRests;
    }

    protected void StopWatching() => veil.IsVisible = false;

    /// <summary>Escape or the way back, while nothing plays.</summary>
    protected abstract void HidePanel();

    protected sealed override void OnTryClose()
    {
        if (IsBusy) Skip();
        else HidePanel();
    }

    /// <summary>A bubble at each spot whose look was chosen.</summary>
    /// <param name="choosing">Hears when the player begins to choose, and when that is over.</param>
    protected void GenerateChoiceIcons(Action<bool> choosing)
    {
        Bubbles.Show(ActiveChoiceList().Select(spot => new ChoiceHotspotClickable(Ui, Room.Content, spot, () => ChoiceSelection(spot))));

        void ChoiceSelection(DecorationObject spot)
        {
            var saved = spot.GetActiveChoiceIndex;
            spot.IsExpected = true;
            Stage.Sound("ButtonTap");
            Watch();
            Bubbles.HideThumb();
            choosing(true);
            if (spot.Task.ShouldHideCharacterForTask) Room.CharacterDecorationObject.MakeWay();
            ScrollTo(spot, () => ShowChoiceSelectionWithPreview(spot, mayClose: true, picked =>
            {
                if (picked is { } choice) spot.ApplyChoice(choice, () => OnChoiceComplete(cheers: true));
                else
                {
                    Stage.Log.Debug($"Choice selection cancelled for task {spot.Task.LocalNo}");
                    spot.ChoiceShowTask(saved);
                    OnChoiceComplete(cheers: false);
                }
            }));

            void OnChoiceComplete(bool cheers)
            {
                spot.IsExpected = false;
                Room.CharacterDecorationObject.FadeIn(cheers ? Room.CharacterDecorationObject.Cheer : null);
                StopWatching();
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

    /// <param name="then">Hears the look that was confirmed and stored, or null.</param>
    protected void ShowChoiceSelectionWithPreview(DecorationObject spot, bool mayClose, Action<int?> then) =>
        Ui.Open(new TaskChoiceSelectionUI(Ui, Areas.Save, Room.Content, spot, mayClose, picked =>
        {
            Watch();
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
        button.Content.Children[0].Stretch = new(-1, 1);
        return button;
    }

    protected Button PaletteButton(Action press)
    {
        // It comes to where a talk is leafed through.
        var button = new Button(Ui.Art["ui/Slot"]) { Name = "Change looks", Size = new(164), Costs = true };
        button.Content.Add(Ui.Picture("story/Palette", 116));
        button.Pressed += press;
        return button;
    }

    private void Skip()
    {
        if (Clock.Now < skipsFrom) return;
        skipsFrom = Clock.Now + SkipRests;
        (skip ?? RoomPage.Shows.Skip)();
    }
}
