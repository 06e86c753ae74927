using System.Text.Json.Serialization;

namespace Dornapel.Game.App;

/// <summary>What can fill the whole surface behind the panels. In a driver's look each has the name that a player would give it.</summary>
public enum MyScenes
{
    /// <summary>Nothing at all, for testers who want to see what the game holds on to.</summary>
    [JsonStringEnumMemberName("Empty")]
    None = 0,

    /// <summary>A level is played.</summary>
    [JsonStringEnumMemberName("Play")]
    Match3Scene = 1,

    /// <summary>The home.</summary>
    [JsonStringEnumMemberName("Home")]
    LevelScene = 2,

    /// <summary>The loading screen.</summary>
    [JsonStringEnumMemberName("Loading")]
    Start = 3,
    PinMiniGame = 4,
    Editor = 5,
}
