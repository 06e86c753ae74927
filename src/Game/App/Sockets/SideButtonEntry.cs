using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A button beside the room on the home screen.</summary>
/// <param name="Name">The name of the control.</param>
/// <param name="Picture">The name of the picture, for example "shop/Savings".</param>
/// <param name="State">Returns what the button shows, or null to hide it. Called repeatedly, so it must not change anything.</param>
/// <param name="Open">Called when the button is pressed.</param>
public sealed record SideButtonEntry(string Name, string Picture, Func<SideButtonState?> State, Action Open)
{
    /// <summary>Whether the button starts on the right, as gifts and offers do. Buttons change sides if one side has many more.</summary>
    public bool PrefersRight { get; init; }
}
