using Dornapel.Game.App;

namespace Dornapel.Game;

/// <summary>Everything that stands around the board, in the order in which it starts. Take a line out, and the game runs without it.</summary>
public static class Features
{
    public static IEnumerable<IFeature> All() =>
    [
        new StatisticsFeature(),
        new AdsFeature(),
        new SettingsFeature(),
        new LevelScreens.LevelRoadFeature(),
        new Home.RoomsFeature(),
    ];
}
