using Dornapel.Game.Board;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>A problem that robots found while they played a level.</summary>
/// <param name="Text">A sentence, with goals and boosters named as in level files.</param>
/// <param name="Remedy">How to mend the level.</param>
/// <param name="Goal">The goal that stays open, if there is one.</param>
/// <param name="IsWarning">Whether the level can still be won in some plays.</param>
public sealed record ProofFinding(string Text, string Remedy, Match3TargetItemEnum Goal, bool IsWarning);
