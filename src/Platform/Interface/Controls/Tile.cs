using System.Numerics;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Interface;

/// <summary>A button that is as large as the column or row on it: a card, or a line of a menu.</summary>
public class Tile : Button
{
    public Flow Inside { get; }

    public override float Width { set => Inside.Width = value; }

    public override float Height { set => Inside.Height = value; }

    // There is nothing inside yet when the base class sets the first size.
    public override Vector2 Size { get => Inside?.Size ?? default; set => Inside?.Size = value; }

    public Tile(Picture face, Flow inside) : base(face)
    {
        Corner = 32;
        // The column or row around the tile must learn when the flow inside changes its size.
        Content.TellsOfChildren = true;
        TellsOfChildren = true;
        Inside = Content.Add(inside);
    }

    /// <summary>Passes the offered size on to the flow inside.</summary>
    protected internal override void Offer(Vector2 size, float maxWidth) => Inside.Offer(size, maxWidth);
}
