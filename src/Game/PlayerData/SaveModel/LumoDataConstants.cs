namespace Dornapel.Game.PlayerData;

/// <summary>The names of the parts of a save model.</summary>
public static class LumoDataConstants
{
    public static IReadOnlyList<string> dataSyncKeywords { get; } =
        [nameof(MySaveSystemDataModel.Match3Results), nameof(MySaveSystemDataModel.Tutorial)];
}
