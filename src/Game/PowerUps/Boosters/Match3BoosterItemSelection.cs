using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>The boosters that a player takes into a level, in the order in which they take effect.</summary>
public sealed class Match3BoosterItemSelection
{
    /// <summary>The boosters that can be taken into a level.</summary>
    public static readonly IReadOnlyList<Match3BoosterType> StartBoosters =
        [Match3BoosterType.TNTAndKnife, Match3BoosterType.FlyingWhisk, Match3BoosterType.MagicBowl];

    public static readonly Match3BoosterItemSelection Nothing = new();

    public IReadOnlyList<(Match3BoosterType Type, bool IsFromTimer)> Boosters => selectionsOfBooster;

    private readonly List<(Match3BoosterType Type, bool IsFromTimer)> selectionsOfBooster = [];

    /// <param name="type">One of <see cref="StartBoosters"/>.</param>
    /// <param name="isFromTimer">Whether the player has unlimited ones for a while. Then none is used up.</param>
    public Match3BoosterItemSelection Add(Match3BoosterType type, bool isFromTimer = false)
    {
        if (!StartBoosters.Contains(type)) throw new ArgumentException($"{type} is not taken into a level.", nameof(type));
        if (Contains(type)) throw new InvalidOperationException($"{type} is already chosen.");
        selectionsOfBooster.Add((type, isFromTimer));
        return this;
    }

    /// <summary>Returns the selection without the boosters that a level switches off.</summary>
    public Match3BoosterItemSelection Without(IReadOnlyList<Match3BoosterType> types)
    {
        var rest = new Match3BoosterItemSelection();
        rest.selectionsOfBooster.AddRange(selectionsOfBooster.Where(booster => !types.Contains(booster.Type)));
        return rest;
    }

    public bool Contains(Match3BoosterType type) => selectionsOfBooster.Exists(booster => booster.Type == type);
}
