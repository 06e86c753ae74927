using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>A switch of a square, on or off.</summary>
/// <param name="Word">The switch's name in level files.</param>
/// <param name="Mark">The name of the switch's badge.</param>
public sealed record SquareFlag(string Word, string Mark, Func<MyBoardItemSquareData, bool> Get, Action<MyBoardItemSquareData, bool> Set)
{
    /// <summary>The switch is stored in the level's file, but no rule uses it.</summary>
    public bool HasNoEffect { get; init; }

    public static readonly SquareFlag Spawn = new("spawn", "Spawn", it => it.spawn, (it, isOn) => it.spawn = isOn);

    public static readonly SquareFlag Exit = new("exitPoint", "Exit", it => it.exitPoint, (it, isOn) => it.exitPoint = isOn);

    public static readonly SquareFlag Balloons =
        new("balloonSpawnPoint", "BalloonSpawn", it => it.balloonSpawnPoint, (it, isOn) => it.balloonSpawnPoint = isOn);

    /// <summary>Switches that each turn off one rule for their square.</summary>
    public static readonly IReadOnlyList<SquareFlag> SquareDiscards =
    [
        new("disableShuffle", "NoShuffle", it => it.disableShuffle, (it, isOn) => it.disableShuffle = isOn),
        new("disableYellowJellySpread", "NoSpread", it => it.disableYellowJellySpread, (it, isOn) => it.disableYellowJellySpread = isOn),
        new("disableLadybug", "NoLadybug", it => it.disableLadybug, (it, isOn) => it.disableLadybug = isOn),
        new("disableCreamMachine", "NoCream", it => it.disableCreamMachine, (it, isOn) => it.disableCreamMachine = isOn),
        new("disableCake", "NoCake", it => it.disableCake, (it, isOn) => it.disableCake = isOn) { HasNoEffect = true },
    ];

    public static readonly IReadOnlyList<SquareFlag> All =
    [
        .. SquareDiscards, Spawn, Balloons, Exit,
        // The badge "Moving" shows a flying ball.
        new("highMissilePriority", "Moving", it => it.highMissilePriority, (it, isOn) => it.highMissilePriority = isOn)
        {
            HasNoEffect = true,
        },
    ];
}
