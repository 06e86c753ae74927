/*
 * Lays out a dialog in its constructor, where the buttons get the objects they share: the
 * animation buttons and the route move the same picture, Store and Read use one record, and a
 * single TestScript serves the frame toggle.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Small experiments for developers: motions, coloured text, and a record that is stored and read.</summary>
public sealed class Workshop : Dialog
{
    /// <summary>The offset of the route's middle from the straight line between its ends.</summary>
    private static readonly Vector2 Detour = new(150, 100);

    public Workshop(Ui ui) : base(ui, "Workshop", Theme.Purple)
    {
        var floor = new Node { Size = new(700, 360) };
        var start = new Vector2(120, 110);
        var end = new Vector2(580, 110);
        var sweet = floor.Add(ui.Picture("drops/Bomb", 170));
        sweet.Place = start;
        var shakeButtons = Enum.GetValues<AnimationTest.AnimName>().Select(kind =>
            ui.SmallButton($"{kind}", () => new AnimationTest().PlayAnimation(kind, sweet, ui.Game.DiceFor("Testers"))));
        // The route passes through (500, 210): the middle between the ends is (350, 110), and
        // Detour adds (150, 100).
        var routeButton = ui.SmallButton("Route", () =>
            sweet.Begin().Follow(Route.Through(start, (start + end) / 2 + Detour, end), seconds: 1, AutoEase.Linear));
        var record = new ParseClassTest(ui.Game);
        var eachFrame = new TestScript(ui.Game.Log);
        // Subscribed once here rather than in the button's action, so that switching the beat on
        // and off doesn't add listeners and log several lines in each frame.
        eachFrame.myEvent += eachFrame.CommonFuntion;
        Content.Put(
            ui.Text(Words.Join("Add ", Words.Plain("5").In(Colour.Of("#e89a00")), " moves")), floor, new Row(Gap.Small, shakeButtons),
            new Row(Gap.Small, routeButton, ui.SmallButton("Each frame", () => eachFrame.Toggle(Clock, Life))),
            new Row(Gap.Small, ui.SmallButton("Store", record.SaveDataInLocal),
                ui.SmallButton("Read", () => ui.Toast(record.ReadDataOnLocal() ? "Parse Complete" : "Null Data Parse"))));
    }
}
