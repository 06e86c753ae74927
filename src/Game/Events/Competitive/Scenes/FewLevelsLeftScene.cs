using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive.Scenes;

/// <summary>Too few levels are left for a race.</summary>
public sealed class FewLevelsLeftScene : RivalScene
{
    protected override void Build()
    {
        var race = Race();
        Game.SPrefs.SetInt(DBKeys.Level, App.Levels.LastLevel);
        Open<NoLevelLeft>(race.Shown);
    }
}
