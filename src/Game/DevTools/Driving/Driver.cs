using System.Collections.Concurrent;
using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>
/// Plays the whole game without a window, on simulated time, from a script such as "win; press Continue; look". It uses only what is on
/// the stage, and knows no feature or screen. The same options and steps always give the same game.
/// </summary>
public sealed class Driver : IDisposable
{
    public const string Steps =
        "wait SECONDS, skip 30m|3h|2d, press WORDS, try WORDS, back, type TEXT, key Ctrl+Z, tap 3,4[-5,6], win, lose, home, "
        + "monkey COUNT, shot FILE, look";

    public Session Session { get; private set; } = null!;

    /// <summary>Raised with the output of <c>look</c> and <c>monkey</c>.</summary>
    public event Action<string>? Said;

    /// <summary>The time on the simulated device.</summary>
    public DateTime DeviceTime => start + (runner?.Skipped ?? default) + TimeSpan.FromSeconds(clocks.Real.Now);

    private readonly GameOptions options;
    private readonly Action<Session> open;
    private readonly ConcurrentQueue<string> faults = [];
    private readonly Dictionary<string, int> pressedByMonkey;
    private Dice? diceOfMonkey;
    private Clocks clocks = new();
    private DateTime start;
    private StageReader reader = null!;
    private GameRunner runner = null!;
    private Gestures gestures = null!;
    private AutoPilot pilot = null!;
    private Monkey monkey = null!;

