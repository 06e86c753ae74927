using System.Numerics;
using Dornapel.Game.Play;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The lists through which features add to the game's screens, or listen to the game.</summary>
public sealed class Sockets
{
    public Socket<SideButtonEntry> SideButtons { get; } = new();

    public Socket<HomePageEntry> Pages { get; } = new();

    /// <summary>The steps that are played when the player comes home, by <see cref="HomeStepOrder"/>.</summary>
    public Socket<BaseLevelSceneStartAnimation> HomeSteps { get; } = new();

    /// <summary>The events' bars below the home screen's top bar.</summary>
    public Socket<Insert> HomeBanners { get; } = new();

    /// <summary>The parts beside the level button on the home screen. The first is on the left, the second on the right.</summary>
    public Socket<Insert> HomeCorners { get; } = new();

    /// <summary>Marks on the heart in the top bar. They set their own places and anchors.</summary>
    public Socket<Insert> LivesMarks { get; } = new();

    /// <summary>The player's picture in the top bar. The last one added is used.</summary>
    public Socket<Insert> Avatars { get; } = new();

    /// <summary>The conditions that must be met before a new scene is shown.</summary>
    public Socket<SceneWait> SceneWaits { get; } = new();

    /// <summary>The listeners for the player's levels, by <see cref="LevelListenerOrder"/>.</summary>
    public Socket<ILevelListener> LevelListeners { get; } = new();

    /// <summary>
    /// The strips below the level's panel, by <see cref="LevelStripOrder"/>. Only the first with something to show is used.
    /// </summary>
    public Socket<Insert> LevelStrips { get; } = new();

    /// <summary>Parts of the level's panel below the goals, such as the friends who are at this level.</summary>
    public Socket<Insert> LevelInserts { get; } = new();

    /// <summary>The streaks that can bring special sweets into a level. The first with a step above 0 is used.</summary>
    public Socket<BoosterStreak> BoosterStreaks { get; } = new();

    /// <summary>The introductions to a level, shown one after the other between the press on Play and the level's goals.</summary>
    public Socket<LevelIntro> LevelIntros { get; } = new();

    /// <summary>Functions that create a node for each level, to lie over its screen. The nodes set their own places.</summary>
    public Socket<Func<MyCandyLevelMaster, Node?>> PlayOverlays { get; } = new();

    /// <summary>Called when the player is about to leave a level. Each returns what its event would lose, or null.</summary>
    public Socket<Func<LossableEventData?>> LevelStakes { get; } = new();

    /// <summary>Parts of the panel for a won level, below the coins. The win is already stored.</summary>
    public Socket<Insert> WonInserts { get; } = new();

    /// <summary>The cards that slide past, below the lives panel. They are about 300 units high.</summary>
    public Socket<Insert> LivesOffers { get; } = new();

    /// <summary>The tiles in the settings, by <see cref="SettingsOrder"/>.</summary>
    public Socket<SettingsTile> SettingsTiles { get; } = new();

    /// <summary>The round buttons at the top of the events page.</summary>
    public Socket<EventEntry> EventEntries { get; } = new();

    /// <summary>Rows above or below the packs in the shop, by <see cref="ShopRowOrder"/>.</summary>
    public Socket<Insert> ShopRows { get; } = new();

    /// <summary>
    /// Called when the player deletes their data, while they are still signed in. Each deletes what its feature has stored in the cloud,
    /// and returns whether that worked.
    /// </summary>
    public Socket<Func<Task<bool>>> Deletions { get; } = new();

    /// <summary>Draws the room of any save as a picture of the given size, to show how far that save is.</summary>
    public Socket<Func<Fields, Vector2, Node>> SavePictures { get; } = new();

    public Socket<TesterAction> TesterActions { get; } = new();

    public Socket<TesterField> TesterFields { get; } = new();
}
