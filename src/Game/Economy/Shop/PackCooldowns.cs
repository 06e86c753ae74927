using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Remembers which free packs were taken today. Each is available once a day, or coins would lose their worth.</summary>
public sealed class PackCooldowns(GameRoot game)
{
    public const string Key = "TakenPacks";

    /// <summary>The time at which each pack was taken, by its id.</summary>
    private Dictionary<string, string> Taken => game.SPrefs.GetRecord<Dictionary<string, string>>(Key) ?? [];

    /// <summary>Returns the time until the pack is available again, or zero if it is available now.</summary>
    public TimeSpan Left(string id) => IsCoolingDown(id) ? game.Days.UntilTomorrow : TimeSpan.Zero;

    public bool IsCoolingDown(string id) => game.Days.IsToday(Taken.GetValueOrDefault(id));

    /// <summary>Returns the deed of taking a pack today. It contains the id, because two devices may take different packs.</summary>
    internal string DeedOf(string id) => PaidDeeds.Of(PaidDeeds.OfDay(Key, game.Days.Now), id);

    internal void Begin(string id)
    {
        var taken = Taken.Where(pack => game.Days.IsToday(pack.Value)).ToDictionary();
        taken[id] = Timers.Text(game.Days.Now);
        game.SPrefs.SetRecord(Key, taken);
    }
}
