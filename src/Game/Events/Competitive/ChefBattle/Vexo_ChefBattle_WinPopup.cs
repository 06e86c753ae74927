/*
 * Shows the result of a duel, collects its prize and passes the player on to whatever comes next.
 * The constructor picks ribbon, crown side and button text from the outcome, and InAnimation drops
 * the crown on the winner and lets the loser sink. The button leads to OnTryClose, which collects
 * once. With a prize, the path runs through OnClaimRewards and OnClaimComplete to
 * OnRewardsClaimedFinished; without one it goes there directly.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The result of a duel. However the player closes it, a win is paid and the next duel is offered.</summary>
public sealed class Vexo_ChefBattle_WinPopup : BattleArena
{
    // Only the keys of texts: the player reads "You lost the duel!".
    private const string WinnerQuote = "You Won the Duel!";
    private const string LossQuote = "You Loss the Duel!";

    public Sprite Crown { get; }

    private readonly Duel duel;
    private readonly Particles PlayersParticles;
    private bool isSettled;

    /// <summary>Whether the event is still running and there are enough levels for another duel.</summary>
    private bool IsAnotherOffered => Battle.Event.IsOffered && Controller.HasLevelsForDuel;

    public Vexo_ChefBattle_WinPopup(ChefBattleFeature battle, Duel duel) : base(battle)
    {
        this.duel = duel;
        SetLightningClashUsers(duel, minShare: 0.35);
        Body.Add(new Ribbon(Ui, Texts[duel.IsWin ? WinnerQuote : LossQuote], duel.IsWin ? Theme.Purple : Theme.Red)
        {
            Place = new(Middle, 1110),
            MaxWidth = 860,
        });
        Crown = Body.Add(new Sprite(Ui.Art["races/BattleCrown"])
        {
            Pivot = new(0.5f, 1),
            Place = new((duel.IsWin ? CurrentProfileParent : OpponentProfileParent).X, -20),
            Turn = duel.IsWin ? 8 : -8,
        });

        PlayersParticles = Body.Add(new Particles(Ui.Art, Ui.Game.DiceFor("sprinkles")));
        // Fixed when the popup is built, whereas OnRewardsClaimedFinished evaluates
        // IsAnotherOffered again at the end. A win reads "Claim" in either case.
        var wordAfterLoss = IsAnotherOffered ? "Play Again" : "Button/Continue";
        PlayButton.Words = Texts[duel.IsWin ? "Claim" : wordAfterLoss];
        PlayButton.Pressed += OnTryClose;
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        var loser = duel.IsWin ? OpponentProfileParent : CurrentProfileParent;
        // The crown waits 0.35 s and falls for 0.4 s, so the burst and the loser's sinking begin
        // at 0.75 s, when it lands. The flat squash and the elastic return follow the landing too.
        Crown.Begin().Wait(0.35).Then().MoveTo(Crown.X, 430, 0.4, AutoEase.QuadIn).Then(() =>
        {
            PlayParticles();
            loser.MoveTo(loser.X, loser.Y + 20, 0.5, AutoEase.BounceOut);
        }).ScaleTo(1.3f, 0.75f, 0.08).Then().Grow(1.1f, 0.45, AutoEase.ElasticOut);
    }

    protected override void OnTryClose()
    {
        // Set before collecting, so that a second close during the pauses or the chest animation
        // can't collect again.
        if (isSettled) return;
        isSettled = true;
        var granted = Battle.Event.OnRewardCollect();
        // Null leaves nothing to animate, so both one-second pauses are skipped.
        if (granted is null)
        {
            OnRewardsClaimedFinished();
            return;
        }

        PlayButton.IsEnabled = false;
        PlayParticles();
        Clock.After(1, () => OnClaimRewards(granted), Life);
    }

    private void OnClaimRewards(Granted granted) =>
        Ui.Rewards.PlayRewardChestAnimation(granted, OnClaimComplete, isVisibleWatchAd: true);

    private void OnClaimComplete() => Clock.After(1, OnRewardsClaimedFinished, Life);

    private void PlayParticles()
    {
        Stage.Sound(duel.IsWin ? Community.Cheer : "HammerReachUpperBar");
        PlayersParticles.Play(RewardBursts.Sprinkles with { Count = 40, Speed = new(300, 1200), Life = new(1.5f, 2.5f) }, Crown.X, 360);
    }

    private void OnRewardsClaimedFinished()
    {
        // There may be another unclaimed duel, from another device.
        if (Controller.Duel is not null || IsAnotherOffered) HandOver(Battle.CheckForPanelOpen());
        else Close();
    }
}
