namespace Dornapel.Game.PlayerData;

/// <summary>The parts that a save model has.</summary>
public static class LumoDataConstants
{
    public static IReadOnlyList<string> dataSyncKeywords { get; } =
        [nameof(MySaveSystemDataModel.Match3Results), nameof(MySaveSystemDataModel.Tutorial)];
}
