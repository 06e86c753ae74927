using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// A page that explains something. The screen turns dark, and then the content appears. After that, a press anywhere or a key closes the
/// page.
/// </summary>
public abstract class BaseHintUIView : Popup
{
    /// <summary>The opacity of the dark layer: text behind it must not be readable between the page's own letters.</summary>
    private const float Darkness = 0.97f;
    private const double PauseSeconds = 0.2;

    /// <summary>The area that closes the page when pressed. It covers the whole surface, and is enabled after the entrance.</summary>
    public TouchAreaDetector ContinueButton { get; }

    private readonly Heading continueText;

    protected BaseHintUIView(Ui ui) : base(ui)
    {
        PopupAnim = SelectPopupAnimation.None;
        BlackBG.Colour = Colour.Of("#1c0620").Fade(Darkness);
        Body.IsVisible = false;
        ContinueButton = Add(new TouchAreaDetector { Name = "Continue", Size = Size, Pivot = TopLeft, IsEnabled = false, IsMain = true });
        ContinueButton.Pressed += Close;
        continueText = ContinueButton.Add(new Heading(Stage.Lettering, ui.Texts["Hint/Continue"], TypeSize.Large, Colour.Of("#4a1a8a"))
        {
            Anchor = new(0.5f, 1),
            Y = -90,
            IsVisible = false,
        });
    }

    /// <summary>Brings in the content, and returns how many seconds that takes.</summary>
    protected virtual double OnPlayObjectsPopInAnimations() => AnimateObjectsOnInit.AnimatePanelObjects(Body.Children);

    protected sealed override void InAnimation()
    {
        Stage.Prepare(Body);
        BlackBG.OnPlayImageFadeAnimation(startAlpha: 0, endAlpha: 1).Wait(PauseSeconds).Then(OnImageFaceInAnimationOver);
    }

    protected override void OnTryClose() => ContinueButton.Press();

    private void OnImageFaceInAnimationOver()
    {
        Body.IsVisible = true;
        var seconds = OnPlayObjectsPopInAnimations();
        Clock.After(seconds, OnSequenceOver_PanelOn, Life);
    }

    private void OnSequenceOver_PanelOn()
    {
        ContinueButton.IsEnabled = true;
        continueText.IsVisible = true;
        continueText.Begin().Grow(1.06f, 0.7).Then().Shrink(1, 0.7).Loop();
    }
}
