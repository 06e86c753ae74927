/*
 * Checks the mixer by taking samples from it as a loudspeaker would, and the sound library by its
 * lengths, samples and log lines. Hear mixes the next stretch of time, so calls to it continue
 * where the last one ended, while the clock moves only when a test advances it. Sounds with known
 * levels are computed by Of, Wave and Steady. Sounds from files must be awaited with WaitForSounds
 * before their samples can be compared.
 */
using System.Collections.Concurrent;
using System.Text;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Platform;

public sealed class MixerTests
{
    private readonly Clock clock = new();
    private readonly Mixer mixer;
    /// <summary>
    /// Can take lines from several threads at once.
    /// </summary>
    private readonly ConcurrentQueue<string> loggedLines = new();
    private readonly Log log;

    public MixerTests()
    {
        mixer = new Mixer(clock);
        log = new Log((_, line) => loggedLines.Enqueue(line));
    }

    [Fact]
    public void A_loop_has_no_gap()
    {
        // 441 samples hold whole waves of 1000 Hz, so the wave must go on as if it never ended.
        mixer.Music.Play(Wave(1000, 441), loops: true);
        var heard = Hear(0.1);
        // Compares a sample with the one a whole loop earlier, which covers the seams between the
        // rounds.
        for (var i = 441; i < heard.Length; i++) Assert.Equal(heard[i - 441], heard[i], 0.001);
        // Silence would also have no gap, so the peak of the wave must be heard.
        Assert.InRange(heard.Max(), 0.49, 0.51);
    }

