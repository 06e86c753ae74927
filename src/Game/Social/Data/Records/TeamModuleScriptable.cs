using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Data;

/// <summary>The pictures and names that every screen with other players picks from. A number beyond a list gives its first.</summary>
/// <param name="Avatars">How many of each kind there are in art/people, counted from 0.</param>
/// <param name="NameTextFile">Names for made-up players, between spaces.</param>
public sealed record TeamModuleScriptable(
    int Avatars, int Frames, int TeamIcons, int Stickers, int GoldenFrame,
    IReadOnlyList<SideTab> SideTabList, string NameTextFile) : IFigures
{
    public static string File => "people.json";

    /// <summary>Serves when the file can't be used.</summary>
    public static TeamModuleScriptable Bare => new(1, 1, 1, 1, 0, [new(SelectSideType.Teams, "people/Search", "Home/Team")], "Baker");

    public IReadOnlyList<string> NameList => field ??= GenerateNameList();

    public static string GetCountryFromIndex(int index) => index switch
    {
        1 => "Chaina",
        2 => "USA",
        3 => "Canada",
        4 => "Japan",
        _ => "India",
    };

    public static string RankSprite(int rank) => $"ui/Medal{(Math.Max(rank, 1) - 1) % 3 + 1}";

    public string AvtarSpritePic(int index) => Picture("Avatar", index, Avatars);

    public string AvtarFrame(int index) => Picture("Frame", index, Frames);

    public string TeamIcon(int index) => Picture("TeamBadge", index, TeamIcons);

    public string Emoji(int index) => Picture("Sticker", index, Stickers);

    public SideTab GetSideTabClass(SelectSideType type) => SideTabList.FirstOrDefault(tab => tab.selectSideType == type) ?? SideTabList[0];

    public IEnumerable<string> Faults()
    {
        if (Avatars < 1 || Frames < 1 || TeamIcons < 1 || Stickers < 1) yield return "every kind of picture needs a count of 1 or more.";
        if (GoldenFrame < 0 || GoldenFrame >= Frames) yield return $"goldenFrame must lie between 0 and {Frames - 1}.";
        if (SideTabList.Count == 0) yield return "sideTabList needs a tab.";
        if (NameList.Count == 0) yield return "nameTextFile needs a name of 3 to 8 letters.";
    }

    private List<string> GenerateNameList() => [.. NameTextFile.Split(' ').Where(name => name.Length is >= 3 and <= 8).Distinct()];

    private static string Picture(string kind, int index, int count) => $"people/{kind}{(index >= 0 && index < count ? index : 0)}";
}
