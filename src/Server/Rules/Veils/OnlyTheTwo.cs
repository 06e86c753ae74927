namespace Dornapel.Server;

/// <summary>Nothing of a friendship for anybody but the two friends.</summary>
internal sealed class OnlyTheTwo : Veil
{
    public override bool IsLiftedFor(Document document, string? player) => Friendship.In(document)?.Joins(player) == true;

    public override Document? Show(Document document, string? player) => null;
}
