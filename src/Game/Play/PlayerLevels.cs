using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Play;

/// <summary>The player's progress through the levels.</summary>
public sealed partial class PlayerLevels
{
    /// <summary>All levels, and their index.</summary>
    public LoadLevelFromScriptable Files { get; }

    public MyMockScoreManager Score { get; }

    public MyMatch3LevelResultTracker Results { get; }

    /// <summary>The designers' table of changed numbers of moves. It takes precedence over the downloaded list.</summary>
    public LevelMovesHandler MovesTable { get; }

    public MovesDownloader MovesDownloader { get; }

    /// <summary>The latest play, until it is cleared.</summary>
    public MyCandyLevelMaster? Current { get; private set; }

    /// <summary>The level of the latest play.</summary>
    public CandyLevelData? currentLevelNoData { get; private set; }

    /// <summary>The number under which a level was last loaded.</summary>
    public int currentLevelNo { get; set; }

    /// <summary>
    /// The player has entered a level. Raised inside the write that takes the life. Plays for designers and testers don't raise it.
    /// </summary>
    public event Action<MyCandyLevelMaster, int>? Entered;

    /// <summary>Raised inside the write that stores the result. A play that got stuck has the result None, and doesn't count.</summary>
    public event Action<Match3LevelResultData>? Ended;

    private readonly GameRoot game;
    private readonly ClipLibrary clips;
    private readonly IReadOnlyList<CandyLevelOutOfMovesOffersInfo> offers;
    private readonly HashSet<int> playableNumbers = [];

    public PlayerLevels(GameRoot game, LoadLevelFromScriptable levels, ClipLibrary clips, LevelLoadFromJsonHandler? downloads = null)
    {
        this.game = game;
        this.clips = clips;
        Files = levels;
        Files.Downloads ??= downloads;
        Score = new(game.MyDB, game.SPrefs, Files);
        Results = new(game.MyDB, game.GameConfigManager, game.Calendar);
        MovesTable = new(game.Log);
        MovesTable.ReadDataFromString(game.Options.ReadData(LevelMoveData.File));
        MovesDownloader = new(game.Preferences, game.InternetConnection, game.Clocks.Mailbox, game.Log);
        game.Vexo_GameDelegates.onLevelStart.Listen(MovesDownloader.LoadData);
        offers = game.Figures.Read<CandyLevelOutOfMovesOffers>() ?? [];
    }

    /// <summary>
    /// Returns a new copy of a level in its latest playable version, or null if there is none. While the editor holds a level, every number
    /// stands for that one.
    /// </summary>
    public CandyLevelData? GetLevelData(int number)
    {
        if (editorLevel is not null) return editorLevel;
        if (Files.GetLevel(number) is not { } level) return null;
        var moves = MovesTable.GetLevelMoveData(number) ?? MovesDownloader.GetLevelMoveData(number);
        if (moves is not null || MovesTable.IsDataLoaded)
        {
            var lack = moves is null ? " , dont have data" : "";
            game.Log.Debug($"LevelMovesHandler level name  {level.GetNameOfThisLevel()} , number {number}{lack}");
        }
        level.totalMoves = moves ?? level.totalMoves;
        return level;
    }

    /// <summary>
    /// Builds the player's level in the background and discards it, so that the player needn't wait later: the first level built in a run
    /// takes a quarter of a second, and each later one less than a millisecond.
    /// </summary>
    public void PreCacheLevels()
    {
        var number = game.MyDB.CurrentLevel;
        Task.Run(() =>
        {
            if (Files.DirectGetLevelFromResource(number) is { } data)
                new MyCandyLevelMaster(data, seed: 1, clock: new(), clips, Log.Silent).Dispose();
        });
    }

    /// <summary>Whether a level switches a booster off. A level that doesn't exist has no boosters.</summary>
    public bool IsBoosterDisabled(Match3BoosterType type, int number)
    {
        if (GetLevelData(number) is not { } level) return true;
        game.Log.Debug($"Disable BoosterTypes:: {level.disabledBoosterTypes.Count}");
        return level.disabledBoosterTypes.Contains(type);
    }

    /// <summary>Whether the level switches off at least one booster that players can take into it.</summary>
    public bool IsAnyBoosterDisabled(int number) =>
        Match3BoosterItemSelection.StartBoosters.Any(booster => IsBoosterDisabled(booster, number));

    /// <summary>The last level of the game. A player who has won it waits at the next number for more.</summary>
    public int LastLevel => game.GameConfigManager.LastLevel;

