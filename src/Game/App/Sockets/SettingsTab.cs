/*
 * Lists the tabs in panel order; General is a tile's default.
 */
namespace Dornapel.Game.App;

public enum SettingsTab
{
    General,
    Social,
}
