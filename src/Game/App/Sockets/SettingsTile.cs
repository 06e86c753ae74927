namespace Dornapel.Game.App;

/// <summary>A feature's button in the settings.</summary>
/// <param name="Name">The name of the control. The tile named "Invite" is shown apart from the others.</param>
/// <param name="Text">The key of the caption.</param>
/// <param name="Picture">The name of the picture, for example "shell/Privacy".</param>
/// <param name="Open">Called when the tile is pressed. The settings stay open in the background.</param>
public sealed record SettingsTile(string Name, string Text, string Picture, Action Open)
{
    public SettingsTab Tab { get; init; }

    /// <summary>Returns whether the tile is shown. Called whenever the tab is shown, and when the player signs in or out.</summary>
    public Func<bool> IsShown { get; init; } = () => true;

    /// <summary>Whether any other tile with the same name replaces this one.</summary>
    public bool IsStandIn { get; init; }
}