    /// <summary>Whether the game has a level of this number yet.</summary>
    public bool IsPlayable(int number)
    {
        if (IsEditorMode) return true;
        if (number > LastLevel) return false;
        // Buttons ask this all the time, and reading a level takes a while.
        if (!playableNumbers.Contains(number) && GetLevelData(number) is not null) playableNumbers.Add(number);
        return playableNumbers.Contains(number);
    }

    /// <summary>Whether the player has a level left to win.</summary>
    public bool IsAnyLeft => AreLeft(1);

    /// <summary>Whether the player has at least this many levels left to win.</summary>
    public bool AreLeft(int count) => IsPlayable(GetLevelNumberToLoad() + count - 1);

    public int GetLevelNumberToLoad() => Score.GetLevel();

    /// <summary>The number of levels for a kind of player. All testers share one list.</summary>
    public int GetMaxLevelCount(CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) => type switch
    {
        CandyLevelTypeEnum.MainUser => game.GameConfigManager.GetIntConfiguration("MaxLevel", 100),
        CandyLevelTypeEnum.TestingUser or CandyLevelTypeEnum.QATeam or CandyLevelTypeEnum.Tip =>
            Files.GetLevelsInfo(CandyLevelTypeEnum.QATeam).DistinctBy(info => info.levelNo).Count(),
        _ => 0,
    };

    public CandyLevelDifficulty GetLevelDifficulty(int number) => Files.GetLevelDifficulty(number);

    /// <summary>
    /// Enters the player's next level, which costs a life. Returns null if there is no such level yet. Ask <see
    /// cref="HeartRefillTimer.CanPlay"/> first.
    /// </summary>
    /// <param name="boosters">The boosters that the player takes into the level.</param>
    /// <param name="streakStep">The step of the winning streak, from 0 to 3.</param>
    /// <param name="isFree">Whether lives were unlimited when the player chose to play.</param>
    public MyCandyLevelMaster? Enter(Match3BoosterItemSelection? boosters = null, int streakStep = 0, bool isFree = false)
    {
        var number = GetLevelNumberToLoad();
        if (!IsPlayable(number) || GetLevelData(number) is not { } data) return null;
        // A play of the editor's level is free, and winning it leads nowhere.
        if (IsEditorMode) return Build(data, DefaultTerms(boosters));
        currentLevelNo = number;
        game.SPrefs.InOneWrite(() =>
        {
            var play = Build(data, DefaultTerms(boosters) with
            {
                Difficulty = Results.Adjustment,
                CoinsPerSweet = Files.IsHardLevel(number) ? HardLevelMultiplier : 1,
                Stakes = new PlayerStakes(game, Results, Score, data.totalMoves, isFree, result => Ended?.Invoke(result)),
                Stock = new PlayerBoosters(game.MyDB, game.GameDelegates),
                StreakStep = streakStep,
                Tutorials = game.TutorialManager,
            });
            Entered?.Invoke(play, number);
        });
        return Current;
    }

    /// <summary>Ends the current play and forgets it.</summary>
    public void ClearAll()
    {
        Current?.Dispose();
        Current = null;
    }

    private int HardLevelMultiplier => game.GameConfigManager.GetIntConfiguration("CoinReward.HardLevelMultiplier", 2);

    private static int DefaultNumber => new PlayTerms().LevelNumber;

    private int LevelNumber
    {
        get
        {
            if (currentLevelNo > 0) return currentLevelNo;
            return IsEditorMode ? DefaultNumber : game.MyDB.CurrentLevel;
        }
    }

    /// <summary>The terms of a play that costs nothing and pays nothing.</summary>
    private PlayTerms DefaultTerms(Match3BoosterItemSelection? boosters) => new()
    {
        LevelNumber = LevelNumber,
        Settings = game.GameConfigManager,
        Boosters = boosters ?? Match3BoosterItemSelection.Nothing,
        Offers = offers,
    };

    private MyCandyLevelMaster Build(CandyLevelData data, PlayTerms terms, ulong? seed = null)
    {
        ClearAll();
        currentLevelNoData = data;
        var playSeed = seed ?? game.DiceFor("Levels").NextSeed();
        var play = new MyCandyLevelMaster(data, playSeed, game.Clocks.Game, clips, game.Log, terms);
        Current = play;
        play.Level.Events.BoardItemDestroyed += type => game.GameDelegates.Raise_OnBoardItemDestroy((int)type);
        play.Level.Events.PowerUpUsed += use =>
        {
            game.GameDelegates.Raise_OnUseBooster((int)use.Type);
            if (use.IsCombo) game.GameDelegates.Raise_OnUseBooster((int)use.Partner);
        };
        return play;
    }
}
