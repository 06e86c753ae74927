using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <param name="Reward">For whoever has moved on to a newer version.</param>
/// <param name="ShowNormalUpdatePanel">False: the update is urgent, and is offered at every homecoming.</param>
/// <param name="AllowLevel">After so many wins in one sitting it is offered a second time.</param>
public sealed record UpdateData(RewardList Reward, bool ShowNormalUpdatePanel, int AllowLevel) : IFigures
{
    public static string File => "update.json";

    public IEnumerable<string> Faults() => Reward.Faults("reward");
}
