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
/// The whole game with no window, on simulated time, in the hands of a script: "win; press Continue; look". It knows no feature and
/// no screen, only what stands on the stage. The same options and steps give the same game.
/// </summary>
public sealed class Driver : IDisposable
{
    public const string Steps =
        "wait SECONDS, skip 30m|3h|2d, press WORDS, try WORDS, back, type TEXT, key Ctrl+Z, tap 3,4[-5,6], win, lose, home, "
        + "monkey COUNT, shot FILE, look";

    public Session Session { get; private set; } = null!;

    /// <summary>What <c>look</c> and <c>monkey</c> print.</summary>
    public event Action<string>? Said;

    /// <summary>The time on the machine that the game believes it runs on.</summary>
    public DateTime MachineTime => start + (watch?.Skipped ?? default) + TimeSpan.FromSeconds(clocks.Real.Now);

    private readonly GameOptions options;
    private readonly Action<Session> open;
    private readonly ConcurrentQueue<string> faults = [];
    private readonly Dictionary<string, int> pressedByMonkey;
    private Dice? diceOfMonkey;
    private Clocks clocks = new();
    private DateTime start;
    private Eyes eyes = null!;
    private Watch watch = null!;
    private Hand hand = null!;
    private Guest guest = null!;
    private Monkey monkey = null!;

