/*
 * Keeps the home screen's task button in step with the current room and its tasks.
 * RefreshNotificationState works out the icon, caption, badge and glow afresh from the saved
 * progress and the task list. The constructor starts two endless animations, and the glow's
 * visibility also tells the shaking icon whether to move.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// The button on the home screen that opens the tasks. It also announces a new room, a room that is still to come, and tasks that the
/// player can afford.
/// </summary>
public sealed class TaskNotificationButtonHandler : Button
{
    public const string ButtonName = "Decorate";

    public Badge NotificationBadge { get; }
    public Label Caption { get; }

    private readonly Ui ui;
    private readonly InitializerManager areas;
    private readonly Sprite icon;
    private readonly Sprite particlesForNotification;

    public TaskNotificationButtonHandler(Ui ui, InitializerManager areas, Action onMainButtonClicked) : base(ui.Art["ui/Slot"])
    {
        this.ui = ui;
        this.areas = areas;
        Name = ButtonName;
        Size = new(164);
        Corner = 50;
        Clock = ui.Stage.Clocks.Real;
        particlesForNotification = Content.Add(ui.Picture("effects/GlowYellow", 190));
        particlesForNotification.Grow(1.25f, 0.8, AutoEase.SineInOut).Then().Shrink(0.9f, 0.8, AutoEase.SineInOut).Loop();
        icon = Content.Add(ui.Picture("story/TasksIcon", 122));
        // The loop runs all the time, with 1.8 seconds of rest and 0.6 of shaking; ShakeIfGlowing
        // decides in each pass whether anything moves.
        icon.Begin().Wait(1.8).Change(0.6, ShakeIfGlowing).Loop();
        Caption = Add(new Heading(ui.Stage.Lettering, "", TypeSize.Small, Ink.Cocoa)
        { Anchor = new(0.5f, 1), SingleLineWidth = 200 });
        NotificationBadge = Add(new Badge(ui));
        Pressed += onMainButtonClicked;
        ui.Follow(this, RefreshNotificationState);
    }

    public void RefreshNotificationState()
    {
        var area = areas.Save.CurrentAreaId;
        var tasks = areas.TaskManager;
        var isSoon = !areas.AreaManager.IsValidAreaForType(area);
        // A room still to come is never also new, and room 1 isn't announced as new.
        var isNew = !isSoon && area.Number != 1 && areas.Save.ShouldTriggerIntroduction(area);
        var picture = isSoon ? "story/TasksIconSoon"
            : isNew ? "story/TasksIconNew"
            : "story/TasksIcon";
        var caption = isSoon ? "Rooms/ComingSoon"
            : isNew ? "Rooms/NewRoom"
            : "Rooms/Tasks";
        icon.Picture = ui.Art[picture];
        Caption.Words = ui.Texts[caption];

        var availableTasks = tasks.ActiveTasks;
        // The badge counts all tasks, but only if the player can afford one.
        NotificationBadge.Count = availableTasks.Any(tasks.CanAfford) ? availableTasks.Count : 0;
        // A new room glows even if no task can be afforded. Otherwise the glow follows the badge:
        // with three tasks and one affordable it shows 3 and glows, with none affordable it is 0
        // and dark.
        particlesForNotification.IsVisible = isNew || NotificationBadge.Count > 0;
    }

    private void ShakeIfGlowing(double t)
    {
        // Five half swings that die away: t = 0.1 gives 9, t = 0.3 gives -7, and at t = 1 the icon
        // is upright again.
        var angle = Math.Sin(t * 5 * Math.PI) * 10 * (1 - t);
        // Setting 0 rather than returning early straightens the icon if the glow goes out in the
        // middle of a shake.
        icon.Turn = particlesForNotification.IsVisible ? (float)angle : 0;
    }
}
