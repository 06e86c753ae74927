using Dornapel.Game.Board;

namespace Dornapel.Game.Play;

/// <summary>The series of offers in one play. Each purchase leads to the next offer, and the last one can be bought again.</summary>
public sealed partial class CandyLevelOutOfMovesOfferMaster(MyCandyLevelMaster play, PlayTerms terms)
{
    private readonly List<CandyLevelOutOfMovesOffersInfo> m_SpecialOffers =
        [.. terms.Offers.Where(offer => offer.minLevel <= terms.LevelNumber)];
    private int CurrentRewardNumber;

    /// <summary>The current offer, or null.</summary>
    public CandyLevelOutOfMovesOffersInfo? Current =>
        m_SpecialOffers.Count == 0 ? null : m_SpecialOffers[Math.Min(CurrentRewardNumber, m_SpecialOffers.Count - 1)];

    /// <summary>
    /// Buys the current offer and continues the play. Returns false and takes nothing if there are too few coins, or if the play isn't out
    /// of moves, as on a second press.
    /// </summary>
    public bool Purchase_SpecialOffer(bool isFree = false)
    {
        if (play.State.Step != PlayStep.OutOfMoves || Current is not { } offer) return false;
        var isPaid = isFree || terms.Stakes is null || terms.Stakes.Spend(offer.coinAmount);
        if (!isPaid) return false;
        CurrentRewardNumber++;
        play.Log.SpecialOfferIndex = offer.m_order_Index;
        play.State.AddMoves(offer.moveCount);
        var dice = play.Level.Dice;
        List<DropItemType> sweets =
        [
            .. Enumerable.Repeat(DropItemType.Propeller, offer.PropellerCount),
            .. Enumerable.Repeat(DropItemType.Bomb, offer.TNTCount),
            .. Enumerable.Repeat(DropItemType.MultiColorBooster, offer.MagicBowlBoosterCount),
        ];
        for (var i = 0; i < offer.TwinKnifeCount; i++)
            sweets.Add(dice.Next(2) == 0 ? DropItemType.RocketVertical : DropItemType.RocketHorizontal);
        play.Boosters.CreatePowerUps(sweets);
        play.Level.Controls.TerminateSelection();
        return true;
    }
}