    [Fact]
    public void Effects_sound_together_and_never_beyond_the_limit()
    {
        // Equal waves that start together add up: 40 peaks of 0.5 would reach 20 without a limit.
        for (var i = 0; i < 40; i++) mixer.Effects.Play(Wave(1000, Sound.Rate));
        var heard = Hear(0.1);
        Assert.InRange(heard.Max(), 0.95, 1);
        Assert.All(heard, sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void The_old_music_fades_under_the_new_one()
    {
        var calm = Steady(0.2);
        var wild = Steady(0.6);
        mixer.PlayMusic(calm);
        Assert.Equal(0.2, Hear(0.1)[^1], 0.01);
        const double fade = 0.4;
        mixer.PlayMusic(wild, fade: fade);
        // Halfway through the fade both sounds count half: 0.1 + 0.3 = 0.4.
        Assert.Equal((0.2 + 0.6) / 2, Hear(fade / 2)[^1], 0.01);
        // Now 0.5 seconds have passed since the change, so the fade of 0.4 is over.
        Assert.Equal(0.6, Hear(0.3)[^1], 0.01);
        mixer.StopMusic(fade);
        Assert.Equal(0, Hear(0.5)[^1]);
    }

    [Fact]
    public void Music_that_is_asked_for_again_plays_on()
    {
        var rising = new short[Sound.Rate];
        // The level grows with time, so a heard level tells which place of the sound is playing.
        for (var i = 0; i < rising.Length; i++) rising[i] = (short)(i / 2);
        var sound = new Sound("rising", rising, rising);
        mixer.PlayMusic(sound);
        var before = Hear(0.5)[^1];
        mixer.PlayMusic(sound);
        // Had the music started again, the level would have fallen back to that of its first tenth
        // of a second.
        Assert.InRange(Hear(0.1)[^1], before + 0.01, 1);
    }

    [Fact]
    public void Music_gets_quieter_under_loud_sounds_and_comes_back()
    {
        mixer.Music.Play(Steady(0.5), loops: true);
        // Lasts half a second, so it still sounds after the 0.4 seconds heard first and has long
        // ended after the next three.
        mixer.Effects.Play(Of(Sound.Rate / 2, i => i % 2 == 0 ? 0.2 : -0.2));
        // The effect turns the music down to 40 percent. The effect's own samples cancel each other out.
        Assert.Equal(0.4 * 0.5, Hear(0.4)[^2..].Average(), 0.02);
        Assert.Equal(0.5, Hear(3)[^1], 0.01);
    }

    [Fact]
    public void Paused_music_is_silent_and_continues_afterwards()
    {
        // Looped, because the sound of one second would otherwise end before the music is resumed
        // and checked.
        mixer.Music.Play(Steady(0.5), loops: true);
        Hear(0.1);
        mixer.Music.IsPaused = true;
        Assert.Equal(0, Hear(1)[^1], 0.001);
        mixer.Music.IsPaused = false;
        Assert.Equal(0.5, Hear(0.5)[^1], 0.01);
    }

    [Fact]
    public void A_voice_ends_by_the_clock_even_without_a_loudspeaker()
    {
        // Nothing is mixed in this test, so only the clock can end the voice, whose sound lasts
        // one second.
        var voice = mixer.Effects.Play(Steady(0.5));
        clock.Advance(0.99);
        Assert.True(voice.IsPlaying);
        clock.Advance(0.02);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void A_loudspeaker_that_comes_later_plays_only_the_music()
    {
        for (var i = 0; i < 9; i++) mixer.Effects.Play(Steady(0.5));
        mixer.PlayMusic(Steady(0.6));
        // Without a fade the first music must be gone at once, and not be heard at 0.6 beneath the
        // second.
        mixer.PlayMusic(Steady(0.2), fade: 0);
        // The nine effects have started but were never mixed. If one were left, its level of 0.5
        // would be heard on top.
        mixer.DropMissedSounds();
        Assert.Equal(0.2, Hear(0.1).Max(), 0.01);
    }

    [Fact]
    public void Every_name_finds_its_file()
    {
        var folder = Path.Combine(AssetFolder.Find(), "sounds");
        // A line gives a name its files, and may then say how to play them: name = file|file -6 dB
        var files = File.ReadLines(Path.Combine(folder, "aliases.txt"))
            .Where(line => line.Contains(" = ") && !line.StartsWith('#'))
            .SelectMany(line => line.Split(" = ")[1].Split(' ')[0].Split('|'));
        Assert.All(files, file => Assert.True(File.Exists(Path.Combine(folder, $"{file}.ogg")), file));
        // A name without a usable file would have a length of 0.
        Assert.InRange(new SoundLibrary(folder, log)["Icebreak"].Seconds, 0.1, 3);
        Assert.Empty(loggedLines);
    }

    [Fact]
    public void The_length_of_a_sound_is_known_before_it_is_unpacked()
    {
        var library = new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), log);
        var seconds = library["WinningJingle"].Seconds;
        mixer.Effects.Play(library["WinningJingle"]);
        mixer.WaitForSounds();
        // The last samples of the file may be silent, so the sound may seem to end up to half a
        // second early.
        Assert.InRange(SecondsUntilSilence(Hear(seconds + 1)), seconds - 0.5, seconds);
    }

    [Fact]
    public void A_sound_plays_to_its_end_however_many_others_are_unpacked_meanwhile()
    {
        var folder = Path.Combine(AssetFolder.Find(), "sounds");
        var library = new SoundLibrary(folder, log);
        // What is heard of the jingle when nothing disturbs it serves as the measure for both
        // later comparisons.
        var alone = HearJingle();
        mixer.Effects.Play(library["WinningJingle"]);
        mixer.WaitForSounds();
        var first = Hear(1);
        // Happens one second into the jingle. The two seconds heard afterwards must join the first
        // without a changed sample.
        foreach (var file in Directory.GetFiles(folder, "*.ogg")) library.WarmUp(Path.GetFileNameWithoutExtension(file));
        Assert.Equal(alone, first.Concat(Hear(2)));
        LetJingleEnd();
        Assert.Equal(alone, HearJingle());

        float[] HearJingle()
        {
            mixer.Effects.Play(library["WinningJingle"]);
            mixer.WaitForSounds();
            var heard = Hear(3);
            LetJingleEnd();
            return heard;
        }

        // Long enough for the rest of the jingle to pass, so that the next one isn't mixed with
        // it.
        void LetJingleEnd() => Hear(10);
    }

    [Fact]
    public void The_games_music_repeats_without_a_gap()
    {
        var library = new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), log);
        var theme = library["MainTheme"];
        mixer.PlayMusic(theme);
        mixer.WaitForSounds();
        // Two seconds more than the music lasts, so that the first second of its repeat is
        // included.
        var heard = Hear(theme.Seconds + 2);
        var repeat = (int)Math.Round(theme.Seconds * Sound.Rate);
        // Two silent stretches would be equal as well, so the start must be audible.
        Assert.Contains(heard[..Sound.Rate], sample => Math.Abs(sample) > 0.01);
        Assert.Equal(heard[..Sound.Rate], heard[repeat..(repeat + Sound.Rate)]);
        Assert.Empty(loggedLines);
    }

    [Fact]
    public void Music_that_starts_at_a_later_bar_repeats_from_the_first()
    {
        var theme = new SoundLibrary(Path.Combine(AssetFolder.Find(), "sounds"), log)["GamePlayMusic"];
        mixer.PlayMusic(theme);
        mixer.WaitForSounds();
        var fromStart = Hear(62);
        mixer.StopMusic();
        // Lets the stopped music fade out, or it would be mixed into what is compared below.
        Hear(1);
        mixer.PlayMusic(theme, from: 60);
        mixer.WaitForSounds();
        var later = Hear(theme.Seconds - 60 + 2);

        // The music fades in for this long before the bar.
        const int fadeIn = (int)(0.03 * Sound.Rate);
        const int bar = 60 * Sound.Rate;
        // What lies behind the fade must match second 60 of the music when played from its start.
        Assert.Equal(fromStart[bar..(bar + Sound.Rate)], later[fadeIn..(fadeIn + Sound.Rate)]);
        // The first bar returns when the rest after second 60 has been played. With music of 100
        // seconds that would be 40.03 seconds after the start here.
        var repeat = fadeIn + (int)Math.Round(theme.Seconds * Sound.Rate) - bar;
        Assert.Equal(fromStart[..Sound.Rate], later[repeat..(repeat + Sound.Rate)]);
    }

    [Fact]
    public void A_sound_at_twice_its_pitch_is_higher_and_half_as_long()
    {
        mixer.Effects.Play(Wave(1000, Sound.Rate), pitch: 2);
        var heard = Hear(1);
        Assert.Equal(0.5, SecondsUntilSilence(heard), 0.01);
        // A wave crosses zero upwards once, so counting these crossings counts the waves.
        var waves = heard.Zip(heard.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
        // 2000 Hz for half a second.
        Assert.Equal(1000, waves, tolerance: 5.0);
    }

    [Fact]
    public void Music_that_was_stopped_leaves_no_file_open()
    {
        // Holds a link to the file behind every open handle of this process.
        const string openFiles = "/proc/self/fd";
        Assert.SkipUnless(Directory.Exists(openFiles), "Only Linux lists them.");
        using var folder = new TempFolder();
        // A copy under a path of its own can't be confused with a file that another test has open.
        File.Copy(Path.Combine(AssetFolder.Find(), "sounds/MainTheme.ogg"), folder.PathOf("theme.ogg"));
        var theme = new SoundLibrary(folder.Path, log)["theme"];
        for (var i = 0; i < 5; i++)
        {
            mixer.PlayMusic(theme);
            mixer.WaitForSounds();
            Hear(0.1);
            mixer.StopMusic();
            // Time for the stopped music to fade out before the next round.
            Hear(1);
        }
        mixer.PlayMusic(theme);
        mixer.WaitForSounds();
        // Only the music that plays now keeps the file open.
        Assert.Single(Directory.GetFiles(openFiles), file => new FileInfo(file).LinkTarget == folder.PathOf("theme.ogg"));
    }

    [Fact]
    public void A_broken_sound_is_silent_and_a_cut_one_ends_in_silence()
    {
        using var folder = new TempFolder();
        var whole = File.ReadAllBytes(Path.Combine(AssetFolder.Find(), "sounds/BellReach.ogg"));
        // The beginning of the file stays whole, so this sound can be opened but runs out of data
        // midway.
        File.WriteAllBytes(folder.PathOf("cut.ogg"), whole[..(whole.Length / 2)]);
        File.WriteAllText(folder.PathOf("broken.ogg"), "no sound at all");
        var library = new SoundLibrary(folder.Path, log);

        Assert.Equal((0, 0), (library["broken"].Seconds, library["missing"].Seconds));
        // One line for the broken file and one for the missing file; the cut one has not been
        // asked for yet.
        Assert.Equal(2, loggedLines.Count);
        foreach (var name in (string[])["broken", "missing", "cut"]) mixer.Effects.Play(library[name]);
        Assert.Equal(0, Hear(2)[^1]);
    }

    [Theory]
    [InlineData("theora", "holds a picture")]
    [InlineData("vorbis", "holds a picture")]
    [InlineData("Opus", "no Ogg Vorbis file")]
    public void A_file_that_holds_something_else_is_named(string kind, string fault)
    {
        using var folder = new TempFolder();
        var file = File.ReadAllBytes(Path.Combine(AssetFolder.Find(), "sounds/BellReach.ogg"));
        // Overwrites the name of the format in the first header. With "vorbis" that header stays
        // as it was, so in this case only the changed second page can give the file away.
        Encoding.ASCII.GetBytes(kind).CopyTo(file, 29);
        // The second page begins something else.
        file[63] = 2;
        File.WriteAllBytes(folder.PathOf("other.ogg"), file);
        Assert.Equal(0, new SoundLibrary(folder.Path, log)["other"].Seconds);
        Assert.Contains(fault, Assert.Single(loggedLines));
    }

    /// <summary>Mixes the next seconds, and returns their left channel.</summary>
    private float[] Hear(double seconds)
    {
        // Left and right samples alternate. Rounding before doubling keeps the length even, so
        // there are only whole pairs.
        var stereo = new float[2 * (int)(seconds * Sound.Rate)];
        // In pieces, as a loudspeaker requests them.
        for (var at = 0; at < stereo.Length; at += 1000) mixer.Mix(stereo.AsSpan(at, Math.Min(1000, stereo.Length - at)));
        return [.. stereo.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>
    /// If nothing but silence was heard, the index is -1 and the result lies just below zero.
    /// </summary>
    private static double SecondsUntilSilence(float[] heard) => (double)Array.FindLastIndex(heard, sample => sample != 0) / Sound.Rate;

    /// <summary>A sound of one second that doesn't change.</summary>
    private static Sound Steady(double level) => Of(Sound.Rate, _ => level);

    private static Sound Wave(double frequency, int length) => Of(length, i => 0.5 * Math.Sin(i * frequency * 2 * Math.PI / Sound.Rate));

    private static Sound Of(int length, Func<int, double> level)
    {
        // A level of 1 becomes the highest short. Both channels share the same samples, so
        // listening to the left one is enough.
        var samples = Enumerable.Range(0, length).Select(i => (short)(level(i) * short.MaxValue)).ToArray();
        return new Sound("test", samples, samples);
    }
}
