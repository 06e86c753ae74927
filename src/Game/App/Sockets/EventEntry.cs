using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A round button at the top of the events page.</summary>
/// <param name="Name">The name of the control.</param>
/// <param name="Title">The key of the caption.</param>
/// <param name="State">
/// Returns what the button shows, or null to hide it. Called repeatedly, so it must not change anything. Anything to collect also adds
/// to the number on the button that opens the events page.
/// </param>
public sealed record EventEntry(string Name, string Title, string Picture, Func<SideButtonState?> State, Action Open)
{
    /// <summary>Returns the key of the word on the button, such as "Open" or "Collect".</summary>
    public Func<string>? ButtonText { get; init; }
}
