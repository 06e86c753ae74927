using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="CongratulationCountForFreeSpin">The number of likes that earn a free spin.</param>
/// <param name="CongralulationClickBufferTimeInHours">The shortest time between two likes.</param>
/// <param name="RandomNames">The names of the made-up winners.</param>
public sealed record Vexo_SpinWheelDataSO(
    int CongratulationCountForFreeSpin, double CongralulationClickBufferTimeInHours, IReadOnlyList<string> RandomNames,
    IReadOnlyList<Vexo_SpinWheelSO> Wheels) : IFigures
{
    public static string File => "spin-wheel.json";

    public Vexo_SpinWheelSO? GetSpinWheelSO(SpinWheelType type) => Wheels.FirstOrDefault(wheel => wheel?.SpinWheelType == type);

    public IEnumerable<string> Faults() =>
    [
        // The like that earns the spin isn't stored.
        .. Check.Within(CongratulationCountForFreeSpin, 1, JackpotWinners.MaxStoredLikes + 1, "congratulationCountForFreeSpin"),
        .. Check.Within(CongralulationClickBufferTimeInHours, 1, 1000, "congralulationClickBufferTimeInHours"),
        .. Check.Each(RandomNames, "randomNames", (name, place) => name == "" ? [$"{place}: the name is empty."] : []),
        .. Check.Each(Wheels, "wheels", (wheel, place) => wheel.Faults(place)),
        .. new[] { SpinWheelType.FREE, SpinWheelType.WATCHAD, SpinWheelType.PREMIUM }.Where(type => GetSpinWheelSO(type) is null)
            .Select(type => $"wheels: there is none of the type {type}."),
    ];
}
