using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>What the loading screen tells whom, as keys of texts.</summary>
/// <param name="ShowNormalTipsUntil">The last level that gets the early tips.</param>
public sealed record LoadingTips(int ShowNormalTipsUntil, string[] Early, string[] Later, string[] MiniGame) : IFigures
{
    public static string File => "loading-tips.json";

    public IEnumerable<string> Faults() => new[] { ("early", Early), ("later", Later), ("miniGame", MiniGame) }
        .Where(list => list.Item2.Length == 0).Select(list => $"{list.Item1} needs at least one tip.");
}
