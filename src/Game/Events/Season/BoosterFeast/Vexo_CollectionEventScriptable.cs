using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The steps of the booster feast. The last entry isn't a step, but the grand prize in coins.</summary>
public sealed record Vexo_CollectionEventScriptable(IReadOnlyList<CollectionStepInfo> CollectionStep) : IFigures
{
    public static string File => "booster-feast.json";

    public IEnumerable<string> Faults() => Check.Each(CollectionStep, "collectionStep", FaultsOf, min: 2);

    private IEnumerable<string> FaultsOf(CollectionStepInfo step, string place)
    {
        var isGrandPrize = ReferenceEquals(step, CollectionStep[^1]);
        if (!isGrandPrize) return [.. Check.AtLeast(step.targetCount, 1, $"{place}: targetCount"), .. step.reward.Faults(place)];

        var isOnlyCoins = step.reward is [(RewardTypes.Coin, > 0)];
        return isOnlyCoins ? [] : [$"{place}: the grand prize must be coins and nothing else, as in {{ \"Coin\": 1000 }}."];
    }
}
