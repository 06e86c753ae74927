using System.Text.RegularExpressions;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Year;

/// <summary>A player's computer, with kills, lost connections, and a clock that goes wrong.</summary>
internal sealed partial class Device : IFeature, IDisposable
{
    private const string KillMessage = "The plug is pulled.";
    private const int MaxNotedSteps = 25;

    /// <summary>After this day no player deletes their save any more. Otherwise no player would get to the last level.</summary>
    private const int LastDayOfDeletions = 90;

    public DrivenGame Game { get; }

    public Ledger Ledger { get; }

    /// <summary>The true time, whatever the device's clock says.</summary>
    public DateTime Now => Game.Now - clockError;

    /// <summary>The time on the device's clock, right or wrong.</summary>
    public DateTime DeviceTime => Game.Now;

    /// <summary>Whether the player was away for more than half a day, with a right clock before and after.</summary>
    public bool WasAwayForLong { get; private set; }

    /// <summary>The shortcut that opens the game at its next start.</summary>
    public string? Shortcut { get; set; }

    private bool IsEnglish =>
        Game.App.Find<LanguageFeature>()?.Languages?.ActiveLanguage is null or LocalizationManager.DefaultLanguageCode;

    private readonly string name;
    private readonly World world;
    private readonly Cable cable;
    private readonly Surroundings surroundings;
    private readonly Dice dice;
    private readonly Queue<string> steps = [];
    private TimeSpan clockError;
    private bool isNew = true;
    private Mishap? mishap;

    /// <summary>Null while the game is closed.</summary>
    private GameApp? running;

    /// <summary>Whether the game was killed, but hasn't been closed yet. Whatever it does until then doesn't count.</summary>
    private bool isDead;

    /// <param name="hasWeb">Whether the settings have web addresses. The game as shipped has none.</param>
    public Device(string name, World world, Dice dice, int level, bool hasWeb)
    {
        this.name = name;
        this.world = world;
        this.dice = dice;
        Ledger = new(Complain, () => Now);
        cable = new(world.Cloud, world.IsTeam, world.Server?.Address);
        cable.Writing += () => PassMoment(Moment.CloudWrite);
        surroundings = new(cable, dice.Split());
        Game = new()
        {
            Seed = (ulong)dice.Next(int.MaxValue),
            Now = world.Now,
            Level = level,
            CloudHost = cable,
            PressedByMonkey = [],
            Options = options => surroundings.AddTo(options) with { Version = $"{1 + world.Day / 50}.0.0", Open = Shortcut },
            Player = game => game.SPrefs.SetString(DBKeys.Login_UserName, name),
            Features = () => Dornapel.Game.Features.All().Prepend(this),
        };
        if (hasWeb) Game.Data["settings.json"] = surroundings.PublishWeb();
    }

    private enum Moment { Write, Claim, CloudWrite, EachSecond }

    public void PlugInto(GameApp app)
    {
        running = app;
        var game = app.Game;
        Shortcut = null;
        Ledger.Open(game, new Occasions(app, Complain, world.Findings));
        app.Ui.PanelOpened.Listen(world.Findings.Screens.Saw);
        app.Ui.PanelOpened.Listen(surroundings.FreeSpaceFor);
        app.Ui.PanelOpened.Listen(panel =>
        {
            if (panel is DataDeleteConfirmPanel && world.Day > LastDayOfDeletions) game.Clocks.Real.After(0, panel.Close, panel.Life);
        });
        game.Preferences.Written += () =>
        {
            if (isDead) return;
            var claims = Ledger.Paid.Count;
            Ledger.Written(game);
            PassMoment(Ledger.Paid.Count > claims ? Moment.Claim : Moment.Write);
        };
        ActEverySecond();

        void ActEverySecond() => game.Clocks.Real.After(dice.Between(0.5, 1.5), () =>
        {
            world.Findings.Screens.LookAt(app);
            PassMoment(Moment.EachSecond);
            ActEverySecond();
        }, app.Life);
    }

