/*
 * Checks how nodes behave as a tree: a node keeps its place on the surface when another parent
 * adopts it, a removed parent takes its children's timers and motions with it, and children are
 * sorted by their order.
 */
using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform;

public class NodeTests
{
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(30, 2, 2)]
    [InlineData(-100, -1, 1)]
    [InlineData(200, 0.5f, -0.5f)]
    public void An_adopted_node_stays_where_it_is(float turn, float stretchX, float stretchY)
    {
        var stage = new Node();
        // The two parents differ in place, turn, scale and size, so the node's own values must
        // change to keep it in place.
        var from = stage.Add(new Node { Place = new(100, 50), Turn = 45, Scale = 2, Size = new(300, 200) });
        var to = stage.Add(new Node { Place = new(-30, 700), Turn = -20, Scale = 0.5f, Size = new(80, 60) });
        var node = from.Add(new Node
        {
            Place = new(20, -10),
            Anchor = new(1, 0.5f),
            Pivot = new(0, 1),
            Size = new(40, 60),
            Turn = turn,
            Stretch = new(stretchX, stretchY),
        });
        // Three corners that don't lie on one line fix the place, turn and stretch, and also show
        // whether the node is mirrored, as with a negative stretch.
        var corners = new[] { Vector2.Zero, new(40, 0), new(40, 60) };
        // The list must be made now, because a lazy query would measure the corners only after the
        // adoption.
        var before = corners.Select(node.ToSurface).ToList();

        to.Adopt(node);

        Assert.Same(to, node.Parent);
        foreach (var (point, corner) in before.Zip(corners)) Assert.True(Vector2.Distance(point, node.ToSurface(corner)) < 0.01f);
        Assert.True(Vector2.Distance(corners[1], node.ToLocal(before[1])) < 0.01f);
    }

    [Fact]
    public void Removing_a_node_ends_everything_that_belongs_to_it()
    {
        using var stage = new TestStage();
        var parent = stage.Root.Add(new Node());
        var child = parent.Add(new Node());
        var rang = false;
        // Tied to the child's life, which must end when its parent is removed half a second before
        // the bell is due.
        child.Clock.After(1, () => rang = true, child.Life);
        child.MoveTo(100, 0, seconds: 1);

        stage.Clocks.Advance(0.5);
        parent.Remove();
        stage.Clocks.Advance(1);

        Assert.False(rang);
        // Before its end, a motion moves its node only when a frame is drawn.
        Assert.Equal(0, child.X);
        // A node whose life has ended can't be added again.
        Assert.Throws<InvalidOperationException>(() => stage.Root.Add(child));
    }

    [Fact]
    public void Nodes_with_a_higher_order_or_added_later_lie_in_front()
    {
        var node = new Node();
        // The order counts first and the time of adding second: b and d with 0, then a and c with
        // 5.
        foreach (var (name, order) in new[] { ("a", 5), ("b", 0), ("c", 5), ("d", 0) }) node.Add(new Node { Name = name, Order = order });
        // The children are listed from back to front.
        Assert.Equal("bdac", string.Concat(node.Children.Select(child => child.Name)));
        // The third child is "a". Changing its order must sort the list again, which puts it at
        // the back.
        node.Children[2].Order = -1;
        Assert.Equal("abdc", string.Concat(node.Children.Select(child => child.Name)));
    }
}
