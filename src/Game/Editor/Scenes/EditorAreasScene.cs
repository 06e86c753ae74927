/*
 * Opens a level with two separate areas and two faults, and checks that moving one corner of the
 * second area mends its width. The scene starts on the limits tab, with the area tools chosen. It
 * adds the second fault itself, picks the corner to move, and only then runs the step.
 */
namespace Dornapel.Game.Editor;

public sealed class EditorAreasScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(63, """
            {
              "moves": 30,
              "goals": { "SimpleBox": 9 },
              "legend": {
                "j": "PinkJelly1", "h": "HoneyBee2", "i": "IceLayer2", "2": "SimpleBox2", "3": "SimpleBox3", "x": "exitPoint",
                "l": "LetterBoxCandy1",
                "A": "portalIn1", "a": "portalOut1", "D": "portalIn2", "d": "portalOut2", "T": "TransporterObstacleRight beltPortal1"
              },
              "multiBoardBase": [
                { "index": 1, "startX": 0, "startY": 0, "endX": 6, "endY": 8, "isSeparated": true },
                { "index": 2, "startX": 8, "startY": 0, "endX": 13, "endY": 8, "isSeparated": true }
              ],
              "limitBoardItemData": {
                "dropItemLimitsData": [
                  { "dropType": "BlueCup", "boardLimit": 2, "levelLimit": 6, "immediateProbability": 20 },
                  { "dropType": "Bomb", "boardLimit": 1, "levelLimit": 3, "immediateProbability": 5 }
                ],
                "obstacleItemLimitsData": [{ "obstacleItemType": "WaterMelon1", "boardMaxLimit": 4, "levelMaxLimit": 12 }]
              },
              "board": [
                "..c.c.. .a.d...", "....... .......", "..j.j.. ..2.2..", ".jjjjj. .23332.", "..jjj.. ..2*2..", "...j... T>>>>>T",
                "h..-..h .......", "ii...ii l.....l", ".A.D... .xxxxx."
              ]
            }
            """, tools =>
            {
                tools.Section = EditorSection.Areas;
                tools.CurrentActionMode = EditorActionMod.Choose;
                tools.Tab = EditorTab.Limits;
            });

        // Adds a portal without an exit. The level's other fault is that its second area is narrower than the first.
        Manager.Edit(board => board.SetPortalData(new(5, 0), isEntry: true));
        // This puts the editor in the state of picking a corner, which the tap in the step then
        // answers.
        Press("Pick: Area 2, End");
        Hover(14, 8);

        // The second area spans columns 8 to 13, which is six, while the first spans 0 to 6, which
        // is seven. An end at column 14 makes it seven too.
        Step("set the corner", () => Tap(14, 8));
        // The list pattern matches a single finding only, so a leftover fault in the areas would
        // fail it.
        Expect("only the portal is left to be mended", () => Manager.Findings is [{ Kind: CheckKind.Portals }]);
    }
}
