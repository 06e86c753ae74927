using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>The frame rate, in green, yellow or red.</summary>
internal sealed class FrameRateView : Label
{
    /// <summary>While this returns true, the view isn't drawn, but still counts frames.</summary>
    public Func<bool> IsHidden { get; init; } = () => false;

    private readonly HUDFPS? counter;

    /// <param name="counts">Whether this view counts the frames. Only one view may, or each frame would count twice.</param>
    public FrameRateView(Ui ui, HUDFPS fps, float size, bool counts = false) : base(ui.Stage.Lettering, "", size)
    {
        counter = counts ? fps : null;
        Wraps = false;
        Outline = BenchInk.Ground;
        OutlineWidth = 3;
        Show();
        fps.Changed += Show;
        Life.AtEnd(() => fps.Changed -= Show);

        void Show()
        {
            Text = fps.FPStext;
            Colour = fps.Colour;
        }
    }

    /// <summary>Creates a view for the head of a panel.</summary>
    public static Row ForPanelHead(TesterTools tools) =>
        new(Gap.None, new FrameRateView(tools.App.Ui, tools.Fps, size: 18))
        {
            Ground = tools.Bench.Art("Well"),
            Size = new(76, Bench.Target),
        };

    protected override void Paint(Painter painter)
    {
        counter?.CountFrame();
        if (!IsHidden()) base.Paint(painter);
    }
}
