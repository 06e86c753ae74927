/*
 * Scrolls through 10,000 numbers that a handful of reused rows display. The list calls MakeRow
 * when it needs another row, and Show to give a row its number. MakeRow also collects the rows, so
 * that the steps can count them and press one.
 */
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface.Scenes;

public sealed class ListScene : SmallScene
{
    protected override void Build()
    {
        var rows = new List<Bakery>();
        var chosen = -1;
        var list = Add(
            new Vexo_VerticleRecyclableScrollView<Bakery, int>(860, 1200, gap: 16, MakeRow, (row, number) => row.Show(number)), 540, 900);
        list.Items = [.. Enumerable.Range(1, 10_000)];

        Step("push the list on", () => Drag(list, 0, -500, frames: 5));
        // The finger itself moves only 500, so an offset above 600 must come from the momentum.
        Expect("it runs on after the finger is gone", () => list.Offset > 600);
        Step("pull it down beyond its beginning", () => Drag(list, 0, 5000));
        Expect("it has sprung back", () => list.Offset == 0);
        Step("go to the very end", () => list.ScrollTo(list.End));
        // A row and its gap take 176, so a height of 1200 shows at most 8 rows, some of them in
        // part.
        Expect("no more rows were made than can be seen", () => rows.Count < 12);
        // The index follows the order in which rows were made, not their position in the list.
        Step("press a row", () => Click(rows[1].Visit));
        Expect("it has answered", () => chosen > 9_000);

        Bakery MakeRow()
        {
            rows.Add(new Bakery(Stage, number => chosen = number));
            return rows[^1];
        }
    }

    private sealed class Bakery : Node
    {
        public TextButton Visit { get; }

        private readonly Label name;
        private int number;

        public Bakery(Stage stage, Action<int> choose)
        {
            var ground = Add(new Panel(stage.Gallery["ui/PanelSmall"]) { Pivot = TopLeft, Size = new(860, 160) });
            Size = ground.Size;
            name = Add(new Label(stage.Lettering, "", 50) { Colour = Ink.Cocoa, Place = new(250, 80) });
            Visit = Add(new TextButton(stage, Tint.Blue, "Visit", 240, 100) { Place = new(700, 78) });
            // The number is read at the time of the press, so this one handler stays right when
            // Show gives the row another item.
            Visit.Pressed += () => choose(number);
        }

        public void Show(int item)
        {
            number = item;
            name.Text = $"Bakery {item}";
        }
    }
}
