using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Packs that cost nothing rest for a while after they were taken: what is without end is worth nothing.</summary>
public sealed class PackRests(GameRoot game)
{
    public const string Key = "TakenPacks";

    /// <summary>By the packs' ids, when each was taken.</summary>
    private Dictionary<string, string> Taken => game.SPrefs.GetRecord<Dictionary<string, string>>(Key) ?? [];

    /// <summary>Nothing once the pack can be had again.</summary>
    public TimeSpan Left(string id) => Taken.TryGetValue(id, out var moment) ? Left(Timers.Parse(moment ?? "")) : TimeSpan.Zero;

    public bool Rests(string id) => Left(id) > TimeSpan.Zero;

    /// <summary>Two devices may each have taken another pack today.</summary>
    internal string DeedOf(string id) => PaidDeeds.Of(PaidDeeds.OfDay(Key, game.Days.Now), id);

    internal void Begin(string id)
    {
        var taken = Taken.Where(pack => Left(Timers.Parse(pack.Value ?? "")) > TimeSpan.Zero).ToDictionary();
        taken[id] = Timers.Text(game.Calendar.Now);
        game.SPrefs.SetRecord(Key, taken);
    }

    // A moment that lies a little ahead stands: a clock that is turned back and forth brings no pack twice.
    private TimeSpan Left(DateTime? taken) =>
        taken is { } moment && moment - game.Calendar.Now <= Timers.Longest
            && moment.AddHours(game.GameConfigManager.GetIntConfiguration("PackRestInHours", 24)) - game.Calendar.Now is { Ticks: > 0 } left
            ? left : TimeSpan.Zero;
}
