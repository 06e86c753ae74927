/*
 * Checks the audio of a game driven by a clock that the tests move by hand, so fades and repeats
 * need no real waiting. The constructor wires a mixer and a controller to that clock and records
 * the name of each sound reported by Played. Tests then act on the controller, advance the clock
 * and compare volumes or the recorded names. The tests of the music plan and of variety call those
 * classes directly.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.App;

public sealed class AudioTests : IDisposable
{
    private readonly GameRoot game = new();
    private readonly AudioController audio;
    /// <summary>
    /// Some tests add their own callback markers to this list, so that it also shows the order of
    /// callbacks and sounds.
    /// </summary>
    private readonly List<string> heard = [];

    public AudioTests()
    {
        var sounds = new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), Log.Silent);
        audio = new(new Mixer(game.Clocks.Real), sounds, game.SPrefs, game.Clocks.Real);
        audio.Played += heard.Add;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_name_has_a_sound()
    {
        // Distinct is needed because the same name may occur in more than one of the enums.
        string[] names = [.. Enum.GetNames<AudioName>(), .. Enum.GetNames<UIAudioClipEnum>(), .. Enum.GetNames<GameplayAudioClipEnum>()];
        Assert.Equal(["None"], names.Where(name => !audio.Sounds.Has(name)).Distinct());
    }

    [Theory]
    [InlineData(MyAudioPlayType.Multiple, 0, false)]
    [InlineData(MyAudioPlayType.Frame, 0, true)]
    [InlineData(MyAudioPlayType.Frame, 0.02, false)]
    [InlineData(MyAudioPlayType.Single, 0.02, true)]
    public void Only_repeats_that_share_a_voice_leave_room_for_other_sounds(MyAudioPlayType mode, double pause, bool sharesVoice)
    {
        // More plays than there are voices.
        for (var i = 0; i < 30; i++)
        {
            // With no pause all 30 plays fall on one instant, which Frame merges into one voice. A
            // pause of 0.02 gives each play its own instant, so Frame fills the voices, while
            // Single still shares one.
            audio.Play(AudioName.ChestOpenClip, mode);
            game.Clocks.Advance(pause);
        }
        audio.PlayShort(AudioName.BellReach);
        Assert.Equal(sharesVoice, heard.Contains("BellReach"));
        // Without this, a BellReach heard above would satisfy the last assertion.
        heard.Clear();

        audio.StopSound(AudioName.ChestOpenClip);
        audio.PlayShort(AudioName.BellReach);
        Assert.Contains("BellReach", heard);
    }

    [Fact]
    public void Sounds_that_the_player_has_switched_off_stay_off_after_a_pause()
    {
        audio.SetMusicVolume(0);
        audio.SetSfxVolume(0);
        // Pauses and then resumes, since it is the resume that could wrongly bring back a volume
        // above 0.
        foreach (var isPaused in (bool[])[true, false])
        {
            audio.PauseMusic(isPaused);
            audio.PauseSfx(isPaused);
        }
        audio.PlaySFX(UIAudioClipEnum.ButtonClick);

        Assert.Equal((0, 0, 0), (audio.Mixer.Music.Volume, audio.Mixer.Effects.Volume, heard.Count));
    }

    [Fact]
    public void Paused_music_fades_out_and_resumes_at_its_old_volume()
    {
        audio.PauseMusic(true);
        game.Clocks.Advance(0.1);
        // The pause takes hold only when the fade has ended: not yet at 0.1 seconds, but by 0.3.
        Assert.False(audio.Mixer.Music.IsPaused);
        game.Clocks.Advance(0.2);
        Assert.True(audio.Mixer.Music is { IsPaused: true, Volume: 0 });
        audio.PauseMusic(false);
        game.Clocks.Advance(0.3);
        Assert.True(audio.Mixer.Music is { IsPaused: false, Volume: 1 });
    }

    [Fact]
    public void Levels_use_three_pieces_in_turn_and_each_level_or_retry_starts_one_part_later()
    {
        var plan = new MusicPlan(() => new(2027, 3, 1, 12, 0, 0));
        // The expected part is (level - 1 + tries) modulo 4, and the piece goes by the level
        // modulo 3. Level 4 therefore has the first piece again, but from its fourth part.
        Assert.Equal(("GamePlayMusic", 0), MusicOf(level: 1, tries: 0));
        // One part at tempo 84 lasts 8 * 4 * 60 / 84 = 22.857 seconds.
        Assert.Equal(("GamePlayMusicLazy", SecondsOf(parts: 1, tempo: 84)), MusicOf(level: 2, tries: 0));
        Assert.Equal(("GamePlayMusicBusy", SecondsOf(parts: 2, tempo: 124)), MusicOf(level: 3, tries: 0));
        Assert.Equal(("GamePlayMusic", SecondsOf(parts: 3, tempo: 96)), MusicOf(level: 4, tries: 0));
        // After the fourth part comes the first again.
        Assert.Equal(("GamePlayMusic", 0), MusicOf(level: 4, tries: 1));

        // A part has eight bars of four beats.
        static double SecondsOf(int parts, int tempo) => Math.Round(parts * 8 * 4 * 60.0 / tempo, 3);

        (string Piece, double From) MusicOf(int level, int tries)
        {
            // The plan must enter the level before it is read, as the piece and the start depend
            // on it.
            plan.EnterLevel(level, tries);
            return (plan[MusicName.GameMusic].Piece, Math.Round(plan[MusicName.GameMusic].From, 3));
        }
    }

    [Theory]
    [InlineData(5, "MainThemeEvening")]
    [InlineData(6, "MainTheme")]
    [InlineData(17, "MainTheme")]
    [InlineData(18, "MainThemeEvening")]
    public void Home_has_music_for_the_evening(int hour, string piece) =>
        Assert.Equal(piece, new MusicPlan(() => new(2027, 3, 1, hour, 0, 0))[MusicName.MainTheme].Piece);

    [Fact]
    public void A_name_with_several_sounds_never_plays_the_same_one_twice_in_a_row()
    {
        // One instance serves all 50 picks, because avoiding a repeat depends on the pick before.
        var variety = new Variety();
        var sounds = audio.Sounds.AllOf("CandyLand");
        Assert.Equal(3, sounds.Count);
        var chosen = Enumerable.Range(0, 50).Select(_ => variety.Choose("CandyLand", sounds).Name).ToList();
        Assert.Equal(sounds.Count, chosen.Distinct().Count());
        // Pairs each pick with the one after it, which gives 49 pairs.
        Assert.All(chosen.Zip(chosen.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Stopping_the_music_calls_back_when_it_has_faded()
    {
        audio.SetMusic(MusicName.WinnigSound);
        // No music is playing yet, so this calls back at once.
        audio.StopSong(() => heard.Add("stopped at once"));
        // This starts the level's piece, because the winning sound has none of its own.
        audio.MusicEnabled = true;
        audio.StopSong(() => heard.Add("faded"));
        // The fade is still running at 0.3 seconds and has ended by 0.5, so the callback must be
        // missing here and come last below.
        game.Clocks.Advance(0.3);
        Assert.Equal(["stopped at once", "GamePlayMusic"], heard);
        game.Clocks.Advance(0.2);
        Assert.Equal("faded", heard[^1]);
    }
}
