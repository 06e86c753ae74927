using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>Switches some parts of a view between numbered looks. A number without a look leaves them as they are.</summary>
public sealed partial class ThemeChanger(Ui ui, params IReadOnlyList<ThemeChanger.TheameData> theameDataList)
{
    /// <summary>A look. The parts that it leaves out stay as they are, except for the icon, which is hidden.</summary>
    public sealed record TheameData(string? iconImage = null, string? sprite = null, TextPresetUI? font = null);

    public Label? TextComponent { get; init; }

    public Flow? ImageComponent { get; init; }

    public Sprite? IconComponent { get; init; }

    public int ThemeIndex { get; private set; }

    public void SetTheme(int index)
    {
        if (SetIndexAndIcon(index) is not { } look) return;
        if (TextComponent is not null) look.font?.ApplyTextPreset(TextComponent);
        if (look.sprite is not null) ImageComponent?.Ground = ui.Art[look.sprite];
    }

    private TheameData? SetIndexAndIcon(int index)
    {
        ThemeIndex = index;
        if (theameDataList.ElementAtOrDefault(index) is not { } look) return null;
        IconComponent?.IsVisible = look.iconImage is not null;
        if (look.iconImage is not null) IconComponent?.Picture = ui.Art[look.iconImage];
        return look;
    }
}
