namespace Dornapel.Game.Foundation;

/// <summary>An amount of something that can be collected.</summary>
public readonly record struct MyCollectionItem(MyCollectionItemType ItemType, int Amount);
