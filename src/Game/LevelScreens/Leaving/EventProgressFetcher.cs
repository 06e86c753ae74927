using Dornapel.Game.App;
using Dornapel.Game.Board;

namespace Dornapel.Game.LevelScreens;

public static class EventProgressFetcher
{
    /// <summary>Returns what the events have collected in the current level.</summary>
    /// <param name="getUniqueData">Whether events that count the same sweet share one entry, with the amount of the last event.</param>
    public static List<LossableEventData> GetEventProgressData(this GameApp app, bool getUniqueData = true)
    {
        List<LossableEventData> kept = [];
        foreach (var stake in app.Sockets.LevelStakes.All)
        {
            if (app.Try("The stake of an event", stake) is not { amount: > 0 } entry) continue;
            var sharesEntry = getUniqueData && entry.dropItemType != DropItemType.None;
            var same = sharesEntry ? kept.FindIndex(other => other.dropItemType == entry.dropItemType) : -1;
            if (same < 0) kept.Add(entry);
            else kept[same] = kept[same] with { amount = entry.amount };
        }
        return kept;
    }
}
