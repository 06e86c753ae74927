using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The round button that leads to the other mode: whose rooms those are, and how far the player is in them.</summary>
public sealed class CharacterIconDataSet : Button
{
    public string Percentage => bar.Text;

    private readonly Ui ui;
    private readonly HomeAreas areas;
    private readonly Sprite portrait;
    private readonly ProgressBar bar;
    private float shown = -1;

    public CharacterIconDataSet(Ui ui, HomeAreas areas, Action switchCharType) : base(ui.Art["ui/ButtonRound"])
    {
        (this.ui, this.areas, Name, Size, Clock) = (ui, areas, "Switch rooms", new(156), ui.Stage.Clocks.Real);
        var window = Content.Add(new Node { Size = new(128), IsStill = true })
            .Add(new Node { Size = new(128), Pivot = default, Clips = true, Corner = 64 });
        portrait = window.Add(new Sprite(ui.Art[PortraitOf(CharType.Pet)]) { Size = new(150), Place = new(64, 66) });
        bar = Add(new ProgressBar(ui.Stage, 212, ProgressFill.Green) { Anchor = new(0.5f, 1), Y = 4, Scale = 0.82f });
        Pressed += switchCharType;
        ui.Follow(this, SetData);
    }

    public static string PortraitOf(CharType mode) => mode == CharType.Pet ? "characters/DogHappy" : "characters/BakerHappy";

    public void SetData()
    {
        var other = areas.Save.CurrentOf(areas.Save.CurrentMode == CharType.Pet ? CharType.Character : CharType.Pet);
        var percent = areas.TaskManager.GetAreaTaskProgress(
            other with { Number = Math.Min(other.Number, areas.AreaManager.GetMaxAreaCount(other.Mode)) });
        portrait.Picture = ui.Art[PortraitOf(other.Mode)];
        if (percent == shown) return;
        (shown, bar.Text) = (percent, $"{(int)percent}%");
        bar.FillTo(percent / 100, 0.8);
    }
}
