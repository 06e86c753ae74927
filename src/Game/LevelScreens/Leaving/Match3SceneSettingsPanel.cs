/*
 * Opens a small menu over the settings button, with switches for music and sound and a button to
 * leave. The constructor stacks all the buttons at one point, InAnimation spreads them out, and
 * OutEffectAnim draws them back while they fade. The switches keep no state of their own: IsOn
 * reads the stored volume each time.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The buttons for music, sounds and leaving, which drop out of the settings button. The level is paused meanwhile.</summary>
public sealed class Match3SceneSettingsPanel : Popup
{
    private const float ButtonSize = 124;
    private const float ButtonDistance = 140;
    private const float MaxSilentVolume = 0.1f;

    public Button MusicButtonComponent { get; }

    public Button SoundButtonComponent { get; }

    public Button ExitButton { get; }

    public Match3SceneSettingsPanel(Ui ui, AudioController audio, Node settingsButton, Action leave) : base(ui, new Node())
    {
        PausesPlay = true;
        ClosesOnPressBeside = true;
        BlackBG.Colour = Colour.Of("#2a0a3070");
        // The body's origin is the middle of the settings button, so the close button covers it
        // and the others start from there.
        Body.Place = settingsButton.ToSurface(settingsButton.Size / 2);
        ExitButton = Body.Add(ui.RoundButton("Leave", "ui/Home", Exit, Tint.Red, ButtonSize));
        SoundButtonComponent = AddSwitch("Sound", DBKeys.SoundVolume, SoundButtonClick);
        MusicButtonComponent = AddSwitch("Music", DBKeys.MusicVolume, MusicButtonClick);
        Body.Add(ui.RoundButton("Close", "ui/Settings", Close, size: settingsButton.Width));

        void SoundButtonClick() => audio.SetSfxVolume(IsOn(DBKeys.SoundVolume) ? 0 : 1);

        void MusicButtonClick() => audio.SetMusicVolume(IsOn(DBKeys.MusicVolume) ? 0 : 1);

        void Exit()
        {
            // The panel is closed before the caller's leave action runs.
            Close();
            leave();
        }
    }

    protected override void InAnimation()
    {
        // The array's order sets the places: music ends at 140, sound at 280 and leaving at 420
        // below the origin.
        foreach (var (i, button) in new[] { MusicButtonComponent, SoundButtonComponent, ExitButton }.Index())
            button.MoveTo(-6, (i + 1) * ButtonDistance, 0.3, AutoEase.BackOut);
    }

    protected override double OutEffectAnim()
    {
        foreach (var button in Body.Children) button.MoveTo(0, 0, 0.16).FadeOut(0.16);
        // Must match the length of the moves and fades above.
        return 0.16;
    }

    private Button AddSwitch(string name, string key, Action press)
    {
        var button = Body.Add(Ui.RoundButton(name, $"ui/{name}", size: ButtonSize));
        // A red line crosses out what is off.
        var lineObject = button.Content.Add(
            new Row(Gap.None) { Size = new(104, 16), Fill = Colour.Of("#f2283c"), Corner = 16, Turn = 45 });
        lineObject.IsVisible = !IsOn(key);
        button.Pressed += press;
        // Added after press, so that the line is set from the volume as the switch has left it.
        button.Pressed += () => lineObject.IsVisible = !IsOn(key);
        return button;
    }

    /// <summary>
    /// A volume that was never stored counts as 1, so as on; exactly 0.1 counts as off.
    /// </summary>
    private bool IsOn(string key) => Ui.Game.SPrefs.GetFloat(key, 1) > MaxSilentVolume;
}
