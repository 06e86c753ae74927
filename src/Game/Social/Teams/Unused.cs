using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class ThemeChanger
{
    /// <summary>Changes everything but the text. A look without a background removes the current background.</summary>
    public void OnlyBGChange(int index)
    {
        if (SetIndexAndIcon(index) is { } look) ImageComponent?.Ground = look.sprite is null ? null : ui.Art[look.sprite];
    }
}

public sealed partial class UserNameTextUI
{
    /// <summary>Shows a text that isn't a player's name.</summary>
    public void SetText(Words text) => SetUserName(text, "");

    /// <summary>Changes the colour of the name, unless the name is golden.</summary>
    public void SetUserNameColor(Colour colour) => Colour = isSetHighlight ? Colour : colour;

    /// <summary>Adds an outline to the letters, unless they are golden.</summary>
    /// <param name="isResetColor">Makes the letters white, even golden ones.</param>
    public void SetUserNameMaterial(Colour rim, bool isResetColor)
    {
        if (!isSetHighlight) new TextPresetUI(Colour, rim).ApplyTextPreset(this);
        if (isResetColor) Colour = Colour.White;
    }
}
