using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Packs that cost nothing rest for a while after they were taken: what is without end is worth nothing.</summary>
public sealed class PackRests(GameRoot game)
{
    public const string Key = "TakenPacks";

    /// <summary>By the packs' ids, when each was taken.</summary>
    private Dictionary<string, string> Taken => game.SPrefs.GetRecord<Dictionary<string, string>>(Key) ?? [];

    /// <summary>Nothing once the pack can be had again.</summary>
    public TimeSpan Left(string id) => Rests(id) ? game.Days.UntilTomorrow : TimeSpan.Zero;

    public bool Rests(string id) => game.Days.IsToday(Taken.GetValueOrDefault(id));

    /// <summary>Two devices may each have taken another pack today.</summary>
    internal string DeedOf(string id) => PaidDeeds.Of(PaidDeeds.OfDay(Key, game.Days.Now), id);

    internal void Begin(string id)
    {
        var taken = Taken.Where(pack => game.Days.IsToday(pack.Value)).ToDictionary();
        taken[id] = Timers.Text(game.Days.Now);
        game.SPrefs.SetRecord(Key, taken);
    }
}
