/*
 * Starts checks of one or all levels and presents their results three ways: as tallies of levels,
 * as cards for single findings, and as one summary line for each kind of check. All state lies in
 * the check object passed in, which the opener can share with other views; this panel only reads
 * its results and triggers or clears them. Pressing a card passes the level's number to the
 * opener's callback.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>Checks the current level or all levels, and lists the findings.</summary>
public sealed class LibraryCheckPanel : EditorPanel
{
    /// <summary>
    /// Limits the cards only; the tallies and summary lines still count everything.
    /// </summary>
    private const int MaxShown = 60;

    /// <summary>The icon for each <see cref="CheckKind"/>, in the same order.</summary>
    private static readonly string[] Signs = ["Goals", "Exits", "Portals", "Blocks", "Areas", "Check"];

    private readonly EditorAllLevelTargetCounterSystem check;

    /// <summary>
    /// Flattens the results to one pair for each finding, so a level without findings yields
    /// nothing. It is evaluated anew on each read and so follows a running check.
    /// </summary>
    private IEnumerable<(int Number, Finding Finding)> Found =>
        check.Results.SelectMany(level => level.Findings.Select(found => (level.Number, found)));

    public LibraryCheckPanel(LevelEditorManager editor, EditorAllLevelTargetCounterSystem check, Action<int> open) : base(editor)
    {
        this.check = check;
        var cards = Bench.Live(() => check.Results, Cards);
        Put(
            Bench.Heading("Check", Text("Check"), Bench.Button(Text("ThisLevel"), icon: null, check.CheckOnlyGivenLevel),
                Bench.Button(Text("AllLevels"), icon: null, check.CheckForAllLevels, "ButtonBlue")),
            Bench.Line(
                Tally("Good", "Fine", () => check.CountFine),
                Tally("Fault", "Faulty", () => check.FaultedLevels.Count()),
                Tally("Warning", "Warned", () => check.Results.Count(HasOnlyWarnings))),
            new ScrollView(cards) { Size = new(436, 464) },
            Bench.Rule(),
            new Column(4, Enum.GetValues<CheckKind>().Select(Summary)) { FillsWidth = true },
            Bench.Line(new Spacer(), Bench.Button(Text("Clear"), icon: null, check.Clear)));

        IEnumerable<Node> Cards()
        {
            if (check.Results.Count == 0) return [Bench.Note(Text("CheckNote"))];
            // False sorts before true, so faults come first, and the stable sort keeps the order
            // of levels within each group. Sorting before the cut matters: of 5 faults and 70
            // warnings, all 5 faults and 55 warnings are shown.
            var shown = Found.OrderBy(found => found.Finding.IsWarning).Take(MaxShown);
            return shown.Select((found, place) => DropIn(CardOf(found.Number, found.Finding, open), place));
        }

        // Faults come before warnings.
        static bool HasOnlyWarnings((int Number, List<Finding> Findings) level) => level.Findings is [{ IsWarning: true }, ..];
    }

    private Node Tally(string icon, string key, Func<int> count) => new Column(Gap.None,
        new Row(Gap.Tiny, Bench.Icon(icon), Bench.Say(() => $"{count()}", 30)),
        Bench.Caption(Text(key)))
    {
        FillsWidth = true,
        Ground = Bench.Art("Well"),
        Padding = new(2, 12),
    };

    private Node Summary(CheckKind kind)
    {
        var sign = Bench.Icon("Good", 26);
        var count = Bench.Caption("");
        return Bench.Follow(Bench.Line(sign, Bench.Filling(Bench.Say(Text($"Check/Is{kind}"), Bench.Small)), count), line =>
        {
            // Holds findings, while the count shown at the end is of distinct levels: three
            // findings in one level count as 1.
            var found = Found.Where(it => it.Finding.Kind == kind).ToList();
            // No goal finding yet proves nothing while levels are still being tried, so the line
            // shows the robot instead of the good sign. A finding ends this state at once.
            var isBeingTried = kind == CheckKind.Goals && found.Count == 0 && check.IsTrying;
            sign.Picture = Bench.Art(isBeingTried ? "IconRobot"
                : found.Count == 0 ? "IconGood"
                : found.TrueForAll(it => it.Finding.IsWarning) ? "IconWarning"
                : "IconFault");
            // Ends the line's statement, as in "Portals are paired … not in 3".
            count.Words = isBeingTried ? Text("BeingTried")
                : found.Count == 0 ? Text("AllOfThem")
                : Text("NotIn", found.DistinctBy(it => it.Number).Count());
            // Without results there are no findings either, and the line would claim that all is
            // well, so it is made invisible.
            line.Opacity = check.Results.Count == 0 ? 0 : 1;
        });
    }

    /// <summary>
    /// Cards start transparent and slightly enlarged, then appear one after another.
    /// </summary>
    private Node DropIn(Node card, int place)
    {
        card.Opacity = 0;
        card.Scale = 1.15f;
        // The delay grows by 0.06 a card and stops at the seventh: place 3 waits 0.18, and place 6
        // and all later ones 0.36. A long list therefore doesn't take longer to appear.
        card.Begin(RealTime).Wait(0.06 * Math.Min(place, 6)).FadeIn(0.12).Shrink(1, 0.15);
        return card;
    }

    private Node CardOf(int number, Finding found, Action<int> open)
    {
        // Only the level in the editor can be without a number.
        var title = number > 0 ? Manager.App.Ui.Texts["Level/Number", number] : Manager.Title;
        // A finding about a certain goal shows that goal's picture. Otherwise the kind is the
        // index into Signs, which therefore needs an entry for each CheckKind.
        var inside = Bench.Line(
            Bench.Icon(found.IsWarning ? "Warning" : "Fault", 28),
            new Column(2, Bench.Say(title), Bench.Prose(found.Text, BenchInk.Text)) { Align = Align.Left, FillsWidth = true },
            found.Goal == default ? Bench.Icon(Signs[(int)found.Kind], 48) : Bench.Picture(Match3TargetItemsImages.Of(found.Goal), 48));
        inside.Padding = 12;
        return Bench.Pressing(new(Bench, found.IsWarning ? "Card" : "CardFault", inside) { FillsWidth = true }, () => open(number));
    }
}
