using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A row of a ranking, with the player's place or a medal. The background depends on the place, and on whose row it is.</summary>
public sealed class RankRow : Tile
{
    public const float RowHeight = 132;

    private static readonly string[] Metals = ["Gold", "Silver", "Bronze"];

    /// <summary>
    /// The place, counted from 1, or 0 for none. A <see cref="RankedList{T}"/> sets it. If players share a place, set it again before
    /// calling <see cref="Show"/>.
    /// </summary>
    public int Rank { get; set; }

    public bool IsOwn { get; set; }

    /// <summary>Gives the row the background of paying players, unless it has a medal or is the player's own.</summary>
    public bool IsPremium { get; set; }

    /// <summary>Whether the row shows a number even in the first three places, because the player has no points yet.</summary>
    public bool HasNoMedal { get; set; }

    private readonly Ui ui;

    public RankRow(Ui ui, float height = RowHeight)
        : base(ui.Art["ui/Row"], new Row(Gap.Small) { Padding = new(Gap.Small, 0, Gap.Medium, 0), Height = height })
    {
        this.ui = ui;
        FillsWidth = true;
    }

    /// <param name="picture">A face or a team's badge, about 104 units large.</param>
    /// <param name="below">A second, smaller line.</param>
    /// <param name="right">Nodes at the right end: a prize, a <see cref="Chip"/> with the score, a button.</param>
    public void Show(Node? picture, Words name, Words? below, params IEnumerable<Node?> right)
    {
        var lines = new Column(Gap.None, ui.Text(name), below is null ? null : ui.Caption(below, TypeSize.Tiny + 2));
        foreach (var line in lines.Children.Cast<Label>())
        {
            line.Wraps = false;
            line.MinFontScale = 0.75f;
        }
        lines.FillsWidth = true;
        lines.Align = Align.Left;
        ShowCells([picture, lines, .. right]);
    }

    /// <summary>Shows any nodes after the place. One of them should fill the width.</summary>
    public void ShowCells(params IEnumerable<Node?> cells)
    {
        var hasMedal = Rank is >= 1 and <= 3 && !HasNoMedal;
        var face = IsOwn ? "ui/RowOwn"
            : hasMedal ? $"ui/Row{Metals[Rank - 1]}"
            : IsPremium ? "ui/RowPremium"
            : "ui/Row";
        Face = ui.Art[face];
        Node place = hasMedal ? ui.Picture($"ui/Medal{Rank}", 96)
            : new Label(ui.Stage.Lettering, Rank > 0 ? $"{Rank}" : "-", TypeSize.Body) { Colour = Ink.Caramel, SingleLineWidth = 96 };
        Inside.Refill([place, .. cells]);
    }
}
