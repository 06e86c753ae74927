using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A penguin that stays for good, whatever hits it. It only changes its mood.</summary>
public sealed partial class BigPenguinModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : SquareGroupBlockModel(level, SquareGroupBlockType.BigPenguin, squares)
{
    /// <summary>The time in seconds after which the penguin changes its mood.</summary>
    private const double MoodTime = 2;

    private const string LaughAnim = "Laugh";
    private static readonly string[] Moods = ["Happy", "Hi", "Idle"];

    public override string Look
    {
        get
        {
            if (Playing is { IsRunning: true }) return LaughAnim;
            // With its number added, a penguin is rarely in the same mood as its neighbour.
            var mood = (int)(Level.Clock.Now / MoodTime + Guid) % Moods.Length;
            return Moods[mood];
        }
    }
}
