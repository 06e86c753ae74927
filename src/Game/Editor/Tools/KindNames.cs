using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The editor's names for things. A kind without a text of its own gets a name made from its name in the code.</summary>
public sealed partial class KindNames(Texts texts)
{
    private static readonly HashSet<string> NamesInLevelFiles =
    [
        .. Enum.GetNames<DropItemType>(), .. Enum.GetNames<ObstacleItemType>(), .. Enum.GetNames<SquareGroupBlockType>(),
        .. Enum.GetNames<Match3TargetItemEnum>(), .. SquareFlag.All.Select(flag => flag.Word),
    ];

    public Words Text(string key, params (string Name, object Value)[] values) => texts[$"Editor/{key}", values];

    public Words Text(string key, int number) => texts[$"Editor/{key}", number];

    /// <summary>Whether there is a text for a full key, such as "Tutorial/swap".</summary>
    public bool Has(string fullKey) => texts.Has(fullKey);

    /// <summary>The message for a step of a lesson whose text key is empty, or has no text in the table.</summary>
    /// <param name="fullKey">"Tutorial/", followed by the text key.</param>
    public Words Missing(string fullKey) => fullKey == "Tutorial/" ? Text("NoTextKey") : Text("NoText", ("key", fullKey));

    /// <summary>Replaces the names that level files use by those of the palettes.</summary>
    public string UsePaletteNames(string sentence) =>
        Identifier().Replace(sentence, word => NamesInLevelFiles.Contains(word.Value) ? Of(word.Value).ToString() : word.Value);

    public static string Of(Square at) => $"{at.SquareCol},{at.SquareRow}";

    public Words Of<TKind>(TKind kind) where TKind : struct, Enum => Of($"{kind}");

    public Words Of(SquareFlag flag) => Of(flag.Word);

    public Words Of(PlacedBlock block) => block.IsHidden ? Words.Join(Of("ChocoKulfi"), " ", SizeOf(block)) : Of(block.Type);

    public Words Of(Match3ToolData tool) => tool.Action switch
    {
        EditorActionSelection.Shape when tool.SquareType == SquareEnum.None => Text("Hole"),
        EditorActionSelection.Shape => tool.DropItemType == DropItemType.None ? Text("Empty") : Text("Square"),
        EditorActionSelection.DropType => Of(tool.DropItemType),
        EditorActionSelection.ObstacleType => tool.FollowsEdge ? FamilyOf(tool.ObstacleItemType) : Of(tool.ObstacleItemType),
        EditorActionSelection.BlockType => Of(tool.Block!),
        EditorActionSelection.Flag => Of(tool.Flag!),
        _ => Of(tool.Action),
    };

    /// <summary>The name of a type's family, without the number of layers or the side. Deep ice is a family of its own.</summary>
    public Words FamilyOf(ObstacleItemType type) => type == ObstacleItemType.IceLayer4
        ? Of("IceLayerDeep")
        : Of(Variant().Replace($"{EditorSameTypeValidator.FamilyOf(type)}", ""));

    /// <summary>The part of the name that sets a type apart in its family: its number of layers, or its side.</summary>
    public static string VariantOf(ObstacleItemType type) => Variant().Match($"{type}").Value;

    public static string SizeOf(PlacedBlock block)
    {
        var squares = block.Squares();
        return $"{squares.DistinctBy(at => at.SquareCol).Count()}×{squares.DistinctBy(at => at.SquareRow).Count()}";
    }

    private Words Of(string name)
    {
        if (texts.Has($"Editor/Kind/{name}")) return Text($"Kind/{name}");
        if (Variant().Match(name) is { Index: > 0 } variant)
            return Words.Join(Of(name[..variant.Index]), " ", variant.Value.ToLowerInvariant());
        return name[0] + Capital().Replace(name[1..], " $0").ToLowerInvariant();
    }

    /// <summary>Matches the end of names such as "WoodenBox3B" and "RopeLeft".</summary>
    [GeneratedRegex(@"(\dB?|Left|Right|Up|Down)$")]
    private static partial Regex Variant();

    /// <summary>Matches names such as "SimpleBox", which don't occur in ordinary sentences.</summary>
    [GeneratedRegex(@"\b[A-Za-z]+[a-z][A-Z]\w*")]
    private static partial Regex Identifier();

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
