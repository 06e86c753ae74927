using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The colours and pictures that mark a level as hard, or as a bonus.</summary>
/// <param name="Letters">The colour of captions.</param>
/// <param name="Emblem">Null unless the level is hard.</param>
/// <param name="Tag">The text key of the difficulty's name. Empty for a normal level.</param>
public sealed record DifficultyLook(Theme Theme, Colour Letters, Colour Inset, string? Emblem = null, string Glow = "", string Tag = "")
{
    public static readonly DifficultyLook Normal = new(Theme.Pink, Ink.Caramel, Colour.Of("#fbe6c8"));

    public static readonly DifficultyLook Bonus = Normal with { Tag = "Level/Bonus" };

    public static readonly DifficultyLook Hard = new(
        Theme.Red with { Frame = "shop/PanelHard", Ribbon = "ui/RibbonHard" }, Colour.Of("#a8062a"), Colour.Of("#ffdcd2"),
        "shop/EmblemHard", "effects/GlowOrange", "Level/Hard");

    public static readonly DifficultyLook SuperHard = new(
        Theme.Purple with { Frame = "shop/PanelSuperHard", Ribbon = "ui/RibbonSuperHard" }, Colour.Of("#5a0fa0"), Colour.Of("#e8d8fa"),
        "shop/EmblemSuperHard", "effects/GlowBlue", "Level/SuperHard");

    public static DifficultyLook Of(CandyLevelDifficulty difficulty) => difficulty switch
    {
        CandyLevelDifficulty.HardLevel => Hard,
        CandyLevelDifficulty.SuperHardLevel => SuperHard,
        CandyLevelDifficulty.Bonus => Bonus,
        _ => Normal,
    };

    /// <summary>Returns the emblem, flickering over its glow.</summary>
    public Node? MakeEmblem(Ui ui, float size)
    {
        if (Emblem is null) return null;
        var flame = ui.Picture(Emblem, size);
        var whole = new Node { Size = flame.Size, Clock = ui.Stage.Clocks.Real };
        var glow = whole.Add(new Sprite(ui.Art[Glow]) { Anchor = new(0.5f, 0.6f), Size = new(size * 1.6f) });
        whole.Add(flame).Anchor = new(0.5f, 1);
        flame.Pivot = new(0.5f, 1);
        glow.FadeTo(0.55f, 0.7, AutoEase.SineInOut).Then().FadeTo(1, 0.7, AutoEase.SineInOut).Loop();
        flame.Begin().ScaleTo(0.98f, 1.06f, 0.35, AutoEase.SineInOut).Then().ScaleTo(1, 1, 0.45, AutoEase.SineInOut).Loop();
        return whole;
    }

    /// <summary>Returns the difficulty's name on a golden plate.</summary>
    public Row? MakeTag(Ui ui) => Tag.Length == 0 ? null : new(Gap.None, ui.Text(ui.Texts[Tag], TypeSize.Small))
    {
        Ground = ui.Art["ui/ButtonGold"],
        Height = 68,
        Padding = new(Gap.Large, 0, Gap.Large, 8),
    };
}
