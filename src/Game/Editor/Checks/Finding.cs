using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>Something that is wrong with a level.</summary>
/// <param name="IsWarning">The level may be meant that way.</param>
public sealed record Finding(CheckKind Kind, Words Text, bool IsWarning = false)
{
    /// <summary>The game can't play the level as it stands.</summary>
    public bool IsUnplayable => this is { IsWarning: false, Kind: CheckKind.Rules or CheckKind.Overlaps or CheckKind.Portals };

    /// <summary>The goal that it is about.</summary>
    public Match3TargetItemEnum Goal { get; init; }
}
