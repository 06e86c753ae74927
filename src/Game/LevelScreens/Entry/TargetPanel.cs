using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Goals side by side, each with how many it still takes.</summary>
public sealed class TargetPanel : Panel
{
    private const float Spacing = 260;

    public TargetPanel(Stage stage, IReadOnlyList<(Picture Picture, int Amount)> targets) : base(stage.Gallery["ui/PanelInset"])
    {
        Size = new(780, 206);
        var step = Math.Min(Spacing, Width / Math.Max(1, targets.Count));
        var size = Math.Min(146, step * 0.72f);
        for (var i = 0; i < targets.Count; i++)
        {
            var x = (i - (targets.Count - 1) / 2f) * step;
            var picture = Add(new Sprite(targets[i].Picture) { Anchor = new(0.5f), Place = new(x, -5), Size = new(size) });
            if (targets[i].Amount > 0) picture.Add(new Heading(stage.Lettering, $"{targets[i].Amount}", 60, Ink.Cocoa) { Anchor = new(0.88f), Wraps = false });
        }
    }
}
