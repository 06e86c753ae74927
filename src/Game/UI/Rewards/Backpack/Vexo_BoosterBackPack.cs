/*
 * Builds all its content in the constructor: one row for each inner array of kinds, with cards
 * that share the full width. SpawnedCards lists the cards in the same order, row after row.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>The player's boosters, with a card for each kind: first those for the start of a level, then those for use during it.</summary>
public sealed class Vexo_BoosterBackPack : Dialog
{
    private const float InsideWidth = 870;

    private static readonly RewardTypes[][] backpackCardDetail =
    [
        [RewardTypes.TNTAndKnife, RewardTypes.FlyingWhisk, RewardTypes.MagicBowl],
        [RewardTypes.TapBreaker, RewardTypes.PowerGlove],
        [RewardTypes.CrossCutter, RewardTypes.GasBurst],
    ];

    public IReadOnlyList<Vexo_BackPackCard> SpawnedCards => spawnedCards;

    private readonly List<Vexo_BackPackCard> spawnedCards = [];

    /// <summary>
    /// Only the panel is blue, "ui/PanelBlue"; the ribbon and the rim stay orange.
    /// </summary>
    public Vexo_BoosterBackPack(Ui ui)
        : base(ui, ui.Texts["Backpack/Title"], Theme.Orange with { Frame = Theme.Blue.Framed.Frame }, width: InsideWidth + 120)
    {
        const float gapBelowFigure = 20;
        SetFigure("shop/BackpackHeader", hiddenHeight: -gapBelowFigure);
        foreach (var kinds in backpackCardDetail)
        {
            // Three cards share the width less two gaps, two cards the width less one, so cards in
            // a row of two are wider.
            var width = (InsideWidth - (kinds.Length - 1) * Gap.Medium) / kinds.Length;
            // The list is needed because the row is read several times, and a lazy query would
            // create new cards at each reading.
            var row = kinds.Select(kind => new Vexo_BackPackCard(ui, kind, width)).ToList();
            spawnedCards.AddRange(row);
            ui.ShareFontSize(this, [.. row.Select(card => card.itemNameText)], TypeSize.Small);
            Content.Add(new Row(Gap.Medium, row));
        }
    }
}
