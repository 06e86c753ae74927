using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>An event's strip below the level's panel. It slides in from below.</summary>
public abstract class LevelStrip : Node
{
    /// <summary>The strip's picture. The space for its content is between y 96 and 350.</summary>
    protected Node Panel { get; }

    protected LevelStrip(Ui ui, string picture, Words title, Theme theme)
    {
        Panel = Add(new Sprite(ui.Art[picture]) { Pivot = TopLeft, Clock = ui.Stage.Clocks.Real });
        Size = Panel.Size;
        var name = Panel.Add(ui.Heading(title, TypeSize.Body, theme));
        name.Place = new(500, 46);
        name.SingleLineWidth = 400;
        Panel.Begin().MoveFrom(0, Height, 0.4, AutoEase.CubeOut);
    }
}
