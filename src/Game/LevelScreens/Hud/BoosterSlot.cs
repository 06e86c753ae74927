using System.Globalization;
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A booster that can be pressed, with how many the player has: a plus when there is none, a padlock before its level.</summary>
public abstract class BoosterSlot : Button
{
    private const int MostShown = 99;
    private const int Endless = int.MaxValue;

    public Match3BoosterType BoosterType { get; }

    /// <summary>The player wants one and has none.</summary>
    public event Action<Match3BoosterType>? Missed;

    /// <summary>The player wants one before its level.</summary>
    public event Action<Match3BoosterType>? Refused;

    protected Stage Stage { get; }

    protected Panel Badge { get; }

    /// <summary>Its level is still to come, or this one switches it off.</summary>
    public bool IsLocked => padlock is not null;

    private readonly bool isDisabled;
    private readonly Heading count;
    private readonly Sprite plus;
    private readonly Sprite? padlock;

    /// <param name="isDisabled">This level switches it off.</param>
    protected BoosterSlot(Stage stage, Match3BoosterType type, Vector2 size, bool isLocked, bool isDisabled) : base(stage.Gallery["ui/Slot"])
    {
        (Stage, BoosterType, this.isDisabled) = (stage, type, isDisabled);
        (Name, Size, Corner) = (type.ToString(), size, 44);
        var icon = Content.Add(new Sprite(stage.Gallery[$"rewards/{type}"]) { Size = new(size.X * 0.74f) });
        Badge = Content.Add(new Panel(stage.Gallery["ui/Badge"]) { Size = new(72), Place = size / 2 - new Vector2(24, 26) });
        count = Badge.Add(new Heading(stage.Lettering, "", 44, Colour.Of("#75051f")) { Anchor = new(0.5f), Place = new(0, -2) });
        plus = Badge.Add(new Sprite(stage.Gallery["ui/Plus"]) { Size = new(58), Anchor = new(0.5f), Place = new(0, -1) });
        Pressed += Answer;
        if (!isLocked && !isDisabled) return;
        icon.Opacity = 0.25f;
        padlock = Content.Add(new Sprite(stage.Gallery["ui/Lock"]) { Size = new(104), Y = -22 });
        var why = isDisabled ? stage.Texts["Boosters/Disabled"] : stage.Texts["Level/Number", Booster.Of(type)!.FreeLevel];
        Content.Add(new Label(stage.Lettering, why, 44)
        {
            Y = 62,
            Colour = Ink.Cocoa,
            Outline = Colour.Of("#fff4e2"),
            OutlineWidth = 6,
        });
    }

    protected void ShowAmount(int amount)
    {
        Badge.Picture = Stage.Gallery[amount > 0 ? "ui/Badge" : "ui/BadgeGreen"];
        Badge.Width = amount > 9 ? 92 : 72;
        Badge.IsVisible = amount < Endless && !IsLocked;
        count.Text = amount > MostShown ? $"{MostShown}+" : amount.ToString(CultureInfo.InvariantCulture);
        count.FontSize = amount > MostShown ? 34 : 44;
        (count.IsVisible, plus.IsVisible) = (amount > 0, amount <= 0);
    }

    /// <summary>The player wants it. False: there is none.</summary>
    protected abstract bool Choose();

    private void Answer()
    {
        if (padlock is not null)
        {
            padlock.Begin().Shake(8, 0.3);
            if (!isDisabled) Refused?.Invoke(BoosterType);
        }
        else if (!Choose()) Missed?.Invoke(BoosterType);
    }
}
