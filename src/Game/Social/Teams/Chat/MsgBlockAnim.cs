using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The bubble of a message, with its tail at the sender's picture.</summary>
public sealed class MsgBlockAnim : Column
{
    /// <summary>The distances from the bubble's edge to its words, on the side of the tail and on the other side.</summary>
    internal const float TailSide = 60, FarSide = 44;

    /// <param name="look">Null for a sticker, which has no bubble.</param>
    internal MsgBlockAnim(Gallery art, string? look, bool isRightSide) : base(Gap.None)
    {
        Align = Platform.Scene.Align.Left;
        Gravity = Gravity.Top;
        Pivot = new(isRightSide ? 1 : 0, 0.2f);
        if (look is null) return;
        Ground = art[$"people/Bubble{look}"];
        MinSize = new(260, 156);
        Padding = new(isRightSide ? FarSide : TailSide, 24, isRightSide ? TailSide : FarSide, 34);
    }

    public void Appear()
    {
        Stretch = new(0.5f, 1);
        Grow(1, 0.2, AutoEase.Linear);
    }

    /// <summary>Makes the whole bubble pressable, behind the buttons on it.</summary>
    internal void OnPress(Gallery art, Action press) =>
        Add(new BubbleButton(art) { Name = "Options", Floats = true, Order = -1 }).Pressed += press;

    private sealed class BubbleButton : BareButton
    {
        public override Vector2 Size => Parent?.Size ?? default;

        public BubbleButton(Gallery art) : base(art)
        {
            Pivot = TopLeft;
            Sound = "";
        }
    }
}
