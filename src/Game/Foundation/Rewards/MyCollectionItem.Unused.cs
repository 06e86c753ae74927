namespace Dornapel.Game.Foundation;

/// <summary>So many of something that can be collected.</summary>
public readonly record struct MyCollectionItem(MyCollectionItemType ItemType, int Amount);
