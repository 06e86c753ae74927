/*
 * Plays particle bursts on a test stage. One check walks through the burst library and looks up
 * the art file of each picture it names, and the other starts a shower, steps the clock frame by
 * frame and counts the particles left.
 */
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform;

public class ParticlesTests
{
    [Fact]
    public void Every_burst_shows_pictures_that_exist()
    {
        var bursts = new BurstLibrary(File.ReadAllText(Path.Combine(TestStage.Assets, "bursts.json")), Log.Silent);
        foreach (var name in bursts.Names)
            foreach (var picture in bursts[name].Pictures)
                Assert.True(
                    File.Exists(Path.Combine(TestStage.Assets, "art", picture + ".svg")), $"{name} shows {picture}, which is missing.");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(25)]
    public void A_shower_is_equally_dense_at_any_frame_rate_and_ends_when_stopped(int framesPerSecond)
    {
        using var stage = new TestStage();
        var particles = stage.Root.Add(new Particles(stage.Stage.Gallery, new Dice(7)));
        // A particle is due every 0.05 seconds and lives 0.51, so 10 or 11 are alive at once (0.51
        // / 0.05 = 10.2).
        var shower = particles.Start(new Burst { Pictures = ["effects/Star"], Rate = 20, Life = 0.51f }, 100, 100);
        for (var i = 0; i < framesPerSecond; i++) Frame(1.0 / framesPerSecond);
        // Of the 20 particles a second, those of the last 0.51 seconds are left.
        Assert.InRange(particles.Count, 10, 11);

        shower.Stop();
        // One frame longer than a particle's life, so that those already in the air are gone too.
        Frame(1);
        Assert.Equal(0, particles.Count);

        void Frame(double seconds)
        {
            stage.Clocks.Advance(seconds);
            stage.Draw().Dispose();
        }
    }
}
