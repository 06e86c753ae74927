using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A page that is one illustration, on which a mini-game places its pieces freely.</summary>
public abstract class Playground : FullPage
{
    protected const float Middle = Stage.Width / 2;

    /// <summary>The particles, which fly in front of everything but the hints.</summary>
    protected internal Particles Sparks { get; }

    protected Playground(Ui ui, string backdrop) : base(ui, "")
    {
        // The illustration takes the place of the usual page.
        Page.IsVisible = false;
        Body.Add(new Sprite(ui.Art[backdrop]) { Pivot = TopLeft, Order = -10 });
        Sparks = Body.Add(new Particles(ui.Art, ui.Game.DiceFor("mini-game sparks").Split()) { Order = 5 });
    }

    protected internal T Put<T>(T node, float x, float y) where T : Node => Body.Put(node, x, y);

    /// <summary>Adds light that turns slowly behind a prize.</summary>
    protected Sprite PutRays(float x, float y, float size)
    {
        var rays = Put(Ui.Picture("effects/Sunburst", size), x, y);
        rays.Rotate(-8);
        var twinkles = RewardBursts.Twinkles with { Rate = 2.5f, Distance = new(size * 0.12f, size * 0.24f), Size = new(36, 64) };
        Life.Own(Sparks.Start(twinkles, x, y));
        return rays;
    }
}
