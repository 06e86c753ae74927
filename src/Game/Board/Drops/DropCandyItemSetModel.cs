using Dornapel.Platform.Chance;

namespace Dornapel.Game.Board;

/// <summary>The drops that fall into a level, each with its weight.</summary>
public sealed class DropCandyItemSetModel(IEnumerable<(DropItemType Type, double Weight)> candidates)
{
    private const double MinEasyWeight = 5;

    /// <summary>A drop with at least this weight never becomes rarer.</summary>
    private const double FixedWeight = 999;

    public IReadOnlyList<(DropItemType Type, double Weight)> Drops => drops;

    // Drops without weight are left out. Otherwise, they would fall after GetSubDropSet has removed all others.
    private readonly List<(DropItemType Type, double Weight)> drops = [.. candidates.Where(drop => drop.Weight > 0)];

    public bool Contains(DropItemType type) => drops.Exists(drop => drop.Type == type);

    /// <summary>Draws a drop by weight. Returns <see cref="DropItemType.None"/> if the set is empty.</summary>
    public DropItemType GetRandomDropType(Dice dice)
    {
        var total = 0.0;
        foreach (var drop in drops) total += drop.Weight;
        var roll = dice.Next() * total;
        foreach (var (type, weight) in drops)
        {
            roll -= weight;
            if (roll <= 0) return type;
        }
        return drops.Count == 0 ? DropItemType.None : drops[^1].Type;
    }

    /// <summary>Returns a copy of the set without this type.</summary>
    public DropCandyItemSetModel GetSubDropSet(DropItemType type)
    {
        var rest = drops.ToList();
        var index = rest.FindIndex(drop => drop.Type == type);
        if (index >= 0) rest.RemoveAt(index);
        return new(rest);
    }

    /// <summary>Makes the rarest colour outside <paramref name="coloursToKeep"/> rarer still. Returns false if there is none.</summary>
    public bool EasyModeAdjust(IReadOnlySet<DropItemType> coloursToKeep)
    {
        var rarest = drops.Where(drop => !coloursToKeep.Contains(drop.Type) && drop.Weight < FixedWeight).OrderBy(drop => drop.Weight)
            .FirstOrDefault();
        if (rarest.Type == DropItemType.None) return false;
        var factor = drops.Count switch { 2 => 0.5, 3 => 0.4, 4 => 0.25, 5 => 0.15, 6 => 0.1, _ => 1 };
        drops[drops.IndexOf(rarest)] = rarest with { Weight = Math.Max(MinEasyWeight, rarest.Weight * factor) };
        return true;
    }

    /// <summary>
    /// Adds the same weight to all colours, so that rare ones become almost as frequent as common ones. Returns false, without a change, if
    /// there are colours to keep.
    /// </summary>
    public bool HardModeAdjust(IReadOnlySet<DropItemType> coloursToKeep, int hardnessFactor)
    {
        if (hardnessFactor < 1 || coloursToKeep.Count > 0) return false;
        var addedWeight = hardnessFactor / 3.0 * 100;
        for (var i = 0; i < drops.Count; i++) drops[i] = drops[i] with { Weight = drops[i].Weight + addedWeight };
        return true;
    }
}
