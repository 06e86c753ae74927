using Dornapel.Platform.Chance;

namespace Dornapel.Game.App;

/// <summary>The tips for one sort of player, as keys of texts.</summary>
public sealed class LoadingTipsData(IReadOnlyList<string> loadingTips)
{
    public int LastGeneratedLoadingTipIndex { get; private set; } = -1;

    /// <summary>Never the same twice running, unless there is only one.</summary>
    public string GetRandomLoadingTip(Dice dice)
    {
        List<int> others =
            [.. Enumerable.Range(0, loadingTips.Count).Where(i => i != LastGeneratedLoadingTipIndex || loadingTips.Count == 1)];
        return loadingTips[LastGeneratedLoadingTipIndex = others[dice.Next(others.Count)]];
    }
}
