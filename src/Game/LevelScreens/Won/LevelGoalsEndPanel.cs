/*
 * Shows itself as soon as it is constructed, growing from nothing with a sound and a burst of
 * stars. It stays until its owner calls Leave, which fades it out and then removes it.
 */
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ribbon over the board after the last goal is met.</summary>
internal sealed class LevelGoalsEndPanel : Node
{
    public LevelGoalsEndPanel(Stage stage, BurstLibrary bursts)
    {
        Size = new(900, 240);
        Place = new(Stage.Width / 2, 960);
        Clock = stage.Clocks.Real;
        Scale = 0;
        Add(new Panel(stage.Gallery["ui/Ribbon"]) { Size = Size, Anchor = new(0.5f) });
        Add(new Heading(stage.Lettering, stage.Texts["Level/Met"], 140, Ink.Berry) { Anchor = new(0.5f), Y = -8, Wraps = false });
        // The negative order puts the stars behind the ribbon, and the fixed seed starts the dice
        // the same way each time.
        Add(new Particles(stage.Gallery, new Dice(seed: 1)) { Order = -1 }).Play(bursts["Stars"], Width / 2, Height / 2);
        Grow(1, 0.35, AutoEase.BackOut);
        stage.Sound("LevelCompleteLogo");
    }

    public void Leave() => FadeOut(0.2).Then(Remove);
}
