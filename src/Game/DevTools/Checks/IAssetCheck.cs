using System.Reflection;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Looks for one kind of fault in the game's assets. <c>./play check</c> runs every class that implements this.</summary>
public interface IAssetCheck
{
    /// <summary>Returns a line for each fault: the file, the place in it, what is wrong, and how to mend it.</summary>
    IEnumerable<string> FindFaults(AssetFiles assets);

    /// <summary>Runs all checks. A file that can't be read is reported once, and the others are still checked.</summary>
    static IReadOnlyList<string> FindAll(AssetFiles assets)
    {
        var unreadable = UnreadableFiles.Find(assets);
        var checks =
            from type in Assembly.GetExecutingAssembly().GetTypes()
            where type.IsAssignableTo(typeof(IAssetCheck)) && type.IsClass
            // The others know more exactly where the name of a missing thing is written.
            orderby type == typeof(ScreensCheck), type.Name
            select (IAssetCheck)Activator.CreateInstance(type)!;
        // Each check has a thread of its own, because some of them share out their work among those of the pool.
        var runs = checks.Select(check => Task.Factory.StartNew(() => Run(check, assets), TaskCreationOptions.LongRunning)).ToList();
        var results = runs.ConvertAll(run => run.Result);
        var faults = MissingThing.LeaveOutRepeated(results.SelectMany(result => result.Faults), unreadable.Keys);
        List<string> all = [.. unreadable.Select(file => $"{file.Key}: {file.Value}"), .. faults];
        // A check may fail because of a fault that another one has found.
        if (all.Count == 0) return [.. results.Select(result => result.Failure).OfType<string>().Distinct()];
        if (results.Exists(result => result.Failure is not null))
            all.Add("There may be more faults, which can only be found once these are mended.");
        return all;
    }

    /// <summary>Returns the faults that a check has found, and its own failure if it could not finish.</summary>
    private static (List<string> Faults, string? Failure) Run(IAssetCheck check, AssetFiles assets)
    {
        var faults = new List<string>();
        try
        {
            foreach (var fault in check.FindFaults(assets)) faults.Add(fault);
            return (faults, null);
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            return (faults, $"Some files could not be checked: {failure.GetBaseException().Message}");
        }
    }
}
