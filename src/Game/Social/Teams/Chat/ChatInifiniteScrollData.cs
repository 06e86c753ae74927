using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A message in a list. It stays the same item when its text changes.</summary>
public readonly record struct ChatInifiniteScrollData(MessageTypesClass Message)
{
    private (string?, long?) Key => (Message?.UserID, Message?.Messagetime);

    public bool Equals(ChatInifiniteScrollData other) => Key == other.Key;

    public override int GetHashCode() => Key.GetHashCode();
}
