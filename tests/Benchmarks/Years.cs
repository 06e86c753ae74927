using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Dornapel.Tests.Year;

namespace Dornapel.Benchmarks;

/// <summary>
/// Runs the long simulation: each kind of player alone and all as a team, two worlds at a time. It also measures a day of play.
/// </summary>
internal static class Years
{
    /// <summary>
    /// Names of figures. "jump" is <see cref="World.DaysPerJump"/>, and "stretch" the number of days in each <see cref="Week"/>.
    /// </summary>
    private static readonly string[] Figures = ["seed", "level", "days", "jump", "stretch"];

    private static string[] Casts => [.. World.Casts, Week.Cast];

    /// <summary>
    /// Whether a word of the command is valid: who plays, such as "Team"; "steps", which prints every step; or a figure such as "seed=3".
    /// </summary>
    public static bool Knows(string wish) => wish == "steps" || Casts.Contains(wish, StringComparer.OrdinalIgnoreCase)
        || (wish.Split('=') is [var name, var figure] && Figures.Contains(name)
            && int.TryParse(figure, NumberStyles.None, CultureInfo.InvariantCulture, out _));

    /// <returns>Whether nothing was wrong.</returns>
    public static bool Live(string[] wishes)
    {
        var seed = Figure("seed", 1);
        var level = Figure("level", 1);
        var days = Figure("days", 365);
        var casts = Casts.Intersect(wishes, StringComparer.OrdinalIgnoreCase).ToList();
        if (casts.Count == 0) casts = [.. Casts];
        // The team's server would catch these signals itself, and let the run continue.
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, _ => Environment.Exit(1));
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, _ => Environment.Exit(1));
        var findings = new Findings();
        findings.Found += fault => Console.WriteLine($"FAULT {fault}\n");
        // Reversed, because the team takes the longest and is near the end of the list.
        Parallel.ForEach(Enumerable.Reverse(casts), new() { MaxDegreeOfParallelism = 2 }, cast =>
        {
            if (cast == Week.Cast) LiveWeeks();
            else LiveDays(cast);
        });
        foreach (var (what, count) in findings.Counts) Console.WriteLine($"{count,7} {what}");
        // Weeks on two devices are simulated without screens.
        if (casts.Exists(cast => cast != Week.Cast)) Console.WriteLine(findings.Screens);
        return findings.Faults.Count == 0;

        void LiveDays(string cast)
        {
            using var world = new World(cast, seed, level, findings, hasServer: true)
            {
                DaysPerJump = Figure("jump", 20),
                Trace = wishes.Contains("steps") ? Console.WriteLine : null,
            };
            var began = Stopwatch.GetTimestamp();
            while (world.Day < days)
            {
                world.LiveADay();
                var isMonthOver = world.Day % 30 == 0;
                if (!isMonthOver && world.Day < days) continue;
                Console.WriteLine($"{cast}, day {world.Day}: "
                    + $"up to level {string.Join(", ", world.Players.Select(player => player.Level))}; "
                    + $"{Stopwatch.GetElapsedTime(began).TotalSeconds / world.PlayedSessions:0.00} s for a player's day; "
                    + $"{GC.GetTotalMemory(forceFullCollection: true) >> 20} MB held, "
                    + $"{Environment.CpuUsage.TotalTime.TotalSeconds:0} s of work so far");
            }
        }

        void LiveWeeks()
        {
            var stretch = Figure("stretch", 7);
            for (var run = 0; run * stretch < days; run++)
            {
                using var devices = new Week(seed + run, findings, wishes.Contains("steps") ? Console.WriteLine : null);
                devices.Live(stretch);
            }
        }

        int Figure(string name, int defaultValue) =>
            wishes.Select(wish => wish.Split('=')).FirstOrDefault(wish => wish[0] == name) is [_, var text]
                ? int.Parse(text, CultureInfo.InvariantCulture) : defaultValue;
    }
}
