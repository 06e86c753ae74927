using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The base of dialogs, full pages and reward shows. <see cref="Ui.Open"/> puts a popup in front of everything else, which it darkens and
/// blocks. A popup can be opened only once, and ignores all input from the moment it closes.
/// </summary>
public abstract class Popup : Control
{
    private const double DimSeconds = 0.5;
    private const double OthersFadeInSeconds = 0.2;

    /// <summary>Raised once, when the popup starts to close. From then on, everything behind it can be used again.</summary>
    public event Action? Closed;

    /// <summary>The part that moves when the popup opens and closes. Other nodes that are added to the popup only fade.</summary>
    public Node Body { get; }

    public bool IsOpen { get; private set; }

    /// <summary>Whether the popup was closed, and can still be seen leaving.</summary>
    public bool IsClosing { get; private set; }

    public SelectPopupAnimation PopupAnim { get; init; } = SelectPopupAnimation.Pop;

    /// <summary>The length of a fade or a slide, in seconds.</summary>
    public double AnimationDuration { get; init; } = 0.4;

    /// <summary>Makes the popup fade in and out, each in this many seconds.</summary>
    protected double FadeSeconds
    {
        init
        {
            PopupAnim = SelectPopupAnimation.Fade;
            AnimationDuration = value;
        }
    }

    /// <summary>The seconds after opening in which input is ignored, because it was meant for whatever was there before.</summary>
    public double InputDelay { get; init; } = 20 * Clock.Frame;

    /// <summary>Whether the game's clock stops while the popup is open. Set this before it opens.</summary>
    public bool PausesPlay { get; set; }

    /// <summary>
    /// Whether an advertisement may follow the popup. Ignored with the animations <see cref="SelectPopupAnimation.None"/> and
    /// <see cref="SelectPopupAnimation.JustInside"/>.
    /// </summary>
    public bool IsIntertialPlayOnClosePopup { get; init; }

    /// <summary>Whether the popup stays open when the scene behind it changes.</summary>
    public bool OutlastsScenes { get; init; }

    /// <summary>Whether no other panel can open while this one is open, because the game restarts afterwards.</summary>
    public bool BlocksOtherPanels { get; init; }

    /// <summary>The name in statistics and for testers. Without a name of its own, this is the class.</summary>
    public string ScreenName => Name.Length > 0 ? Name : GetType().Name;

    protected Ui Ui { get; }

    protected Stage Stage => Ui.Stage;

    protected Texts Texts => Ui.Texts;

    /// <summary>The dark layer behind the body. It can have another colour, or be hidden.</summary>
    protected Dim BlackBG { get; }

    /// <summary>Whether the usual sounds are played when the popup opens and closes.</summary>
    protected bool PlayPopUpSound { get; init; } = true;

    /// <summary>Whether a press beside the body does the same as Escape.</summary>
    protected bool ClosesOnPressBeside { get; init; }

    /// <summary>The time at which the popup was opened.</summary>
    private double lastOrderTime;
    private Routine? appearing;

    /// <param name="body">The node for <see cref="Body"/>. Without one, the body is an empty node as large as the surface.</param>
    protected Popup(Ui ui, Node? body = null)
    {
        Ui = ui;
        IsModal = true;
        this.CoverStage(ui);
        Clock = ui.Stage.Clocks.Real;
        BlackBG = Add(new Dim { Size = Size, Colour = Colour.Of("#2a0a30a8"), Order = int.MinValue });
        Body = Add(body ?? new Node { Size = Size, Place = Size / 2 });
        Life.AtEnd(() =>
        {
            IsOpen = false;
            IsClosing = false;
        });
    }

