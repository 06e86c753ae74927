using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Clips;

namespace Dornapel.Game.Engine;

/// <summary>Events of a running level, for pictures, sounds, quests and the log. The rules never wait for a listener.</summary>
public sealed class BoardEvents
{
    /// <summary>A clip starts. Listeners add its sounds and sparkles.</summary>
    public event Action<BoardItem, Playing>? ClipStarted;

    /// <summary>A sweet was destroyed.</summary>
    public event Action<DropItemType>? BoardItemDestroyed;

    /// <summary>A match was made. The argument is the special sweet that it makes, or none.</summary>
    public event Action<DropItemType>? Matched;

    /// <summary>A special sweet appeared in play, whatever made it.</summary>
    public event Action<DropItemType>? PowerUpCreated;

    /// <summary>A spawner made a special sweet.</summary>
    public event Action<DropItemType>? PowerUpSpawned;

    public event Action<PowerUpUse>? PowerUpUsed;

    /// <summary>
    /// A rainbow chose its targets. The arguments are the type that the rainbow was combined with, and the number of targets.
    /// </summary>
    public event Action<DropItemType, int>? MultiColorBoosterUsed;

    /// <summary>A booster was taken from the player's stock.</summary>
    public event Action<Match3BoosterType>? BoosterUsed;

    /// <summary>The player swapped two items, or moved one to an empty square.</summary>
    public event Action<MyBoardItemSquarePosition, MyBoardItemSquarePosition>? Swapped;

    /// <summary>The player fired a special sweet by a tap.</summary>
    public event Action<MyBoardItemSquarePosition>? Tapped;

    /// <summary>A square lights up for a moment.</summary>
    public event Action<MyBoardItemSquarePosition>? SquareLit;

    public event Action? Shuffled;

    /// <summary>An area of the board becomes active: when the level starts, and whenever the view sets off for the next area.</summary>
    public event Action? OnActiveBoardChangeSignal;

    public void RaiseClipStarted(BoardItem item, Playing playing) => ClipStarted?.Invoke(item, playing);

    public void RaiseBoardItemDestroyed(DropItemType type) => BoardItemDestroyed?.Invoke(type);

    public void RaiseMatched(DropItemType makes) => Matched?.Invoke(makes);

    public void RaisePowerUpCreated(DropItemType type) => PowerUpCreated?.Invoke(type);

    public void RaisePowerUpSpawned(DropItemType type) => PowerUpSpawned?.Invoke(type);

    public void RaiseOnActiveBoardChangeSignal() => OnActiveBoardChangeSignal?.Invoke();

    public void RaisePowerUpUsed(PowerUpUse use) => PowerUpUsed?.Invoke(use);

    public void RaiseMultiColorBoosterUsed(DropItemType partner, int targets) => MultiColorBoosterUsed?.Invoke(partner, targets);

    public void RaiseBoosterUsed(Match3BoosterType type) => BoosterUsed?.Invoke(type);

    public void RaiseBoardSwapAction(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) => Swapped?.Invoke(from, to);

    public void RaiseBoardDoubleClickAction(MyBoardItemSquarePosition pos) => Tapped?.Invoke(pos);

    public void AnimateSquareView(MyBoardItemSquarePosition pos) => SquareLit?.Invoke(pos);

    public void RaiseShuffled() => Shuffled?.Invoke();
}
