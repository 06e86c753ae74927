using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.UI;

/// <summary>A small scene that grants rewards. It can have counters like those of the home screen.</summary>
public abstract class RewardsScene : UiScene
{
    /// <summary>The first twelve kinds of reward, with some of each.</summary>
    protected static readonly RewardList Dozen =
        [.. Enumerable.Range(0, 12).Select(i => (RewardTypes)i).Select(kind => new RewardDataType(kind, kind.IsMinutes() ? 90 : 3))];

    protected RewardCounter Coins { get; private set; } = null!;

    /// <summary>The number of calls to <see cref="CallBack"/>.</summary>
    protected int Calls { get; private set; }

    protected bool AreCoinsCounted => Coins.Value == Game.MyDB.GetRewardData(RewardTypes.Coin);

    protected void AddCounters()
    {
        Add(new HeartTimerTopPanel(Ui, 250), 290, 74);
        Coins = Add(new RewardCounter(Ui, RewardTypes.Coin), 610, 74);
        Coins.AddPlus("More coins", DoNothing);
        Add(new RewardCounter(Ui, RewardTypes.Star, 190), 900, 74);
    }

    protected Granted Grant(RewardList rewards) => Game.Rewards.Grant(rewards);

    protected void CallBack() => Calls++;

    protected T Front<T>() where T : Popup => (T)Ui.Panels[^1];
}