    /// <summary>Closes the popup for good. Does nothing if it isn't open.</summary>
    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        IsClosing = true;
        IsSolid = false;
        appearing?.Stop();
        if (PlayPopUpSound) Stage.Sound("UiPopupClose");
        var seconds = OutEffectAnim();
        foreach (var node in OtherNodes()) node.FadeOut(seconds);
        // The dark layer fades slowly, so that it doesn't flicker between one panel and the next.
        BlackBG.FadeOut(seconds > 0 ? DimSeconds : 0);
        Ui.Forget(this);
        Closed?.Invoke();
        if (seconds <= 0)
        {
            Remove();
            return;
        }
        var remainingDimSeconds = Math.Max(0, DimSeconds - seconds);
        Begin().Wait(seconds).Then(FinishClosing).Wait(remainingDimSeconds).Then(Remove);
    }

    /// <summary>Pulses the body a little, because it shows something new.</summary>
    public void OnlyPanelEffect() => PopupMotions.OnlyPanelMildScaleEffect(Body);

    /// <summary>Called when the popup is on the stage and counts as open. Start its sounds, timers and motions here.</summary>
    protected virtual void Opened()
    {
    }

    /// <summary>Puts the popup in front of whatever covers the panels, and lets the player use it while other input is blocked.</summary>
    /// <returns>A life that ends when the popup closes.</returns>
    protected Life ComeToTheFront()
    {
        Ui.CoverLayer.Add(this).Order = 1000;
        var open = new Life(Life);
        Closed += open.End;
        Ui.Input.Blocks.SetAside(open);
        Ui.Input.BackBlocks.SetAside(open);
        return open;
    }

    /// <summary>Brings in the body. Called when its pictures are loaded.</summary>
    protected virtual void InAnimation() => PopupMotions.In(Body, PopupAnim, AnimationDuration);

    /// <summary>Moves the body away, and returns how many seconds that takes.</summary>
    protected virtual double OutEffectAnim() => PopupMotions.Out(Body, PopupAnim, AnimationDuration);

    /// <summary>The action of Escape while the popup is in front.</summary>
    protected virtual void OnTryClose() => Close();

    protected override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        TryToClose();
        return true;
    }

    protected override void PressEnds(Touch touch)
    {
        var isBeside = !Body.Covers(touch.Start) && !Body.Covers(touch.Place);
        if (ClosesOnPressBeside && isBeside && Clock.Now >= lastOrderTime + AnimationDuration) OnTryClose();
    }

    internal void Show()
    {
        IsOpen = true;
        lastOrderTime = Clock.Now;
        if (PlayPopUpSound) Stage.Sound("UiPopupOpen");
        if (PopupAnim != SelectPopupAnimation.None)
        {
            foreach (var node in OtherNodes().Append(BlackBG))
            {
                var opacity = node.Opacity;
                node.Opacity = 0;
                node.FadeTo(opacity, node == BlackBG ? DimSeconds : OthersFadeInSeconds);
            }
            Body.Opacity = 0;
        }
        var shield = Add(new PressShield { Size = Size, Pivot = TopLeft, Order = int.MaxValue });
        Clock.After(InputDelay, shield.Remove, Life);
    }

    // Listeners may have closed the popup already, and Opened may close it too.
    internal void Start()
    {
        if (IsOpen) Opened();
        if (IsOpen) appearing = Clock.Run(Appear(), Life);
    }

    private void TryToClose()
    {
        if (Clock.Now >= lastOrderTime + InputDelay) OnTryClose();
    }

    private IEnumerable<Wait> Appear()
    {
        // The popup waits until all its pictures are loaded. That takes a moment the first time.
        if (PopupAnim != SelectPopupAnimation.None) yield return Stage.Ready(Body);
        Body.Opacity = 1;
        // Reading the size lays out the parts. They must be in their places before they can move.
        _ = Body.Size;
        InAnimation();
    }

    private void FinishClosing()
    {
        IsClosing = false;
        Body.IsVisible = false;
        if (IsIntertialPlayOnClosePopup && PopupAnim != SelectPopupAnimation.JustInside) Ui.InterstitialWanted.Raise();
    }

    private IEnumerable<Node> OtherNodes() => Children.Where(child => child != Body && child != BlackBG);
}
