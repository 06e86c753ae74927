using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A dialog of a tool: a heading with a cross, and the content below it.</summary>
public class BenchDialog : Popup
{
    private const float Rim = 30;

    public Column Content { get; }

    protected Bench Bench { get; }

    /// <param name="remark">A short text before the cross.</param>
    public BenchDialog(Bench bench, string icon, Words title, float width, Words? remark = null)
        : base(bench.Ui, new Column(Gap.None) { Ground = bench.Art("Dialog"), Width = width })
    {
        Bench = bench;
        FadeSeconds = 0.12;
        PlayPopUpSound = false;
        InputDelay = AnimationDuration;
        BlackBG.Colour = BenchInk.Ground.Fade(0.72f);
        var cross = bench.Tool(icon: "Close", name: "Close", press: Close, face: "ButtonRed");
        cross.Hint = null;
        var heading = bench.Line(bench.Icon(icon, 44), Bench.Filling(bench.Say(title, 30)), bench.Caption(remark ?? ""), cross);
        heading.Height = 82;
        heading.Spacing = 14;
        heading.Padding = new(Rim, 0, 22, 0);
        Content = bench.Stack();
        Content.Padding = new(Rim, 20, Rim, Rim);
        ((Column)Body).Put(heading, Content);
        Body.Place = Size / 2;
    }

    /// <summary>A button that closes the dialog, and then calls <paramref name="then"/>.</summary>
    public BenchButton Answer(Words words, string? icon, Action? then = null, string face = "Button") => Bench.Button(words, icon, () =>
    {
        Close();
        then?.Invoke();
    }, face);
}
