using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Scene;

/// <summary>The game's texts in the player's language, by their keys.</summary>
public sealed class Texts
{
    /// <summary>Raised when the language has changed. Labels follow by themselves.</summary>
    public event Action? Changed;

    /// <summary>The number of times that the table has been replaced.</summary>
    internal int Edition { get; private set; }

    /// <summary>The keys that were asked for, but are missing.</summary>
    public IReadOnlySet<string> Missing => missing;

    private readonly HashSet<string> missing = [];
    private readonly Log log;
    private IReadOnlyDictionary<string, string> table;

    /// <param name="json">An object of keys and texts.</param>
    public Texts(string json, Log log)
    {
        var translation = new Translation(json);
        table = translation.KeyValueList;
        this.log = log;
        foreach (var fault in translation.Faults) log.Error($"The game's texts: {fault}");
    }

    public Texts(IReadOnlyDictionary<string, string> table, Log log)
    {
        this.table = table;
        this.log = log;
    }

    /// <summary>The text of a key, or the key itself if the table lacks it.</summary>
    public Words this[string key] => new(this, key, []);

    /// <summary>The text of a key, with a number in place of its {0}.</summary>
    public Words this[string key, int number] => this[key, ("0", number)];

    /// <summary>
    /// The text of a key, with values in place of its [[names]]: <c>texts["Gift/From", ("name", friend), ("count", 3)]</c>. A value is a
    /// number, other <see cref="Words"/>, or a string, which is shown as it is.
    /// </summary>
    public Words this[string key, params (string Name, object Value)[] values] => new(this, key, values);

    /// <summary>The text of a key, or the given English if the table lacks the key. Levels and rooms bring such texts along.</summary>
    public Words Or(string key, string english) => new(this, key, []) { Otherwise = english };

    /// <summary>A number in groups of three digits, separated as in the player's language.</summary>
    public Words ToFormat(int number) => Parted(number.ToString("N0", CultureInfo.InvariantCulture), ",", "Language/Thousands");

    /// <summary>A decimal number in a format such as 0.00, with the decimal point of the player's language.</summary>
    public Words ToFormat(double number, string format) =>
        Parted(number.ToString(format, CultureInfo.InvariantCulture), ".", "Language/Point");

    public bool Has(string key) => table.ContainsKey(key);

    /// <summary>Switches to another table.</summary>
    public void Use(IReadOnlyDictionary<string, string> other)
    {
        table = other;
        Edition++;
        Changed?.Invoke();
    }

    // In French, 0 is singular too.
    internal bool IsSingular(string number) => table.GetValueOrDefault("Language/Singular", "1").Split(' ').Contains(number);

    internal string Find(string key)
    {
        if (table.TryGetValue(key, out var text)) return text;
        missing.Add(key);
        log.Error($"The text {key} is missing.");
        return key;
    }

    /// <summary>Replaces a separator in a number by that of the player's language.</summary>
    private Words Parted(string number, string separator, string key) =>
        // Every group gets a separator before it, and the first separator is skipped.
        Words.Join(number.Split(separator).SelectMany(group => new[] { Or(key, separator), Words.Plain(group) }).Skip(1));
}
