using System.Runtime.CompilerServices;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The home screen: a bar with five pages. The middle page shows the room with the buttons around it.</summary>
public sealed partial class UICanvasController : Node
{
    private const float LevelButtonY = 1600;
    private const float CornerWidth = 220;
    private const float BannerWidth = 690;
    private const double MaxBlockSeconds = 15;

    public TabsHandler Tabs { get; }

    public TopBarController TopBar { get; }

    public HomeUIButtonsSetter SideButtons { get; }

    public MyLevelButton LevelButton { get; }

    /// <summary>Whether bars and buttons are hidden, so that only the room is visible.</summary>
    public bool IsCleared { get; private set; }

    public bool CanInteractWithUi => !app.Ui.Input.Blocks.Any;

    private readonly GameApp app;
    private readonly List<(Control Holder, SlideAnimation Slide)> slideAnimations = [];
    private Life? InputBlocker;

    public UICanvasController(GameApp app, Signal<HomePage> onTabChanged)
    {
        this.app = app;
        var ui = app.Ui;
        this.CoverStage(ui);
        Clock = ui.Stage.Clocks.Real;
        var home = new Node { Size = Size, Pivot = TopLeft };
        home.Add(MakePage(HomePage.Home));

        var left = AddHolder(home, SlideDirection.left, 260);
        var right = AddHolder(home, SlideDirection.right, 260);
        if (app.Game.MyDB.CurrentLevel >= app.Game.Globalvariables.BlackFadeInHomeUnlockLevel)
        {
            left.Add(new Sprite(ui.Art["ui/SideShade"]) { Pivot = TopLeft });
            right.Add(new Sprite(ui.Art["ui/SideShade"]) { Pivot = TopLeft, X = Width, Stretch = new(-1, 1) });
        }
        var top = AddHolder(home, SlideDirection.up, 480);
        TopBar = top.Add(new TopBarController(app));
        var banners = top.Add(new Column(Gap.Tiny, app.Make(app.Sockets.HomeBanners, BannerWidth)));
        banners.Pivot = new(0.5f, 0);
        banners.Place = new(Width / 2, 160);
        SideButtons = new(app, left, right, banners);

        var foot = AddHolder(home, SlideDirection.down, 560);
        LevelButton = foot.Add(new MyLevelButton(app) { Place = new(540, LevelButtonY) });
        foreach (var (side, corner) in app.Make(app.Sockets.HomeCorners, CornerWidth).Take(2).Index())
            foot.Add(corner).Place = new(side == 0 ? 126 : Width - 126, LevelButtonY);

        var pages = Add(new Node { Size = Size, Pivot = TopLeft });
        var bar = AddHolder(this, SlideDirection.down, 300);
        Tabs = bar.Add(new TabsHandler(app, pages, page => page == HomePage.Home ? home : MakePage(page)));
        Tabs.Opened += onTabChanged.Raise;
    }

    /// <summary>
    /// Blocks the input, or releases it. All callers share one block, so the last call decides. The block ends with the scene, and after a
    /// time-out if a caller forgets it.
    /// </summary>
    public void BlockInput(bool isBlocked, [CallerMemberName] string owner = "")
    {
        app.Game.Log.Debug($"BlockInput: {isBlocked}, {owner}");
        InputBlocker?.End();
        if (!isBlocked) return;
        InputBlocker = new(Life);
        app.Ui.Block(owner, InputBlocker);
        Clock.After(MaxBlockSeconds, () =>
        {
            app.Game.Log.Error($"{owner} has blocked the home for {MaxBlockSeconds} s, and no longer does.");
            BlockInput(isBlocked: false);
        }, InputBlocker);
    }

    /// <summary>Slides bars and buttons off the screen for a room that needs the whole surface, or back again.</summary>
    public void MoveCanvasAnimation(bool clear)
    {
        if (IsCleared == clear) return;
        IsCleared = clear;
        foreach (var (holder, slide) in slideAnimations)
        {
            holder.IsSolid = !clear;
            slide.PlaySlideAnimation(clear);
        }
    }

    /// <inheritdoc cref="LevelSceneController.Find"/>
    public Node? Find(string name) =>
        SideButtons.Find(name) ?? slideAnimations.SelectMany(one => one.Holder.VisibleTree()).FirstOrDefault(node => node.Name == name);

    // Holders have no size, because they would otherwise catch presses that are meant for the room.
    private Control AddHolder(Node parent, SlideDirection direction, float distance)
    {
        var holder = parent.Add(new Control { Pivot = TopLeft });
        slideAnimations.Add((holder, new(holder, direction, distance)));
        return holder;
    }

    private Node MakePage(HomePage page)
    {
        var entry = app.Sockets.Pages.All.LastOrDefault(entry => entry.Page == page);
        var made = entry is null ? null : app.Try($"The page {page}", entry.Make);
        return made ?? StandInPages.Make(app.Ui, page);
    }
}
