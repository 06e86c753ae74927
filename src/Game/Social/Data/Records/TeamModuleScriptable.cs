using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Data;

/// <summary>The pictures and names that every screen with other players picks from. A number beyond a list gives its first.</summary>
/// <param name="Avatars">How many of each kind there are in art/people, counted from 0.</param>
/// <param name="People">Made-up players.</param>
/// <param name="LevelsPerPicture">After every so many levels, a player may wear one more avatar and one more frame.</param>
/// <param name="CloseLevels">Players who are so many levels apart are as good as equal.</param>
public sealed partial record TeamModuleScriptable(
    int Avatars, int Frames, int TeamIcons, int Stickers, int GoldenFrame,
    IReadOnlyList<SideTab> SideTabList, IReadOnlyList<NamedFaces> People, int LevelsPerPicture = 10, int CloseLevels = 100) : IFigures
{
    public static string File => "people.json";

    /// <summary>Serves when the file can't be used.</summary>
    public static TeamModuleScriptable Bare =>
        new(1, 1, 1, 1, 0, [new(SelectSideType.Teams, "people/Search", "Home/Team")], [new([0], "Baker")]);

    public IReadOnlyList<string> NameList => field ??= [.. People.SelectMany(some => some.Names).Distinct()];

    public static string GetCountryFromIndex(int index) => index switch
    {
        1 => "Chaina",
        2 => "USA",
        3 => "Canada",
        4 => "Japan",
        _ => "India",
    };

    public static string RankSprite(int rank) => $"ui/Medal{(Math.Max(rank, 1) - 1) % 3 + 1}";

    /// <summary>The avatars that suit a made-up player: never the first, which stands for a picture that is missing.</summary>
    public IReadOnlyList<int> FacesOf(string name) => People.FirstOrDefault(some => some.Names.Contains(name))?.Faces
        ?? [.. Enumerable.Range(0, Avatars).Skip(Avatars > 1 ? 1 : 0)];

    /// <summary>
    /// The avatar by which others know a player. Only he himself sees the picture of his account: in its place stands one that his id has
    /// drawn, always the same.
    /// </summary>
    public int FaceOf(string id, int avatar) => avatar != 0 || id == "" || Avatars < 2 ? avatar
        : 1 + (int)(id.Aggregate(0u, (sum, letter) => sum * 31 + letter) % (uint)(Avatars - 1));

    public string AvtarSpritePic(int index) => Picture("Avatar", index, Avatars);

    public string AvtarFrame(int index) => Picture("Frame", index, Frames);

    public string TeamIcon(int index) => Picture("TeamBadge", index, TeamIcons);

    public string Emoji(int index) => Picture("Sticker", index, Stickers);

    public IEnumerable<string> Faults()
    {
        if (Avatars < 1 || Frames < 1 || TeamIcons < 1 || Stickers < 1) yield return "every kind of picture needs a count of 1 or more.";
        if (GoldenFrame < 0 || GoldenFrame >= Frames) yield return $"goldenFrame must lie between 0 and {Frames - 1}.";
        if (SideTabList.Count == 0) yield return "sideTabList needs a tab.";
        if (NameList.Count == 0) yield return "people need a name of 3 to 8 letters.";
        if (People.Any(some => some.Faces.Count == 0 || some.Faces.Any(face => face < Math.Min(1, Avatars - 1) || face >= Avatars)))
            yield return $"the faces of people must be numbers from 1 to {Avatars - 1}.";
        foreach (var fault in Check.AtLeast(LevelsPerPicture, 1, "levelsPerPicture")) yield return fault;
        foreach (var fault in Check.AtLeast(CloseLevels, 1, "closeLevels")) yield return fault;
    }

    private static string Picture(string kind, int index, int count) => $"people/{kind}{(index >= 0 && index < count ? index : 0)}";
}
