using Dornapel.Game.Foundation;

namespace Dornapel.Game.Play;

/// <summary>The offers for a player who is out of moves, in the order in which they come.</summary>
public sealed class CandyLevelOutOfMovesOffers : List<CandyLevelOutOfMovesOffersInfo>, IFigures
{
    public static string File => "out-of-moves-offers.json";

    /// <summary>Without the file, nothing is offered.</summary>
    public static bool IsOptional => true;

    public IEnumerable<string> Faults()
    {
        foreach (var (i, offer) in this.Index())
        {
            if (offer.moveCount < 1) yield return $"offer {i + 1}: without moves nobody can play on. Give moveCount.";
            int[] counts = [offer.coinAmount, offer.TNTCount, offer.TwinKnifeCount, offer.PropellerCount, offer.MagicBowlBoosterCount];
            if (counts.Any(count => count < 0)) yield return $"offer {i + 1}: prices and numbers of sweets are 0 or more.";
        }
    }
}
