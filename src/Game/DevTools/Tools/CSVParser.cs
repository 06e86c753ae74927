using System.Globalization;
using System.Text.Json;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools;

/// <summary>
/// Turns a designer's table into records. Each column fills the property of its name. Errors in the table throw a
/// <see cref="FormatException"/> that names the row and the column.
/// </summary>
public static partial class CSVParser
{
    /// <summary>Splits a table into rows. A separator at the end of a row adds no empty cell.</summary>
    public static List<string[]> ParseCSV(string text, char separator = ',') =>
        CsvRows.Read(text, separator).ConvertAll(row => row is [_, .., ""] ? row[..^1] : row);

    public static T[] Deserialize<T>(string text) where T : new() => CreateArray<T>(ParseCSV(text));

    /// <param name="rows">The first row names the columns. The column "Card ID" also fills the property <c>cardid</c>.</param>
    public static T[] CreateArray<T>(IReadOnlyList<string[]> rows) where T : new()
    {
        if (rows.Count == 0) throw Fault(0, 0, "the table is empty");
        var columns = new Dictionary<string, int>();
        foreach (var (column, name) in rows[0].Index())
        {
            if (!columns.TryAdd(name, column)) throw Fault(0, column, $"\"{name}\" names an earlier column too");
            columns.TryAdd(string.Concat(name.Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant(), column);
        }
        return [.. Enumerable.Range(1, rows.Count - 1).Select(row =>
            Create<T>(rows, name => columns.TryGetValue(name, out var column) ? (row, column) : null))];
    }

    /// <summary>Throws if the table has a column that isn't listed, because its contents would be lost without notice.</summary>
    public static void ExpectOnly(IReadOnlyList<string[]> rows, params IEnumerable<string> columns)
    {
        foreach (var (column, name) in rows.FirstOrDefault([]).Index())
        {
            if (name.Trim() != "" && !columns.Contains(name))
                throw Fault(0, column, $"\"{name}\" is none of the columns {string.Join(", ", columns)}");
        }
    }

    public static CSVParseData DeserializeModel<T>(string text) where T : new() =>
        new([.. Deserialize<T>(text).Select(record => JsonSerializer.Serialize(record))]);

    /// <summary>Returns the text without its white space.</summary>
    public static string GetWhiteSpaceRemovalRegex(string text) => string.Concat(text.Where(letter => !char.IsWhiteSpace(letter)));

    private static T Create<T>(IReadOnlyList<string[]> rows, Func<string, (int Row, int Column)?> find) where T : new()
    {
        object record = new T();
        foreach (var property in typeof(T).GetProperties().Where(property => property.CanWrite))
        {
            if (find(property.Name) is not { } place) continue;
            var (row, column) = place;
            if (rows[row].ElementAtOrDefault(column) is not { Length: > 0 } cell) continue;
            try
            {
                property.SetValue(record, ValueOf(cell, property.PropertyType));
            }
            catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or InvalidCastException)
            {
                throw Fault(row, column, $"\"{cell}\" is no {property.PropertyType.Name} for {property.Name}");
            }
        }
        return (T)record;
    }

    private static object ValueOf(string cell, Type type)
    {
        if (type.GetElementType() is { } element)
        {
            var parts = cell.Split(',');
            var values = Array.CreateInstanceFromArrayType(type, parts.Length);
            for (var i = 0; i < parts.Length; i++) values.SetValue(ValueOf(parts[i], element), i);
            return values;
        }
        if (type.IsEnum) return Enum.Parse(type, cell);
        var isWholeNumber = Type.GetTypeCode(type) is TypeCode.Int16 or TypeCode.Int32 or TypeCode.Int64;
        var isRounded = isWholeNumber && cell.Contains('.');
        return Convert.ChangeType(isRounded ? float.Parse(cell, CultureInfo.InvariantCulture) : cell, type, CultureInfo.InvariantCulture);
    }

    private static FormatException Fault(int row, int column, string what) => new($"Row {row + 1}, column {column + 1}: {what}.");

    /// <param name="modelData">Each record as JSON.</param>
    public sealed record CSVParseData(List<string> modelData)
    {
        public List<T> GetModelData<T>() => modelData.ConvertAll(text => JsonSerializer.Deserialize<T>(text)!);
    }
}
