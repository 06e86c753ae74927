using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

/// <summary>Decides whether cheats are allowed, and lists those of all features.</summary>
public sealed class MyCheatManager(Sockets sockets)
{
    private List<CheatBase>? _cheatList;

    public static bool CanCheat(GameRoot game) => game.Options.IsTester;

    /// <summary>Returns the cheats. The list is created on the first call, when all features have started.</summary>
    public IReadOnlyList<CheatBase> GetCheatList() => _cheatList ??= [.. sockets.TesterActions.All.Select(one => new FeatureCheat(one))];
}
