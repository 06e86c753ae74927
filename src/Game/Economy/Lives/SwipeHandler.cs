using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The shop's cards that slide past under the lives panel.</summary>
internal static class SwipeHandler
{
    private const float Width = 1000;

    /// <summary>Returns a control that shows the cards of all offers in turn, or null if there are none.</summary>
    public static Node? GetRandomBundle(GameApp app)
    {
        List<Node> allInAppCards = [.. app.Make(app.Sockets.LivesOffers, Width - Gap.Small)];
        return allInAppCards.Count == 0 ? null
            : new AutoScrollManger(app.Ui, Width, allInAppCards.Max(card => card.Height) + Gap.Small, allInAppCards);
    }
}
