using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Platform.Scene;

/// <summary>A range of values for the particles of a burst. In JSON it is [from, to], or one number for both.</summary>
[JsonConverter(typeof(Reader))]
public readonly record struct Spread(float From, float To)
{
    public static implicit operator Spread(float value) => new(value, value);

    internal float At(double share) => (float)(From + (To - From) * share);

    private sealed class Reader : JsonConverter<Spread>
    {
        public override Spread Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number) return reader.GetSingle();
            var ends = JsonSerializer.Deserialize<float[]>(ref reader, options);
            return ends is [var from, var to] ? new Spread(from, to) : throw new JsonException("write one number, or [from, to]");
        }

        public override void Write(Utf8JsonWriter writer, Spread value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new[] { value.From, value.To }, options);
    }
}
