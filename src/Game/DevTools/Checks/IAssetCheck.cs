using System.Reflection;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Looks for one kind of fault in the game's assets. <c>./play check</c> runs every class that implements this.</summary>
public interface IAssetCheck
{
    /// <summary>Returns a line for each fault: the file, the place in it, what is wrong, and how to mend it.</summary>
    IEnumerable<string> FindFaults(AssetFiles assets);

    /// <summary>Runs all checks.</summary>
    static IEnumerable<string> FindAll(AssetFiles assets) =>
        from type in Assembly.GetExecutingAssembly().GetTypes()
        where type.IsAssignableTo(typeof(IAssetCheck)) && type.IsClass
        orderby type.Name
        from fault in ((IAssetCheck)Activator.CreateInstance(type)!).FindFaults(assets)
        select fault;
}
