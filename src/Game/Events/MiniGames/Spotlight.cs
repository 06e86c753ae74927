using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// A hint that darkens the page except for one place. Arrows point at the place, and a card explains it. Presses go through the hint.
/// </summary>
internal sealed class Spotlight : Node
{
    /// <param name="y">The vertical position of the card. Arrows point down from a card above the light, and up from one below it.</param>
    /// <param name="arrows">The number of arrows side by side along the light.</param>
    public Spotlight(Ui ui, Words message, Hole light, float y, int arrows = 1)
    {
        this.CoverStage(ui);
        Order = 8;
        Opacity = 0;
        Clock = ui.Stage.Clocks.Real;
        Add(new Dim { Size = Size, Colour = Colour.Of("#1c0624bf"), Holes = [light] });

        var card = new Column(0, ui.Text(message)) { Ground = ui.Art["ui/CardCream"], Width = 880, Padding = new(50, 40, 50, 52) };
        this.Put(card, Width / 2, y).Pop(0.1);

        var isCardAbove = y < light.Y;
        for (var i = 0; i < arrows; i++)
        {
            var x = light.X + light.Width * (i + 0.5f) / arrows;
            var arrowY = isCardAbove ? light.Y - 90 : light.Y + light.Height + 90;
            var arrow = this.Put(ui.Picture("minigames/SecretArrow", arrows > 1 ? 80 : 110), x, arrowY);
            arrow.Turn = isCardAbove ? 0 : 180;
            var towardsLight = isCardAbove ? 50 : -50;
            arrow.Begin().MoveBy(0, towardsLight, 1, AutoEase.SineInOut).Then().MoveBy(0, -towardsLight, 1, AutoEase.SineInOut).Loop();
        }
        FadeIn(0.3);
    }

    public void Dismiss() => FadeOut(0.1).Then(Remove);
}
