/*
 * Checks the pool that lends out copies of nodes and takes them back. A test registers its bins
 * through Manage, spawns and returns copies by name through the pool, and reads the counts from
 * the bin itself. The pool runs on the stage's clock, so delays, culling and recycling happen only
 * when a test advances it. xUnit creates the class anew for each test case, so no copies are
 * carried over.
 */
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform;

public sealed class PoolTests : IDisposable
{
    private readonly TestStage stage = new();
    private readonly GarbageBoy pool;

    /// <summary>
    /// Field initializers run before the constructor's body, so the stage already exists here.
    /// </summary>
    public PoolTests() => pool = new(stage.Clocks.Real, stage.Root.Life, Log.Silent);

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_copy_is_returned_once_and_reused_as_new()
    {
        var bin = Manage(new("Star", () => new Node()));
        var copy = stage.Root.Add(pool.SpawnThis("Star")!);
        // Kept from the first use, to show below that returning the copy ended it.
        var life = copy.Life;
        // The animations and the delayed return are begun before the copy goes back at half a
        // second. If one outlived the return, the last advance of the clock would alter the copy
        // in its second use or take it off the stage.
        copy.Grow(3, 1).FadeOut(1);
        pool.DespawnThisAfterDelay(copy, 1);
        stage.Clocks.Advance(0.5);
        stage.Draw().Dispose();

        pool.DespawnThis(copy);
        // The pool ignores a second return, while the bin, asked directly, throws.
        pool.DespawnThis(copy);

        Assert.True(life.HasEnded);
        Assert.Throws<InvalidOperationException>(() => bin.DespawnThis(copy));
        Assert.Same(copy, stage.Root.Add(pool.SpawnThis("Star")!));
        stage.Clocks.Advance(1);
        Assert.Equal((Scale: 1, Opacity: 1, IsOnStage: true), (copy.Scale, copy.Opacity, copy.IsOnStage));
    }

    [Fact]
    public void No_more_copies_are_out_than_the_limit_allows()
    {
        var bin = Manage(new("Star", () => new Node()) { HardLimit = 2 });
        var first = pool.SpawnThis("Star")!;
        var second = pool.SpawnThis("Star")!;
        Assert.Null(pool.SpawnThis("Star"));
        Assert.Null(pool.SpawnThis("A name without a bin"));
        // A bin begins with five copies by default. None is left here after two spawns, so the
        // limit of 2 holds for those made ahead as well.
        Assert.Equal(0, bin.CountPooled);

        pool.DespawnThis(first);
        Assert.Same(first, pool.SpawnThis("Star"));

        second.Remove();
        // The assertion above has spawned the first copy again, so it is out and comes back here.
        // The removed second one does not.
        pool.RecycleAll();
        Assert.Equal([first], bin.GetPooled());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Copies_come_out_in_their_bins_order_and_removed_ones_are_forgotten(bool isFirstInFirstOut)
    {
        // With nothing made ahead, the order of the returns below alone decides which copy comes
        // next.
        var bin = Manage(new("Star", () => new Node()) { InstancesCountToPreallocate = 0, IsFirstInFirstOut = isFirstInFirstOut });
        var copies = Enumerable.Range(0, 4).Select(_ => pool.SpawnThis("Star")!).ToList();
        copies[..3].ForEach(pool.DespawnThis);
        // Copies 0, 1 and 2 are in the bin and 3 is out, so one removal hits each state. Of the
        // remaining two, first in, first out gives 1, and last in, first out gives 2.
        copies[0].Remove();
        copies[3].Remove();

        Assert.Equal(0, bin.CountSpawned);
        Assert.Same(copies[isFirstInFirstOut ? 1 : 2], pool.SpawnThis("Star"));
    }

    [Fact]
    public void Surplus_copies_are_removed_by_halves()
    {
        var bin = Manage(new("Star", () => new Node())
        { InstancesCountToPreallocate = 10, Culling_ExcessPrefabs = true, Culling_Interval = 15 });

        // Five copies always stay. A removal takes half of the others, rounded down, plus one. Removals are more than 15 seconds apart.
        foreach (var left in (int[])[7, 7, 5, 5])
        {
            // After 10 seconds, 5 / 2 + 1 = 3 of the ten go, and 7 stay. At 20 seconds it is too
            // early. At 30, 2 / 2 + 1 = 2 more go, and at 40 only the five that stay are left.
            stage.Clocks.Advance(10);
            Assert.Equal(left, bin.CountPooled);
        }
    }

    [Fact]
    public void Particles_come_back_when_they_have_played_and_only_lasting_bins_outlive_the_scene()
    {
        var bin = Manage(new("Puff", Puff) { AutoRecycleParticleSystems = true, PersistBetweenScenes = true });
        Manage(new("Star", () => new Node()));
        var puff = stage.Root.Add(pool.SpawnThis("Puff")!);
        var star = stage.Root.Add(pool.SpawnThis("Star")!);

        pool.SceneChangeDetected();
        // The star's bin went with the scene, so its copy ends instead of being pooled.
        pool.DespawnThis(star);
        stage.Clocks.Advance(0.9);
        Assert.Equal((true, true), (bin.IsSpawned(puff), star.Life.HasEnded));
        stage.Clocks.Advance(0.2);
        // Each bin begins with five copies, and the star's bin is gone.
        Assert.Equal((false, 5), (bin.IsSpawned(puff), pool.CountAllPooled));

        // The expected burst has no pictures and lasts one second, which sets the time of the
        // return: the puff is still out at 0.9 seconds and back at 1.1.
        Node Puff() => new Particles(stage.Stage.Gallery, new(1)) { Expected = [new() { Pictures = [], Life = 1 }] };
    }

    private GarbageBoyRecycleBin Manage(GarbageBoyRecycleBin bin)
    {
        pool.ManageRecycleBin(bin);
        return bin;
    }
}
