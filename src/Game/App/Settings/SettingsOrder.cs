namespace Dornapel.Game.App;

/// <summary>The order of the tiles in the settings. A tile without an order comes right after the language.</summary>
public static class SettingsOrder
{
    public const int Language = -100;
    public const int Help = 100;
    public const int Terms = 200;
    public const int Rating = 300;
    public const int Follow = 400;
    public const int MoreApps = 500;
}
