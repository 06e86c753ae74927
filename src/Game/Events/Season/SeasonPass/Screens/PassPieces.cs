using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>What the screens of the pass do alike.</summary>
internal static class PassPieces
{
    /// <summary>No ticket lies straight.</summary>
    public static Sprite Ticket(this Ui ui, string picture, float size) => new(ui.Art[picture]) { Size = new(size), Turn = 10 };

    /// <summary>A bubble that the second half of a double click does not close.</summary>
    public static void Tell(this Ui ui, Node target, Words? words, RewardList? rewards = null) =>
        ui.Rewards.OnShowPopUpInformation(rewards ?? [], target, words, InfoPopUpLayoutType.VERTICAL, armedAfter: 0.3);

    public static void Swing(this Node node) =>
        node.Begin().TurnTo(20, 0.1).Then().TurnTo(-15, 0.16).Then().TurnTo(8, 0.14).Then().TurnTo(0, 0.14);
}
