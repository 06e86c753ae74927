namespace Dornapel.Game.Home;

/// <summary>Identifies a room by its mode and its number in that mode, from 1.</summary>
public readonly record struct AreaId(CharType Mode, int Number)
{
    /// <summary>The name of the room's folder and pack, such as "character2".</summary>
    public string Folder => $"{(Mode == CharType.Pet ? "pet" : "character")}{Number}";

    /// <summary>The name of the spot that a task changes, such as "C2_T7".</summary>
    public string ObjectId(int task) => $"{(Mode == CharType.Pet ? 'P' : 'C')}{Number}_T{task}";

    public override string ToString() => $"{Mode}_{Number}";
}
