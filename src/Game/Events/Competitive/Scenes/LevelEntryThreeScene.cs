/*
 * Joins a race from the strip inside a level's panel, and checks that the track opens without
 * closing that panel.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive.Scenes;

/// <summary>The panel of a level with three goals, and the chef race's strip below it.</summary>
public sealed class LevelEntryThreeScene : RivalScene
{
    protected override void Build()
    {
        // The race comes first, because the panel has to contain its strip.
        var race = Race();
        var popup = Ui.Open(new LevelEnterPopup(App, level: 60, DifficultyLook.Normal, randomBoosters: []));

        Step("look", () => AdvanceTime(1));
        Step("join the race", () => Click(Find<Vexo_CommonEventSidePanel>(popup).StartButton!));
        Expect("its track opens over the level's panel", () =>
            race.Rules.Table is not null && Ui.Panels is [LevelEnterPopup, Vexo_ChefRace_PlayAreaPopup]);
    }

    /// <summary>
    /// Searches depth first: a child is tested before its own descendants. The result is null if
    /// nothing matches, despite the return type.
    /// </summary>
    private static T Find<T>(Node node) where T : Node =>
        node.Children.Select(child => child as T ?? Find<T>(child)).FirstOrDefault(found => found is not null)!;
}
