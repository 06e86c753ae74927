using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Special sweets without any effect.</summary>
internal sealed class NoPowerUps : IPowerUps
{
    // There is nothing to lock, so any disposable object will do.
    public IDisposable SetMergeLock(MyBoardItemSquarePosition pos) => new Platform.Time.Life();

    public bool UsePowerBoost(MyBoardItemSquarePosition pos) => false;

    public bool UsePowerBoost(MyBoardItemSquarePosition pos, DropItemType selectedType, Action? atEnd) => false;

    public void UseCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary) { }
}
