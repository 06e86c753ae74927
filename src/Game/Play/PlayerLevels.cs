using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Play;

/// <summary>The player's way through the levels.</summary>
public sealed partial class PlayerLevels
{
    /// <summary>The levels that there are, and their index.</summary>
    public LoadLevelFromScriptable Files { get; }

    public MyMockScoreManager Score { get; }

    public MyMatch3LevelResultTracker Results { get; }

    /// <summary>The designers' table of other moves. It comes before the downloaded list.</summary>
    public LevelMovesHandler MovesTable { get; }

    public MovesDownloader MovesDownloader { get; }

    /// <summary>The play that was made last, until it is cleared.</summary>
    public MyCandyLevelMaster? Current { get; private set; }

    /// <summary>What was played last.</summary>
    public CandyLevelData? currentLevelNoData { get; private set; }

    /// <summary>The number of the level that was last loaded by its number.</summary>
    public int currentLevelNo { get; set; }

    /// <summary>The player has entered a level. Raised inside the write that takes the life; never for a play that costs nothing.</summary>
    public event Action<MyCandyLevelMaster, int>? Entered;

    /// <summary>Raised inside the write that stores the result. It is none when the play got stuck and does not count.</summary>
    public event Action<Match3LevelResultData>? Ended;

    private readonly GameRoot game;
    private readonly ClipLibrary clips;
    private readonly IReadOnlyList<CandyLevelOutOfMovesOffersInfo> offers;
    private readonly HashSet<int> found = [];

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
    /// A fresh record of a level, the newest form that can be played. Null when there is none of that number. While the editor holds
    /// a level, every number means that one.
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
    /// Builds the player's level once while nobody waits for it. The first level of a run takes a quarter of a second, each later one
    /// less than a thousandth.
    /// </summary>
    public void PreCacheLevels()
    {
        var number = game.MyDB.CurrentLevel;
        Task.Run(() =>
        {
            if (Files.DirectGetLevelFromResource(number) is { } data) new MyCandyLevelMaster(data, 1, new(), clips, Log.Silent).Dispose();
        });
    }

    /// <summary>Whether a level switches a booster off. One that does not exist offers none.</summary>
    public bool IsBoosterDisabled(Match3BoosterType type, int number)
    {
        if (GetLevelData(number) is not { disabledBoosterTypes: var disabled }) return true;
        game.Log.Debug($"Disable BoosterTypes:: {disabled.Count}");
        return disabled.Contains(type);
    }

    /// <summary>Whether one of the boosters for the start is switched off.</summary>
    public bool IsAnyBoosterDisabled(int number) =>
        Match3BoosterItemSelection.TakenAlong.Any(booster => IsBoosterDisabled(booster, number));

    /// <summary>Whoever has won it stands at the next number, and waits for more.</summary>
    public int LastLevel => game.GameConfigManager.LastLevel;

    /// <summary>Whether the game has come that far.</summary>
    public bool IsPlayable(int number)
    {
        if (IsEditorMode) return true;
        if (number > LastLevel) return false;
        // Buttons ask this all the time, and reading a level takes a while.
        if (!found.Contains(number) && GetLevelData(number) is not null) found.Add(number);
        return found.Contains(number);
    }

    /// <summary>Whether there is a level for the player to win. After the last, more are still to come.</summary>
    public bool IsAnyLeft => AreLeft(1);

    /// <summary>Whether there are so many levels for the player to win.</summary>
    public bool AreLeft(int count) => IsPlayable(GetLevelNumberToLoad() + count - 1);

    public int GetLevelNumberToLoad() => Score.GetLevel();

    /// <summary>How many levels somebody can play. All testers share one list.</summary>
    public int GetMaxLevelCount(CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) => type switch
    {
        CandyLevelTypeEnum.MainUser => game.GameConfigManager.GetIntConfiguration("MaxLevel", 100),
        CandyLevelTypeEnum.TestingUser or CandyLevelTypeEnum.QATeam or CandyLevelTypeEnum.Tip =>
            Files.GetLevelsInfo(CandyLevelTypeEnum.QATeam).DistinctBy(info => info.levelNo).Count(),
        _ => 0,
    };

    public CandyLevelDifficulty GetLevelDifficulty(int number) => Files.GetLevelDifficulty(number);

    /// <summary>
    /// Enters the player's level, for a life. Null when there is no such level yet: more will come.
    /// Ask <see cref="HeartRefillTimer.CanPlay"/> first.
    /// </summary>
    /// <param name="boosters">What the player takes along.</param>
    /// <param name="streakStep">How far the winning streak is, from 0 to 3.</param>
    /// <param name="isFree">Lives were unlimited when the player chose to play.</param>
    public MyCandyLevelMaster? Enter(Match3BoosterItemSelection? boosters = null, int streakStep = 0, bool isFree = false)
    {
        var number = GetLevelNumberToLoad();
        if (!IsPlayable(number) || GetLevelData(number) is not { } data) return null;
        // The editor's level is tried for nothing, and winning it leads nowhere.
        if (IsEditorMode) return Build(data, FreeTerms(boosters));
        currentLevelNo = number;
        game.SPrefs.InOneWrite(() =>
        {
            var play = Build(data, FreeTerms(boosters) with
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

    /// <summary>Ends the present play and forgets it.</summary>
    public void ClearAll()
    {
        Current?.Dispose();
        Current = null;
    }

    private int HardLevelMultiplier => game.GameConfigManager.GetIntConfiguration("CoinReward.HardLevelMultiplier", 2);

    private PlayTerms FreeTerms(Match3BoosterItemSelection? boosters) => new()
    {
        Number = currentLevelNo > 0 ? currentLevelNo : IsEditorMode ? new PlayTerms().Number : game.MyDB.CurrentLevel,
        Settings = game.GameConfigManager,
        Boosters = boosters ?? Match3BoosterItemSelection.Nothing,
        Offers = offers,
    };

    private MyCandyLevelMaster Build(CandyLevelData data, PlayTerms terms, ulong? seed = null)
    {
        ClearAll();
        currentLevelNoData = data;
        var play = Current = new(data, seed ?? game.DiceFor("Levels").NextSeed(), game.Clocks.Game, clips, game.Log, terms);
        play.Level.Events.BoardItemDestroyed += type => game.GameDelegates.Raise_OnBoardItemDestroy((int)type);
        play.Level.Events.PowerUpUsed += use =>
        {
            game.GameDelegates.Raise_OnUseBooster((int)use.Type);
            if (use.IsCombo) game.GameDelegates.Raise_OnUseBooster((int)use.Partner);
        };
        return play;
    }
}
