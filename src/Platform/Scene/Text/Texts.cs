using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Scene;

/// <summary>What the game says, by keys, in the player's language.</summary>
public sealed class Texts
{
    /// <summary>Another table is in use. Labels follow by themselves.</summary>
    public event Action? Changed;

    /// <summary>Counts the changes of the table.</summary>
    internal int Edition { get; private set; }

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

    /// <summary>The text of a key, or the key itself: better than nothing.</summary>
    public Words this[string key] => new(this, key, []);

    /// <summary>The text of a key with a number in the place of its {0}.</summary>
    public Words this[string key, int number] => this[key, ("0", number)];

    /// <summary>
    /// The text of a key with values in the places of their [[names]]: <c>texts["Gift/From", ("name", friend), ("count", 3)]</c>.
    /// A value is a number, a string, which is shown as it is, or other <see cref="Words"/>.
    /// </summary>
    public Words this[string key, params (string Name, object Value)[] values] => new(this, key, values);

    /// <summary>For words that a level or a room brings along in English: the text of a key in a language that has one.</summary>
    public Words Or(string key, string english) => new(this, key, []) { Otherwise = english };

    /// <summary>A number in groups of three figures, parted as the language parts them.</summary>
    public Words ToFormat(int number) => Parted(number.ToString("N0", CultureInfo.InvariantCulture), ",", "Language/Thousands");

    /// <summary>A broken number in a format such as 0.00, with the language's own point.</summary>
    public Words ToFormat(double number, string format) =>
        Parted(number.ToString(format, CultureInfo.InvariantCulture), ".", "Language/Point");

    public bool Has(string key) => table.ContainsKey(key);

    /// <summary>Speaks by another table from now on.</summary>
    public void Use(IReadOnlyDictionary<string, string> other)
    {
        table = other;
        Edition++;
        Changed?.Invoke();
    }

    // French counts 0 among them.
    internal bool IsSingular(string number) => table.GetValueOrDefault("Language/Singular", "1").Split(' ').Contains(number);

    internal string Find(string key)
    {
        if (table.TryGetValue(key, out var text)) return text;
        log.Error($"The text {key} is missing.");
        return key;
    }

    private Words Parted(string figures, string mark, string key) =>
        Words.Join(figures.Split(mark).SelectMany(group => new[] { Or(key, mark), Words.Plain(group) }).Skip(1));
}
