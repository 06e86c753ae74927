using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A reward that appears in front of rays, and then jumps to its place.</summary>
public sealed class Vexo_MoveItemInfo : Node
{
    public const double JumpTime = 0.8;

    private const float moveUpDownPos = 24;
    private const double moveUpDownDuration = 0.5;

    private readonly Sprite rays;
    private readonly Node item;

    public Vexo_MoveItemInfo(Ui ui, Node item)
    {
        Order = 3;
        Clock = ui.Stage.Clocks.Real;
        rays = Add(ui.Picture("effects/Sunburst", 460));
        rays.Rotate(-40);
        rays.Pop();
        this.item = Add(item);
    }

    /// <summary>Pops the reward out and lifts it a little.</summary>
    public void MoveImageToCenter() => item.Pop().MoveBy(0, -moveUpDownPos, moveUpDownDuration, AutoEase.SineInOut);

    public void JumpTo(Vector2 place, float scale, Action JumpEndAction)
    {
        rays.FadeOut(0.2);
        item.MoveTo(0, 0, JumpTime).Grow(scale, JumpTime, AutoEase.QuadIn);
        Begin().JumpTo(place.X, place.Y, height: 330, JumpTime, ease: AutoEase.SineIn).Then(JumpEndAction).Then(Remove);
    }
}
