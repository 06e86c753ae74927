/*
 * Builds two characters out of separate part pictures and keeps them moving with endless
 * animations on the real clock. The constructor sets up everything: Figure stacks the parts under
 * one node and returns them by name, so that Swing can rock an arm or tail and Blink can swap a
 * head's picture.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The baker, who waves, and the dog, who wags, at the door of the loading screen.</summary>
internal sealed class Greeters : Node
{
    public Greeters(Ui ui)
    {
        Clock = ui.Stage.Clocks.Real;
        var baker = Figure("Baker", new(520, 1612), 0.72f, "Shadow Hair LegLeft LegRight Body ArmLeft ArmRight Chest Head");
        Swing(baker["ArmLeft"], new(142, 354), -118, -146, 0.28);
        Blink("Baker", baker["Head"], 0.7);
        var dog = Figure("Dog", new(760, 1620), 0.7f, "Shadow Tail HindLeft HindRight LegLeft LegRight Body EarLeft Head EarRight");
        Swing(dog["Tail"], new(288, 246), -14, 14, 0.14);
        Blink("Dog", dog["Head"], 1);

        Dictionary<string, Sprite> Figure(string who, Vector2 feet, float scale, string backToFront)
        {
            var figure = Add(new Node { Place = feet, Scale = scale, Pivot = new(0.5f, 1) });
            var parts = backToFront.Split(' ').ToDictionary(part => part, part => figure.Add(ui.Picture($"characters/{who}/{part}")));
            // The figure takes the size of its last part, without which its bottom-centre pivot
            // could not put the feet in place.
            foreach (var part in parts.Values) (part.Pivot, figure.Size) = (default, part.Size);
            return parts;
        }

        void Blink(string who, Sprite head, double after) => head.Begin().Wait(after)
            .Then(() => head.Picture = ui.Art[$"characters/{who}/HeadBlink"]).Wait(0.12)
            .Then(() => head.Picture = ui.Art[$"characters/{who}/Head"]).Wait(2).Loop();
    }

    /// <summary>
    /// Dividing the joint by the part's size gives the pivot as a fraction, so 142 in a picture 568
    /// wide becomes 0.25.
    /// </summary>
    private static void Swing(Sprite part, Vector2 joint, float from, float to, double seconds)
    {
        (part.Pivot, part.Place, part.Turn) = (joint / part.Size, joint, from);
        part.TurnTo(to, seconds, AutoEase.SineInOut).Then().TurnTo(from, seconds, AutoEase.SineInOut).Loop();
    }
}
