namespace Dornapel.Game.DevTools;

/// <summary>Reads the designers' table of cards to collect.</summary>
public static class CardCollectionDataCSVParser
{
    /// <exception cref="FormatException">The table is broken.</exception>
    public static List<CardCollectionJSONObjectModel> OnParseCSVData(string text)
    {
        CSVParser.ExpectOnly(CSVParser.ParseCSV(text), typeof(CardCollectionJSONObjectModel).GetProperties().Select(field => field.Name));
        return CSVParser.DeserializeModel<CardCollectionJSONObjectModel>(text).GetModelData<CardCollectionJSONObjectModel>();
    }
}
