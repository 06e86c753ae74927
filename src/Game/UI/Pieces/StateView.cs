using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Replaces content that can't be shown, and says why.</summary>
public sealed class StateView : Column
{
    /// <summary>The button that may solve the problem, if there is one.</summary>
    public TextButton? Button { get; }

    public StateView(Ui ui, Node picture, Words title, Words? text = null, TextButton? button = null) : base(Gap.Small)
    {
        Ground = ui.Art["ui/CardCream"];
        Padding = new(Gap.Large, Gap.Huge, Gap.Large, Gap.Large + 10);
        MinSize = new(640, 0);
        MaxWidth = 860;
        Put(picture, ui.Text(title, TypeSize.Large), text is null ? null : ui.Caption(text));
        Button = button;
        // The empty spacer doubles the gap above the button.
        if (button is not null) Put(new Spacer(0, 0), button);
    }

    /// <summary>Replaces a list that has no entries yet.</summary>
    public static StateView Empty(Ui ui, Words title, Words? text = null, string picture = "characters/DogHappy") =>
        new(ui, Figure(ui, picture), title, text);

    /// <summary>Replaces something that opens at a later level.</summary>
    /// <param name="text">Describes what the player will get.</param>
    public static StateView Locked(Ui ui, int level, Words? text = null, string? picture = null) =>
        Locked(ui, ui.Texts["State/Locked", ("level", level)], text, picture);

    /// <summary>Replaces something that opens later. The title says when.</summary>
    public static StateView Locked(Ui ui, Words title, Words? text, string? picture)
    {
        var figure = Figure(ui, picture ?? "ui/Lock");
        if (picture is not null) figure.Add(ui.Picture("ui/Lock", 140)).Anchor = new(0.5f, 0.8f);
        return new(ui, figure, title, text);
    }

    /// <summary>Replaces content that needs a connection to the other players.</summary>
    public static StateView Offline(Ui ui, Action? retry = null) => new(
        ui, Figure(ui, "ui/NoConnection"), ui.Texts["State/Offline"],
        ui.Game.Cloud.AddressWithoutHttps is { } server ? ui.Texts["State/WithoutHttps", ("server", server)]
            : ui.Texts[ui.Game.Cloud.IsUntrusted ? "State/Untrusted" : "State/OfflineText"],
        retry is null ? null : ui.Button(ui.Texts["Button/TryAgain"], retry));

    /// <summary>Replaces content that is being loaded.</summary>
    public static StateView Waiting(Ui ui)
    {
        var sign = new BusySign(ui, Ink.Cocoa) { Padding = new(0, Gap.Large, 0, 0) };
        sign.Caption.IsVisible = false;
        return new(ui, sign, ui.Texts["State/Waiting"]);
    }

    private static Node Figure(Ui ui, string picture)
    {
        var art = ui.Art[picture];
        // A group of figures is drawn wide, a single one square.
        var isGroup = art.Width > 1.8f * art.Height;
        if (isGroup) return ui.Picture(picture, 700);

        var figure = ui.Showpiece(picture, 280);
        // The picture of a character ends below the shoulders, so a strip like a table top hides its lower edge.
        if (picture.StartsWith("characters/")) figure.Add(new Row(Gap.None)
        {
            Size = new(300, 34),
            Corner = 17,
            Fill = Colour.Of("#e8b06a"),
            Border = Colour.Of("#a8672e"),
            Anchor = new(0.5f, 0.97f),
        });
        return figure;
    }
}
