/*
 * Shows five palettes and four block panels in a grid, with three toasts, to be looked at rather
 * than tested. A level with one block of each kind is opened as usual, because the panels need its
 * manager, and then the editor's own screen is hidden.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The small palettes and the panels of blocks, side by side.</summary>
public sealed class EditorPanelsScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(65, """
            {
              "moves": 25,
              "goals": { "ChocoKulfi": 3, "BlueCup": 1 },
              "legend": { "A": "portalIn1", "a": "portalOut1", "x": "exitPoint", "T": "TransporterObstacleRight beltPortal1" },
              "blocks": {
                "C": { "SquareGroupBlockType": "CandyCollectorBlock", "targetType": "BlueColor", "itemAmount": 25 },
                "J": { "SquareGroupBlockType": "JamCupsBlock", "dropTypes": ["RedColor", "YellowColor", "BlueColor"] },
                "K": { "SquareGroupBlockType": "ChocoKulfiBlock", "itemAmount": 3, "durability": 2 },
                "W": { "SquareGroupBlockType": "WoodCutter", "Direction": "Right" }
              },
              "board": ["c......a", "...JJJ..", "...CCC..", ".KKCCC..", ".KK.....", "T>>>>>>T", "...WWW..", ".A.x.x.."]
            }
            """);
        Screen.IsVisible = false;
        var bench = Manager.Bench;
        EditorSection[] sections = [EditorSection.Squares, EditorSection.Sweets, EditorSection.Exits, EditorSection.Portals,
            EditorSection.Switches];
        // Rows count from the bottom. Of the eight strings, y = 5 is the third, where x = 3 hits
        // block C. The other squares hit J, W and K.
        Square[] squaresOfBlocks = [new(3, 5), new(3, 6), new(3, 1), new(1, 4)];
        // Nothing is created until the loop below runs through the sequence. A second pass would
        // create a second set of nodes.
        var palettes = sections.Select(section => (Node)Palette.Of(Manager, section));
        var panels = palettes.Concat(squaresOfBlocks.Select(BlockPanel));
        // Added before the holders, so that they are drawn over it.
        Ground.Add(new Dim { Size = Stage.Size, Colour = BenchInk.Ground });
        foreach (var (place, panel) in panels.Index())
        {
            var holder = new Column(0, panel)
            {
                Ground = bench.Art("Panel"),
                Size = new(378, 528),
                Padding = 13,
                Gravity = Gravity.Top,
                HidesOverflow = true
            };
            // Five holders go in a row. Place 7 is in column 2 of row 1, at x = 5 + 2 * 383 = 771
            // and y = 8 + 536 = 544.
            Ground.Add(Bench.At(5 + place % 5 * 383, 8 + place / 5 * 536, holder));
        }

        // Shows three toasts: the level is saved, there is no level 7000, and the block doesn't fit.
        bench.ToastPlace = new(1728, 1060);
        Manager.SaveLevel();
        Manager.LoadLevelNow(7000);
        Manager.Edit(board => board.GenerateSquareGroupBlockData(PlacedBlock.New(SquareGroupBlockType.HenBlock)));

        // Any square that the block covers will do, as the panel gets the block's own At. Without
        // a block there the content is empty.
        Node BlockPanel(Square coveredSquare) => bench.Live(
            () => LevelBlocks.At(Level, coveredSquare)?.At,
            () => LevelBlocks.At(Level, coveredSquare) is { } block ? [new BlockProperySelection(Manager, block.At)] : []);
    }
}
