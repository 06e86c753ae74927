using System.Reflection;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Looks for one kind of fault in the game's assets. <c>./play check</c> runs every class that implements this.</summary>
public interface IAssetCheck
{
    IEnumerable<Fault> FindFaults(AssetFiles assets);

    /// <summary>
    /// Runs all checks, and returns a line for each fault. A file that can't be read is reported once, and the others are still checked.
    /// </summary>
    static IReadOnlyList<string> FindAll(AssetFiles assets)
    {
        var checks =
            from type in Assembly.GetExecutingAssembly().GetTypes()
            where type.IsAssignableTo(typeof(IAssetCheck)) && type.IsClass
            orderby type.Name
            select (IAssetCheck)Activator.CreateInstance(type)!;
        // Each check has a thread of its own, because some of them share out their work among those of the pool.
        var runs = checks.Select(check => Task.Factory.StartNew(() => Run(check, assets), TaskCreationOptions.LongRunning)).ToList();
        var unreadable = UnreadableFiles.Find(assets);
        var results = runs.ConvertAll(run => run.Result);
        // If a file names a missing thing, its own check reports that, and the screens that show the thing need no line.
        var namesInFiles = results.Where(result => result.Check is not ScreensCheck).SelectMany(result => result.Faults)
            .Select(fault => fault.MissingName).OfType<string>().ToHashSet();
        var faults =
            from result in results
            from fault in result.Faults
            where result.Check is not ScreensCheck || fault.MissingName is null || !namesInFiles.Contains(fault.MissingName)
            where !fault.Text.Contains(UnreadableFiles.UnknownLetter) && !unreadable.Keys.Any(file => FollowsFrom(file, fault.Text))
            select fault.Text;
        List<string> all = [.. unreadable.Select(file => $"{file.Key}: {file.Value}"), .. faults.Distinct()];
        // A check may fail because of a fault that another one has found.
        if (all.Count == 0) return [.. results.Select(result => result.Failure).OfType<string>().Distinct()];
        if (results.Exists(result => result.Failure is not null))
            all.Add("There may be more faults, which can only be found once these are mended.");
        return all;
    }

    // An unreadable file seems to lack everything that it holds.
    private static bool FollowsFrom(string file, string fault) =>
        fault.Contains(file) || file.StartsWith("clips/", StringComparison.Ordinal) && fault.Contains("there is no clip");

    /// <summary>Returns the faults that a check has found, and its own failure if it could not finish.</summary>
    private static (IAssetCheck Check, List<Fault> Faults, string? Failure) Run(IAssetCheck check, AssetFiles assets)
    {
        var faults = new List<Fault>();
        try
        {
            foreach (var fault in check.FindFaults(assets)) faults.Add(fault);
            return (check, faults, null);
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            return (check, faults, $"Some files could not be checked: {failure.GetBaseException().Message}");
        }
    }
}
