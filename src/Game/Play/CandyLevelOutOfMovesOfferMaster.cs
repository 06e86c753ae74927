using Dornapel.Game.Board;

namespace Dornapel.Game.Play;

/// <summary>The ladder of offers of one play: each purchase leads to the next offer, and the last one stays.</summary>
public sealed partial class CandyLevelOutOfMovesOfferMaster(MyCandyLevelMaster play, PlayTerms terms)
{
    private readonly List<CandyLevelOutOfMovesOffersInfo> m_SpecialOffers =
        [.. terms.Offers.Where(offer => offer.minLevel <= terms.Number)];
    private int CurrentRewardNumber;

    /// <summary>What is offered now; null when nothing is.</summary>
    public CandyLevelOutOfMovesOffersInfo? Current =>
        m_SpecialOffers.Count == 0 ? null : m_SpecialOffers[Math.Min(CurrentRewardNumber, m_SpecialOffers.Count - 1)];

    /// <summary>
    /// Buys the present offer, and the play goes on. False, and nothing is taken, when there are too few coins or the play waits for
    /// no moves: a second press finds it going on already.
    /// </summary>
    public bool Purchase_SpecialOffer(bool isFree = false)
    {
        if (play.State.Step != PlayStep.OutOfMoves || Current is not { } offer) return false;
        if (!isFree && terms.Stakes is { } stakes && !stakes.Spend(offer.coinAmount)) return false;
        CurrentRewardNumber++;
        play.Log.SpecialOfferIndex = offer.m_order_Index;
        play.State.AddMoves(offer.moveCount);
        var dice = play.Level.Dice;
        play.Boosters.CreatePowerUps(
        [
            .. Enumerable.Repeat(DropItemType.Propeller, offer.PropellerCount),
            .. Enumerable.Repeat(DropItemType.Bomb, offer.TNTCount),
            .. Enumerable.Repeat(DropItemType.MultiColorBooster, offer.MagicBowlBoosterCount),
            .. Enumerable.Range(0, offer.TwinKnifeCount)
                .Select(_ => dice.Next(2) == 0 ? DropItemType.RocketVertical : DropItemType.RocketHorizontal),
        ]);
        play.Level.Controls.TerminateSelection();
        return true;
    }
}
