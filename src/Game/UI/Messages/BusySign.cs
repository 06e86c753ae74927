/*
 * Builds a row of sweets with a caption below, and starts an endless hop for each sweet in the
 * constructor. Caption stays accessible, so that the owner can change the text later.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Three sweets that hop one after the other, above a text that says what is loading.</summary>
public sealed class BusySign : Column
{
    private const float SweetSize = 120;
    private static readonly string[] Sweets = ["RedColor", "YellowColor", "BlueColor"];

    public Label Caption { get; }

    public BusySign(Ui ui, Colour rim) : base(Gap.Medium)
    {
        Anchor = new(0.5f);
        MaxWidth = 900;
        Clock = ui.Stage.Clocks.Real;
        var row = Add(new Row(Gap.Medium));
        var dice = ui.Game.DiceFor(nameof(BusySign));
        for (var i = 0; i < Sweets.Length; i++)
        {
            var seat = row.Add(new Node { Size = new(SweetSize) });
            var sweet = seat.Add(new Sprite(ui.Art[$"drops/{Sweets[i]}"])
            {
                Size = seat.Size,
                Anchor = new(0.5f, 1),
                Pivot = new(0.5f, 1),
            });
            // Mirrors the seat, not the sweet, whose own scale the hop animates.
            seat.MirrorAtRandom(dice);
            var delay = 0.14 * i;
            // The delay is taken off the final pause, so all rounds last equally long: the third
            // sweet waits 0.28 seconds first and 0.12 last. A fourth would get a negative pause
            // (0.4 - 0.42).
            sweet.Begin().Wait(delay).JumpTo(0, 0, height: 70, 0.42)
                .Then().ScaleTo(1.12f, 0.86f, 0.07).Then().Grow(1, 0.15, AutoEase.BackOut).Wait(0.4 - delay).Loop();
        }
        Caption = Add(new Heading(ui.Stage.Lettering, ui.Texts["Loading..."], TypeSize.Large, rim));
    }
}
