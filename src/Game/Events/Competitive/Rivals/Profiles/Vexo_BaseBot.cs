using System.Text.Json.Serialization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The temper of a rival whose pace wavers. The same seed gives the same curve.</summary>
public abstract record Vexo_BaseBot(BotType BotType)
{
    /// <summary>What a designer's preview plays: so many minutes, at this pace.</summary>
    public int TestMinutes { get; init; } = 30;

    public float TestPace { get; init; } = 1;

    [JsonIgnore]
    public BaseBotInitializationData? Data { get; private init; }

    protected Dice NewDice => new((ulong)(Data?.randomSeedVal ?? 0));

    /// <summary>A copy that plays by these figures.</summary>
    public Vexo_BaseBot InitializeBot(BaseBotInitializationData data) => this with { Data = data };

    /// <summary>0 until it has figures of its own kind.</summary>
    public abstract int GetScore(int minutes);

    public virtual string Preview(int seed) => $"Score : {InitializeBot(TestData(seed)).GetScore(TestMinutes)}";

    protected abstract BaseBotInitializationData TestData(int seed);
}
