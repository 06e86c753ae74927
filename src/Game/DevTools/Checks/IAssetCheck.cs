using System.Reflection;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Looks for one sort of fault in what the game brings along. A new check is one more class here; <c>./play check</c> finds it by itself.
/// </summary>
public interface IAssetCheck
{
    /// <summary>A line for each fault: the file, the place in it, what is wrong, and the way out.</summary>
    IEnumerable<string> FindFaults(AssetFiles assets);

    /// <summary>The faults that all checks find.</summary>
    static IEnumerable<string> FindAll(AssetFiles assets) =>
        from type in Assembly.GetExecutingAssembly().GetTypes()
        where type.IsAssignableTo(typeof(IAssetCheck)) && type.IsClass
        orderby type.Name
        from fault in ((IAssetCheck)Activator.CreateInstance(type)!).FindFaults(assets)
        select fault;
}
