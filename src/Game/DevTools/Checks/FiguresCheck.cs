using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>The figures of every feature can be read and make sense.</summary>
public sealed class FiguresCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets) =>
    [
        .. typeof(IFigures).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IFigures))).ToArray()
            .AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Clamp(Environment.ProcessorCount / 2, 1, 4))
            .SelectMany(type => FaultsOf(type, assets)),
    ];

    private static List<string> FaultsOf(Type type, AssetFiles assets)
    {
        var faults = new List<string>();
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), new Log((_, line) => faults.Add(line)));
        typeof(Figures).GetMethod(nameof(Figures.Read))!.MakeGenericMethod(type).Invoke(figures, null);
        return faults;
    }
}
