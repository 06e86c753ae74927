/*
 * Checks which sounds and music are played, and when. The simpler tests share an audio controller
 * on the real clock of a bare game and collect the names it reports in a list. Others drive a
 * whole game and attach the same list partway, so that only what follows is judged. One test mixes
 * samples instead, because a name in the list says that a sound began but not that it has stopped.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Blocks;

namespace Dornapel.Tests.LevelScreens;

public sealed class SoundTests : IDisposable
{
    private readonly GameRoot game = new();
    private readonly AudioController audio;
    private readonly Match3MusicController sounds;
    private readonly List<string> heard = [];

    public SoundTests()
    {
        // Both controllers get the same clock, so a single advance moves the pauses between
        // matches and the gaps between sounds alike.
        var clock = game.Clocks.Real;
        audio = new(new Mixer(clock), new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), Log.Silent), game.SPrefs, clock);
        audio.Played += heard.Add;
        sounds = new(audio, clock);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("0 1 1 3", "Match1 Match2 Match3 Match1")]
    [InlineData("0 1 1 1 1 1 1 1 1 1", "Match1 Match2 Match3 Match4 Match5 Match6 Match7 Match8 Match8 Match8")]
    [InlineData("0 0 0 0 0 0 0 0 0", "Match1 Match2 Match3 Match4 Match5 Match6 Match7 Match8 Match8")]
    public void Matches_that_follow_each_other_climb_the_scale(string pauses, string expected)
    {
        foreach (var pause in pauses.Split(' '))
        {
            // The pause comes before its match. In "0 1 1 3" pauses of 1 second keep the climb
            // going, while 3 seconds send it back to Match1. From the eighth match on it stays at
            // Match8.
            game.Clocks.Advance(double.Parse(pause));
            sounds.PlayMatchSound(specialSweet: DropItemType.None);
        }

        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void A_match_that_makes_a_special_sweet_also_climbs_the_scale()
    {
        // The bomb match plays its own step, Match2, and then Merge. The step is used up, so the
        // next match goes on with Match3.
        foreach (var specialSweet in (DropItemType[])[DropItemType.None, DropItemType.Bomb, DropItemType.None])
        {
            sounds.PlayMatchSound(specialSweet);
            game.Clocks.Advance(0.5);
        }

        Assert.Equal(["Match1", "Match2", "Merge", "Match3"], heard);
    }

    [Fact]
    public void Music_that_is_off_stays_off_at_the_next_start_while_sounds_still_play()
    {
        // Outlives both rounds, so the second start finds what the first one stored.
        using var folder = new TempFolder();
        foreach (var isFirstTime in (bool[])[true, false])
        {
            // Both are disposed at the end of each round, the game before its data, so the next
            // round starts from the folder alone.
            using var data = new DataFolder(folder.Path, Log.Silent);
            using var run = new GameRoot(new() { Data = data });
            var mixer = new Mixer(run.Clocks.Real);
            var controls = new AudioController(mixer, new SoundLibrary("", Log.Silent), run.SPrefs, run.Clocks.Real);
            // The first start has full volume, and the second must find the 0 that was set at the
            // end of the first.
            Assert.Equal(isFirstTime ? 1 : 0, mixer.Music.Volume);
            Assert.Equal(1, mixer.Effects.Volume);
            controls.SetMusicVolume(0);
        }
    }

    [Fact]
    public void A_win_plays_the_sounds_of_its_ribbon_and_its_fireworks()
    {
        using var driven = new DrivenGame { Level = 2 };
        driven.Drive("home; press Level; press Play");
        // Attached only once the level is open, so the presses that led here add nothing to the
        // list.
        driven.App.Ui.Stage.Sounded += heard.Add;

        driven.Drive("win");

        // The ribbon may sound just once, while the fireworks may repeat.
        Assert.Single(heard, nameof(AudioName.LevelCompleteLogo));
        Assert.Contains(nameof(AudioName.LevelCompleteFireWork), heard);
    }

    [Theory]
    [InlineData("win")]
    [InlineData("lose")]
    public void After_a_level_there_is_no_music_until_the_player_is_home(string end)
    {
        using var driven = new DrivenGame { Level = 12 };
        driven.Drive("home; press Level; press Play; wait 5");
        // The music of the level has started by now and would otherwise be in the list.
        driven.App.Audio.Played += heard.Add;
        var mixer = driven.App.Audio.Mixer;

        driven.Drive($"{end}; wait 9");
        Assert.DoesNotContain(heard, sound => sound.Contains("Music") || sound.Contains("Theme"));

        // The list isn't cleared, so the theme has to show up among the sounds played since the
        // level was running.
        driven.Drive("home");
        Assert.Contains(heard, sound => sound.StartsWith("MainTheme"));
    }

    [Fact]
    public void After_a_lost_level_the_next_play_has_music_again()
    {
        using var driven = new DrivenGame { Level = 12 };
        driven.Drive("home; press Level; press Play; lose; home");
        // Attached after the first play is over, so any game music in the list belongs to the
        // second one.
        driven.App.Audio.Played += heard.Add;

        driven.Drive("press Level; press Play; wait 4");

        Assert.Contains(heard, sound => sound.Contains("GamePlayMusic"));
    }

    [Fact]
    public void The_music_stops_when_moves_run_out_and_returns_when_extra_moves_reach_the_counter()
    {
        using var driven = new DrivenGame { Level = 12 };
        driven.Drive("home; press Level; press Play; lose");
        driven.App.Audio.Played += heard.Add;

        // Adds the moves straight to the state, without a purchase. The music must still be silent
        // after 1 second and be back after 2, so it waits for the moves to reach the counter.
        driven.App.Levels.Current!.State.AddMoves(5);
        driven.Drive("wait 1");
        Assert.DoesNotContain(heard, sound => sound.Contains("GamePlayMusic"));

        driven.Drive("wait 1");
        Assert.Contains(heard, sound => sound.Contains("GamePlayMusic"));
    }

    [Fact]
    public void The_jingle_of_a_lost_level_is_not_heard_at_home()
    {
        var clock = game.Clocks.Real;
        var mixer = new Mixer(clock);
        var library = new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), Log.Silent);
        var controls = new AudioController(mixer, library, game.SPrefs, clock);
        // Mutes the music, so that only the jingle is heard.
        controls.SetMusicVolume(0);
        var play = new BlockBoard("...|...|...", blocks: "").Play;
        // Has to listen before the play is given up, or the jingle would never start.
        new Match3SoundController(controls, clock).Listen(play);
        play.State.GiveUp();
        Assert.True(IsHeard());
        // Ending the play is the only thing that happens between the two checks, so it must be
        // what silences the jingle.
        play.Dispose();
        Assert.False(IsHeard());

        bool IsHeard()
        {
            // Waits first, because a sound that isn't ready yet would be missing from the mix and
            // look like silence.
            mixer.WaitForSounds();
            var samples = new float[2 * Sound.Rate];
            mixer.Mix(samples);
            // A stopped jingle fades for a moment, so only the later half counts.
            return samples[Sound.Rate..].Any(sample => Math.Abs(sample) > 0.001);
        }
    }

    [Fact]
    public void The_same_sound_plays_again_only_after_a_gap_but_another_plays_at_once()
    {
        audio.Play("Box");
        // The second Box comes 0.05 seconds after the first and is dropped, while Rope passes at
        // the same moment. The third comes 0.05 + 0.2 = 0.25 seconds after the first and is heard.
        game.Clocks.Advance(0.05);
        audio.Play("Box");
        audio.Play("Rope");
        game.Clocks.Advance(0.2);
        audio.Play("Box");

        Assert.Equal(["Box", "Rope", "Box"], heard);
    }
}
