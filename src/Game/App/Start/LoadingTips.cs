using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>The tips on the loading screen, as keys of texts.</summary>
/// <param name="ShowNormalTipsUntil">The last level that gets the tips for new players.</param>
/// <param name="LoadingTipsDataBefore20">The tips for new players.</param>
/// <param name="LoadingTipsDataAfter20">The tips for everybody else.</param>
public sealed record LoadingTips(
    int ShowNormalTipsUntil, string[] LoadingTipsDataBefore20, string[] LoadingTipsDataAfter20, string[] MinigameLoadingTips) : IFigures
{
    public static string File => "loading-tips.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(LoadingTipsDataBefore20.Length, 1, "the number of loadingTipsDataBefore20"),
        .. Check.AtLeast(LoadingTipsDataAfter20.Length, 1, "the number of loadingTipsDataAfter20"),
        .. Check.AtLeast(MinigameLoadingTips.Length, 1, "the number of minigameLoadingTips"),
    ];
}
