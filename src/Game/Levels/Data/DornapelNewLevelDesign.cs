using System.Text.Json;

namespace Dornapel.Game.Levels;

/// <summary>A level that was drawn as a tile map, for the tools that look through such files. No play reads it.</summary>
public sealed record DornapelNewLevelDesign(int height, int width, int tileheight, int tilewidth, string? orientation, int version)
{
    public List<Layer> layers { get; init; } = [];

    public List<Tileset> tilesets { get; init; } = [];

    public Properties? properties { get; init; }

    /// <exception cref="JsonException">The text is no tile map.</exception>
    public static DornapelNewLevelDesign Read(string text) =>
        JsonSerializer.Deserialize<DornapelNewLevelDesign>(text) ?? throw new JsonException("The file holds no tile map.");

    public sealed record Layer(int height, int width, string? name, int opacity, string? type, bool visible, int x, int y)
    {
        /// <summary>The numbers of the tiles, row by row.</summary>
        public List<int> data { get; init; } = [];

        public List<Object> objects { get; init; } = [];

        public Properties? properties { get; init; }
    }

    public sealed record Object(
        int gid, int id, int height, int width, string? name, string? type, bool visible, int x, int y, Properties? properties);

    public sealed record Tileset(
        int firstgid, string? image, int imageheight, int imagewidth, int margin, int spacing, string? name, int tileheight, int tilewidth,
        Properties? properties);

    public sealed record Properties(
        string? useForDrop, string? background, string? blueCubeGoal, string? levelName, string? maxMoves, string? redCubeGoal,
        string? star1, string? star2, string? star3, string? color, string? colors, int capacity, int bomb_x, int bomb_y, int order);
}
