namespace Dornapel.Game.Board;

/// <summary>Everything that the rules need to know about one layer of an obstacle. A new kind sets only what differs.</summary>
public sealed record ObstacleKind(ObstacleItemType Type)
{
    /// <summary>The durability of obstacles that hits never wear down.</summary>
    public const int Endless = int.MaxValue;

    /// <summary>The name of the obstacle's pictures and clips.</summary>
    public string Name => Type.ToString();

    /// <summary>The first layer of its family. Limits and counts apply to families.</summary>
    public ObstacleItemType Family { get; init; } = Type;

    /// <summary>The layer that replaces this one when a hit does not destroy it.</summary>
    public ObstacleItemType DecreasedType { get; init; }

    public int Durability { get; init; } = 1;

    /// <summary>The obstacle with the highest priority is on top: it takes the hits and gives the square its look.</summary>
    public int Priority { get; init; }

    /// <summary>The kinds of hit that the obstacle takes. For the mallet, only <see cref="RefusesMallet"/> counts.</summary>
    public HitSources Accepts { get; init; }

    /// <summary>Whether the obstacle, while its square is locked, ignores sweets that are destroyed beside it.</summary>
    public bool IsSafeWhileLocked { get; init; }

    /// <summary>Whether the mallet can't be used here. It would do nothing, and the player would waste it.</summary>
    public bool RefusesMallet { get; init; }

    /// <summary>The minimum time between two hits that count, in seconds.</summary>
    public double TriggerDelay { get; init; } = 0.5;

    /// <summary>The goal that counts the destruction of the obstacle.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Whether the obstacle flies to its goal before it counts. Otherwise it counts at once.</summary>
    public bool FliesToGoal { get; init; }

    /// <summary>The goal of the family. A layer has it even if its own destruction doesn't count for a goal.</summary>
    public Match3TargetItemEnum FamilyGoal { get; init; }

    /// <summary>The number of items that the obstacle can supply for its goal.</summary>
    public int GoalSupply { get; init; } = 1;

    /// <summary>While this goal is open, an area of the board that contains the obstacle isn't done.</summary>
    public Match3TargetItemEnum AreaGoal { get; init; }

    /// <summary>
    /// Whether the obstacle is removed when the player moves on to an area that touches its own, because it spreads or is tied to others.
    /// </summary>
    public bool IsRemovedWithArea { get; init; }

    /// <summary>The score by which a propeller chooses its target. An open goal multiplies it.</summary>
    public int PropellerScore { get; init; }

    /// <summary>Whether propellers aim at the obstacle as if a goal asked for it.</summary>
    public bool IsPrize { get; init; }

    /// <summary>Whether propellers ignore the obstacle unless a goal needs more of it.</summary>
    public bool ScoresOnlyForGoal { get; init; }

    /// <summary>Whether no hit ever removes the obstacle from its square.</summary>
    public bool StaysForGood { get; init; }

    /// <summary>The source of the coin that is released when this layer breaks; none if there is no coin.</summary>
    public CoinGiverTypeEnum CoinSource { get; init; }

    /// <summary>Whether the obstacle stays on its square when the rest of the content passes a portal.</summary>
    public bool IsStaticObstacle { get; init; }

    public bool IsMovableObstacle { get; init; }

    public bool IsSwapableObstacle { get; init; }

    /// <summary>Whether the sweet under the obstacle can match.</summary>
    public bool AllowSame { get; init; }

    public bool AllowMultiColorBoosterSelection { get; init; }

    public bool BlockRocket { get; init; }

    /// <summary>Whether a press neither shakes nor selects the obstacle. It can still be dragged if it can be swapped.</summary>
    public bool IgnoresPress { get; init; }

    /// <summary>Whether a press only shakes the obstacle. A sweet that is selected beside it stays selected.</summary>
    public bool OnlyShakesOnPress { get; init; }

    /// <summary>Whether the board counts as at rest while a layer of the obstacle breaks.</summary>
    public bool LetsBoardRest { get; init; }

    /// <summary>Whether the obstacle shakes when something explodes beside it.</summary>
    public bool ShakesNearBlasts { get; init; }

    /// <summary>Whether the obstacle leans away from the blast instead of shaking.</summary>
    public bool LeansAway { get; init; }

    public bool HideDrop { get; init; }

    /// <summary>Whether a special sweet inside the obstacle is shown small on its front.</summary>
    public bool ShowsPowerUp { get; init; }

    /// <summary>Whether the obstacle is meant to lie over a sweet, not to fill a square alone.</summary>
    public bool HoldsDrop => AllowSame || HaltDropAnim;

    /// <summary>Whether the obstacle hides a piece that lies in the ice below.</summary>
    public bool HideChocoKulfi { get; init; }

    /// <summary>
    /// Whether the obstacle stands upright. These are drawn last and from the top row down, so that each stands in front of the one above.
    /// </summary>
    public bool EnableCumulativeLayerOrderTL2BR { get; init; }

    /// <summary>The picture that links the obstacle to one of its kind beside it.</summary>
    public string? Link { get; init; }

    /// <summary>The prefix of the pictures for the border around neighbouring obstacles of this kind.</summary>
    public string? Rim { get; init; }

    /// <summary>The picture of a clock's hands, which turn with the obstacle's rotation value.</summary>
    public string? Hands { get; init; }

    /// <summary>Whether the sweet inside moves with the obstacle, and shakes when it comes free.</summary>
    public bool MovesDrop { get; init; }

    /// <summary>Whether the sweet under the obstacle stands still.</summary>
    public bool HaltDropAnim { get; init; }

    public bool AllowBackCarpetSpread { get; init; }

    public bool IsMovableOnTransporterObstacle { get; init; }

    /// <summary>Whether spawners can make the obstacle.</summary>
    public bool IsGeneratorType { get; init; }
}
