using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>What the designer has in hand and is looking at. None of it belongs to the level.</summary>
public sealed class MyEditorInputController
{
    /// <summary>Each palette remembers what was chosen in it. Leaving one ends whatever waited for a square.</summary>
    public EditorSection Section
    {
        get;
        set
        {
            field = value;
            OffAllModes();
        }
    } = EditorSection.Sweets;

    public EditorActionMod CurrentActionMode
    {
        get;
        set
        {
            field = value;
            OffAllModes();
        }
    } = EditorActionMod.Choose;

    public EditorTab Tab { get; set; }

    /// <summary>Null in the palettes that paint nothing.</summary>
    public Match3ToolData? CurrentTool => tools.GetValueOrDefault(Section) switch
    {
        { Action: EditorActionSelection.SpawnPattern } tool => tool with { Pattern = CopiedData },
        var tool => tool,
    };

    /// <summary>What is painted as a pattern, and what is pasted; null before anything is copied.</summary>
    public CandySpawnPatternTypeData? CopiedData { get; set; }

    public Square? Chosen { get; set; }

    /// <summary>The step of the lesson; -1: none.</summary>
    public int ChosenStep { get; set; } = -1;

    public Square? SwapFrom { get; set; }

    /// <summary>The next click on the board goes here instead, until one is taken.</summary>
    public (string Name, Func<Square, bool> Take)? Pick { get; set; }

    /// <summary>The grid stands for all layers above it. Whoever chooses it sees them all again.</summary>
    public CandyLayer Layer
    {
        get;
        set
        {
            if ((field = value) == CandyLayer.Grid) ShowAllLayers();
        }
    }

    public LayerVisibility Visibility { get; set; }

    public bool HidesPanels { get; set; }

    private readonly Dictionary<CandyLayer, int> alphas = [];

    private readonly Dictionary<EditorSection, Match3ToolData> tools = new()
    {
        [EditorSection.Squares] = Match3ToolData.NewBase(DropItemType.RandomDropColor),
        [EditorSection.Sweets] = Match3ToolData.NewropTypeTool(DropItemType.BlueColor),
        [EditorSection.Obstacles] = Match3ToolData.NewObstacleType(ObstacleItemType.DiamondRing1),
        [EditorSection.Blocks] = Match3ToolData.NewSquareGroupBlock(PlacedBlock.New(SquareGroupBlockType.MilkBottlesBlock)),
        [EditorSection.Spawns] = Match3ToolData.NewFlagTool(SquareFlag.Spawn),
        [EditorSection.Exits] = Match3ToolData.NewFlagTool(SquareFlag.Exit),
        [EditorSection.Portals] = new(EditorActionSelection.InPortal),
        [EditorSection.Switches] = Match3ToolData.NewFlagTool(SquareFlag.SquareDiscards[0]),
    };

    public Match3ToolData ToolOf(EditorSection section) => tools[section];

    /// <summary>Whoever chooses a thing wants to paint it, unless the hand is at such work already.</summary>
    public void SetCurrentTool(EditorSection section, Match3ToolData tool)
    {
        Section = section;
        tools[section] = tool;
        if (CurrentActionMode is not (EditorActionMod.Rectangle or EditorActionMod.Remove)) CurrentActionMode = EditorActionMod.Paint;
    }

    /// <summary>Opens the palette of the topmost thing on a square, with that thing chosen. A hidden piece lies under the ice.</summary>
    public void ExecuteGlobalEraserGlobal(CandyLevelData level, Square at)
    {
        var square = level.SquareAt(at);
        var (section, tool) = square switch
        {
            _ when LevelBlocks.At(level, at) is { } block =>
                (EditorSection.Blocks, Match3ToolData.NewSquareGroupBlock(block with { At = default })),
            { obstaclesItemData: [.., var top] } => (EditorSection.Obstacles, Match3ToolData.NewObstacleType(top.obstacleType)),
            { Drop: not DropItemType.None } => (EditorSection.Sweets, Match3ToolData.NewropTypeTool(square.Drop)),
            _ => (EditorSection.Squares, tools[EditorSection.Squares]),
        };
        Section = section;
        tools[section] = tool;
    }

    /// <summary>What the eraser is about to take there is chosen in its palette, ready to be put down again.</summary>
    public void KeepErased(CandyLevelData level, Square at)
    {
        if (LevelBlocks.IsAnyBlockInSqaure(level, at, out var block))
            tools[EditorSection.Blocks] = Match3ToolData.NewSquareGroupBlock(block with { At = default });
        else if (level.SquareAt(at) is { obstaclesItemData: [.., var top] })
            tools[EditorSection.Obstacles] = Match3ToolData.NewObstacleType(top.obstacleType);
    }

    /// <summary>A figure for the thing in hand: the pair of a portal's end, or what a block holds.</summary>
    public void SetFigure(int figure)
    {
        if (CurrentTool is { Action: EditorActionSelection.InPortal or EditorActionSelection.OutPortal } end)
            tools[Section] = end with { CandyPortalIndex = figure };
        else if (CurrentTool is { Block: { Type: SquareGroupBlockType.MilkBottlesBlock } block } && figure > 0)
            tools[Section] = Match3ToolData.NewSquareGroupBlock(block with { BlockAmount = figure });
    }

    /// <summary>The next block of a kind is painted with the figures that the last one was given.</summary>
    public void KeepFiguresOf(PlacedBlock block)
    {
        if (tools[EditorSection.Blocks].Block?.Type == block.Type)
            tools[EditorSection.Blocks] = Match3ToolData.NewSquareGroupBlock(block with { At = default });
    }

    /// <summary>In percent. Each layer keeps its own.</summary>
    public int GetLayerImageAlpha(CandyLayer layer) => alphas.GetValueOrDefault(layer, 100);

    public void SetLayerImageAlpha(CandyLayer layer, int percent) => alphas[layer] = percent;

    public void ShowAllLayers() => alphas.Clear();

    /// <summary>How much is seen of a layer, all things counted, in percent.</summary>
    public int SeenOf(CandyLayer layer) => Visibility switch
    {
        LayerVisibility.Below when Layer != CandyLayer.Grid && layer > Layer => 0,
        LayerVisibility.OnlyThisLayer when Layer != CandyLayer.Grid && layer != Layer => 0,
        _ => GetLayerImageAlpha(layer) * GetLayerImageAlpha(CandyLayer.Grid) / 100,
    };

    public void OffAllModes()
    {
        Pick = null;
        SwapFrom = null;
    }
}
