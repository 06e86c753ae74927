namespace Dornapel.Game.Levels;

/// <summary>One promised to a goal: no other is sent in its place.</summary>
internal sealed class Match3TargetObjectCommitItem(Match3TargetItemBaseModel? target)
{
    /// <summary>Null for what a block on the board takes.</summary>
    public Match3TargetItemBaseModel? Target => target;
}
