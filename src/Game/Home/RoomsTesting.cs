using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>What testers can do to the rooms.</summary>
public static class RoomsTesting
{
    public static void PlugInto(GameApp app, RoomsFeature rooms)
    {
        var (areas, save) = (rooms.Areas, rooms.Areas.Save);
        Offer("Play all tasks by themselves", () =>
        {
            rooms.ShowPanel();
            if (app.Ui.Panels.OfType<DecorationUIHandler>().FirstOrDefault() is not { } panel) return;
            new AutoTaskController(areas, panel.Clock, panel.Life) { MayGoOn = () => panel.IsOpen && !panel.IsBusy }.EnableAutoExecution();
        });
        Change("Do all tasks but the last", () =>
        {
            foreach (var task in areas.TaskManager.CurrentAreaTasks.SkipLast(1)) save.SetTaskCompleted(task.Room, task.LocalNo, true);
            save.SaveArea(save.Current);
        });
        Change("Next room", save.IncreaseArea);
        Change("Clear this room", () => save.ClearAreaData(save.Current));
        Change("Clear All Data", save.ClearAllData);
        Offer("Switch mode", () => areas.SwitchMode());
        Offer("Print Save Data", () =>
        {
            foreach (var mode in new[] { CharType.Character, CharType.Pet })
                foreach (var (number, record) in save.GetModeData(mode).Areas)
                    app.Game.Log.Info($"{mode}: {record.GetFormattedString(number, areas.TaskManager.GetTotalTasks(new(mode, number)))}");
        });

        void Offer(string name, Action run) => app.Sockets.TesterActions.Add(new("Rooms", name, run));

        void Change(string name, Action change) => Offer(name, () =>
        {
            change();
            areas.Initialize();
        });
    }
}
