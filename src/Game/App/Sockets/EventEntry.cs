using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A round button at the top of the events page.</summary>
/// <param name="Name">Its name as a control.</param>
/// <param name="Title">The key of the words under it.</param>
/// <param name="State">
/// Asked again and again, so it only reads. Null: it is not there. A count or a call shows on the page's button too.
/// </param>
public sealed record EventEntry(string Name, string Title, string Picture, Func<SideButtonState?> State, Action Open)
{
    /// <summary>The key of a word on its disc that says what a press will do.</summary>
    public Func<string>? ButtonText { get; init; }
}
