using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Play;

// Plays for designers and testers. They cost nothing and pay nothing. Each of them ends the play before it.
public sealed partial class PlayerLevels
{
    /// <summary>The level in the editor, or null.</summary>
    public CandyLevelData? editorLevel { get; set; }

    public bool IsEditorMode => editorLevel is not null;

    /// <summary>The latest test level or random level.</summary>
    private CandyLevelData? madeUp;

    private CandyTestLevelGenerator Generator => new(game.DiceFor("TestLevels"), game.Log);

    /// <summary>Loads a level by its number, or the test level if there is none.</summary>
    public MyCandyLevelMaster LoadLevel(int number, Match3BoosterItemSelection? boosters = null) =>
        GetLevelData(number) is { } data ? LoadLevel(data, number, boosters) : LoadTestLevel();

    /// <summary>Loads a level as if it had this number.</summary>
    public MyCandyLevelMaster LoadLevel(CandyLevelData data, int number, Match3BoosterItemSelection? boosters = null)
    {
        currentLevelNo = number;
        return Build(data, DefaultTerms(boosters));
    }

    /// <summary>Loads a level that replaces every level of the game from now on.</summary>
    public MyCandyLevelMaster LoadInPlaceOfGame(CandyLevelData data, int number, ulong seed)
    {
        editorLevel = data;
        currentLevelNo = number;
        return Build(data, DefaultTerms(boosters: null), seed);
    }

    /// <summary>Loads the level in the editor, or returns null if there is none.</summary>
    public MyCandyLevelMaster? LoadLevelFromEditor(PlayTerms? terms = null) =>
        editorLevel is { } data ? Build(data, terms ?? DefaultTerms(boosters: null)) : null;

    public MyCandyLevelMaster LoadTestLevel() => BuildMadeUp(Generator.GenerateTestLevelData());

    public MyCandyLevelMaster GenerateRandomLevel() => BuildMadeUp(Generator.GenerateRandomLevelData());

    /// <summary>The number of the level on the screen. 0 for a test level or a random one.</summary>
    public int NumberOnScreen
    {
        get
        {
            var isMadeUp = currentLevelNoData is not null && ReferenceEquals(currentLevelNoData, madeUp);
            return isMadeUp ? 0 : currentLevelNo;
        }
    }

    /// <summary>Plays the latest level again, with boosters.</summary>
    public MyCandyLevelMaster? ResetCurrentLevelData(Match3BoosterItemSelection? boosters) =>
        currentLevelNoData is { } data ? Build(data, DefaultTerms(boosters)) : null;

    /// <summary>Called when the board has left the screen. After that there is nothing to play again.</summary>
    public void DisposeMatch3LevelData()
    {
        ClearAll();
        currentLevelNoData = null;
    }

    private MyCandyLevelMaster BuildMadeUp(CandyLevelData data)
    {
        madeUp = data;
        return Build(data, DefaultTerms(boosters: null));
    }
}
