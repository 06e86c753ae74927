using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>One line of a ranking: the place or its medal, on a ground that says how good it is and whose.</summary>
public sealed class RankRow : Tile
{
    public const float RowHeight = 132;

    private static readonly string[] Metals = ["Gold", "Silver", "Bronze"];

    /// <summary>From 1; 0 has no place. A list counts its rows; set it before <see cref="Show"/> where places are shared.</summary>
    public int Rank { get; set; }

    public bool IsOwn { get; set; }

    /// <summary>The ground of those who have bought something, where it has no better one.</summary>
    public bool IsPremium { get; set; }

    /// <summary>A number even in the first three places: for somebody who has done nothing yet.</summary>
    public bool HasNoMedal { get; set; }

    private readonly Ui ui;

    public RankRow(Ui ui, float height = RowHeight)
        : base(ui.Art["ui/Row"], new Row(Gap.Small) { Padding = new(Gap.Small, 0, Gap.Medium, 0), Height = height })
    {
        this.ui = ui;
        FillsWidth = true;
    }

    /// <summary>The usual row.</summary>
    /// <param name="picture">A face or a team's badge, about 104 units.</param>
    /// <param name="below">A second, smaller line.</param>
    /// <param name="right">What stands at the right end: a prize, a <see cref="Chip"/> with the score, a button.</param>
    public void Show(Node? picture, Words name, Words? below, params IEnumerable<Node?> right)
    {
        var lines = new Column(0, ui.Text(name), below is null ? null : ui.Caption(below, TypeSize.Tiny + 2));
        foreach (var line in lines.Children.Cast<Label>())
        {
            line.Wraps = false;
            line.SmallestShare = 0.75f;
        }
        lines.FillsWidth = true;
        lines.Align = Align.Left;
        ShowCells([picture, lines, .. right]);
    }

    /// <summary>Anything after the place. One of the cells should fill the width.</summary>
    public void ShowCells(params IEnumerable<Node?> cells)
    {
        var hasMedal = Rank is >= 1 and <= 3 && !HasNoMedal;
        Face = ui.Art[IsOwn ? "ui/RowOwn" : hasMedal ? $"ui/Row{Metals[Rank - 1]}" : IsPremium ? "ui/RowPremium" : "ui/Row"];
        Node place = hasMedal ? ui.Picture($"ui/Medal{Rank}", 96)
            : new Label(ui.Stage.Lettering, Rank > 0 ? $"{Rank}" : "-", TypeSize.Body) { Colour = Ink.Caramel, Width = 96, Wraps = false };
        Inside.Refill([place, .. cells]);
    }
}
