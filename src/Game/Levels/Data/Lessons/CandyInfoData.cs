using System.Text.Json.Serialization;
using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>The card that presents something new at the start of a level.</summary>
public sealed class CandyInfoData
{
    public bool IsShowCandyInfo { get; set; }
    public DropItemType DropItemType { get; set; }
    public bool IsObstacle { get; set; }
    public ObstacleItemType ObstacleItemType { get; set; }
    public bool IsSquareGroup { get; set; }
    public SquareGroupBlockType SquareGroupBlockType { get; set; }

    /// <summary>The picture of anything that is not a drop, an obstacle or a block, such as "board/CardPortal".</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? picture { get; set; }

    public string headerText { get; set; } = "";
    public string descText { get; set; } = "";
}
