using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>What the chest holds after one day, after two, and so on up to seven.</summary>
public sealed record WelcomeRewards(RewardList[] Days) : IFigures
{
    public static string File => "welcome-rewards.json";

    public IEnumerable<string> Faults() => Days.Length < 7
        ? ["days needs seven entries; the first, the third and the seventh are paid."]
        : Days.SelectMany((rewards, i) => rewards.Faults($"day {i + 1}"));
}
