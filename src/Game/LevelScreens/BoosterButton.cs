using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One booster for the board: pressed, it lies in the player's hand; pressed again, it is put back.</summary>
public sealed class BoosterButton : Button
{
    private const int MostShown = 99;
    private const int Endless = int.MaxValue;

    private readonly InLevelBoosters boosters;
    private readonly Match3BoosterType type;
    private readonly Stage stage;
    private readonly Panel badge;
    private readonly Heading count;
    private readonly Sprite plus;
    private NodeMotion? hint;

    /// <summary>The player wants one and has none.</summary>
    public event Action<Match3BoosterType>? Missed;

    public BoosterButton(Stage stage, InLevelBoosters boosters, Match3BoosterType type) : base(stage.Gallery["ui/Slot"])
    {
        (this.stage, this.boosters, this.type) = (stage, boosters, type);
        (Size, Corner) = (new(220, 224), 44);
        Content.Add(new Sprite(stage.Gallery[$"rewards/{type}"]) { Size = new(166) });
        badge = Content.Add(new Panel(stage.Gallery["ui/Badge"]) { Size = new(72), Place = new(88, 88) });
        count = badge.Add(new Heading(stage.Lettering, "", 44, Colour.Of("#75051f")) { Anchor = new(0.5f), Place = new(0, -2) });
        plus = badge.Add(new Sprite(stage.Gallery["ui/Plus"]) { Size = new(58), Anchor = new(0.5f), Place = new(0, -1) });
        Pressed += Choose;
        boosters.SelectionChanged += Show;
        Life.Own(new Ending(() => boosters.SelectionChanged -= Show));
        Show();
    }

    /// <summary>Brings the button to what the player has now.</summary>
    public void Show()
    {
        var left = boosters.Count(type);
        Face = stage.Gallery[boosters.Selected == type ? "ui/SlotChosen" : "ui/Slot"];
        badge.Picture = stage.Gallery[left > 0 ? "ui/Badge" : "ui/BadgeGreen"];
        badge.Width = left > 9 ? 92 : 72;
        badge.IsVisible = left < Endless;
        count.Text = left > MostShown ? $"{MostShown}+" : left.ToString(CultureInfo.InvariantCulture);
        count.FontSize = left > MostShown ? 34 : 44;
        count.IsVisible = left > 0;
        plus.IsVisible = left <= 0;
        if (boosters.Hinted.Contains(type)) hint ??= Content.Begin().Grow(1.1f, 0.3, AutoEase.SineInOut).Then().Shrink(1, 0.3, AutoEase.SineInOut).Loop();
        else EndHint();
    }

    private void EndHint()
    {
        hint?.Stop();
        if (hint is not null) Content.Scale = 1;
        hint = null;
    }

    private void Choose()
    {
        if (boosters.Selected == type) boosters.Deselect();
        else if (!boosters.Select(type)) Missed?.Invoke(type);
    }
}
