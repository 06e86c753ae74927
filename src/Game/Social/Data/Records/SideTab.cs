namespace Dornapel.Game.Social.Data;

/// <param name="icon">The name of a picture.</param>
/// <param name="name">The key of a text.</param>
public sealed record SideTab(SelectSideType selectSideType, string icon, string name);
