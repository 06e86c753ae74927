using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Play;

// Plays for designers and testers: they cost nothing and pay nothing. Each ends the play before it.
public sealed partial class PlayerLevels
{
    /// <summary>The level that the editor holds; null without an editor.</summary>
    public CandyLevelData? editorLevel { get; set; }

    public bool IsEditorMode => editorLevel is not null;

    private CandyLevelData? madeUp;

    private CandyTestLevelGenerator Generator => new(game.DiceFor("TestLevels"), game.Log);

    /// <summary>A number without a level gives the test level.</summary>
    public MyCandyLevelMaster LoadLevel(int number, Match3BoosterItemSelection? boosters = null) =>
        GetLevelData(number) is { } data ? LoadLevel(data, number, boosters) : LoadTestLevel();

    /// <summary>Any level, under a number.</summary>
    public MyCandyLevelMaster LoadLevel(CandyLevelData data, int number, Match3BoosterItemSelection? boosters = null)
    {
        currentLevelNo = number;
        return Build(data, FreeTerms(boosters));
    }

    /// <summary>A level that every number means from now on.</summary>
    public MyCandyLevelMaster LoadInPlaceOfGame(CandyLevelData data, int number, ulong seed)
    {
        editorLevel = data;
        currentLevelNo = number;
        return Build(data, FreeTerms(null), seed);
    }

    /// <summary>Null while the editor holds no level.</summary>
    public MyCandyLevelMaster? LoadLevelFromEditor(PlayTerms? terms = null) =>
        editorLevel is { } data ? Build(data, terms ?? FreeTerms(null)) : null;

    public MyCandyLevelMaster LoadTestLevel() => Build(madeUp = Generator.GenerateTestLevelData(), FreeTerms(null));

    public MyCandyLevelMaster GenerateRandomLevel() => Build(madeUp = Generator.GenerateRandomLevelData(), FreeTerms(null));

    /// <summary>The number of the level on the screen; 0 for one that is not among the game's own.</summary>
    public int NumberOnScreen => currentLevelNoData is not null && ReferenceEquals(currentLevelNoData, madeUp) ? 0 : currentLevelNo;

    /// <summary>The same with boosters to take along.</summary>
    public MyCandyLevelMaster? ResetCurrentLevelData(Match3BoosterItemSelection? boosters) =>
        currentLevelNoData is { } data ? Build(data, FreeTerms(boosters)) : null;

    /// <summary>The board has left the screen: there is nothing to play again.</summary>
    public void DisposeMatch3LevelData()
    {
        ClearAll();
        currentLevelNoData = null;
    }
}
