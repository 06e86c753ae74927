using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Everything that opens and closes: a dialog, a full page, a show. <see cref="Ui.Open"/> brings it in front of everything else,
/// which it darkens and keeps from the player's hands. It opens once; from the moment it closes it hears nothing more.
/// </summary>
public abstract class Popup : Control
{
    private const double DimTime = 0.5;
    private const double AroundTime = 0.2;

    /// <summary>It begins to leave; what stands behind it answers again. Raised once.</summary>
    public event Action? Closed;

    /// <summary>What moves when it comes and goes. Whatever else is added to the popup itself only fades.</summary>
    public Node Body { get; }

    public bool IsOpen { get; private set; }

    /// <summary>It is closed, and its body can still be seen leaving.</summary>
    public bool IsClosing { get; private set; }

    public SelectPopupAnimation PopupAnim { get; init; } = SelectPopupAnimation.Pop;

    /// <summary>How long a fade or a slide takes.</summary>
    public double AnimationDuration { get; init; } = 0.4;

    /// <summary>No press and no key does anything so soon after the opening: it was meant for what stood there before.</summary>
    public double DeafTime { get; init; } = 20 * Clock.Frame;

    /// <summary>The game's clock stands still while it is open. To be set before it opens.</summary>
    public bool PausesPlay { get; set; }

    /// <summary>An advertisement may follow once it has left.</summary>
    public bool IsIntertialPlayOnClosePopup { get; init; }

    /// <summary>It stays when the scene changes behind it.</summary>
    public bool OutlastsScenes { get; init; }

    /// <summary>The game starts anew after it: as long as it is open, no other panel opens.</summary>
    public bool IsLast { get; init; }

    /// <summary>What it is called in statistics and for testers: its name, or else its class.</summary>
    public string ScreenName => Name.Length > 0 ? Name : GetType().Name;

    protected Ui Ui { get; }

    protected Stage Stage => Ui.Stage;

    protected Texts Texts => Ui.Texts;

    /// <summary>The dark behind it. It can get another colour, or be made invisible.</summary>
    protected Dim BlackBG { get; }

    /// <summary>Off where something else is heard when it comes and goes.</summary>
    protected bool PlayPopUpSound { get; init; } = true;

    /// <summary>A press beside the body does what Escape does.</summary>
    protected bool ClosesOnPressBeside { get; init; }

    private double lastOrderTime;
    private Routine? inEffect;

    /// <param name="body">Without one, the body is an empty node as large as the surface.</param>
    protected Popup(Ui ui, Node? body = null)
    {
        Ui = ui;
        IsModal = true;
        Size = ui.Stage.Root.Size;
        Pivot = default;
        Clock = ui.Stage.Clocks.Real;
        BlackBG = Add(new Dim { Size = Size, Colour = Colour.Of("#2a0a30a8"), Order = int.MinValue });
        Body = Add(body ?? new Node { Size = Size, Place = Size / 2 });
        Life.AtEnd(() => IsOpen = IsClosing = false);
    }

    /// <summary>Sends it away for good. A second time, or before it has opened, nothing happens.</summary>
    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        IsClosing = true;
        IsSolid = false;
        inEffect?.Stop();
        if (PlayPopUpSound) Stage.Sound("UiPopupClose");
        var seconds = OutEffectAnim();
        foreach (var around in Around()) around.FadeOut(seconds);
        // The dark lingers, so that it doesn't flicker between one panel and the next.
        BlackBG.FadeOut(seconds > 0 ? DimTime : 0);
        Ui.Forget(this);
        Closed?.Invoke();
        if (seconds <= 0) Remove();
        else Begin().Wait(seconds).Then(HasLeft).Wait(Math.Max(0, DimTime - seconds)).Then(Remove);
    }

    /// <summary>Trembles a little: it has something new to show.</summary>
    public void OnlyPanelEffect() => PopupMotions.OnlyPanelMildScaleEffect(Body);

    /// <summary>It stands on the stage and counts as open: the moment to start its sounds, timers and motions.</summary>
    protected virtual void Opened()
    {
    }

    /// <summary>
    /// From now on it stands before whatever covers the panels, and nothing that waits behind it keeps the player from its buttons.
    /// </summary>
    /// <returns>Ends when it closes.</returns>
    protected Life ComeToTheFront()
    {
        Ui.CoverLayer.Add(this).Order = 1000;
        var open = new Life(Life);
        Closed += open.End;
        Ui.Input.Blocks.SetAside(open);
        Ui.Input.BackBlocks.SetAside(open);
        return open;
    }

    /// <summary>Its pictures are there, and its body is seen from now on.</summary>
    protected virtual void InAnimation() => PopupMotions.In(Body, PopupAnim, AnimationDuration);

    /// <summary>Moves its body away, and says how many seconds that takes.</summary>
    protected virtual double OutEffectAnim() => PopupMotions.Out(Body, PopupAnim, AnimationDuration);

    /// <summary>What Escape does while it stands in front.</summary>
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
            foreach (var around in Around().Append(BlackBG))
            {
                var opacity = around.Opacity;
                around.Opacity = 0;
                around.FadeTo(opacity, around == BlackBG ? DimTime : AroundTime);
            }
            Body.Opacity = 0;
        }
        Clock.After(DeafTime, Add(new PressShield { Size = Size, Pivot = default, Order = int.MaxValue }).Remove, Life);
    }

    // Whoever hears of its opening, itself included, may close it on the spot.
    internal void Start()
    {
        if (IsOpen) Opened();
        if (IsOpen) inEffect = Clock.Run(Appear(), Life);
    }

    private void TryToClose()
    {
        if (Clock.Now >= lastOrderTime + DeafTime) OnTryClose();
    }

    private IEnumerable<Wait> Appear()
    {
        // A panel comes complete. The very first time, its pictures take a moment.
        if (PopupAnim != SelectPopupAnimation.None) yield return Stage.Ready(Body);
        Body.Opacity = 1;
        // Its parts take their places when it is asked for its size, and only from there can they move.
        _ = Body.Size;
        InAnimation();
    }

    private void HasLeft()
    {
        IsClosing = false;
        Body.IsVisible = false;
        if (IsIntertialPlayOnClosePopup && PopupAnim != SelectPopupAnimation.JustInside) Ui.InterstitialWanted.Raise();
    }

    private IEnumerable<Node> Around() => Children.Where(child => child != Body && child != BlackBG);
}
