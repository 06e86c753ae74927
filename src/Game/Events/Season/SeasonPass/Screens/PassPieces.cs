using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>The pieces and motions that the screens of the pass share.</summary>
internal static class PassPieces
{
    /// <summary>The seconds before a press can close a bubble, so that a double click doesn't.</summary>
    private const double BubbleDelay = 0.3;

    /// <summary>Tickets are always shown at a slight angle.</summary>
    public static Sprite Ticket(this Ui ui, string picture, float size) => new(ui.Art[picture]) { Size = new(size), Turn = 10 };

    public static void ShowBubble(this Ui ui, Node target, Words words) =>
        ui.Bubble.Show(new Column(Gap.None, ui.Text(words, TypeSize.Small)) { MaxWidth = 560 }, target, pressClosesAfter: BubbleDelay);

    public static void ShowBubble(this Ui ui, Node target, RewardList rewards) =>
        ui.Rewards.OnShowPopUpInformation(rewards, target, pressClosesAfter: BubbleDelay);

    public static void OnPlayLockAnimation(this Node node) =>
        node.Begin().RotateTo(20, 0.1).Then().RotateTo(-15, 0.16).Then().RotateTo(8, 0.14).Then().RotateTo(0, 0.14);
}