    /// <param name="options">The options of the game. Their time is only the time at the start.</param>
    /// <param name="open">Fills the stage. By default, the whole game starts.</param>
    /// <param name="isExpected">Returns true for errors in the log that don't end the drive.</param>
    /// <param name="pressedByMonkey">How often the monkey has pressed each control in earlier drives.</param>
    public Driver(
        GameOptions options, Action<Session>? open = null, Func<string, bool>? isExpected = null,
        Dictionary<string, int>? pressedByMonkey = null)
    {
        this.pressedByMonkey = pressedByMonkey ?? [];
        this.open = open ?? (session => session.Start(Features.All()));
        start = options.DeviceTime?.Invoke() ?? GameOptions.FirstDayOfTests;
        this.options = options with
        {
            DeviceTime = () => DeviceTime,
            IsUnattended = true,
            Log = new((level, line) =>
            {
                options.Log.Write(level, line);
                if (level == LogLevel.Error && isExpected?.Invoke(line) != true) faults.Enqueue(line);
            }),
        };
        Begin();
        try
        {
            Do("The start", () => this.open(Session));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Runs steps that are separated by semicolons. If any step can't be understood, none runs.</summary>
    /// <exception cref="DriveException">A step can't be done, or something is wrong with the game.</exception>
    public void Drive(string script)
    {
        var steps = script.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select((step, i) =>
                (Name: $"Step {i + 1}, \"{step}\"", Run: Read(step), RepeatsAfterRestart: step.Split(' ')[0] is "home" or "monkey"))
            .ToList();
        foreach (var step in steps)
            if (step.Run is null) throw new DriveException($"{step.Name}: Unknown step. The steps are: {Steps}.");
        foreach (var (name, run, repeatsAfterRestart) in steps) Do(name, run!, repeatsAfterRestart);
    }

    /// <summary>Runs the game until a condition holds; for tests.</summary>
    public void WaitUntil(Func<bool> condition, string what, double seconds = GameRunner.MaxWait) => Do($"Waiting until {what}", () =>
    {
        var holds = runner.Until(condition, seconds);
        if (!holds) throw new DriveException($"Still waiting after {seconds} s. {Look()}");
    }, repeatsAfterRestart: true);

    public Look Look()
    {
        var app = Session.App;
        var player = Session.Game.MyDB;
        return new(
            app.Scene.Kind, [.. app.Ui.Panels.Select(panel => panel.ScreenName)], reader.Texts(),
            [.. reader.Pressable().Select(offer => offer.Title)], [.. runner.Blockers], player.CurrentLevel,
            player.GetRewardData(RewardTypes.Coin), player.GetRewardData(RewardTypes.Star), Session.Game.HeartRefillTimer.GetLife);
    }

    public void Dispose() => Session.Dispose();

    private void Begin()
    {
        Session = new(options with { Clocks = clocks });
        reader = new(Session.Stage, Session.Input);
        runner = new(Session, reader, faults);
        gestures = new(Session.Input, reader, runner);
        pilot = new(Session.App, reader, gestures, runner, Session.Game.DiceFor("Robots"));
        // The monkey keeps its dice, so that it doesn't repeat itself after a restart.
        diceOfMonkey ??= Session.Game.DiceFor("Monkey");
        monkey = new(Session.App, reader, gestures, runner, pilot, diceOfMonkey, pressedByMonkey);
    }

    /// <summary>Runs a step. If the game restarts before the step is complete, the step is given up or repeated.</summary>
    private void Run(Action step, bool repeatsAfterRestart)
    {
        while (true)
        {
            try
            {
                step();
                if (!Session.App.IsRestartWanted) return;
                // The step is complete, so it isn't repeated after the restart.
                repeatsAfterRestart = false;
            }
            catch (RestartException)
            {
                // The game restarts, so the step was stopped.
            }
            var now = DeviceTime;
            Session.Dispose();
            start = now;
            clocks = new();
            // The new start contains the time that the old run has skipped, so DeviceTime must not add it again.
            runner = null!;
            Begin();
            open(Session);
            if (!repeatsAfterRestart) return;
        }
    }

    private void Do(string name, Action step, bool repeatsAfterRestart = false)
    {
        try
        {
            Run(step, repeatsAfterRestart);
            runner.Inspect();
        }
        catch (Exception fault)
        {
            var isPlain = fault is DriveException or BrokenLevelException or StorageException or IOException or UnauthorizedAccessException;
            throw new DriveException($"{name}: {(isPlain ? fault.Message : fault)}");
        }
    }

    private Action? Read(string step) => step.Split(' ', 2, StringSplitOptions.TrimEntries) switch
    {
        ["wait", var text] when Number(text) is { } seconds => () => runner.PassTime(seconds),
        ["skip", var text] when Span(text) is { } span => () => runner.Skip(span),
        ["press", var words] => () => gestures.Press(words is ['"', .. var quoted, '"'] ? quoted : words),
        ["try", var words] => () => gestures.Try(words),
        ["back"] => () => gestures.Back(),
        ["type", var text] => () => gestures.Type(text),
        ["key", var text] when KeyOf(text) is { } key => () => gestures.PressKey(key),
        ["tap", var text] when WrittenMove.Read(text) is { Booster: Match3BoosterType.None } move => () => gestures.Tap(move.From, move.To),
        ["win"] => () => Play(toWin: true),
        ["lose"] => () => Play(toWin: false),
        ["home"] => () => pilot.GoHome(),
        ["monkey", var text] when int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count) =>
            MonkeyStep(new(actions: count)),
        ["shot", var file] => () => Shoot(file),
        ["look"] => () => Said?.Invoke(Look().ToString()),
        _ => null,
    };

    private void Shoot(string file)
    {
        var (width, height) = Session.Stage.UsualPixels;
        Snapshot.Save(Session.Stage, file, width, height, moments: 1, every: 0, runner.PassTime);
    }

    private void Play(bool toWin)
    {
        var hasEnded = pilot.Play(toWin);
        if (!hasEnded) throw new DriveException($"The level could not be {(toWin ? "won" : "lost")}. {Look()}");
    }

    // After a restart of the game, the step is repeated, and continues the same run.
    private Action MonkeyStep(MonkeyRun run) => () =>
    {
        monkey.GoOn(run);
        Said?.Invoke(run.ToString());
    };

    private static KeyPress? KeyOf(string text)
    {
        var names = text.Replace("Ctrl", nameof(KeyModifiers.Control), StringComparison.OrdinalIgnoreCase).Split('+');
        var name = names[^1] is [>= '0' and <= '9'] ? $"Digit{names[^1]}" : names[^1];
        // None is always in the list, because an empty text can't be parsed.
        var held = string.Join(',', names[..^1].Append(nameof(KeyModifiers.None)));
        return Enum.TryParse<Key>(name, ignoreCase: true, out var key)
            && Enum.TryParse<KeyModifiers>(held, ignoreCase: true, out var modifiers)
            ? new(key, modifiers) : null;
    }

    private static TimeSpan? Span(string text)
    {
        if (text is ['-', _, ..]) return -Span(text[1..]);
        return (Number(text[..^1]), text[^1]) switch
        {
            ({ } count, 'm') => TimeSpan.FromMinutes(count),
            ({ } count, 'h') => TimeSpan.FromHours(count),
            ({ } count, 'd') => TimeSpan.FromDays(count),
            _ => null,
        };
    }

    private static double? Number(string text) =>
        double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number) && number < 1e6 ? number : null;
}
