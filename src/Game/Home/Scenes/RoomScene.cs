using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

/// <summary>A small scene in a room, for a player with a given progress.</summary>
public abstract class RoomScene : AppScene
{
    protected RoomsFeature Rooms => field ??= App.Plug(new RoomsFeature());
    protected DecorationUIHandler Tasks => Ui.Panels.OfType<DecorationUIHandler>().Single();

    /// <summary>Makes a room the current one, with its first tasks done and its introduction marked as shown.</summary>
    /// <param name="done">The number of tasks that are done.</param>
    protected void Reach(AreaId area, int done, int stars = 0)
    {
        var save = Rooms.Areas.Save;
        save.SaveCurrentMode(area.Mode);
        save.SetCurrentArea(area.Number);
        foreach (var task in Enumerable.Range(1, done)) save.SetTaskCompleted(area, task, isCompleted: true);
        save.EnsureAreaExists(area).MarkIntroductionShown(area.Number);
        save.SaveArea(area);
        Game.MyDB.Grant(RewardTypes.Star, stars);
    }

    protected RoomPage ShowRoom(AreaId area, int done, int stars = 0)
    {
        Reach(area, done, stars);
        return Ground.Add(Rooms.MakePage());
    }

    protected RoomBubble BubbleOf(int task) => Tasks.TasksThumbs.Single(bubble => bubble.Spot.Task.LocalNo == task);
}
