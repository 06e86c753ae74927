using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <param name="Reward">The reward for installing a newer version.</param>
/// <param name="ShowNormalUpdatePanel">If false, the update is urgent and is offered at every homecoming.</param>
/// <param name="AllowLevel">The number of wins in one session after which the update is offered a second time.</param>
public sealed record UpdateData(RewardList Reward, bool ShowNormalUpdatePanel, int AllowLevel) : IFigures
{
    public static string File => "update.json";

    public IEnumerable<string> Faults() => Reward.Faults("reward");
}
