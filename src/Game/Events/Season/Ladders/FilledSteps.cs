using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The steps of a ladder that were filled and not claimed, each with its period and how many were claimed in it before. The save keeps
/// those of all the player's devices, so a step still waits when another device has gone on to the next run.
/// </summary>
internal sealed class FilledSteps
{
    private readonly GameRoot game;
    private readonly string eventName;
    private readonly string key;

    public FilledSteps(GameRoot game, string eventName)
    {
        (this.game, this.eventName, key) = (game, eventName, $"{eventName}_Filled");
        game.CloudSave.UserData.Follow(eventName, texts: [key], way: JoinWay.Grows);
    }

    /// <summary>Without what another device has claimed meanwhile.</summary>
    public List<(string Period, int Step)> Waiting => [.. from one in All
                                                          let name = one.Key.Split(' ')
                                                          where name.Length == 2 && !IsPaid(name[0], name[1])
                                                          select (name[0], one.Value)];

    private OrderedDictionary<string, int> All => game.SPrefs.GetRecord<OrderedDictionary<string, int>>(key) ?? [];

    public string DeedOf(string period) =>
        EventPeriod.Moment(period) is { } start ? PaidDeeds.OfDay(eventName, start) : eventName;

    /// <param name="claimed">How many the write under way has claimed.</param>
    public void Add(string period, int step, int claimed) =>
        Store(new(All) { [$"{period} {game.PaidDeeds.TimesDone(DeedOf(period)) + claimed}"] = step });

    public void Forget(string period) => Store(new(All.Where(one => !one.Key.StartsWith(period, StringComparison.Ordinal))));

    private bool IsPaid(string period, string claimed) =>
        int.TryParse(claimed, out var times) && game.PaidDeeds.TimesDone(DeedOf(period)) > times;

    private void Store(OrderedDictionary<string, int> steps)
    {
        if (steps.Count > 0) game.SPrefs.SetRecord(key, steps);
        else game.SPrefs.DeleteKey(key);
    }
}
