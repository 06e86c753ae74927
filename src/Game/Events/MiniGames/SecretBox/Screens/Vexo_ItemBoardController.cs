using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The tray with the rewards of a game so far: one entry for each kind, in two centred rows.</summary>
public sealed class Vexo_ItemBoardController : Panel
{
    private const int maxItemInRow = 4;

    private readonly Ui ui;
    private readonly OrderedDictionary<RewardTypes, Vexo_BoardItem> boardItemList = [];

    public Vexo_ItemBoardController(Ui ui, RewardList rewards, float width = 1030) : base(ui.Art["minigames/SecretTray"])
    {
        this.ui = ui;
        Size = new(width, 384);
        Clock = ui.Stage.Clocks.Real;
        foreach (var (slot, reward) in rewards.Index())
            boardItemList[reward.SelectRewardType] =
                Add(new Vexo_BoardItem(ui, reward) { Place = GetPositionForIndex(slot, rewards.Count) });
    }

    public RewardList GetMyAllRewards() => [.. boardItemList.Values.Select(item => item.rewardData)];

    /// <summary>
    /// Returns the place where a reward of this kind will land, in the coordinates of the tray's parent. For a new kind, the other entries
    /// make room.
    /// </summary>
    public Vector2 GetRewardJumpPosition(RewardTypes kind)
    {
        if (!boardItemList.ContainsKey(kind))
        {
            var count = boardItemList.Count + 1;
            foreach (var (slot, item) in boardItemList.Values.Index())
                item.MyMoveTween(GetPositionForIndex(slot, count).X);
            boardItemList[kind] =
                Add(new Vexo_BoardItem(ui, new(kind, 0)) { Place = GetPositionForIndex(count - 1, count), IsVisible = false });
        }
        return Place - Size / 2 + GetPositionForIndex(boardItemList.IndexOf(kind), boardItemList.Count);
    }

    /// <summary>Adds a reward that has just landed to the entry of its kind.</summary>
    public void LastItemCollected(RewardDataType reward)
    {
        var item = boardItemList[reward.SelectRewardType];
        item.AddIntoThisReward(reward.Amount);
        ui.ItemMover.PlayHitParticle(ToSurface(item.Place));
        ui.Stage.Sound("SecretBoxRewardCollectInBottom");
    }

    public void ChangeColorOfImage(bool isGrey)
    {
        foreach (var (slot, item) in boardItemList.Values.Index()) item.ChangeMyState(isGrey, 0.06 * slot);
    }

    private Vector2 GetPositionForIndex(int slot, int count)
    {
        var (row, column) = Math.DivRem(slot, maxItemInRow);
        var itemsInRow = Math.Min(maxItemInRow, count - row * maxItemInRow);
        var columnsFromMiddle = column - (itemsInRow - 1) / 2f;
        var columnWidth = (Width - 190) / maxItemInRow;
        return new(Width / 2 + columnsFromMiddle * columnWidth, 118 + 146 * row);
    }
}
