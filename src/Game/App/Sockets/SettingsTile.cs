namespace Dornapel.Game.App;

/// <summary>A feature's button in the settings.</summary>
/// <param name="Name">Its name as a control. The one called "Invite" says what the invitation's button does.</param>
/// <param name="Text">The key of its caption.</param>
/// <param name="Picture">As in "shell/Privacy".</param>
/// <param name="Open">What a press does. The settings stay open behind it.</param>
public sealed record SettingsTile(string Name, string Text, string Picture, Action Open)
{
    public SettingsTab Tab { get; init; }

    /// <summary>Asked whenever its tab is shown, and when the player signs in or out.</summary>
    public Func<bool> IsShown { get; init; } = () => true;

    /// <summary>It makes way for any other tile of its name.</summary>
    public bool IsStandIn { get; init; }
}
