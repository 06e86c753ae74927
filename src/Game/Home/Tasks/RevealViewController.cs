/*
 * Replays a finished room and afterwards lets the player change its looks. Opened either starts
 * the reveal, with only skipping allowed, or goes straight to OnAreaRevealCompleted if there is
 * none; a finished or skipped reveal ends up there too. That method swaps the skip button for the
 * corner buttons. From then on IsChoiceActive decides whether HidePanel only ends choosing or
 * closes the whole panel.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Shows a finished room again: it is rebuilt once more, and then the player may change its looks.</summary>
public sealed class RevealViewController : RoomOverlay
{
    private const double FadeInDuration = 0.5;
    private const double FadeOutDuration = 0.3;

    public Button ChoiceButton { get; }
    public Button CloseButton { get; }
    public Button SkipButton { get; }
    public bool IsChoiceActive { get; private set; }
    public IReadOnlyList<RoomBubble> ChoicesThumbs => Bubbles.GetActiveTaskThumbs;

    public event Action? OnChoiceSelected;
    public event Action? OnSkipSelected;
    public event Action? OnRevealClosed;

    /// <summary>Null if the room is shown without being rebuilt.</summary>
    public SimpleAreaReveal? SimpleAreaReveal { get; }

    /// <param name="isCurrentArea">Whether the room is shown as it is, without being rebuilt.</param>
    private RevealViewController(RoomPage page, bool isCurrentArea) : base(page)
    {
        Name = "Reveal";
        SimpleAreaReveal = isCurrentArea ? null : new(Room, Camera, Areas.Save.GetAreaData(Area), Stage.Log);
        CloseButton = AddCornerButton(BackButton(), isLeft: true);
        ChoiceButton = AddCornerButton(PaletteButton(OnChoiceButtonClicked), isLeft: false);
        CloseButton.IsVisible = false;
        ChoiceButton.IsVisible = false;
        SkipButton = Body.Add(Ui.SmallButton(Texts["Button/Skip"], OnSkipButtonClicked, Tint.Blue, 270));
        SkipButton.Place = new(910, 94);
        // One above the skip area's order of 10, which covers the whole panel while the reveal
        // plays.
        SkipButton.Order = 11;
    }

    public static RevealViewController ShowRevealView(RoomPage page) => Show(new(page, isCurrentArea: false));

    public static RevealViewController ShowRevealViewWithoutAnimation(RoomPage page) => Show(new(page, isCurrentArea: true));

    protected override void Opened()
    {
        if (SimpleAreaReveal is null)
        {
            OnAreaRevealCompleted();
            return;
        }

        // Ties the reveal to the panel's life, so that it doesn't run on in the room if the panel
        // goes away halfway.
        Life.AtEnd(SimpleAreaReveal.StopReveal);
        SimpleAreaReveal.OnAreaRevealCompleted += OnAreaRevealCompleted;
        SimpleAreaReveal.StartReveal();
        // Passing the handler makes a press anywhere, or Escape, do the same as the skip button.
        // The default would only skip the room page's own motions.
        AllowOnlySkipping(OnSkipButtonClicked);
    }

    protected override void HidePanel()
    {
        // Going back takes two steps while the player is choosing: the first removes the bubbles
        // and brings the palette button back, the second closes the panel.
        if (!IsChoiceActive)
        {
            OnRevealClosed?.Invoke();
            Close();
            if (Areas.AreaManager.IsVisitingArea) RoomPage.ChangeBehindCover(EndVisit);
            else Camera.SetDefaultCameraPosition(0.2);
            return;
        }

        IsChoiceActive = false;
        Bubbles.HideThumb();
        ChoiceButton.IsVisible = true;
    }

    protected override double OutEffectAnim()
    {
        CloseButton.FadeOut(FadeOutDuration);
        ChoiceButton.FadeOut(FadeOutDuration);
        return FadeOutDuration;
    }

    private static RevealViewController Show(RevealViewController view)
    {
        view.OpenOverRoom();
        return view;
    }

    // Always reports success: if the current room can't be loaded, an earlier one is shown without an error message.
    private void EndVisit(Action<bool> reportSuccess) => Areas.ChangeArea(_ => reportSuccess(true));

    private void OnSkipButtonClicked()
    {
        OnSkipSelected?.Invoke();
        SimpleAreaReveal?.CompleteAllImmediately();
        // Called directly, so the panel leaves its blocked state whether or not completing the
        // reveal raises its event.
        OnAreaRevealCompleted();
    }

    private void OnAreaRevealCompleted()
    {
        AllowPresses();
        SkipButton.IsVisible = false;
        CloseButton.IsVisible = true;
        // The palette button appears only if at least one spot of the room has a look to change.
        ChoiceButton.IsVisible = ActiveChoiceList().Count > 0;
        CloseButton.Opacity = 0;
        ChoiceButton.Opacity = 0;
        CloseButton.FadeIn(FadeInDuration);
        ChoiceButton.FadeIn(FadeInDuration);
    }

    private void OnChoiceButtonClicked()
    {
        IsChoiceActive = true;
        OnChoiceSelected?.Invoke();
        ChoiceButton.IsVisible = false;
        // Receives true when a bubble is pressed and false once the look is picked or cancelled,
        // so the back button is hidden just for that time.
        GenerateChoiceIcons(isChoosing => CloseButton.IsVisible = !isChoosing);
    }
}
