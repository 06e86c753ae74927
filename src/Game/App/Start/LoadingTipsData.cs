using Dornapel.Platform.Chance;

namespace Dornapel.Game.App;

/// <summary>A list of tips to choose from, as keys of texts.</summary>
public sealed class LoadingTipsData(IReadOnlyList<string> loadingTips)
{
    public int LastGeneratedLoadingTipIndex { get; private set; } = -1;

    /// <summary>Returns a random tip, but never the same one twice in a row unless there is only one.</summary>
    public string GetRandomLoadingTip(Dice dice)
    {
        List<int> others =
            [.. Enumerable.Range(0, loadingTips.Count).Where(i => i != LastGeneratedLoadingTipIndex || loadingTips.Count == 1)];
        LastGeneratedLoadingTipIndex = others[dice.Next(others.Count)];
        return loadingTips[LastGeneratedLoadingTipIndex];
    }
}
