using System.Text.Json;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.LevelScreens;

/// <summary>The places of the parts of blocks, from blocks/layout.json. The top of that file explains the fields.</summary>
public sealed class BlockLayout
{
    /// <summary>The file, in the folder of pictures.</summary>
    public const string File = "blocks/layout.json";

    /// <summary>The explanation of the fields.</summary>
    public string[] About { get; init; } = [];

    /// <summary>The blocks by name, each with its layers.</summary>
    public Dictionary<string, Block> Layers { get; init; } = [];

    /// <summary>The blocks that form a line of squares, such as a log in a saw, by name.</summary>
    public Dictionary<string, Line> Lines { get; init; } = [];

    /// <exception cref="FormatException">The text isn't a layout. The message says where and why.</exception>
    public static BlockLayout Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<BlockLayout>(text, JsonForms.Handwritten) ?? new();
        }
        catch (JsonException fault)
        {
            throw new FormatException($"{File}, {fault.Path}, line {fault.LineNumber + 1}: {fault.Message}", fault);
        }
    }

    public sealed record Block(float[] Size, Layer[] Layers);

    public sealed record Layer(string Draw)
    {
        /// <summary>For each place: left, top, and degrees clockwise.</summary>
        public float[][] At { get; init; } = [[0, 0]];

        public float[] Pivot { get; init; } = [0, 0];

        public string? Take { get; init; }

        public string[]? States { get; init; }

        public Dictionary<string, float> Turn { get; init; } = [];

        public bool Mirror { get; init; }
    }

    public sealed record Line(string Body, string End)
    {
        public string[] Head { get; init; } = [];

        public float[] BladeAt { get; init; } = [0, 0];

        /// <summary>Replaces the head now and then, while the line is pulled in.</summary>
        public string? Bite { get; init; }

        public string? Neck { get; init; }
    }
}
