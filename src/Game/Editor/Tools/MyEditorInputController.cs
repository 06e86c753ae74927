using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The designer's tool, selection and view. None of this belongs to the level.</summary>
public sealed class MyEditorInputController
{
    /// <summary>The open palette. Each palette remembers its own tool. Opening another palette cancels a pending pick or swap.</summary>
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

    /// <summary>The tool in hand. Null in the palettes that paint nothing.</summary>
    public Match3ToolData? CurrentTool => tools.GetValueOrDefault(Section) switch
    {
        { Action: EditorActionSelection.SpawnPattern } tool => tool with { Pattern = CopiedData },
        var tool => tool,
    };

    /// <summary>The copied spawn pattern, for painting and pasting; null before anything is copied.</summary>
    public CandySpawnPatternTypeData? CopiedData { get; set; }

    /// <summary>The square shown in the tab "Chosen".</summary>
    public Square? Chosen { get; set; }

    /// <summary>The index of the lesson's step; -1 for none.</summary>
    public int ChosenStep { get; set; } = -1;

    public Square? SwapFrom { get; set; }

    /// <summary>A function that receives the clicks on the board until it accepts a square.</summary>
    public (string Name, Func<Square, bool> Take)? Pick { get; set; }

    /// <summary>The chosen layer. The grid stands for all layers, and choosing it makes them all opaque again.</summary>
    public CandyLayer Layer
    {
        get;
        set
        {
            field = value;
            if (value == CandyLayer.Grid) ShowAllLayers();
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

    /// <summary>Chooses a tool in a palette, and switches to painting unless the mode is Rectangle or Remove.</summary>
    public void SetCurrentTool(EditorSection section, Match3ToolData tool)
    {
        Section = section;
        tools[section] = tool;
        if (CurrentActionMode is not (EditorActionMod.Rectangle or EditorActionMod.Remove)) CurrentActionMode = EditorActionMod.Paint;
    }

    /// <summary>Opens the palette of the topmost thing on a square, with that thing chosen.</summary>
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

    /// <summary>Chooses a block or an obstacle in its palette before it is erased, so that it can be painted again.</summary>
    public void RememberErased(CandyLevelData level, Square at)
    {
        if (LevelBlocks.IsAnyBlockInSqaure(level, at, out var block))
            tools[EditorSection.Blocks] = Match3ToolData.NewSquareGroupBlock(block with { At = default });
        else if (level.SquareAt(at) is { obstaclesItemData: [.., var top] })
            tools[EditorSection.Obstacles] = Match3ToolData.NewObstacleType(top.obstacleType);
    }

    /// <summary>Sets the number of the tool in hand: the pair that a portal belongs to, or how many milk bottles a block holds.</summary>
    public void SetFigure(int figure)
    {
        if (CurrentTool is { Action: EditorActionSelection.InPortal or EditorActionSelection.OutPortal } end)
            tools[Section] = end with { CandyPortalIndex = figure };
        else if (CurrentTool is { Block: { Type: SquareGroupBlockType.MilkBottlesBlock } block } && figure > 0)
            tools[Section] = Match3ToolData.NewSquareGroupBlock(block with { BlockAmount = figure });
    }

    /// <summary>Copies the figures of a block to the tool, so that the next block of its kind is painted with them.</summary>
    public void CopyFiguresOf(PlacedBlock block)
    {
        if (tools[EditorSection.Blocks].Block?.Type == block.Type)
            tools[EditorSection.Blocks] = Match3ToolData.NewSquareGroupBlock(block with { At = default });
    }

    /// <summary>The layer's own opacity, in percent.</summary>
    public int GetLayerImageAlpha(CandyLayer layer) => alphas.GetValueOrDefault(layer, 100);

    public void SetLayerImageAlpha(CandyLayer layer, int percent) => alphas[layer] = percent;

    public void ShowAllLayers() => alphas.Clear();

    /// <summary>The opacity at which a layer is drawn, in percent, after all settings.</summary>
    public int DrawnOpacityOf(CandyLayer layer) => Visibility switch
    {
        LayerVisibility.Below when Layer != CandyLayer.Grid && layer > Layer => 0,
        LayerVisibility.OnlyThisLayer when Layer != CandyLayer.Grid && layer != Layer => 0,
        _ => GetLayerImageAlpha(layer) * GetLayerImageAlpha(CandyLayer.Grid) / 100,
    };

    /// <summary>Cancels a pending pick or swap.</summary>
    public void OffAllModes()
    {
        Pick = null;
        SwapFrom = null;
    }
}
