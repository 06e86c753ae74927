using Dornapel.Game.Board;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>Something that robots have met while they tried a level.</summary>
/// <param name="Text">A sentence that names kinds as level files do.</param>
/// <param name="WayOut">What can be done about it.</param>
/// <param name="Goal">What stays open; none: only the lesson suffers.</param>
/// <param name="IsWarning">Some plays went well all the same.</param>
public sealed record ProofFinding(string Text, string WayOut, Match3TargetItemEnum Goal, bool IsWarning);
