using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>What the screens of the pass do alike.</summary>
internal static class PassPieces
{
    /// <summary>The second half of a double click closes no bubble.</summary>
    private const double BubbleRests = 0.3;

    /// <summary>No ticket lies straight.</summary>
    public static Sprite Ticket(this Ui ui, string picture, float size) => new(ui.Art[picture]) { Size = new(size), Turn = 10 };

    public static void Tell(this Ui ui, Node target, Words words) =>
        ui.Bubble.Show(new Column(0, ui.Text(words, TypeSize.Small)) { Widest = 560 }, target, armedAfter: BubbleRests);

    public static void Tell(this Ui ui, Node target, RewardList rewards) =>
        ui.Rewards.OnShowPopUpInformation(rewards, target, armedAfter: BubbleRests);

    public static void OnPlayLockAnimation(this Node node) =>
        node.Begin().RotateTo(20, 0.1).Then().RotateTo(-15, 0.16).Then().RotateTo(8, 0.14).Then().RotateTo(0, 0.14);
}
