using Dornapel.Game.PlayerData;
using Dornapel.Game.RemoteAssets;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>
/// The picture of the player's own account, from the address that his provider gave at the sign-in. That of another player is never
/// fetched: he could write any address into his record, and learn there who looks at him.
/// </summary>
public sealed class AccountPicture(GameRoot game, Gallery gallery)
{
    private DownloadImageCacher Files => field ??= new(game, gallery, ClearCacheTime.WEEKLY);

    private (string Address, Picture Picture)? held;

    /// <summary>The sprite keeps its size, and what it shows until the picture is here; for good, if there is none.</summary>
    public void ShowIn(Sprite sprite)
    {
        var address = game.SPrefs.GetString(DBKeys.GoogleProfileUrl);
        if (!game.GameUtilities.IsLoggedIn || !address.StartsWith("https://", StringComparison.OrdinalIgnoreCase)) return;
        if (held?.Address == address) Show(held.Value.Picture);
        else Files.OnStartDownloadImage(address, Show);

        void Show(Picture? picture)
        {
            if (picture is null) return;
            held = (address, picture);
            (sprite.Picture, sprite.Size) = (picture, sprite.Size);
        }
    }
}
