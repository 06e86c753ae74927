using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class IsObjectVisible
{
    /// <summary>Shows and hides another node together with the page.</summary>
    public void SetRelatedObject(Node node) => related = node;

    public void RemoveRelatedObject() => related = null;
}

public sealed partial class ItemMover
{
    public bool IsGoldAnimationPlaying => withheld.Any(some => some[RewardTypes.Coin] > 0);

    /// <summary>Returns the decimal digits from left to right, for a number that is shown as pictures.</summary>
    public static int[] DigitArr(int n) => [.. $"{Math.Abs((long)n)}".Select(digit => digit - '0')];
}

public static partial class NodeWatching
{
    extension(Ui ui)
    {
        /// <summary>Shows the image only while the grid has children.</summary>
        public void GridViewOffImage(Node image, Node grid) => ui.Follow(image, () => image.IsVisible = grid.Children.Count > 0);

        /// <summary>Logs each time that a node is shown or hidden, to find out what hides it.</summary>
        public void ObjectDetectHelper(Node node)
        {
            var isShown = false;
            ui.Follow(node, () => Report(node.IsVisible));
            node.Life.AtEnd(() => Report(false));

            void Report(bool isVisible)
            {
                if (isVisible != isShown) ui.Game.Log.Info($"{(isVisible ? "ENABLED" : "DISABLED")} : {node.Name}");
                isShown = isVisible;
            }
        }
    }
}

internal sealed partial class OpenPopupDetailHandler
{
    /// <summary>The identity of the panel that was opened last, or 0 if none is open.</summary>
    public int GetCurrentPopup => open.Length == 0 ? 0 : identities[open[^1]];
}

public sealed partial class PopUpInOutAnimation
{
    /// <summary>Does nothing if the node is hidden.</summary>
    public void AnimateOut(bool hides, Action? callback = null) => AnimateOut(wait: 0, hides, callback);
}

public sealed partial class PopupManager
{
    public bool CheckIsPopupOn(SelectPopup kind) => GetPopup(kind) is not null;

    public void SavePopupsData()
    {
        foreach (var popup in OpenPopups.OfType<IPopupView>()) popup.SaveData();
    }

    public void EditProfileOn() => OpenIfLoaded(SelectPopup.EditProfilePopup);
}

public sealed partial class RewardCell
{
    /// <summary>Hides the cell until it gets another reward.</summary>
    public void ResetViews() => IsVisible = false;
}

public sealed partial class RewardGiver
{
    /// <summary>Raised when the pack was bought. The seller grants its contents.</summary>
    public event Action<RewardGiver>? PurchaseEvent;

    public void IAPPurchaseSuccess() => PurchaseEvent?.Invoke(this);
}

public sealed partial class RewardShows
{
    /// <summary>Shows the rewards of a pack that don't fit on its card, in a tooltip beside it.</summary>
    public void ShowPopUpHereWithItem(RewardList rewards, Node target) =>
        ui.Bubble.Show(new RewardGrid(ui, rewards, 140), target, entrance: BubbleEntrance.Unfold);
}

public sealed partial class ToastMessage
{
    public const string NO_TEAM_TOAST_MESSAGE = "You are not the part any of Team!";
}
