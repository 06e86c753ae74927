using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The extras of a VIP's messages: a golden bubble, and a badge beside the name.</summary>
internal static class Vexo_ChatThemeAssigner
{
    /// <param name="usual">The bubble of a player who isn't a VIP.</param>
    public static string ApplyTheme(LBUserDetail chatUserDetail, string usual, bool isRightSide)
    {
        if (!chatUserDetail.IsVIP) return usual;
        return isRightSide ? "PremiumOwn" : "Premium";
    }

    public static Sprite? Badge(Ui ui, LBUserDetail chatUserDetail) => chatUserDetail.IsVIP ? ui.Picture("shop/VipBadge", 44) : null;
}
