/*
 * Reads a level from text, loads it the way an editor's level is loaded, and puts its screen on
 * the ground. The play passes from the reader through App.Levels to the screen, and its level data
 * is initialised only once that screen exists. The steps then add moves and switch the picture
 * sets that the board draws from.
 */
using Dornapel.Game.App;
using Dornapel.Game.Levels;

namespace Dornapel.Game.LevelScreens.Scenes;

/// <summary>
/// Looks that no level shows together: joined ropes, clocks, generators, added moves that fly in groups, and the other sets of pictures.
/// </summary>
public sealed class BoardLooksScene : AppScene
{
    /// <summary>
    /// Both grids are eight rows of eight characters, and "over" lays its ropes on the same squares
    /// as "board". The four clocks in the bottom row, one for each turn, match the goal of 4.
    /// </summary>
    private const string Level = """
        {
          "moves": 12,
          "goals": { "Clock": 4 },
          "legend": {
            "1": "Clock1", "2": "Clock1 turn1", "3": "Clock1 turn2", "4": "Clock1 turn3", "I": "spawn", "T": "spawn",
            "R": "RopeRight", "U": "RopeUp", "X": "RopeRight RopeUp",
            "L": "BreakableRopeRight", "A": "BreakableRopeUp", "K": "BreakableRopeRight BreakableRopeUp"
          },
          "spawners": {
            "I": { "isGenerator": true, "patternItems": [{ "obstacleItemType": "IceObstacleLayer2" }] },
            "T": {
              "isGenerator": true,
              "patternItems": [{ "dropItemType": "None", "obstacleItemType": "Tshirt2" }, { "dropItemType": "Bomb" }]
            }
          },
          "board": ["..I..T..", "........", "........", "........", "........", "........", "........", "1.2..3.4"],
          "over": [["........", "........", "RR..LL..", "XXU.KKA.", "R...L...", "........", "UX..AK..", "........"]]
        }
        """;

    protected override void Build()
    {
        // LoadLevelFromEditor takes no argument, so the level has to be stored here before the
        // call.
        App.Levels.editorLevel = LevelReader.Read("the scene's level", Level);
        var play = App.Levels.LoadLevelFromEditor()!;
        Ground.Life.Own(play);
        var sets = Ground.Add(new PlayScreen(Ui, play, number: 0, App.Bursts)).Board.Sets;
        play.InitMatch3LevelData();

        Step("six more moves", () => play.State.AddMoves(6, canShowDivideAnimation: true));
        Step("other sets", () =>
        {
            sets.ChangeSelectedBoardSet(1);
            sets.ChangeSelectedCandyDropSet(1);
            sets.ChangeSelectedBackground(1);
        });
        // The picture is asked for by its plain name, and the name of the one found shows which
        // set it came from.
        Expect("the tiles are those of the other set", () => sets.Find("board/Tile").Name == "sets/Mint/board/Tile");
    }
}
