using Dornapel.Game.Foundation;

namespace Dornapel.Game.LevelScreens;

/// <summary>A pack of moves and rewards for a player who is out of moves.</summary>
/// <param name="BundleName">The text key of the title.</param>
public sealed record OutOfMoveIAPDatas(string BundleName, int HowManyMoves, RewardList Rewards)
{
    public IEnumerable<string> Faults()
    {
        if (HowManyMoves <= 0) yield return "movesPack: howManyMoves must be above 0.";
        foreach (var fault in Rewards.Faults("movesPack")) yield return fault;
    }
}
