using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The parts that the duel's popup and its result share: banners, whisks, balance bar, reward and one button.</summary>
public abstract class BattleArena : Popup
{
    protected const float Middle = Stage.Width / 2;

    public DuelBanner CurrentProfileParent { get; }

    public DuelBanner OpponentProfileParent { get; }

    public BalanceBar slider { get; }

    public TextButton PlayButton { get; }

    protected ChefBattleFeature Battle { get; }

    protected Vexo_ChefBattleController Controller => Battle.Event.Controller;

    protected CrossedWhisks Whisks { get; }

    protected BattleArena(ChefBattleFeature battle) : base(battle.Community.Ui)
    {
        Battle = battle;
        FadeSeconds = 0.18;
        BlackBG.IsVisible = false;
        Body.Add(Ui.Picture("races/BattleArena")).Pivot = TopLeft;
        Body.Add(new Ribbon(Ui, battle.Shown.Title, Theme.Gold) { Place = new(Middle, 88) });
        Body.Add(Ui.CloseButton(OnTryClose)).Place = new(Stage.Width - 78, 78);

        CurrentProfileParent = Body.Add(new DuelBanner(battle.Community, isPlayer: true));
        OpponentProfileParent = Body.Add(new DuelBanner(battle.Community, isPlayer: false));
        Whisks = Body.Add(new CrossedWhisks(Ui) { Place = new(Middle, 620), Scale = 0.8f });
        slider = Body.Add(new BalanceBar(Ui, 1020) { Place = new(Middle, 966) });
        SetRewardsData(Controller.Data.EventRewardsList);

        // The Enter key must not pay a fee by accident.
        var costsFee = Controller.Fee != 0 && Controller.Duel is null;
        PlayButton = Body.Add(new TextButton(Stage, Tint.Green, "", 620, 160)
        { Place = new(Middle, 1750), RestSeconds = 1, IsMain = !costsFee });
    }

    /// <param name="minShare">The minimum share of each colour in the balance bar.</param>
    protected void SetLightningClashUsers(Duel duel, double minShare)
    {
        CurrentProfileParent.Show(duel.Player, isPlayer: true);
        OpponentProfileParent.Show(duel.Opponent, isPlayer: false);
        slider.SetSlider(duel.CurrentScore, duel.OppponentScore, minShare);
    }

    /// <summary>
    /// Opens the next popup, and closes this one only when the next one covers it, so that the page behind them never shows.
    /// </summary>
    protected void HandOver(BattleArena next)
    {
        Ui.Open(next);
        Clock.After(next.InputDelay, Close, Life);
    }

    private void SetRewardsData(RewardList rewards)
    {
        // The tag swings about its nail, 18 units below the top of its picture, which is 330 high.
        var rewardTag = Body.Add(new Sprite(Ui.Art["races/BattleTag"]) { Pivot = new(0.5f, 18 / 330f), Place = new(Middle, 1260) });
        rewardTag.Add(Ui.Caption(Texts["ChefBattle/Reward"], TypeSize.Small)).Place = new(280, 128);
        Node reward = rewards is [var only]
            ? SingleReward(only)
            : new Fitted(new RewardGrid(Ui, rewards, 90, maxItemCountInRow: 6), 430, 130);
        rewardTag.Add(reward).Place = new(280, 222);
        LoopRotateRopeObj(rewardTag);
    }

    private Row SingleReward(RewardDataType reward)
    {
        var picture = new Sprite(Ui.Art.GetPrizeSprite(reward)) { Size = new(135) };
        return new(Gap.Small, picture, Ui.Text(RewardCell.TextOf(Ui.Texts, reward), 76));
    }

    private void LoopRotateRopeObj(Node rewardTag) => rewardTag.Begin(Clock)
        .RotateTo(10, 1, AutoEase.Linear).Then().RotateTo(-10, 1, AutoEase.Linear).Then()
        .RotateTo(10, 1, AutoEase.Linear).Then().RotateTo(0, 1, AutoEase.Linear).Loop();
}
