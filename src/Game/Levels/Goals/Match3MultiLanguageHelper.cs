using Dornapel.Game.Board;

namespace Dornapel.Game.Levels;

/// <summary>The keys of the goals' names in the table of texts.</summary>
public static class Match3MultiLanguageHelper
{
    public static string GetSingularTargetKey(Match3TargetItemEnum goal) => $"match3.target.singular.{goal}";

    public static string GetPluralTargetKey(Match3TargetItemEnum goal) => $"match3.target.plural.{goal}";
}