    /// <param name="options">Its time is read once: from there on, time is the driver's.</param>
    /// <param name="open">Puts on the stage what is to be driven; without it, the whole game starts.</param>
    /// <param name="isExpected">Says which errors in the log are no reason to stop.</param>
    /// <param name="pressedByMonkey">What the monkey remembers of earlier drives.</param>
    public Driver(
        GameOptions options, Action<Session>? open = null, Func<string, bool>? isExpected = null,
        Dictionary<string, int>? pressedByMonkey = null)
    {
        this.pressedByMonkey = pressedByMonkey ?? [];
        this.open = open ?? (session => session.Start(Features.All()));
        start = options.MachineTime?.Invoke() ?? GameOptions.FirstDayOfTests;
        this.options = options with
        {
            MachineTime = () => MachineTime,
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

    /// <summary>Does the steps, which stand between semicolons. None is done unless all can be understood.</summary>
    /// <exception cref="DriveException">A step can't be done, or something is wrong with the game.</exception>
    public void Drive(string script)
    {
        var steps = script.Split([';', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select((step, i) => (Name: $"Step {i + 1}, \"{step}\"", Run: Read(step), GoesOn: step.Split(' ')[0] is "home" or "monkey"))
            .ToList();
        if (steps.Find(step => step.Run is null).Name is { } unknown)
            throw new DriveException($"{unknown}: This is no step. There are: {Steps}.");
        foreach (var (name, run, goesOn) in steps) Do(name, run!, goesOn);
    }

    /// <summary>Lets time pass until something is so; for tests.</summary>
    public void WaitUntil(Func<bool> isSo, string what, double seconds = Watch.Patience) => Do($"Waiting until {what}", () =>
    {
        if (!watch.Until(isSo, seconds)) throw new DriveException($"It is not so after {seconds} s. {Look()}");
    }, goesOn: true);

    public Look Look()
    {
        var app = Session.App;
        var player = Session.Game.MyDB;
        return new(
            app.Scene.Kind, [.. app.Ui.Panels.Select(panel => panel.ScreenName)], eyes.Texts(),
            [.. eyes.Pressable().Select(offer => offer.Title)], [.. watch.Blockers], player.CurrentLevel,
            player.GetRewardData(RewardTypes.Coin), player.GetRewardData(RewardTypes.Star), Session.Game.HeartRefillTimer.GetLife);
    }

    public void Dispose() => Session.Dispose();

    private void Begin()
    {
        Session = new(options with { Clocks = clocks });
        eyes = new(Session.Stage, Session.Input);
        watch = new(Session, eyes, faults);
        hand = new(Session.Input, eyes, watch);
        guest = new(Session.App, eyes, hand, watch, Session.Game.DiceFor("Robots"));
        monkey = new(Session.App, eyes, hand, watch, guest, diceOfMonkey ??= Session.Game.DiceFor("Monkey"), pressedByMonkey);
    }

    /// <summary>A step in which the game starts anew ends there. The monkey, and one that waits, go on in the new run.</summary>
    private void Run(Action step, bool goesOn)
    {
        while (true)
        {
            try
            {
                step();
                if (!Session.App.IsRestartWanted) return;
                goesOn = false;
            }
            catch (RestartException)
            {
                // The watch has broken the step off.
            }
            var now = MachineTime;
            Session.Dispose();
            start = now;
            clocks = new();
            watch = null!;
            Begin();
            open(Session);
            if (!goesOn) return;
        }
    }

    private void Do(string name, Action step, bool goesOn = false)
    {
        try
        {
            Run(step, goesOn);
            watch.Inspect();
        }
        catch (Exception fault)
        {
            var isPlain = fault is DriveException or BrokenLevelException or StorageException or IOException or UnauthorizedAccessException;
            throw new DriveException($"{name}: {(isPlain ? fault.Message : fault)}");
        }
    }

    private Action? Read(string step) => step.Split(' ', 2, StringSplitOptions.TrimEntries) switch
    {
        ["wait", var text] when Number(text) is { } seconds => () => watch.Pass(seconds),
        ["skip", var text] when Span(text) is { } span => () => watch.Skip(span),
        ["press", var words] => () => hand.Press(words is ['"', .. var quoted, '"'] ? quoted : words),
        ["try", var words] => () => hand.Try(words),
        ["back"] => () => hand.Back(),
        ["type", var text] => () => hand.Type(text),
        ["key", var text] when KeyOf(text) is { } key => () => hand.Strike(key),
        ["tap", var text] when WrittenMove.Read(text) is { Booster: Match3BoosterType.None } move => () => hand.Tap(move.From, move.To),
        ["win"] => () => Play(toWin: true),
        ["lose"] => () => Play(toWin: false),
        ["home"] => () => guest.GoHome(),
        ["monkey", var text] when int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var deeds) => Loose(new(deeds)),
        ["shot", var file] => () => Shoot(file),
        ["look"] => () => Said?.Invoke(Look().ToString()),
        _ => null,
    };

    private void Shoot(string file)
    {
        var (width, height) = Session.Stage.UsualPixels;
        Snapshot.Save(Session.Stage, file, width, height, moments: 1, every: 0, watch.Pass);
    }

    private void Play(bool toWin)
    {
        if (!guest.Play(toWin)) throw new DriveException($"The level could not be {(toWin ? "won" : "lost")}. {Look()}");
    }

    private Action Loose(Romp romp) => () =>
    {
        monkey.GoOn(romp);
        Said?.Invoke(romp.ToString());
    };

    private static KeyPress? KeyOf(string text)
    {
        var names = text.Replace("Ctrl", nameof(KeyModifiers.Control), StringComparison.OrdinalIgnoreCase).Split('+');
        var name = names[^1] is [>= '0' and <= '9'] ? $"Digit{names[^1]}" : names[^1];
        var held = string.Join(',', names[..^1].Append(nameof(KeyModifiers.None)));
        return Enum.TryParse<Key>(name, true, out var key) && Enum.TryParse<KeyModifiers>(held, true, out var modifiers)
            ? new(key, modifiers) : null;
    }

    private static TimeSpan? Span(string text) => (Number(text[..^1]), text[^1]) switch
    {
        _ when text is ['-', _, ..] => -Span(text[1..]),
        ({ } count, 'm') => TimeSpan.FromMinutes(count),
        ({ } count, 'h') => TimeSpan.FromHours(count),
        ({ } count, 'd') => TimeSpan.FromDays(count),
        _ => null,
    };

    private static double? Number(string text) =>
        double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number) && number < 1e6 ? number : null;
}
