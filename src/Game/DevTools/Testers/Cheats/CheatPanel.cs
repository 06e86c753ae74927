using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' cheats. The top bar stays visible, so that testers see its counters change.</summary>
public sealed partial class CheatPanel : Popup
{
    private const float PanelWidth = 512;
    private const float InnerWidth = PanelWidth - 36;
    private const float PageHeight = 588;

    /// <summary>The result of the last cheat.</summary>
    public string StatusText { get; private set; } = "";

    private readonly TesterTools tools;
    private readonly Bench bench;
    private readonly CheatManager cheats;
    private CheatTab tab;
    private bool? hasWorked;

    public CheatPanel(TesterTools tools, CheatTab first) : base(tools.App.Ui)
    {
        this.tools = tools;
        bench = tools.Bench;
        cheats = tools.Cheats;
        tab = first;
        FadeSeconds = 0.12;
        InputDelay = 0.12;
        PlayPopUpSound = false;
        BlackBG.Colour = BenchInk.Ground.Fade(0.55f);
        var head = bench.Line(
            bench.Icon("Tester", 46), Bench.Filling(bench.Say("Cheats", Bench.Large)), FrameRateView.ForPanelHead(tools),
            bench.Tool("Close", "Close", Close, face: "ButtonRed"));
        head.Height = 82;
        head.Padding = new(4, 0, 0, 6);
        var tabs = bench.Keys(Enum.GetValues<CheatTab>().Select(kind => bench.SmallTab($"{kind}", () => tab = kind, () => tab == kind)));
        var page = bench.Live(() => tab, () => [Page()]);
        var sign = bench.Follow(bench.Icon("Good", 22), sign =>
        {
            sign.Picture = bench.Art(hasWorked == true ? "IconGood" : "IconFault");
            sign.IsVisible = hasWorked is not null;
        });
        var status = bench.Line(sign, Bench.Filling(bench.Say(() => StatusText, 16)));
        status.Ground = bench.Art("Well");
        status.Height = 40;
        status.Padding = new(12, 0);
        Body.Add(new Column(8, head, tabs, page, status)
        {
            Ground = bench.Art("Dialog"),
            Width = PanelWidth,
            Padding = new(18, 0, 18, 18),
            Scale = TesterTools.Scale,
            Pivot = new(0.5f, 0),
            Place = new(Width / 2, 152),
        });
        Ui.Input.Touched += Touched;
        Life.AtEnd(() => Ui.Input.Touched -= Touched);

        // Updates the buttons after a touch has moved the focus: the one beside the field with the focus is green.
        void Touched(Vector2 _) => Clock.After(0, bench.Refresh, Life);
    }

    protected override bool Take(KeyPress key)
    {
        if (key is not { Key: TestModuleForStaff.ToggleKey, IsRepeat: false }) return base.Take(key);
        Close();
        return true;
    }

    private ScrollView Page()
    {
        var rows = new Column(4, tab switch
        {
            CheatTab.Player => PlayerRows(),
            CheatTab.Events => EventRows(),
            CheatTab.Home when tools.Decoration is { } manager =>
                [new DecorationCheatUI(tools, manager, (news, hasWorked) => Tell(news, hasWorked))],
            CheatTab.Home => [bench.Note("DecorationCheatManager not available")],
            _ => MoreRows(),
        });
        rows.Width = InnerWidth;
        return new(rows) { Size = new(InnerWidth, PageHeight) };
    }

    /// <param name="hasWorked">Null if only the tester can judge that.</param>
    private void Tell(string status, bool? hasWorked)
    {
        StatusText = status;
        this.hasWorked = hasWorked;
    }

    /// <param name="complains">Whether a text that isn't a number also shows a toast.</param>
    private Row FieldRow(TesterField field, int? current = null, bool complains = false)
    {
        var entry = bench.Entry(field.Name, $"{current ?? 1}", 108);
        var button = bench.Key(field.Verb, icon: null, Run, width: 84, name: $"{field.Verb} {field.Name}");
        bench.Follow(button, _ => button.Look = entry.HasFocus ? "ButtonGreen" : "Button");
        entry.Confirmed += Run;
        return bench.Strip(field.Icon, field.Name, entry, button);

        void Run()
        {
            if ((CheatManager.NumberIn(entry.Text) ?? field.DefaultNumber) is not { } number)
            {
                if (complains) Ui.Toast("insert int value");
                Tell($"\"{entry.Text}\" is no whole number", hasWorked: false);
                return;
            }
            var news = tools.App.Try(field.Name, () => field.Run(number));
            if (news is not null) Tell(news, hasWorked: true);
            else Tell($"{field.Name}: nothing has changed. Is it running?", hasWorked: false);
        }
    }

    /// <summary>Wraps a cheat so that its errors are caught and its result is shown.</summary>
    private Action Doing(string name, Action run) => () =>
    {
        var store = tools.App.Game.Preferences;
        var hasSaveChanged = false;
        store.Written += Note;
        var isDone = tools.App.Try(name, run);
        store.Written -= Note;
        if (!isDone) Tell($"Failed, see the log: {name}", hasWorked: false);
        else if (hasSaveChanged) Tell($"Done: {name}", hasWorked: true);
        // Either the cheat did nothing, because its event isn't running, or it changed something that isn't saved.
        else Tell($"The save stays as it was: {name}", hasWorked: null);

        void Note() => hasSaveChanged = true;
    };

    /// <summary>Wraps an action that opens another panel, so that the cheat panel closes first.</summary>
    private Action Opening(Action open) => () =>
    {
        Close();
        tools.App.Try("A tester's panel", open);
    };
}
