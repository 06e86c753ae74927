namespace Dornapel.Game.Levels;

/// <summary>An item on its way to a goal or to a block that collects it.</summary>
internal sealed class Match3TargetObjectCommitItem(Match3TargetItemBaseModel? target)
{
    /// <summary>The goal, which already counts the item as pending. Null if a block takes the item.</summary>
    public Match3TargetItemBaseModel? Target => target;
}
