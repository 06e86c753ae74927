using System.Text.Json.Serialization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A profile for a rival whose pace varies. The same seed gives the same scores.</summary>
public abstract record Vexo_BaseBot(BotType BotType)
{
    /// <summary>The match time for which a designer's preview shows the score.</summary>
    public int TestMinutes { get; init; } = 30;

    /// <summary>
    /// The pace in a designer's preview: minutes per level, points per minute or points per level, depending on the profile.
    /// </summary>
    public float TestPace { get; init; } = 1;

    [JsonIgnore]
    public BaseBotInitializationData? Data { get; private init; }

    protected Dice NewDice => new((ulong)(Data?.randomSeedVal ?? 0));

    /// <summary>Returns a copy of this profile with the data of a match.</summary>
    public Vexo_BaseBot InitializeBot(BaseBotInitializationData data) => this with { Data = data };

    /// <summary>Returns the rival's score after this many minutes, or 0 if <see cref="Data"/> is missing or of the wrong type.</summary>
    public abstract int GetScore(int minutes);

    public virtual string Preview(int seed) => $"Score : {InitializeBot(TestData(seed)).GetScore(TestMinutes)}";

    protected abstract BaseBotInitializationData TestData(int seed);
}
