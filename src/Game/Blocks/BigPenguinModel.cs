using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A penguin that stays for good, whatever hits it. It only changes its mood.</summary>
public sealed partial class BigPenguinModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : SquareGroupBlockModel(level, SquareGroupBlockType.BigPenguin, squares)
{
    private const double MoodTime = 2;

    private const string LaughAnim = "Laugh";
    private static readonly string[] Collection = ["Happy", "Hi", "Idle"];

    public override string Look =>
        Playing is { IsRunning: true } ? LaughAnim : Collection[(int)(Level.Clock.Now / MoodTime + Guid) % Collection.Length];
}
