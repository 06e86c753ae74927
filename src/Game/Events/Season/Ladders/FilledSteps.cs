using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The steps of a ladder that were filled and not claimed, each with its period and how many are claimed in it before. The save keeps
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

    /// <summary>In the order in which they are claimed.</summary>
    private List<(string Period, int Before, int Step)> All
    {
        get => [.. from one in game.SPrefs.GetRecord<Dictionary<string, int>>(key) ?? []
                   let name = one.Key.Split(' ')
                   where name.Length == 2
                   let before = int.TryParse(name[1], out var number) ? number : 0
                   orderby name[0], before
                   select (name[0], before, one.Value)];
        set
        {
            if (value.Count > 0) game.SPrefs.SetRecord(key, value.ToDictionary(one => $"{one.Period} {one.Before}", one => one.Step));
            else game.SPrefs.DeleteKey(key);
        }
    }

    public string DeedOf(string period) =>
        EventPeriod.Moment(period) is { } start ? PaidDeeds.OfDay(eventName, start) : eventName;

    /// <summary>Those that wait. What another device has claimed meanwhile is forgotten.</summary>
    public List<(string Period, int Step)> CatchUp()
    {
        var all = All;
        if (all.RemoveAll(one => game.PaidDeeds.TimesDone(DeedOf(one.Period)) > one.Before) > 0) All = all;
        return [.. all.Select(one => (one.Period, one.Step))];
    }

    /// <param name="claimed">How many the write under way has claimed, and how many wait before it.</param>
    public void Add(string period, int step, int claimed)
    {
        var before = game.PaidDeeds.TimesDone(DeedOf(period)) + claimed;
        All = [.. All.Where(one => one.Period != period || one.Before != before), (period, before, step)];
    }

    /// <summary>The first that waits is claimed.</summary>
    public void Claim(string period)
    {
        var all = All;
        all.Remove(all.Find(one => one.Period == period));
        All = all;
    }

    public void Forget(string period) => All = All.FindAll(one => one.Period != period);
}
