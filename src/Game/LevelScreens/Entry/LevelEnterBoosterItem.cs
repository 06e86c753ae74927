/*
 * Keeps one booster's chosen state before a level and draws what depends on it. Choose flips
 * IsSelected, and UpdateView then derives the checkmark, the unlimited sign, the remaining time,
 * the amount and the tutorial arrow from IsSelected, Stock and the booster's timer. Nothing is
 * spent here: LevelEnterPopup reads IsSelected and IsUnlimited when the player starts the level.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A booster to start the level with. A press selects or deselects it. An unlimited booster is always used.</summary>
public sealed class LevelEnterBoosterItem : BoosterSlot
{
    public bool IsSelected { get; private set; }

    /// <summary>
    /// A locked booster does not count as unlimited, even while its timer runs.
    /// </summary>
    public bool IsUnlimited => !IsLocked && UnlimitedTimeLeft > TimeSpan.Zero;

    protected override int Stock => Ui.Game.MyDB.GetRewardData(BoosterType);

    private TimeSpan UnlimitedTimeLeft => Ui.Game.Timers.Left(GetBoosterTimer(BoosterType));

    private readonly Sprite check;
    private readonly Sprite unlimitedIcon;
    private readonly Chip timeArea;
    private Sprite? tutorialArrow;
    private Action? tutorialCompleteCallback;

    public LevelEnterBoosterItem(Ui ui, Match3BoosterType type, bool isLocked = false, bool isDisabled = false)
        : base(ui, type, new(236), isLocked, isDisabled)
    {
        check = Content.Add(new Sprite(ui.Art["ui/Checkmark"]) { Place = new(90, 90), Size = new(92) });
        unlimitedIcon = Content.Add(new Sprite(ui.Art["rewards/Unlimited"]) { Place = new(84, -96), Size = new(96, 66) });
        timeArea = Content.Add(new Chip(ui, "ui/Stopwatch", "", ChipLook.Dark, 230) { Y = 96, Scale = 0.92f });
        Pressed += EndTutorialMode;
        ui.Follow(this, UpdateView);
    }

    /// <summary>Returns the name of the timer that runs while the booster is unlimited.</summary>
    public static string GetBoosterTimer(Match3BoosterType type) => $"{type}BoosterTimer";

    /// <summary>Points an arrow at the booster until it is pressed, or until <see cref="EndTutorialMode"/>.</summary>
    public void SetTutorialMode(Action completed)
    {
        // Stored before the early return, so a second call swaps the callback and keeps the arrow
        // that is already there.
        tutorialCompleteCallback = completed;
        if (tutorialArrow is not null) return;
        tutorialArrow = Content.Add(Ui.Picture("ui/Arrow", 110));
        tutorialArrow.Turn = -90;
        tutorialArrow.Y = -150;
        tutorialArrow.Tint = Colour.Of("#ff3d8ad0");
        tutorialArrow.Begin(Ui.Stage.Clocks.Real).MoveBy(0, 25, 0.5, AutoEase.Linear).Then().MoveBy(0, -25, 0.5, AutoEase.Linear).Loop();
        UpdateView();
    }

    /// <summary>Selects the booster, as a press would. Does nothing if it is locked, used up or already selected.</summary>
    public void PreSelect()
    {
        if (!IsLocked && !IsSelected) Choose();
    }

    protected override bool Choose()
    {
        // An unlimited booster accepts the press without touching IsSelected, as it joins the
        // level anyway.
        if (IsUnlimited) return true;
        // With a stock of 0 a booster cannot be selected, but one that is already selected can
        // still be deselected.
        if (Stock <= 0 && !IsSelected) return false;
        IsSelected = !IsSelected;
        UpdateView();
        // Pops whichever of the two has just appeared: the checkmark after selecting, the amount
        // badge after deselecting.
        Node shown = IsSelected ? check : Badge;
        shown.Scale = 0.4f;
        shown.Grow(1, 0.2, AutoEase.BackOut);
        if (IsSelected) Ui.ItemMover.PlayHitParticle(ToSurface(Size / 2));
        return true;
    }

    protected override void UpdateView()
    {
        var isUnlimited = IsUnlimited;
        unlimitedIcon.IsVisible = isUnlimited;
        timeArea.IsVisible = isUnlimited;
        if (isUnlimited) timeArea.Words = Ui.TimeLeft(UnlimitedTimeLeft);
        Face = Ui.Art[IsSelected || isUnlimited ? "ui/SlotChosen" : "ui/Slot"];
        check.IsVisible = IsSelected && !isUnlimited;
        tutorialArrow?.IsVisible = !IsSelected && !isUnlimited && Stock > 0;
        ShowAmount(isShown: !IsSelected && !isUnlimited);
    }

    public void EndTutorialMode()
    {
        // The fields are cleared before the callback runs, so it fires at most once for each
        // SetTutorialMode, and a callback that starts a new tutorial is not undone. Repeated calls
        // do nothing, which matters because LevelEnterPopup ends the tutorial on a press of any
        // booster.
        var completed = tutorialCompleteCallback;
        tutorialArrow?.Remove();
        tutorialArrow = null;
        tutorialCompleteCallback = null;
        completed?.Invoke();
    }
}
