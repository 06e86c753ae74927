using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>The contents of the welcome chest by days of absence. Only those for one, three and seven days are paid.</summary>
public sealed record WelcomeRewards(RewardList[] Days) : IFigures
{
    public static string File => "welcome-rewards.json";

    public IEnumerable<string> Faults() => Days.Length < 7
        ? ["days needs seven entries; only the first, the third and the seventh are paid."]
        : Days.SelectMany((rewards, i) => rewards.Faults($"day {i + 1}"));
}
