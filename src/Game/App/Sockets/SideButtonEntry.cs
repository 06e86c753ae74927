using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A button beside the room on the home screen.</summary>
/// <param name="Name">Its name as a control.</param>
/// <param name="Picture">As in "shop/Savings".</param>
/// <param name="State">Asked again and again while the home is seen, so it only reads. Null: there is no button now.</param>
/// <param name="Open">What a press does.</param>
public sealed record SideButtonEntry(string Name, string Picture, Func<SideButtonState?> State, Action Open)
{
    /// <summary>Gifts and offers stand on the right, most events on the left.</summary>
    public bool PrefersRight { get; init; }
}
