namespace Dornapel.Game.Events.Season;

/// <summary>The state of the pass that its page shows. During an animation, it is older than the stored state.</summary>
public sealed record Vexo_VerirEduzPanelUIData(SeasonPassStateData State, SeasonPassCoinsChest Chest)
{
    public bool isSeasonPassPurchased => Chest.IsBought;

    public bool isSeasonPassCoinsChestActive => Chest.IsSeasonPassChestActive;

    public int seasonPassProgress => State.currentSeasonPassProgress;
    public int nextSeasonPassProgressTarget => State.nextSeasonPassTarget;
    public int nextCoinChestRewardTarget => Chest.nextCoinsRewardTarget;
    public int nextSeasonPassRewardIndex => State.nextSeasonPassRewardIndex;

    /// <summary>The length of the golden rail, in steps. Once the last step is reached, the whole rail is golden.</summary>
    public float Rail => State.currentSeasonPassRewardIndex + (isSeasonPassCoinsChestActive ? 1 : State.Share);

    public static Vexo_VerirEduzPanelUIData Live(Vexo_VerirEduzController pass) => new(pass.seasonPassStateData, pass.seasonPassCoinsChest);

    public Vexo_VerirEduzPanelUIData WithKeys(int keys) =>
        new(SeasonPassStateData.Of(Chest.seasonPassData, keys), Chest with { Keys = keys });
}
