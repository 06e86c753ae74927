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
        string[] names = [.. Enum.GetNames<AudioName>(), .. Enum.GetNames<UIAudioClipEnum>(), .. Enum.GetNames<GameplayAudioClipEnum>()];
        Assert.Equal(["None"], names.Where(name => !audio.Sounds.Has(name)).Distinct());
    }

    [Theory]
    [InlineData(MyAudioPlayType.Multiple, 0, false)]
    [InlineData(MyAudioPlayType.Frame, 0, true)]
    [InlineData(MyAudioPlayType.Frame, 0.02, false)]
    [InlineData(MyAudioPlayType.Single, 0.02, true)]
    public void Repeats_that_share_a_voice_leave_room_for_other_sounds(MyAudioPlayType mode, double pause, bool isRoomLeft)
    {
        for (var i = 0; i < 30; i++)
        {
            audio.Play(AudioName.ChestOpenClip, mode);
            game.Clocks.Advance(pause);
        }
        audio.PlayShort(AudioName.BellReach);
        Assert.Equal(isRoomLeft, heard.Remove("BellReach"));

        audio.StopSound(AudioName.ChestOpenClip);
        audio.PlayShort(AudioName.BellReach);
        Assert.Contains("BellReach", heard);
    }

    [Fact]
    public void The_end_of_a_pause_leaves_off_what_the_player_has_switched_off()
    {
        audio.SetMusicVolume(0);
        audio.SetSfxVolume(0);
        foreach (var isPaused in (bool[])[true, false])
        {
            audio.PauseMusic(isPaused);
            audio.PauseSfx(isPaused);
        }
        audio.PlaySFX(UIAudioClipEnum.ButtonClick);

        Assert.Equal((0, 0, 0), (audio.Mixer.Music.Volume, audio.Mixer.Effects.Volume, heard.Count));
    }

    [Fact]
    public void Paused_music_fades_before_it_stands_still_and_comes_back_as_loud_as_it_was()
    {
        audio.PauseMusic(true);
        game.Clocks.Advance(0.1);
        Assert.False(audio.Mixer.Music.IsPaused);
        game.Clocks.Advance(0.2);
        Assert.True(audio.Mixer.Music is { IsPaused: true, Volume: 0 });
        audio.PauseMusic(false);
        game.Clocks.Advance(0.3);
        Assert.True(audio.Mixer.Music is { IsPaused: false, Volume: 1 });
    }

    [Fact]
    public void Whoever_stops_the_music_hears_when_it_has_faded()
    {
        audio.SetMusic(MusicName.WinnigSound);
        audio.StopSong(() => heard.Add("nothing played"));
        audio.MusicEnabled = true;
        audio.StopSong(() => heard.Add("faded"));
        game.Clocks.Advance(0.3);
        Assert.Equal(["nothing played", "GamePlayMusic"], heard);
        game.Clocks.Advance(0.2);
        Assert.Equal("faded", heard[^1]);
    }
}
