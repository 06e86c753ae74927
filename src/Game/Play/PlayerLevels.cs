using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Play;

/// <summary>The player's way through the levels.</summary>
public sealed class PlayerLevels(GameRoot game, LoadLevelFromScriptable levels, ClipLibrary clips, LevelLoadFromJsonHandler? downloads = null)
{
    public MyMatch3LevelResultTracker Results { get; } = new(game.SPrefs, game.MyDB, game.GameConfigManager, game.Calendar);

    private readonly LevelMovesHandler moves = new(game.Options.ReadData("moves.json"), game.Log);
    private readonly IReadOnlyList<CandyLevelOutOfMovesOffersInfo> offers =
        CandyLevelOutOfMovesOfferMaster.Read(game.Options.ReadData("out-of-moves-offers.json"), game.Log);

    /// <summary>A fresh record of a level, the newest form that can be played. Null when there is none of that number.</summary>
    public CandyLevelData? GetLevelData(int number)
    {
        var level = downloads?.GetLevel(number) ?? levels.GetLevel(number);
        if (level is not null && moves.GetLevelMoveData(number) is { } other) level.totalMoves = other;
        return level;
    }

    /// <summary>
    /// Builds the player's level once while nobody waits for it. The first level of a run takes a quarter of a second, each later one
    /// less than a thousandth.
    /// </summary>
    public void PreCacheLevels()
    {
        var number = game.MyDB.CurrentLevel;
        Task.Run(() =>
        {
            if (levels.GetLevel(number) is { } data) new MyCandyLevelMaster(data, 1, new(), clips, Log.Silent).Dispose();
        });
    }

    /// <summary>Whether a level switches a booster off. One that does not exist offers none.</summary>
    public bool IsBoosterDisabled(Match3BoosterType type, int number) => GetLevelData(number)?.disabledBoosterTypes.Contains(type) ?? true;

    public CandyLevelDifficulty GetLevelDifficulty(int number) => levels.GetLevelDifficulty(number);

    /// <summary>
    /// Enters the player's level, for a life. Null when there is no such level yet: more will come. Ask <see cref="HeartRefillTimer.CanPlay"/> first.
    /// </summary>
    /// <param name="boosters">What the player takes along.</param>
    /// <param name="streakStep">How far the winning streak is, from 0 to 3.</param>
    public MyCandyLevelMaster? Enter(Match3BoosterItemSelection? boosters = null, int streakStep = 0)
    {
        var number = game.MyDB.CurrentLevel;
        if (GetLevelData(number) is not { } data) return null;
        var isHard = GetLevelDifficulty(number) == CandyLevelDifficulty.HardLevel;
        var terms = new PlayTerms
        {
            Number = number,
            IsEasy = Results.IsEasyModeAvailable,
            Settings = game.GameConfigManager,
            CoinsPerSweet = isHard ? game.GameConfigManager.GetIntConfiguration("CoinReward.HardLevelMultiplier", 2) : 1,
            Stakes = new PlayerStakes(game, Results, number, data.totalMoves),
            Stock = new PlayerBoosters(game.MyDB, game.GameDelegates),
            Boosters = boosters ?? Match3BoosterItemSelection.Nothing,
            StreakStep = streakStep,
            Tutorials = game.TutorialManager,
            Offers = offers,
        };
        return new(data, game.DiceFor("Levels").NextSeed(), game.Clocks.Game, clips, game.Log, terms);
    }
}
