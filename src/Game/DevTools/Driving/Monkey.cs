using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Plays at random, and prefers controls that it hasn't pressed yet.</summary>
/// <param name="pressed">How often the monkey has pressed each control, also before a restart of the game.</param>
internal sealed class Monkey(
    GameApp app, StageReader reader, Gestures gestures, GameRunner runner, AutoPilot pilot, Dice dice, Dictionary<string, int> pressed)
{
    // A key that stands here more often is pressed more often.
    private static readonly Key[] Keys =
    [
        Key.Escape, Key.Escape, Key.Escape, Key.Enter, Key.Enter, Key.Space, Key.Tab, Key.Tab,
        Key.Up, Key.Down, Key.Left, Key.Right, Key.End, Key.Backspace,
    ];

    private static readonly string[] SampleTexts = ["Anna", "a", " ", "12", "Crème brûlée", "<b>{0}</b>", "'; --", new('W', 60)];

    /// <summary>The pauses between two actions, in seconds: mostly enough for a panel to open, sometimes none at all.</summary>
    private static readonly double[] Pauses = [0, 0.05, 0.2, 0.4, 0.4, 0.6, 0.6, 1];

    public void GoOn(MonkeyRun run)
    {
        run.Seen.AddRange(app.Ui.Panels.Select(panel => panel.ScreenName));
        using var watching = new Life();
        app.Ui.PanelOpened.Listen(panel => run.Seen.Add(panel.ScreenName), watching);
        while (!run.IsOver)
        {
            run.ActionsDone++;
            try
            {
                Act();
                runner.PassTime(dice.Pick(Pauses));
            }
            catch (Exception fault) when (fault is not RestartException)
            {
                var reason = fault is DriveException ? fault.Message : fault.ToString();
                throw new DriveException($"At action {run.ActionsDone}, in {pilot.Screen}: {reason}");
            }
        }
    }

    private void Act()
    {
        var isPlaying = app.Ui.Panels.Count == 0 && pilot.OpenLevel is { State.Step: PlayStep.Playing };
        (int Weight, Action Do)[] actions =
        [
            (55, Press),
            (6, () => gestures.Tap(Anywhere())),
            (isPlaying ? 25 : 6, Drag),
            (2, () => app.Ui.Input.Take(new Wheel(Anywhere(), new(0, dice.Next(-5, 6))))),
            (12, () => gestures.PressKey(dice.Pick(Keys))),
            (app.Ui.Input.Focus is TextField ? 60 : 0, () => app.Ui.Input.Take(new TypedText(dice.Pick(SampleTexts)))),
            (5, () => runner.PassTime(dice.Next(10) == 0 ? 12 : 2)),
            (app.Game.HeartRefillTimer.CanPlay ? 0 : 3, () => runner.Skip(TimeSpan.FromHours(1))),
            (isPlaying ? 8 : 0, () => pilot.Play(toWin: true)),
            (isPlaying ? 2 : 0, () => pilot.Play(toWin: false)),
        ];
        actions[dice.PickWeighted([.. actions.Select(action => action.Weight)])].Do();
    }

    private void Press()
    {
        // The monkey stands for a player, so it leaves the testers' tools alone.
        var offers = reader.Pressable().FindAll(offer => !offer.IsCalled(TestModuleForStaff.ButtonName));
        if (offers.Count == 0) return;
        // Prices and countdowns change, but the button stays the same.
        var names = offers.ConvertAll(offer => $"{pilot.Screen}/{string.Concat(offer.Title.Where(char.IsLetter))}");
        var chosen = dice.PickWeighted([.. offers.Select((offer, i) => Curiosity(names[i], offer))]);
        pressed[names[chosen]] = pressed.GetValueOrDefault(names[chosen]) + 1;
        var control = offers[chosen].Control;
        var isPressed = gestures.Press(control);
        if (!isPressed) return;
        // Sometimes clicks twice, to find buttons that can't handle it.
        if (dice.Next(12) > 0) return;
        runner.PassTime(GameRunner.Tick);
        if (control.IsOnStage) gestures.Tap(control.ToSurface(control.Size / 2));
    }

    private int Curiosity(string name, Offer offer)
    {
        if (!pressed.TryGetValue(name, out var times)) return 2000;
        // Main buttons stay likelier than other buttons. Otherwise the monkey would never reach the later levels.
        var minCuriosity = offer.Control is Button { IsMain: true } ? 30 : 10;
        return minCuriosity + 200 / times;
    }

    private void Drag()
    {
        var length = (float)(dice.Next(3) == 0 ? dice.Between(200, 900) : 120);
        gestures.Drag(Anywhere(), dice.Pick([Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY]) * length);
    }

    // Places at half the height are likelier, because boards and lists are there.
    private Vector2 Anywhere() => new Vector2((float)dice.Next(), (float)(dice.Next() + dice.Next()) / 2) * app.Ui.Stage.Size;
}
