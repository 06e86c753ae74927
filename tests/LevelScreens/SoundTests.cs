using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.LevelScreens;

public class SoundTests
{
    private readonly Clock clock = new();
    private readonly List<string> heard = [];
    private readonly Match3SoundController sounds;

    public SoundTests() => sounds = new(heard.Add, clock);

    [Theory]
    [InlineData("0 1 1 3", "Match1 Match2 Match3 Match1")]
    [InlineData("0 1 1 1 1 1 1 1 1 1", "Match1 Match2 Match3 Match4 Match5 Match6 Match7 Match8 Match8 Match8")]
    [InlineData("0 0.05 0.05", "Match1 Match2 Match3")]
    public void Matches_that_follow_each_other_climb_the_scale(string pauses, string expected)
    {
        foreach (var pause in pauses.Split(' '))
        {
            clock.Advance(double.Parse(pause));
            sounds.PlayMatchSound();
        }

        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void One_sound_keeps_a_gap_to_itself_only()
    {
        foreach (var (name, pause) in new[] { ("Box", 0.05), ("Box", 0), ("Rope", 0.2), ("Box", 0) })
        {
            sounds.PlaySound(name);
            clock.Advance(pause);
        }

        Assert.Equal(["Box", "Rope", "Box"], heard);
    }
}
