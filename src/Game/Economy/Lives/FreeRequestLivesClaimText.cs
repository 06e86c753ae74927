using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The badge with the number of lives that other players have sent.</summary>
public static class FreeRequestLivesClaimText
{
    /// <summary>Makes a badge that updates itself. It is hidden unless the player is signed in.</summary>
    public static Badge Make(Ui ui, Func<int> receivedLives, float size = 56)
    {
        var badge = new Badge(ui, size);
        ui.Follow(badge, () => badge.Count = ui.Game.GameUtilities.IsLoggedIn ? receivedLives() : 0);
        return badge;
    }
}
