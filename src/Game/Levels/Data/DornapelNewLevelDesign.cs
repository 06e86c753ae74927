/*
 * Parses the JSON text of a tile map into records. Read deserializes with Form, whose
 * PropertiesReader handles the properties of the map and of its layers, objects and tilesets. That
 * converter passes the JSON through ReadProperties, which accepts both the list and the field
 * form, and then fills one Properties record from the result.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Dornapel.Game.Levels;

/// <summary>A level that was drawn as a tile map, for the tools that read such files. The game doesn't use it.</summary>
public sealed record DornapelNewLevelDesign(int height, int width, int tileheight, int tilewidth, string? orientation, JsonNode? version)
{
    /// <summary>
    /// Stays empty, not null, when the key is missing.
    /// </summary>
    public List<Layer> layers { get; init; } = [];

    public List<Tileset> tilesets { get; init; } = [];

    public Properties? properties { get; init; }

    private static readonly JsonSerializerOptions Form = new() { Converters = { new PropertiesReader() } };

    /// <exception cref="JsonException">The text is no tile map.</exception>
    public static DornapelNewLevelDesign Read(string text) =>
        JsonSerializer.Deserialize<DornapelNewLevelDesign>(text, Form) ?? throw new JsonException("The file holds no tile map.");

    /// <summary>Reads the properties of a map. Version 1.2 has a list of them, and older versions have a field for each.</summary>
    public static IEnumerable<(string Name, JsonNode? Value)> ReadProperties(JsonNode? properties) => properties switch
    {
        JsonObject fields => fields.Select(field => (field.Key, field.Value)),
        JsonArray list => list.OfType<JsonObject>().Select(entry => ($"{entry["name"]}", entry["value"])),
        _ => [],
    };

    /// <summary>
    /// A key missing from the file leaves its parameter at the default, such as 0 or false.
    /// </summary>
    public sealed record Layer(int height, int width, string? name, double opacity, string? type, bool visible, double x, double y)
    {
        /// <summary>The numbers of the tiles, row by row.</summary>
        public List<int> data { get; init; } = [];

        public List<Object> objects { get; init; } = [];

        public Properties? properties { get; init; }
    }

    public sealed record Object(
        int gid, int id, double height, double width, string? name, string? type, bool visible, double x, double y,
        Properties? properties);

    public sealed record Tileset(
        int firstgid, string? image, int imageheight, int imagewidth, int margin, int spacing, string? name, int tileheight, int tilewidth,
        Properties? properties);

    public sealed record Properties(
        string? useForDrop, string? background, string? blueCubeGoal, string? levelName, string? maxMoves, string? redCubeGoal,
        string? star1, string? star2, string? star3, string? color, string? colors, int capacity, int bomb_x, int bomb_y, int order);

    private sealed class PropertiesReader : JsonConverter<Properties>
    {
        /// <summary>
        /// Leaves out PropertiesReader, because using the caller's options here would call this
        /// converter again without end. Reading numbers from strings lets the int members accept
        /// the texts that Read makes.
        /// </summary>
        private static readonly JsonSerializerOptions PlainForm = new() { NumberHandling = JsonNumberHandling.AllowReadingFromString };

        public override Properties? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            // Null values are dropped, since an int member can't take null; the member then keeps
            // its default.
            var properties = ReadProperties(JsonNode.Parse(ref reader)).Where(property => property.Value is not null);
            // The first entry of a name wins, as a JsonObject can't hold a key twice. Values
            // become texts to suit string and int members alike: a capacity of 5 turns into "5"
            // and is read back as 5, while a maxMoves of 20 stays "20".
            var valuesAsTexts = properties.DistinctBy(property => property.Name)
                .Select(property => KeyValuePair.Create(property.Name, (JsonNode?)$"{property.Value}"));
            return new JsonObject(valuesAsTexts).Deserialize<Properties>(PlainForm);
        }

        /// <summary>
        /// Writes a field for each property, a form that Read accepts again.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, Properties value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, PlainForm);
    }
}
