using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Tests.Platform.Interface;

/// <summary>Presses every control of every small scene twice.</summary>
public class DoublePressTests
{
    /// <summary>A control is tried again after the next step, because it may still be inactive when it appears.</summary>
    private const int MaxTries = 2;

    [Theory]
    [MemberData(nameof(SmallSceneTests.Names), MemberType = typeof(SmallSceneTests))]
    public void Every_control_can_be_pressed_twice(string name)
    {
        using var walk = new Visit(name, steps: 0);
        var tried = new Dictionary<string, int>();
        for (var step = 0; step <= walk.Scene.Steps.Count; step++)
        {
            if (step > 0) walk.Do(step - 1);
            var due = new List<string>();
            foreach (var key in walk.Controls().Keys)
            {
                tried[key] = tried.GetValueOrDefault(key) + 1;
                if (tried[key] <= MaxTries) due.Add(key);
            }

            // Wide scenes are the editor's, with the same hundred controls. Each tests an eighth of them, chosen by the length of its name.
            if (walk.IsWide) due = [.. due.Where((_, index) => index % 8 == name.Length % 8)];
            foreach (var pause in new[] { 0, 0.2 }) PressAll(name, step, due, pause);
        }
    }

    // A press may remove other controls. Those are tested in a fresh scene.
    private static void PressAll(string name, int step, List<string> keys, double pause)
    {
        while (keys.Count > 0)
        {
            using var visit = new Visit(name, step);
            var remaining = new List<string>();
            foreach (var key in keys)
                if (!visit.PressTwice(key, pause)) remaining.Add(key);

            // The remaining controls can't be pressed at this step.
            if (remaining.Count == keys.Count) return;
            keys = remaining;
        }
    }

    private sealed class Visit : IDisposable
    {
        public SmallScene Scene { get; }

        public bool IsWide => stage.Stage.IsWide;

        private readonly TestStage stage = new(isUnattended: true);
        private readonly InputRouter input;
        private readonly StageReader reader;

        public Visit(string name, int steps)
        {
            input = new(stage.Stage);
            reader = new(stage.Stage, input);
            Scene = TestFigures.GiveTo(SmallSceneTests.Scenes[name]());
            Scene.Open(stage.Stage, input);
            PassTime(SmallScene.StepTime);
            for (var i = 0; i < steps; i++) Do(i);
        }

        public void Do(int step)
        {
            Scene.Steps[step].Run();
            PassTime(SmallScene.StepTime);
        }

        /// <summary>
        /// The controls within reach. Of controls that differ only in their numbers, such as rows, only the first is tested.
        /// </summary>
        public Dictionary<string, Control> Controls() => reader.Pressable().Where(offer => reader.SpotOn(offer.Control) is not null)
            .DistinctBy(KeyOf).ToDictionary(KeyOf, offer => offer.Control);

        /// <summary>Returns false when the control can't be pressed now.</summary>
        public bool PressTwice(string key, double pause)
        {
            if (input.Blocks.Any || !Controls().TryGetValue(key, out var control)) return false;
            var spot = reader.SpotOn(control)!.Value;
            foreach (var secondsAfterPress in new[] { pause, 3 })
            {
                input.Take(new Pointer(PointerPhase.Down, spot));
                input.Take(new Pointer(PointerPhase.Up, spot));
                PassTime(secondsAfterPress);
            }
            Assert.True(stage.Log.Count == 0, $"{key}, twice within {pause} s: {string.Join("; ", stage.Log)}");
            return true;
        }

        public void Dispose() => stage.Dispose();

        private void PassTime(double seconds)
        {
            Scene.AdvanceTime(seconds);
            stage.Stage.Rehearse();
        }

        private static string KeyOf(Offer offer) =>
            string.Concat($"{offer.Control} {string.Join(' ', offer.Words)}".Where(letter => !char.IsDigit(letter)));
    }
}
