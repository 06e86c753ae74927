using System.Numerics;
using Dornapel.Game.Play;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>All places where a feature can show itself or listen.</summary>
public sealed class Sockets
{
    public Socket<SideButtonEntry> SideButtons { get; } = new();

    public Socket<HomePageEntry> Pages { get; } = new();

    /// <summary>Played one after the other when the player comes home. Their orders are in <see cref="HomeStepOrder"/>.</summary>
    public Socket<BaseLevelSceneStartAnimation> HomeSteps { get; } = new();

    /// <summary>Bars of events, one below the other under the home's top bar.</summary>
    public Socket<Insert> HomeBanners { get; } = new();

    /// <summary>The first stands to the left of the home's level button, the second to its right.</summary>
    public Socket<Insert> HomeCorners { get; } = new();

    /// <summary>Put on the heart of the top bar, at places and anchors of their own.</summary>
    public Socket<Insert> LivesMarks { get; } = new();

    /// <summary>The last is the player's picture in the top bar.</summary>
    public Socket<Insert> Avatars { get; } = new();

    /// <summary>What the cover of a scene, or the loading screen, waits for.</summary>
    public Socket<SceneWait> SceneWaits { get; } = new();

    /// <summary>Their orders are in <see cref="LevelListenerOrder"/>.</summary>
    public Socket<ILevelListener> LevelListeners { get; } = new();

    /// <summary>Under the level's panel stands the first that has something to show, by <see cref="LevelStripOrder"/>.</summary>
    public Socket<Insert> LevelStrips { get; } = new();

    /// <summary>On the level's panel, under the goals: the friends who are at this level.</summary>
    public Socket<Insert> LevelInserts { get; } = new();

    /// <summary>The first whose step is above 0 brings its special sweets into the level.</summary>
    public Socket<BoosterStreak> BoosterStreaks { get; } = new();

    /// <summary>Shown one after the other between the press on Play and the level's goals.</summary>
    public Socket<LevelIntro> LevelIntros { get; } = new();

    /// <summary>Made for each play screen, and laid over it. They place themselves.</summary>
    public Socket<Func<MyCandyLevelMaster, Node?>> PlayOverlays { get; } = new();

    /// <summary>Asked when the player is about to leave a level: what an event would lose, or null.</summary>
    public Socket<Func<LossableEventData?>> LevelStakes { get; } = new();

    /// <summary>On the won panel, under the coins. The win is booked by then.</summary>
    public Socket<Insert> WonInserts { get; } = new();

    /// <summary>The cards that slide by under the lives panel; about 300 high.</summary>
    public Socket<Insert> LivesOffers { get; } = new();

    /// <summary>Their orders are in <see cref="SettingsOrder"/>.</summary>
    public Socket<SettingsTile> SettingsTiles { get; } = new();

    /// <summary>The round buttons at the top of the events page.</summary>
    public Socket<EventEntry> EventEntries { get; } = new();

    /// <summary>Above or below the packs, by <see cref="ShopRowOrder"/>.</summary>
    public Socket<Insert> ShopRows { get; } = new();

    /// <summary>
    /// The player deletes his data, and is still signed in: each makes the cloud forget what its feature keeps there, and says
    /// whether it has.
    /// </summary>
    public Socket<Func<Task<bool>>> Deletions { get; } = new();

    /// <summary>Shows how far a save is, which need not be the player's present one: its room, as a picture of this size.</summary>
    public Socket<Func<Fields, Vector2, Node>> SavePictures { get; } = new();

    public Socket<TesterAction> TesterActions { get; } = new();

    public Socket<TesterField> TesterFields { get; } = new();
}
