namespace Dornapel.Game.Levels;

/// <summary>One promised to a goal: no other is sent in its place.</summary>
internal sealed class TargetCommit
{
    private readonly Match3TargetItemBaseModel? target;
    private readonly List<TargetCommit> all;

    /// <param name="target">Null for what a block on the board takes.</param>
    public TargetCommit(Match3TargetItemBaseModel? target, List<TargetCommit> all)
    {
        this.target = target;
        this.all = all;
        all.Add(this);
        if (target is not null) target.Pending++;
    }

    /// <summary>It has arrived.</summary>
    /// <returns>The goal that it counts for. Null the second time, and where no goal does.</returns>
    public Match3TargetItemBaseModel? Push()
    {
        if (!all.Remove(this)) return null;
        if (target is not null) target.Pending--;
        return target;
    }
}
