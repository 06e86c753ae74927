namespace Dornapel.Game.Board;

/// <summary>All that the rules ask about one layer of an obstacle. A new kind states only what differs.</summary>
public sealed record ObstacleKind(ObstacleItemType Type)
{
    /// <summary>The durability of what no number of hits wears down.</summary>
    public const int Endless = int.MaxValue;

    /// <summary>The name that its pictures and clips carry.</summary>
    public string Name => Type.ToString();

    /// <summary>The first layer of its family: limits and counts go by family.</summary>
    public ObstacleItemType Family { get; init; } = Type;

    /// <summary>What this layer turns into when a hit does not destroy it.</summary>
    public ObstacleItemType DecreasedType { get; init; }

    public int Durability { get; init; } = 1;

    /// <summary>The highest on a square is on top: it takes the hits and gives the look.</summary>
    public int Priority { get; init; }

    /// <summary>Which hits it takes. The mallet's are taken whatever stands here.</summary>
    public HitSources Accepts { get; init; }

    /// <summary>While its square is locked, what goes beside it does nothing.</summary>
    public bool IsSafeWhileLocked { get; init; }

    /// <summary>A mallet would do nothing here, so the player can't waste one.</summary>
    public bool RefusesMallet { get; init; }

    /// <summary>Seconds between two hits that count.</summary>
    public double TriggerDelay { get; init; } = 0.5;

    /// <summary>The goal that its destruction counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Whether what counts for the goal flies there, or counts at once.</summary>
    public bool FliesToGoal { get; init; }

    /// <summary>The goal that the whole family stands for, whichever layer this is.</summary>
    public Match3TargetItemEnum FamilyGoal { get; init; }

    /// <summary>How often one of these can count for its goal.</summary>
    public int GoalSupply { get; init; } = 1;

    /// <summary>An area of the board is not done while it holds one of these and this goal is open.</summary>
    public Match3TargetItemEnum AreaGoal { get; init; }

    /// <summary>It spreads, or holds on to its neighbours: it goes when an area is left that the next one touches.</summary>
    public bool GoesWithItsArea { get; init; }

    /// <summary>How much a propeller likes to hit it. An open goal makes it many times as much.</summary>
    public int PropellerScore { get; init; }

    /// <summary>Propellers go for it as if a goal asked for it.</summary>
    public bool IsPrize { get; init; }

    /// <summary>Propellers leave it alone unless a goal needs more of it.</summary>
    public bool ScoresOnlyForGoal { get; init; }

    /// <summary>No hit ever takes it off its square.</summary>
    public bool StaysForGood { get; init; }

    /// <summary>The hit that breaks this layer frees a coin.</summary>
    public CoinGiverTypeEnum Pays { get; init; }

    /// <summary>Stays on its square when the rest of the content passes a portal.</summary>
    public bool IsStaticObstacle { get; init; }

    public bool IsMovableObstacle { get; init; }

    public bool IsSwapableObstacle { get; init; }

    /// <summary>The sweet under it still matches.</summary>
    public bool AllowSame { get; init; }

    public bool AllowMultiColorBoosterSelection { get; init; }

    public bool BlockRocket { get; init; }

    /// <summary>A press neither stirs nor selects it. What can be swapped is still dragged.</summary>
    public bool IgnoresPress { get; init; }

    /// <summary>A press stirs it, and does nothing else: what is selected beside it stays selected.</summary>
    public bool KeepsPress { get; init; }

    /// <summary>The board may come to rest while one of its layers breaks.</summary>
    public bool LetsBoardRest { get; init; }

    /// <summary>Stirs when something goes off beside it.</summary>
    public bool ShakesNearBlasts { get; init; }

    /// <summary>It does so by leaning to the side, away from the blast.</summary>
    public bool LeansAway { get; init; }

    public bool HideDrop { get; init; }

    /// <summary>A special sweet that it hides is shown small on its front.</summary>
    public bool ShowsPowerUp { get; init; }

    /// <summary>It is made to lie over a sweet, not to fill a square alone.</summary>
    public bool HoldsDrop => AllowSame || HaltDropAnim;

    /// <summary>Hides a piece that lies in the ice below.</summary>
    public bool HideChocoKulfi { get; init; }

    /// <summary>It stands upright, and so in front of its like above it. All else is drawn from the bottom left.</summary>
    public bool EnableCumulativeLayerOrderTL2BR { get; init; }

    /// <summary>The picture that ties it to its like beside it.</summary>
    public string? Link { get; init; }

    /// <summary>How the names of the pictures begin that edge an area of its kind.</summary>
    public string? Rim { get; init; }

    /// <summary>The picture over it that is turned as its square says.</summary>
    public string? Hands { get; init; }

    /// <summary>The sweet in it moves as it does, and shakes itself when it is free.</summary>
    public bool MovesDrop { get; init; }

    /// <summary>The sweet under it stands still.</summary>
    public bool HaltDropAnim { get; init; }

    public bool AllowBackCarpetSpread { get; init; }

    public bool IsMovableOnTransporterObstacle { get; init; }

    /// <summary>Spawners can make it.</summary>
    public bool IsGeneratorType { get; init; }
}
