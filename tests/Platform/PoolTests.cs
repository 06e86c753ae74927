using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform;

public class PoolTests
{
    [Fact]
    public void A_copy_comes_back_as_new_and_only_once()
    {
        using var stage = new TestStage();
        var pool = new Pool<Node>(() => new Node());
        var copy = stage.Root.Add(pool.Take());
        var life = copy.Life;
        copy.Grow(3, 1).FadeOut(1);
        stage.Clocks.Advance(0.5);
        stage.Draw().Dispose();

        pool.Return(copy);

        Assert.True(life.HasEnded);
        Assert.Throws<InvalidOperationException>(() => pool.Return(copy));
        Assert.Throws<InvalidOperationException>(() => pool.Return(new Node()));
        Assert.Same(copy, stage.Root.Add(pool.Take()));
        stage.Clocks.Advance(1);
        Assert.Equal((1, 1, false), (copy.Scale, copy.Opacity, copy.Life.HasEnded));
    }
}
