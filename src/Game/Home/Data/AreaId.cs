namespace Dornapel.Game.Home;

/// <summary>One room: its mode, and its number in that mode, from 1.</summary>
public readonly record struct AreaId(CharType Mode, int Number)
{
    /// <summary>What its folder and its pack are called: "character2".</summary>
    public string Folder => $"{(Mode == CharType.Pet ? "pet" : "character")}{Number}";

    /// <summary>What the spot of one of its tasks is called: "C2_T7".</summary>
    public string ObjectId(int task) => $"{(Mode == CharType.Pet ? 'P' : 'C')}{Number}_T{task}";

    public override string ToString() => $"{Mode}_{Number}";
}
