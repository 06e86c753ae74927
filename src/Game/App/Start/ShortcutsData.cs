namespace Dornapel.Game.App;

/// <summary>A shortcut that the desktop offers in the menu of the game's icon.</summary>
/// <param name="shortcutID">The value of <c>--open</c>.</param>
/// <param name="shortcutDisplayName">The key of its text.</param>
public sealed record ShortcutsData(
    string shortcutID, string shortcutDisplayName, ShortcutOpenCommand shortcutOpenCommand, string shortcutIconName)
{
    /// <summary>All shortcuts, in the order of the menu.</summary>
    public static readonly IReadOnlyList<ShortcutsData> All =
    [
        new("level", "Shortcut/Level", ShortcutOpenCommand.PLAY_LEVEL, "drops/RedColor"),
        new("shop", "Shortcut/Shop", ShortcutOpenCommand.DAILY_OFFER, "ui/Shop"),
        new("reward", "Shortcut/Reward", ShortcutOpenCommand.COLLECT_REWARDS, "shop/ClaimChest"),
    ];

    public static ShortcutOpenCommand CommandOf(string? id) =>
        All.FirstOrDefault(shortcut => shortcut.shortcutID == id)?.shortcutOpenCommand ?? ShortcutOpenCommand.NONE;
}
