namespace Dornapel.Game.Board;

/// <summary>The carpet on the ground of one square. It stays for good.</summary>
public sealed class BackCarpetClothModel(int guid) : BoardItem(guid)
{
    public override string Name => nameof(ObstacleItemType.BackCarpet);
}
