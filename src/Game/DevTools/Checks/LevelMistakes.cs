/*
 * Offers two independent searches that keep no state and do their work only while the caller
 * enumerates the result. One judges the content of a level: its goals, its lesson, its card and
 * its room, with pictures and rooms looked up in the gallery. The other compares the raw rows of a
 * level sheet with each other, and passes over other kinds of level data.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Art;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds mistakes that a player notices, although the level can be played.</summary>
public static class LevelMistakes
{
    /// <param name="number">The level's number in the game, or 0 if it isn't part of the game.</param>
    public static IEnumerable<string> Find(CandyLevelData level, int number, Gallery gallery)
    {
        if (number > 0 && level.targetItems.Count == 0)
            yield return "goals: there are none, so nobody can lose the level, and it pays no stars. Ask for something.";
        foreach (var fault in FindInLesson(level, number).Concat(FindInCard(level.candyInfoData, gallery))) yield return fault;
        var rooms = new BoardViewSets(gallery).Backgrounds.Count;
        // Rooms count from 0, so with 5 rooms a bgId of 4 passes, while 5 and -1 are reported.
        if (level.bgId < 0 || level.bgId >= rooms) yield return $"bgId: there is no room {level.bgId}. Choose one from 0 to {rooms - 1}.";
    }

    /// <summary>Finds rows of the board that are shorter or longer than most, and rows of the maps over it that are longer.</summary>
    public static IEnumerable<string> FindUnevenRows(CandyLevelData level)
    {
        // An empty board must end the search here, because MaxBy below throws if there are no rows
        // to count.
        if (level is not LevelSheet { board.Count: > 0 } sheet) yield break;
        // The most frequent length wins, and the greater one in a tie. With two rows of 8 letters
        // and two of 9, the usual length is 9, and the rows of 8 are reported.
        var usualLength = sheet.board.CountBy(row => row.Length).MaxBy(length => (length.Value, length.Key)).Key;
        foreach (var (name, map) in sheet.over.Select((map, number) => ($"over[{number}]", map)).Prepend(("board", sheet.board)))
        {
            if (map.Count != sheet.boardHeight)
                yield return $"{name}: it has {map.Count} rows, and the board has {sheet.boardHeight}. Give both the same size.";
            // Over the board, a row may end after its last thing.
            var minLength = map == sheet.board ? usualLength : 0;
            // If the usual length is 9, a row of 8 is reported in the board but not in a map over
            // it, and a row of 10 is reported in both.
            foreach (var (number, row) in map.Index().Where(row => row.Item.Length < minLength || row.Item.Length > usualLength))
                yield return $"{name}: row {number + 1} from the top has {row.Length} letters, but the board is {usualLength} wide. "
                    + "Write a letter for each square, and a blank for a hole.";
        }
    }

    private static IEnumerable<string> FindInLesson(CandyLevelData level, int number)
    {
        if (level.tutorialBaseData.Count == 0) yield break;
        if (!level.GivesLessonAt(number))
            yield return $"tutorialMaxLevelNumber: the lesson is only given below level {level.tutorialMaxLevelNumber}, "
                + "so nobody ever gets it. Take a higher level, or 0 for no limit.";
        foreach (var (place, step) in level.tutorialBaseData.Index())
        {
            // Steps whose type belongs to no booster don't depend on an unlock level.
            if (!TutorialBaseData.Boosters.TryGetValue(step.tutorialType, out var booster)) continue;
            var unlockLevel = MyDB.GetUnlocked(booster);
            // If a booster is unlocked at level 10, a lesson in level 9 is reported, and one in
            // level 10 passes. A level outside the game has the number 0 and can't be compared.
            if (number > 0 && number < unlockLevel)
                yield return $"lesson: nobody sees step {place + 1}, as players have no {booster} before level {unlockLevel}. "
                    + "Teach it later.";
        }
    }

    private static IEnumerable<string> FindInCard(CandyInfoData card, Gallery gallery)
    {
        if (!card.IsShowCandyInfo) yield break;
        // The fixed seed keeps a choice by chance the same in each run, so that the fault doesn't
        // come and go.
        var picture = Match3BoardItemSpriteHandler.Of(card, new(seed: 1));
        if (!gallery.Has(picture))
            yield return $"candyInfoData: there is no picture art/{picture}.svg for the card. "
                + "Say what it presents, or name a picture of assets/art.";
        // One of the two texts is enough. Only a card with both empty is reported.
        if (card is { headerText: "", descText: "" })
            yield return "candyInfoData: the card says nothing. Give it a headerText and a descText.";
    }
}
