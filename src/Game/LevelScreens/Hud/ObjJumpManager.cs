using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows what the player gains during a level. Each icon swells where it appears, and then jumps to its counter.</summary>
internal sealed class ObjJumpManager(Ui ui) : Node
{
    /// <summary>The time from an icon's appearance to its jump, in seconds. The icon grows, and then rests.</summary>
    public const double StartDelay = 0.6;

    private const double GrowSeconds = 0.3;

    /// <summary>From this number of flights on, there is no room for the icons to swell.</summary>
    private const int CrowdedFlights = 4;

    /// <param name="landed">Called when the last icon has landed.</param>
    public void JumpTogether(IReadOnlyList<MoverData> flights, Action landed)
    {
        var flightsLeft = flights.Count;
        if (flightsLeft == 0) landed();
        foreach (var flight in flights)
        {
            var icon = Add(ImageTextItem(flight));
            var to = ToLocal(flight.targetPos);
            icon.Place = ToLocal(flight.startPos);
            icon.Scale = 0;
            var jumpSeconds = flight.speed;
            icon.Grow(flights.Count < CrowdedFlights ? 1.5f : 1, GrowSeconds, AutoEase.BackOut).Wait(StartDelay - GrowSeconds)
                .Then(() => TakeOff(flight))
                .JumpTo(to.X, to.Y, flight.jumpForce, jumpSeconds, ease: AutoEase.QuadIn).Shrink(0.7f, jumpSeconds)
                .Then(() => Land(icon, flight));
        }

        void TakeOff(MoverData flight)
        {
            if (flight.type == JumpObjType.Move) ui.Stage.Sound("BoosterMoveStart");
        }

        void Land(Node icon, MoverData flight)
        {
            ui.ItemMover.PlayHitParticle(flight.targetPos);
            if (flight.type == JumpObjType.Move) ui.Stage.Sound("BoosterHit");
            icon.Remove();
            flightsLeft--;
            if (flightsLeft == 0) landed();
        }
    }

    private Node ImageTextItem(MoverData flight)
    {
        if (flight.type == JumpObjType.Move)
            return new Heading(ui.Stage.Lettering, $"+{flight.amount}", 150, Colour.Of("#1f6a14")) { Colour = Colour.Of("#c9ff8f") };
        var m_image = ui.Picture($"drops/{flight.type}", 150);
        m_image.Add(ui.Heading($"{flight.amount}")).Anchor = new(0.85f);
        return m_image;
    }
}
