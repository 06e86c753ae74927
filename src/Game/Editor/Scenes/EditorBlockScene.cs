/*
 * Selects a cream machine on a board of blocks, lowers its white creams, and checks that the level
 * then reports its white cream goal as the one thing wrong. The level and tool are set up first,
 * then a tap selects the machine, so that its panel offers the field that the step fills in.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

public sealed class EditorBlockScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(62, """
            {
              "moves": 25,
              "goals": { "WhiteCream": 12, "YellowCream": 8 },
              "legend": { "w": "WhiteCream2", "Y": "YellowCream2", "n": "disableCreamMachine", "k": "WoodenBox2" },
              "blocks": {
                "J": { "SquareGroupBlockType": "JamCupsBlock", "dropTypes": ["RedColor", "YellowColor", "BlueColor"] },
                "C": { "SquareGroupBlockType": "WhiteYellowCreamMachine", "itemAmount": 6, "secondaryItemsAmount": [4] },
                "D": {
                  "SquareGroupBlockType": "WhiteYellowCreamMachine", "itemAmount": 6, "secondaryItemsAmount": [4],
                  "spawnPatternData": { "patternItems": [{ "obstacleItemType": "WhiteCream1" }, { "obstacleItemType": "YellowCream1" }] }
                },
                "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 8 },
                "S": { "SquareGroupBlockType": "StraberryPieBlock", "itemAmount": 4 },
                "W": { "SquareGroupBlockType": "WoodCutter", "Direction": "Right" }
              },
              "board": ["  .....  ", " ....... ", "...JJJ...", "C.......D", "C.n.w.n.D", "...Y.Y...", "MM.....SS", "MM.WWW.SS", " kk...kk "]
            }
            """, tools =>
        {
            tools.SetCurrentTool(
                EditorSection.Blocks, Match3ToolData.NewSquareGroupBlock(PlacedBlock.New(SquareGroupBlockType.WhiteYellowCreamMachine)));
            // In this mode the tap below selects the machine that it hits. In paint mode it would
            // use the tool.
            tools.CurrentActionMode = EditorActionMod.Choose;
        });
        // Selects the cream machine on the right, and shows a tooltip for the pie.
        Tap(8, 4);
        // Rows count from the bottom, so (7, 2) is in the seventh of the nine strings and hits an
        // S.
        Hover(7, 2);
        // Lets the pointer rest on the pie before the step begins.
        AdvanceTime(0.6);

        Step("take creams away", () => Enter("White creams", "2"));
        Expect("the goal can't be met", () => Manager.Findings is [{ Goal: Match3TargetItemEnum.WhiteCream }]);
    }
}
