using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class GarbageBoy
{
    public int CountAllPooled => recycleCollection.Values.Sum(bin => bin.CountPooled);
    public void RecycleAll() => Bins().ForEach(bin => bin.RecycleAll());

    /// <summary>Removes all bins except those that are meant for every scene.</summary>
    public void SceneChangeDetected() => Bins().FindAll(bin => !bin.PersistBetweenScenes).ForEach(RemoveRecycleBin);
}

public sealed partial class GarbageBoyRecycleBin
{
    public int CountPooled => idle.Count;
    public int CountSpawned => spawned.Count;
    public List<Node> GetSpawned() => [.. spawned];
    public void RecycleAll() => GetSpawned().ForEach(DespawnThis);

    public void DestroyAll()
    {
        RecycleAll();
        ClearTrashesOfBin();
    }
}

public sealed partial class NodeMotion
{
    /// <summary>Moves along a curve that bends towards <paramref name="control"/>.</summary>
    public NodeMotion CurveTo(Vector2 control, Vector2 target, double seconds, Easer? ease = null) =>
        Animate(Moving.Place, seconds, ease, () =>
        {
            var from = node.Place;
            return t => node.Place = Route.GetBezierPosition(from, control, target, (float)t);
        });

    /// <summary>Moves to a point of the surface, wherever the node's parent is.</summary>
    public NodeMotion MoveToGlobal(Vector2 target, double seconds, Easer? ease = null) => Animate(Moving.Place, seconds, ease, () =>
    {
        var from = node.Place;
        return t => node.Place = Vector2.Lerp(from, PlaceAt(target), (float)t);
    });

    /// <summary>The same as <see cref="CurveTo"/>, with both points in surface units.</summary>
    public NodeMotion CurveToGlobal(Vector2 control, Vector2 target, double seconds, Easer? ease = null) =>
        Animate(Moving.Place, seconds, ease, () =>
        {
            var from = node.Place;
            return t => node.Place = Route.GetBezierPosition(from, PlaceAt(control), PlaceAt(target), (float)t);
        });

    /// <inheritdoc cref="MoveFrom"/>
    public NodeMotion CurveFrom(Vector2 control, Vector2 start, double seconds, Easer? ease = null)
    {
        var home = node.Place;
        node.Place = start;
        return CurveTo(control, home, seconds, ease);
    }

    /// <summary>Starts from this scale, and returns to the present one.</summary>
    public NodeMotion ScaleFrom(float width, float height, double seconds, Easer? ease = null)
    {
        var home = node.Stretch;
        node.Stretch = new(width, height);
        return ScaleTo(home.X, home.Y, seconds, ease);
    }

    /// <summary>Starts from this angle, and returns to the present one.</summary>
    public NodeMotion RotateFrom(float degrees, double seconds, Easer? ease = null)
    {
        var home = node.Turn;
        node.Turn = degrees;
        return RotateTo(home, seconds, ease);
    }

    /// <summary>Shakes the node at random, by up to this amount in each direction, with the same force to the end.</summary>
    public NodeMotion Shake(Vector2 amount, double seconds, Dice dice) => Animate(Moving.Jolt, seconds, AutoEase.Linear, () => t =>
        node.Jolt = t < 1 ? amount * new Vector2((float)dice.Between(-1, 1), (float)dice.Between(-1, 1)) : Vector2.Zero);

    private Vector2 PlaceAt(Vector2 pointOnSurface) =>
        node.Parent is { } parent ? parent.ToLocal(pointOnSurface) - node.Anchor * parent.Size : pointOnSurface;
}

public sealed partial class Route
{
    /// <summary>Returns the point at <paramref name="t"/>, from 0 to 1, of a curve that bends towards <paramref name="bend"/>.</summary>
    public static Vector2 GetBezierPosition(Vector2 from, Vector2 bend, Vector2 to, float t) =>
        Vector2.Lerp(Vector2.Lerp(from, bend, t), Vector2.Lerp(bend, to, t), t);
}

public sealed partial class Translation
{
    /// <summary>Returns the text of a key, or the key itself if the table lacks it.</summary>
    public string GetLocalizedString(string key) => texts.GetValueOrDefault(key, key);

    public IEnumerable<string> GetKeysWithPrefix(string prefix) =>
        texts.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal));
}
