using Dornapel.Game.App;

namespace Dornapel.Game.DevTools;

/// <summary>Knows whether cheats are allowed, and all that the features offer.</summary>
public sealed class MyCheatManager(Sockets sockets)
{
    private List<CheatBase>? _cheatList;

    public static bool CanCheat(GameRoot game) => game.Options.IsTester;

    /// <summary>Made when it is first asked for: all features have started by then.</summary>
    public IReadOnlyList<CheatBase> GetCheatList() => _cheatList ??= [.. sockets.TesterActions.All.Select(one => new FeatureCheat(one))];
}
