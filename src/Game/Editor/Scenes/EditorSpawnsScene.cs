/*
 * Copies a spawner's pattern from one square to another, and checks that all of its items arrive.
 * The scene starts with a square chosen in the spawns section, starts the copying, taps the
 * spawner to copy from, and leaves the paste to the step.
 */
namespace Dornapel.Game.Editor;

public sealed class EditorSpawnsScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(64, """
            {
              "moves": 25,
              "goals": { "YellowJelly": 5 },
              "legend": {
                "j": "YellowJelly1", "l": "JarRedBug3", "n": "disableYellowJellySpread", "e": "Penguin", "u": "BreakableRopeUp",
                "x": "exitPoint",
                "o": "OrangeColor disableShuffle disableLadybug", "m": "Boomerang3 disableShuffle", "f": "FlyBalloon4 balloonSpawnPoint"
              },
              "spawners": {
                "s": {
                  "CandyPatterntype": "Shuffle", "isImmediateSpawnAvailable": true,
                  "patternItems": [{ "dropItemType": "BlueCup" }, {}, {},
                      { "dropItemType": "Boomerang3", "obstacleItemType": "IceObstacleLayer1" }, {}, { "obstacleItemType": "WaterMelon3" }]
                },
                "G": { "isGenerator": true }
              },
              "board": [".s..G..s.", ".........", ".m.....m.", "..jjjjj..", "..nleln..", "o.......o", "o.......o", "..uuuuu..", " xxf fxx "]
            }
            """, tools =>
            {
                tools.Section = EditorSection.Spawns;
                tools.Chosen = new(0, 3);
                tools.Tab = EditorTab.Chosen;
            });
        Press("Pick: Copy the pattern");
        // This is the left s in the top row, whose pattern has six items. The square that gets the
        // paste, (2, 8), starts without a spawner.
        Tap(1, 8);
        Press("Item 4");
        Hover(0, 3);

        Step("paste the pattern", () => Tap(2, 8));
        // The three empty items count too: three with content and three without make six.
        Expect("the spawner has it", () => Level.SquareAt(new(2, 8))?.spawnPattern?.patternItems.Count == 6);
    }
}
