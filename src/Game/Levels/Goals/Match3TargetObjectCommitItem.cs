namespace Dornapel.Game.Levels;

/// <summary>An item on its way to a goal. It is counted as promised, so that no other is sent in its place.</summary>
internal sealed class Match3TargetObjectCommitItem(Match3TargetItemBaseModel? target)
{
    /// <summary>Null if a block on the board takes the item.</summary>
    public Match3TargetItemBaseModel? Target => target;
}