    /// <summary>One session: the game starts or wakes, is played, and is closed, killed or left open.</summary>
    public void PlaySession(DateTime at, Action play)
    {
        var error = NextClockError();
        if (error != clockError) CountAndNote("jumps of the clock", $"its clock is off by {error.TotalHours} h");
        if (running is not null && error != clockError && dice.Next(2) == 0) Stop(kills: false);
        var away = at + error - Game.Now;
        WasAwayForLong = away.TotalHours > 12 && error == default && clockError == default;
        clockError = error;

        if (running is null && dice.Next(15) == 0) Shortcut = dice.Pick(["shop", "level", "reward"]);
        // If the game is already closed, Quit only lets the time pass.
        if (running is null) Game.Quit(away);
        else TryPlay(() => Do(FormattableString.Invariant($"skip {away.TotalMinutes:0.##}m")));
        PlanMishap();

        // After a kill the player returns at once, and expects to find everything unchanged.
        var isDone = TryPlay(play);
        WasAwayForLong = false;
        if (!isDone) TryPlay(play);

        // Around midnight, the game may be a day behind the clock, or a day ahead of it.
        var isMidnight = Now.AddMinutes(-2).Date != Now.AddMinutes(2).Date;
        if (!isMidnight && running?.Game is { Calendar.IsSure: true } game && game.Days.Today != DateOnly.FromDateTime(Now))
            Complain($"The server has said the time, and the game's day is {game.Days.Today:o}.");
        mishap = null;
        if (running is not null && dice.Next(3) == 0) Stop(kills: dice.Next(3) == 0);
    }

    public void Do(string step)
    {
        Note(step);
        cable.CatchUp();
        Game.Drive(step);
        Ledger.Audit();
        world.Findings.Screens.LookAt(Game.App);
        CheckTexts(Game.App.Ui.Stage.Root, "");
        while (Game.Log.TryDequeue(out var line))
        {
            if (line.Contains("The cloud has refused")) Complain($"{line}\n  {world.DocumentNamedIn(line)}");
            else world.Findings.Count($"warning: {line}");
        }
    }

    public void Stop(bool kills)
    {
        Note(kills ? "(killed)" : "(closed)");
        if (!kills) Game.Quit();
        else
        {
            // A mishap that has killed the game has cut the cable, too.
            var wasCutBeforeKill = cable.IsCut && !isDead;
            isDead = true;
            cable.Cut(isForGood: true);
            Game.Kill();
            if (!wasCutBeforeKill) cable.Mend();
            world.Findings.Count("kills");
        }
        isDead = false;
        running = null;
        Game.Log.Clear();
    }

    public void Complain(string fault) =>
        world.Findings.Add(fault, $"  {name}, on {Now:ddd d MMM HH:mm}, the clock off by {clockError.TotalHours} h, "
            + $"after: {string.Join("; ", steps)}\n  Again: {world.Recipe}");

    /// <summary>
    /// Whether a text shows a mistake. A wait of more than 50 days counts only in English, where "ago" tells past times from waits.
    /// </summary>
    public static bool IsNonsense(string text, bool isEnglish) => Nonsense().IsMatch(text) || (isEnglish && LongWait().IsMatch(text));

    public void Dispose() => Game.Dispose();

    /// <summary>
    /// Returns the error of the clock in the next session. A right clock seldom goes wrong, and a wrong one is soon set right.
    /// </summary>
    private TimeSpan NextClockError()
    {
        var isRight = clockError == default;
        var error = clockError;
        if (dice.Next(isRight ? world.DaysPerJump : 2) == 0)
            error = isRight ? TimeSpan.FromHours(dice.Pick([-24 * 400, -72, -25, -3, 2, 26, 24 * 9, 24 * 400])) : default;

        // A team's players begin with a wrong clock. Their games have to learn the true time from the host.
        if (isNew && world.IsTeam) error = TimeSpan.FromHours(dice.Pick([-72, -3, 26, 24 * 9]));
        isNew = false;
        return error;
    }

