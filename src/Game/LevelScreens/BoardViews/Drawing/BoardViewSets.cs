using System.Text.Json;
using Dornapel.Platform.Art;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Other looks for the board, the sweets and the room, for testers to try. A set is a folder of <c>art/sets</c> with its own versions of
/// some pictures. Every play starts with the first board and the first sweets, in the room that its level names.
/// </summary>
public sealed class BoardViewSets(Gallery gallery)
{
    public IReadOnlyList<string> Boards => all.Boards;

    public IReadOnlyList<string> Drops => all.Drops;

    public IReadOnlyList<Background> Backgrounds => all.Backgrounds;

    public int selectedBoardSet { get; private set; }

    public int selectedDropSet { get; private set; }

    public int selectedBackground { get; private set; }

    public event Action? Changed;

    private readonly Listing all = JsonSerializer.Deserialize<Listing>(gallery.ReadText(Listing.File), JsonForms.Handwritten)!;

    public void ChangeSelectedBoardSet(int index) => Select(index, selectedDropSet, selectedBackground);

    public void ChangeSelectedCandyDropSet(int index) => Select(selectedBoardSet, index, selectedBackground);

    public void ChangeSelectedBackground(int index) => Select(selectedBoardSet, selectedDropSet, index);

    /// <summary>Returns the picture from the selected sets, or else the usual one.</summary>
    public Picture Find(string name)
    {
        foreach (var set in (ReadOnlySpan<string>)[Boards[selectedBoardSet], Drops[selectedDropSet]])
            if (gallery.Has($"sets/{set}/{name}")) return gallery[$"sets/{set}/{name}"];
        return gallery[name];
    }

    // An index beyond the last set starts again at the first.
    private void Select(int board, int drops, int background)
    {
        selectedBoardSet = board % Boards.Count;
        selectedDropSet = drops % Drops.Count;
        selectedBackground = background % Backgrounds.Count;
        Changed?.Invoke();
    }

    /// <param name="Tint">The colour that is laid over the picture, as #rrggbbaa.</param>
    public sealed record Background(string Name, string Picture, string Tint);

    public sealed record Listing(string[] Boards, string[] Drops, Background[] Backgrounds)
    {
        public const string File = "sets/sets.json";
    }
}
