using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class ThemeChanger
{
    /// <summary>Leaves the letters alone; a look without a ground takes the ground away.</summary>
    public void OnlyBGChange(int index)
    {
        if (Choose(index) is { } look) ImageComponent?.Ground = look.sprite is null ? null : ui.Art[look.sprite];
    }
}

public sealed partial class UserNameTextUI
{
    /// <summary>Words that are nobody's name.</summary>
    public void SetText(Words text) => SetUserName(text, "");

    /// <summary>Gold stays gold.</summary>
    public void SetUserNameColor(Colour colour) => Colour = isSetHighlight ? Colour : colour;

    /// <summary>Gives the letters a rim, unless they are golden.</summary>
    public void SetUserNameMaterial(Colour rim, bool isResetColor)
    {
        if (!isSetHighlight) new TextPresetUI(Colour, rim).ApplyTextPreset(this);
        if (isResetColor) Colour = Colour.White;
    }
}
