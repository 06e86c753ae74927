/*
 * Plays the small scenes of the platform's and the game's assemblies, one theory case per scene,
 * on a fresh test stage. A scene is opened, then its steps are run in order with time moved on
 * after them, and the checks for failures and nameless controls follow at once. Missing sounds are
 * gathered through an event while the scene runs. The log is judged last, after a picture has been
 * drawn.
 */
using Dornapel.Game;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;

namespace Dornapel.Tests.Platform.Interface;

/// <summary>Plays every small scene as a player would.</summary>
public class SmallSceneTests
{
    internal static readonly SortedDictionary<string, Func<SmallScene>> Scenes =
        SmallScene.In(typeof(SmallScene).Assembly, typeof(GameRoot).Assembly);

    private static readonly Proofreader Proofreader = new(new(TestStage.Assets));

    private static readonly SoundLibrary Sounds = new(Path.Combine(TestStage.Assets, "sounds"), Log.Silent);

    public static TheoryData<string> Names => [.. Scenes.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Scene_plays_as_expected(string name)
    {
        using var stage = new TestStage();
        var scene = TestFigures.GiveTo(Scenes[name]());
        var input = new InputRouter(stage.Stage);
        var reader = new StageReader(stage.Stage, input);
        var missingSounds = new List<string>();
        // Subscribed before the scene opens, so that sounds made while opening are checked too.
        stage.Stage.Sounded += sound =>
        {
            if (!Sounds.Has(sound)) missingSounds.Add(sound);
        };
        scene.Open(stage.Stage, input);
        scene.AdvanceTime(SmallScene.StepTime);
        Assert.Empty(scene.Failures(stepsDone: 0));
        AssertAllHaveNames();
        AssertAllLanguagesFit();
        for (var i = 0; i < scene.Steps.Count; i++)
        {
            scene.Steps[i].Run();
            scene.AdvanceTime(SmallScene.StepTime);
            // The message is built even when the check passes, so Failures is asked twice after a
            // step and must give the same answer both times.
            Assert.True(!scene.Failures(i + 1).Any(), $"{scene.Steps[i].Name}: not so: {string.Join("; ", scene.Failures(i + 1))}");
            AssertAllHaveNames();
        }
        // Without steps nothing has changed since the check after opening.
        if (scene.Steps.Count > 0) AssertAllLanguagesFit();
        // Faults of pictures are logged when they are drawn.
        using var picture = stage.Draw();
        Assert.Empty(stage.Log);
        Assert.True(missingSounds.Count == 0, $"There are no such sounds in assets/sounds: {string.Join(", ", missingSounds)}");

        // This takes long. Only ./play fit checks the texts after every step.
        void AssertAllLanguagesFit()
        {
            var misfits = Proofreader.FindFaults(stage.Stage);
            Assert.True(misfits.Count == 0, $"Shorten these texts, or give them more room: {string.Join("; ", misfits)}");
        }

        void AssertAllHaveNames()
        {
            // The middle of the control, in the surface's coordinates, tells controls of the same
            // kind apart.
            var nameless = reader.Nameless().Select(control => $"{control} at {control.ToSurface(control.Size / 2)}").ToList();
            Assert.True(nameless.Count == 0, $"A control without words needs a Name to be pressed by: {string.Join(", ", nameless)}");
        }
    }
}
