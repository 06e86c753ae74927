using System.Globalization;
using System.Numerics;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// A button for a booster, with the player's stock. It shows a plus if the stock is empty, and a padlock while it is locked.
/// </summary>
public abstract class BoosterSlot : Button
{
    private const int MaxShown = 99;
    private const double SecondsPerCount = 0.25;

    /// <summary>The stock in a play that uses up no boosters. It isn't shown.</summary>
    private const int UnlimitedStock = int.MaxValue;

    public Match3BoosterType BoosterType { get; }

    /// <summary>Raised when the player wants a booster and has none.</summary>
    public event Action<Match3BoosterType>? Missed;

    /// <summary>Whether the player hasn't unlocked the booster yet, or this level disables it.</summary>
    public bool IsLocked => notUnlockedBox is not null;

    /// <summary>Whether an empty slot offers a booster for an advertisement.</summary>
    public bool isWatchAdButtonShow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UpdateView();
        }
    }

    protected Ui Ui { get; }

    protected Panel Badge { get; }

    /// <summary>The number of boosters that the player has.</summary>
    protected abstract int Stock { get; }

    private readonly bool isBoosterDisabled;
    private readonly Heading boosterCountText;
    private readonly Sprite plus;
    private readonly Sprite ad;
    private readonly Sprite? notUnlockedBox;
    private Routine? counting;

    /// <summary>The number that the animation has counted up to, or null while it isn't running.</summary>
    private int? counted;

    /// <param name="isBoosterDisabled">Whether this level disables the booster.</param>
    protected BoosterSlot(Ui ui, Match3BoosterType type, Vector2 size, bool isLocked, bool isBoosterDisabled) : base(ui.Art["ui/Slot"])
    {
        Ui = ui;
        BoosterType = type;
        this.isBoosterDisabled = isBoosterDisabled;
        Name = type.ToString();
        Size = size;
        Corner = 44;
        var icon = Content.Add(new Sprite(ui.Art[$"rewards/{type}"]) { Size = new(size.X * 0.74f) });
        Badge = Content.Add(new Panel(ui.Art["ui/Badge"]) { Size = new(72), Place = size / 2 - new Vector2(24, 26) });
        boosterCountText = Badge.Add(new Heading(ui.Stage.Lettering, "", 44, Theme.Red.Rim) { Anchor = new(0.5f), Place = new(0, -2) });
        plus = Badge.Add(new Sprite(ui.Art["ui/Plus"]) { Size = new(58), Anchor = new(0.5f), Place = new(0, -1) });
        ad = Badge.Add(new Sprite(ui.Art["shop/WatchAd"]) { Size = new(100), Anchor = new(0.5f), Y = -6 });
        Pressed += OnButtonClick;
        ui.Game.MyDB.BoosterTypeAmountChange.Listen(UpdateData, Life);

        if (!isLocked && !isBoosterDisabled) return;
        icon.Opacity = 0.25f;
        notUnlockedBox = Content.Add(new Sprite(ui.Art["ui/Lock"]) { Size = new(104), Y = -22 });
        var unlockText = isBoosterDisabled ? ui.Texts["Boosters/Disabled"] : ui.Texts["Level/Lock", Booster.Of(type)!.UnlockLevel];
        Content.Add(new Label(ui.Stage.Lettering, unlockText, 44)
        {
            Y = 62,
            Colour = Ink.Cocoa,
            Outline = Colour.Of("#fff4e2"),
            OutlineWidth = 6,
        });
    }

    /// <summary>Counts up from 0, at most to the size of a pack, and then shows the whole stock.</summary>
    public void RefreshAfterBuy()
    {
        counting?.Stop();
        counting = Ui.Stage.Clocks.Real.Run(AnimateIncrease(), Life);
    }

    /// <summary>Shows the current stock.</summary>
    protected abstract void UpdateView();

    /// <summary>Shows the stock in the corner, or a plus or an advertisement's sign if it is empty.</summary>
    protected void ShowAmount(bool isShown = true)
    {
        var amount = counted is { } shownSoFar ? Math.Min(shownSoFar, Stock) : Stock;
        var isEmpty = counted is null && amount <= 0;
        Badge.Picture = Ui.Art[isEmpty ? "ui/BadgeGreen" : "ui/Badge"];
        Badge.Width = amount > 9 ? 92 : 72;
        Badge.IsVisible = isShown && amount != UnlimitedStock && !IsLocked;
        boosterCountText.Text = amount > MaxShown ? $"{MaxShown}+" : amount.ToString(CultureInfo.InvariantCulture);
        boosterCountText.FontSize = amount > MaxShown ? 34 : 44;
        boosterCountText.IsVisible = !isEmpty;
        plus.IsVisible = isEmpty && !isWatchAdButtonShow;
        ad.IsVisible = isEmpty && isWatchAdButtonShow;
    }

    private void UpdateData(DataAmountChangeArgs<Match3BoosterType> change)
    {
        Ui.Game.Log.Debug($"Update view {change.ItemType} current type {BoosterType}");
        if (change.ItemType == BoosterType) UpdateView();
    }

    /// <summary>Handles a press on the booster. Returns false if the player has none left.</summary>
    protected abstract bool Choose();

    private IEnumerable<Wait> AnimateIncrease()
    {
        for (counted = 0; counted <= Math.Min(Stock, BoosterPacks.Size); counted++)
        {
            UpdateView();
            if (counted > 0)
            {
                Ui.Stage.Sound("PowerGoInButton");
                Badge.DoClickAnimation();
            }
            yield return Wait.Seconds(SecondsPerCount);
        }
        counted = null;
        UpdateView();
    }

    private void OnButtonClick()
    {
        if (notUnlockedBox is not null)
        {
            notUnlockedBox.Begin().Shake(8, 0.3);
            Ui.Toast(isBoosterDisabled ? Ui.Texts["For this level, you can't use this booster"]
                : Ui.Texts["This booster will unlocked at level", Booster.Of(BoosterType)!.UnlockLevel]);
            return;
        }

        var hasBooster = Choose();
        if (!hasBooster) Missed?.Invoke(BoosterType);
    }
}