    /// <param name="place">The names of the controls around the node.</param>
    private void CheckTexts(Node node, string place)
    {
        if (!node.IsVisible) return;
        if (node is Label label && IsNonsense(label.Text, IsEnglish))
            Complain($"The player reads \"{label.Text}\" in{place}.");
        if (node is Control control) place += $" {(control.Name is "" ? control.GetType().Name : control.Name)}";
        foreach (var child in node.Children) CheckTexts(child, place);
    }

    /// <summary>Chooses whether the connection is cut now, and whether a kill or a cut will interrupt the session.</summary>
    private void PlanMishap()
    {
        if (dice.Next(12) > 0) cable.Mend();
        else Cut();
        var moment = dice.Pick(Enum.GetValues<Moment>());
        var count = 1 + dice.Next(moment switch { Moment.Claim => 4, Moment.CloudWrite => 8, _ => 80 });
        mishap = dice.Next(2) == 0 ? new(moment, count, Kills: dice.Next(3) > 0) : null;
    }

    /// <summary>Lets the planned mishap happen, if its moment has come. A connection that was cut may come back.</summary>
    private void PassMoment(Moment moment)
    {
        // Nothing happens to a game that is being created or disposed.
        if (isDead || running is not { Game.Clocks.Real.Now: > 0, IsRestartWanted: false } app) return;
        if (cable.IsCut && moment == Moment.EachSecond && dice.Next(60) == 0)
        {
            Note("(connected)");
            cable.Mend();
        }

        if (mishap?.At != moment) return;
        mishap = mishap with { Count = mishap.Count - 1 };
        if (mishap.Count > 0) return;

        var kills = mishap.Kills;
        mishap = null;
        if (!kills)
        {
            Cut();
            return;
        }

        Note($"(dies at a {moment})");
        isDead = true;
        Game.DieHere();
        cable.Cut(isForGood: true);
        // An error ends the drive.
        app.Game.Log.Error(KillMessage);
    }

    private void Cut()
    {
        CountAndNote("lost connections", "cut off");
        cable.Cut();
    }

    /// <summary>Returns false if the game was killed on the way.</summary>
    private bool TryPlay(Action play)
    {
        try
        {
            play();
            if (!isDead) return true;
        }
        catch (DriveException fault)
        {
            // The robot can't steer a cup out of a dead end. That is not a fault of the game.
            if (fault.Message.Contains("The level could not be")) world.Findings.Count("levels that the robot has given up");
            else if (!isDead) Complain(fault.Message);
        }
        mishap = null;
        Stop(kills: true);
        return false;
    }

    private void CountAndNote(string kind, string what)
    {
        world.Findings.Count(kind);
        Note($"({what})");
    }

    private void Note(string step)
    {
        world.Trace?.Invoke($"{name} {Now:MM-dd HH:mm:ss} {step}");
        steps.Enqueue(step);
        if (steps.Count > MaxNotedSteps) steps.Dequeue();
    }

    /// <summary>An unfilled placeholder, an invalid number, or a negative one other than the -1 of a lost life.</summary>
    [GeneratedRegex(@"\[\[|\{[1-9]\}|NaN|Infinity|(^|[ /x+])-(?!1$)\d+($|[ /dhms:])")]
    private static partial Regex Nonsense();

    /// <summary>More than 50 days.</summary>
    [GeneratedRegex(@"\b(5[1-9]|[6-9]\d|\d{3,})d \d+h(?! ago)")]
    private static partial Regex LongWait();

    /// <param name="Count">The number of such moments until the mishap happens.</param>
    /// <param name="Kills">Whether the game is killed. Otherwise the connection is cut.</param>
    private sealed record Mishap(Moment At, int Count, bool Kills);
}
