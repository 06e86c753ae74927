using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A look back at a finished room: it is rebuilt once more, and then its looks may be changed.</summary>
public sealed class RevealViewController : RoomOverlay
{
    public Button ChoiceButton { get; }
    public Button CloseButton { get; }
    public Button SkipButton { get; }
    public bool IsChoiceActive { get; private set; }
    public IReadOnlyList<RoomBubble> Hotspots => Bubbles.Shown;

    private readonly bool replays;

    public RevealViewController(RoomPage page, bool replays = true) : base(page)
    {
        (this.replays, Name) = (replays, "Reveal");
        (CloseButton, ChoiceButton) = (AddCornerButton(BackButton(), true), AddCornerButton(PaletteButton(ShowChoices), false));
        (CloseButton.X, ChoiceButton.X) = (-120, Width + 120);
        SkipButton = Body.Add(Ui.SmallButton(Texts["Button/Skip"], tint: Tint.Blue, width: 270));
        (SkipButton.Place, SkipButton.Order) = (new(910, 94), 11);
    }

    protected override void Opened()
    {
        if (!replays)
        {
            OnAreaRevealCompleted();
            return;
        }

        var reveal = new SimpleAreaReveal(Room, Camera, Areas.Save.GetAreaData(Area));
        Life.AtEnd(reveal.StopReveal);
        reveal.StartReveal(OnAreaRevealCompleted);
        Watch(Skip);
        SkipButton.Pressed += Skip;

        void Skip()
        {
            reveal.CompleteAllImmediately();
            OnAreaRevealCompleted();
        }
    }

    protected override void Leave()
    {
        if (!IsChoiceActive)
        {
            Close();
            if (Areas.AreaManager.IsVisitingArea) RoomPage.BehindCover(done => Areas.ChangeArea(_ => done(true)));
            else Camera.SetDefaultCameraPosition(0.2);
            return;
        }

        IsChoiceActive = false;
        Bubbles.Hide();
        Slide(ChoiceButton, true);
    }

    protected override double GoOut()
    {
        Slide(CloseButton, false);
        Slide(ChoiceButton, false);
        return 0.3;
    }

    private void OnAreaRevealCompleted()
    {
        StopWatching();
        SkipButton.IsVisible = false;
        Slide(CloseButton, true);
        Slide(ChoiceButton, Chosen().Count > 0, 0.1);
    }

    private void ShowChoices()
    {
        IsChoiceActive = true;
        Slide(ChoiceButton, false);
        GenerateChoiceIcons(isChoosing => Slide(CloseButton, !isChoosing));
    }
}
