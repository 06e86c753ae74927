using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>Something that is wrong with a level.</summary>
/// <param name="IsWarning">Whether the designer may have meant it.</param>
public sealed record Finding(CheckKind Kind, Words Text, bool IsWarning = false)
{
    /// <summary>Whether the finding keeps the game from playing the level.</summary>
    public bool IsUnplayable => this is { IsWarning: false, Kind: CheckKind.Rules or CheckKind.Overlaps or CheckKind.Portals };

    /// <summary>The goal concerned, if there is one.</summary>
    public Match3TargetItemEnum Goal { get; init; }
}
