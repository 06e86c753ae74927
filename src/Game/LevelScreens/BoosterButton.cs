/*
 * Shows one booster's picture, count and lock, and turns presses into calls on the shared
 * InLevelBoosters. The button keeps no selection of its own: Choose asks the boosters to select or
 * deselect, and their SelectionChanged brings Show, which reads the state anew. A press that
 * cannot be met because Select refuses is passed on through Missed.
 */
using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One booster for the board: pressed, it lies in the player's hand; pressed again, it is put back.</summary>
public sealed class BoosterButton : Button
{
    private const int MostShown = 99;
    /// <summary>
    /// A count of this value means that the supply has no end, so Show hides the badge.
    /// </summary>
    private const int Endless = int.MaxValue;

    public Match3BoosterType BoosterType { get; }

    private readonly InLevelBoosters boosters;
    private readonly Stage stage;
    private readonly Panel badge;
    private readonly Heading count;
    private readonly Sprite plus;
    private readonly Sprite? padlock;
    /// <summary>
    /// The running pulse, or null while the booster is not hinted.
    /// </summary>
    private NodeMotion? hint;

    /// <summary>The player wants one and has none.</summary>
    public event Action<Match3BoosterType>? Missed;

    public BoosterButton(Stage stage, InLevelBoosters boosters, Match3BoosterType type) : base(stage.Gallery["ui/Slot"])
    {
        (this.stage, this.boosters, BoosterType) = (stage, boosters, type);
        (Size, Corner) = (new(220, 224), 44);
        var icon = Content.Add(new Sprite(stage.Gallery[$"rewards/{type}"]) { Size = new(166) });
        badge = Content.Add(new Panel(stage.Gallery["ui/Badge"]) { Size = new(72), Place = new(88, 88) });
        count = badge.Add(new Heading(stage.Lettering, "", 44, Colour.Of("#75051f")) { Anchor = new(0.5f), Place = new(0, -2) });
        plus = badge.Add(new Sprite(stage.Gallery["ui/Plus"]) { Size = new(58), Anchor = new(0.5f), Place = new(0, -1) });
        if (!boosters.IsUnlocked(type))
        {
            // The lock is decided once, here. A padlock that is not null then serves as the mark
            // of a locked booster in Show and Choose.
            icon.Opacity = 0.3f;
            padlock = Content.Add(new Sprite(stage.Gallery["ui/Lock"]) { Size = new(110), Y = -18 });
            var level = Booster.Of(type)!.UnlockLevel.ToString(CultureInfo.InvariantCulture);
            Content.Add(new Label(stage.Lettering, $"Level {level}", 38) { Y = 66, Colour = Colour.Of("#6b3416") });
        }
        Pressed += Choose;
        boosters.SelectionChanged += Show;
        // The boosters' event holds a reference to this button, so the handler has to go when the
        // button's life ends.
        Life.Own(new Ending(() => boosters.SelectionChanged -= Show));
        // Show uses the badge, the count and the padlock, so it comes after all of them are set.
        Show();
    }

    /// <summary>Brings the button to what the player has now.</summary>
    public void Show()
    {
        var left = boosters.Count(BoosterType);
        Face = stage.Gallery[boosters.Selected == BoosterType ? "ui/SlotChosen" : "ui/Slot"];
        badge.Picture = stage.Gallery[left > 0 ? "ui/Badge" : "ui/BadgeGreen"];
        badge.Width = left > 9 ? 92 : 72;
        badge.IsVisible = left < Endless && padlock is null;
        // A count of 99 is written in full, while 100 becomes "99+" and takes the smaller type set
        // below.
        count.Text = left > MostShown ? $"{MostShown}+" : left.ToString(CultureInfo.InvariantCulture);
        count.FontSize = left > MostShown ? 34 : 44;
        count.IsVisible = left > 0;
        plus.IsVisible = left <= 0;
        // Show runs at each change of selection. The ??= keeps a pulse that already runs, so it
        // does not start over or run twice.
        if (boosters.Hinted.Contains(BoosterType)) hint ??= Content.Begin().Grow(1.1f, 0.3, AutoEase.SineInOut).Then().Shrink(1, 0.3, AutoEase.SineInOut).Loop();
        else EndHint();
    }

    private void EndHint()
    {
        // Stopping may catch the pulse between 1 and 1.1, so the scale is set back by hand, but
        // only if there was a pulse.
        hint?.Stop();
        if (hint is not null) Content.Scale = 1;
        hint = null;
    }

    private void Choose()
    {
        if (padlock is not null) padlock.Begin().Shake(8, 0.3);
        // A locked booster only shakes its padlock, and one that cannot be chosen now does
        // nothing, so neither raises Missed.
        if (padlock is not null || !boosters.CanChoose(BoosterType)) return;
        if (boosters.Selected == BoosterType) boosters.Deselect();
        else if (!boosters.Select(BoosterType)) Missed?.Invoke(BoosterType);
    }
}
