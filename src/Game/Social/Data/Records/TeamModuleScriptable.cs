using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Data;

/// <summary>The pictures and names that are available to the social screens. An invalid index gives the first picture.</summary>
/// <param name="Avatars">The number of avatars in art/people. Frames, TeamIcons and Stickers count the other pictures there.</param>
/// <param name="GoldenFrame">The index of the frame that comes with the season pass.</param>
/// <param name="People">The names and avatars of generated players.</param>
/// <param name="LevelsPerPicture">The number of levels after which a player unlocks one more avatar and one more frame.</param>
/// <param name="CloseLevels">When friends are suggested, level differences below this number don't matter.</param>
public sealed partial record TeamModuleScriptable(
    int Avatars, int Frames, int TeamIcons, int Stickers, int GoldenFrame,
    IReadOnlyList<SideTab> SideTabList, IReadOnlyList<NamedFaces> People, int LevelsPerPicture = 10, int CloseLevels = 100) : IFigures
{
    public static string File => "people.json";

    /// <summary>The minimal lists that are used when the data file can't be read.</summary>
    public static TeamModuleScriptable Bare => new(
        Avatars: 1, Frames: 1, TeamIcons: 1, Stickers: 1, GoldenFrame: 0,
        SideTabList: [new(SelectSideType.Teams, "people/Search", "Home/Team")], People: [new([0], "Baker")]);

    /// <summary>The names in <see cref="People"/>. All have 3 to 8 letters.</summary>
    public IReadOnlyList<string> NameList => field ??= [.. People.SelectMany(group => group.Names).Distinct()];

    public static string GetCountryFromIndex(int index) => index switch
    {
        1 => "Chaina",
        2 => "USA",
        3 => "Canada",
        4 => "Japan",
        _ => "India",
    };

    /// <summary>The medal of a rank. After the third rank, the three medals repeat.</summary>
    public static string RankSprite(int rank) => $"ui/Medal{(Math.Max(rank, 1) - 1) % 3 + 1}";

    /// <summary>
    /// The avatars that suit a generated player. The first stands for the picture of a player's account, so it is left out unless it is the
    /// only one.
    /// </summary>
    public IReadOnlyList<int> FacesOf(string name) => People.FirstOrDefault(group => group.Names.Contains(name))?.Faces
        ?? [.. Enumerable.Range(0, Avatars).Skip(Avatars > 1 ? 1 : 0)];

    /// <summary>
    /// The avatar that other players see. The first avatar stands for the picture of the player's account, which only that player can see.
    /// Others see another avatar, always the same for this player.
    /// </summary>
    public int FaceOf(string id, int avatar)
    {
        if (avatar != 0 || id == "" || Avatars < 2) return avatar;
        var hash = id.Aggregate(0u, (sum, letter) => sum * 31 + letter);
        return 1 + (int)(hash % (uint)(Avatars - 1));
    }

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
        // The first avatar stands for the picture of a player's account, unless it is the only one.
        var firstFace = Math.Min(1, Avatars - 1);
        if (People.Any(group => group.Faces.Count == 0 || group.Faces.Any(face => face < firstFace || face >= Avatars)))
            yield return $"the faces of people must be numbers from 1 to {Avatars - 1}.";
        foreach (var fault in Check.AtLeast(LevelsPerPicture, 1, "levelsPerPicture")) yield return fault;
        foreach (var fault in Check.AtLeast(CloseLevels, 1, "closeLevels")) yield return fault;
    }

    private static string Picture(string kind, int index, int count) => $"people/{kind}{(index >= 0 && index < count ? index : 0)}";
}
