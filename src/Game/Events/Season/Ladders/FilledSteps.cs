using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The filled steps of a ladder that are not claimed yet, each with its run and the number of claims before it. The save joins the filled
/// steps of all the player's devices, so a step can still be claimed after another device has begun the next run.
/// </summary>
internal sealed class FilledSteps
{
    private readonly GameRoot game;
    private readonly string eventName;
    private readonly string key;

    public FilledSteps(GameRoot game, string eventName)
    {
        this.game = game;
        this.eventName = eventName;
        key = $"{eventName}_Filled";
        game.CloudSave.UserData.Follow(eventName, texts: [key], way: JoinWay.Grows);
    }

    /// <summary>
    /// All filled steps, in the order of their claims. A stored key holds the name of a run and the number of claims before the step.
    /// </summary>
    private List<(string Run, int ClaimsBefore, int Step)> All
    {
        get => [.. from entry in game.SPrefs.GetRecord<Dictionary<string, int>>(key) ?? []
                   let words = entry.Key.Split(' ')
                   where words.Length == 2
                   let claimsBefore = int.TryParse(words[1], out var number) ? number : 0
                   orderby words[0], claimsBefore
                   select (words[0], claimsBefore, entry.Value)];
        set
        {
            if (value.Count > 0) game.SPrefs.SetRecord(key, value.ToDictionary(one => $"{one.Run} {one.ClaimsBefore}", one => one.Step));
            else game.SPrefs.DeleteKey(key);
        }
    }

    /// <summary>The name under which <see cref="PaidDeeds"/> counts the claims of a run.</summary>
    public string DeedOf(string run)
    {
        if (LadderEvent.StartOf(run) is not { } start) return eventName;
        var deed = PaidDeeds.OfDay(eventName, start);
        return run.Split(LadderEvent.RunNumberSeparator) is [_, var number] ? PaidDeeds.Of(deed, number) : deed;
    }

    /// <summary>Forgets the steps that another device has claimed, and returns the others.</summary>
    public List<(string Run, int Step)> CatchUp()
    {
        var steps = All;
        var claimedCount = steps.RemoveAll(one => game.PaidDeeds.TimesDone(DeedOf(one.Run)) > one.ClaimsBefore);
        if (claimedCount > 0) All = steps;
        return [.. steps.Select(one => (one.Run, one.Step))];
    }

    /// <param name="uncountedClaims">The number of earlier steps whose claims <see cref="PaidDeeds"/> doesn't count yet: those that the
    /// current write claims, and those that are filled but not claimed.</param>
    public void Add(string run, int step, int uncountedClaims)
    {
        var claimsBefore = game.PaidDeeds.TimesDone(DeedOf(run)) + uncountedClaims;
        var others = All.Where(one => one.Run != run || one.ClaimsBefore != claimsBefore);
        All = [.. others, (run, claimsBefore, step)];
    }

    /// <summary>Removes the first filled step of the run.</summary>
    public void Claim(string run)
    {
        var steps = All;
        steps.Remove(steps.Find(one => one.Run == run));
        All = steps;
    }

    public void Forget(string run) => All = All.FindAll(one => one.Run != run);
}
