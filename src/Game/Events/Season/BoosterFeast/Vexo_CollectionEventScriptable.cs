using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The steps of the booster feast. The last entry is no step to fill: its coins are the grand prize.</summary>
public sealed record Vexo_CollectionEventScriptable(IReadOnlyList<CollectionStepInfo> CollectionStep) : IFigures
{
    public static string File => "booster-feast.json";

    public IEnumerable<string> Faults() => Check.Each(CollectionStep, "collectionStep", (step, at) =>
        !ReferenceEquals(step, CollectionStep[^1])
            ? [.. Check.AtLeast(step.targetCount, 1, $"{at}: targetCount"), .. step.reward.Faults(at)]
        : step.reward is [(RewardTypes.Coin, > 0)] ? []
        : [$"{at}: the grand prize is coins and nothing else, as in {{ \"Coin\": 1000 }}."], min: 2);
}
