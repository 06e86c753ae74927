using System.Text.Json.Serialization;

namespace Dornapel.Game.App;

/// <summary>The scenes that can fill the surface. For the driver, each has the name that a player would use.</summary>
public enum MyScenes
{
    /// <summary>An empty scene, for testers who want to see what stays in memory.</summary>
    [JsonStringEnumMemberName("Empty")]
    None = 0,

    /// <summary>A level.</summary>
    [JsonStringEnumMemberName("Play")]
    Match3Scene = 1,

    /// <summary>The home screen.</summary>
    [JsonStringEnumMemberName("Home")]
    LevelScene = 2,

    /// <summary>The loading screen.</summary>
    [JsonStringEnumMemberName("Loading")]
    Start = 3,

    /// <summary>No such scene exists, only tips for its loading screen.</summary>
    PinMiniGame = 4,

    Editor = 5,
}
