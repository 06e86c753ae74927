using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the figures of every feature can be read and make sense.</summary>
public sealed class FiguresCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), new Log((_, line) => faults.Add(line)));
        var read = typeof(Figures).GetMethod(nameof(Figures.Read))!;
        foreach (var type in typeof(IFigures).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IFigures))))
            read.MakeGenericMethod(type).Invoke(figures, null);
        return
        [
            .. faults,
            .. FindSettingFaults(assets, "data/settings.json", SettingRow.OfGame),
            .. FindSettingFaults(assets, $"data/{RemoteConfiguration.File}", SettingRow.OfRemoteConfiguration),
        ];
    }

    /// <summary>Finds the rows that the game would ignore in a table of settings. The table may be missing.</summary>
    public static IEnumerable<string> FindSettingFaults(AssetFiles files, string name, IReadOnlyDictionary<string, SettingRow> rows) =>
        files.ReadIfThere(name) is { } json ? GameConfigManager.FindFaults(json, rows).Select(fault => $"{name}: {fault}") : [];
}
