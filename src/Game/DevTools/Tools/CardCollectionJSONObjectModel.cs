/*
 * Holds one table row as unparsed text, with empty defaults. CardCollectionDataCSVParser checks
 * the table's columns against these property names by reflection, so a renamed property also needs
 * a renamed column.
 */
namespace Dornapel.Game.DevTools;

/// <summary>A row of the designers' table of cards to collect.</summary>
public sealed record CardCollectionJSONObjectModel
{
    public string CollectionId { get; init; } = "";

    public string CollectionName { get; init; } = "";

    public string CardId { get; init; } = "";

    public string CardName { get; init; } = "";

    public string CollectionUnlockLevel { get; init; } = "";

    public string CardGenerationProbability { get; init; } = "";

    public string CardSpriteFolderPath { get; init; } = "";

    public string CollectionRewardType { get; init; } = "";

    public string CollectionRewardAmount { get; init; } = "";
}
