using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Hides a page of a sliding strip while it is out of view or a full page covers it, so that it costs no drawing.</summary>
public sealed partial class IsObjectVisible
{
    /// <summary>The page counts as visible while its middle is between these limits. The screen reaches from 0 to 1.</summary>
    private const float minValueForLeft = -0.499f;
    private const float minValueForRight = 1.499f;

    public event Action? onVisible;

    public event Action? onInvisible;

    /// <summary>Whether the page was in view at the last check. It may still be covered by a full page.</summary>
    public bool IsCurrentViewVisible { get; private set; }

    private readonly Ui ui;
    private readonly Node tabCanvas;
    /// <summary>Another node, which is shown and hidden together with the page.</summary>
    private Node? related;
    private Routine? check;
    private bool isCovered;

    public IsObjectVisible(Ui ui, Node tabCanvas)
    {
        this.ui = ui;
        this.tabCanvas = tabCanvas;
        IsCurrentViewVisible = tabCanvas.IsVisible;
        ui.Game.Vexo_GameDelegates.OnFullScreenUIOpen.Listen(() => SetCovered(true), tabCanvas.Life);
        ui.Game.Vexo_GameDelegates.OnFullScreenUIClose.Listen(() => SetCovered(false), tabCanvas.Life);
    }

    /// <summary>Checks again and again until <see cref="StopCheck"/>. Called when the strip starts to slide.</summary>
    public void StartCheck()
    {
        StopCheck();
        check = ui.Stage.Clocks.Real.Run(Again(), tabCanvas.Life);

        IEnumerable<Wait> Again()
        {
            while (true)
            {
                Check();
                yield return Wait.Seconds(0.01);
            }
        }
    }

    public void StopCheck() => check?.Stop();

    public void Check()
    {
        IsCurrentViewVisible = IsVisible();
        OnTabStatusChange();
    }

    public bool IsVisible() => tabCanvas.ToSurface(tabCanvas.Size / 2).X / Stage.Width is >= minValueForLeft and <= minValueForRight;

    private void SetCovered(bool value)
    {
        isCovered = value;
        OnTabStatusChange();
    }

    private void OnTabStatusChange()
    {
        var isSeen = IsCurrentViewVisible && !isCovered;
        if (isSeen == tabCanvas.IsVisible) return;
        tabCanvas.IsVisible = isSeen;
        (isSeen ? onVisible : onInvisible)?.Invoke();
        related?.IsVisible = isSeen;
    }
}
