using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A progress bar with chests. A chest that is reached wiggles until it is claimed. A press on any other shows what is in it. With a single
/// chest, the bar shows the numbers: 186/300.
/// </summary>
public sealed class ChestBar : Node
{
    /// <summary>The seconds that a jar takes to open after it was claimed.</summary>
    public const double JarOpening = 0.8;

    private const float ChestSize = 140;
    private const float IconSize = 130;

    /// <summary>
    /// Raised when the player wants to claim a chest, with its number from 0. Claim it, and call <see cref="Show"/> again.
    /// </summary>
    public event Action<int>? ClaimPressed;

    /// <summary>
    /// Returns whether a chest stays closed even when it is reached. A press on it then still raises <see cref="ClaimPressed"/>.
    /// </summary>
    public Func<int, bool>? IsHeldBack { get; set; }

    /// <summary>Whether a chest that isn't held back can be claimed even below its goal: the progress may have gone down again.</summary>
    public bool CanClaimBelowGoal { get; init; }

    /// <summary>The text on a full bar with a single chest, instead of the numbers.</summary>
    public Words? FullText { get; init; }

    /// <summary>Returns how full the bar is at some progress. By default, it fills evenly from chest to chest.</summary>
    public Func<double, float>? Filling { get; set; }

    public IReadOnlyList<Button> Chests => [.. chestViews.Select(view => view.Button)];

    /// <summary>The picture of what is collected, if there is one.</summary>
    public Sprite? Icon { get; }

    private readonly Ui ui;
    private readonly IReadOnlyList<ChestStop> stops;
    private readonly ProgressBar bar;
    private readonly List<ChestView> chestViews = [];
    private readonly Heading? count;
    private Motion? fillMotion;
    private double shownProgress;

    /// <param name="stops">The chests, in the order of their goals.</param>
    /// <param name="icon">The picture of what is collected. It is at the start of the bar.</param>
    public ChestBar(Ui ui, IReadOnlyList<ChestStop> stops, float width, Picture? icon = null, ProgressFill fill = ProgressFill.Green)
    {
        this.ui = ui;
        this.stops = stops;
        Clock = ui.Stage.Clocks.Real;
        var hasMany = stops.Count > 1;
        Size = new(width, hasMany ? 200 : ChestSize);

        var left = icon is null ? 0 : IconSize / 2;
        var y = hasMany ? 118 : ChestSize / 2;
        bar = Add(new ProgressBar(ui.Stage, width - left - ChestSize / 2, fill) { Pivot = new(0, 0.5f), Place = new(left, y) });
        if (icon is not null)
        {
            Icon = Add(new Sprite(icon) { Place = new(left, y), Size = new(IconSize) });
            if (hasMany)
            {
                count = Icon.Add(ui.Heading(""));
                count.Anchor = new(0.5f, -0.1f);
            }
        }

        foreach (var (i, stop) in stops.Index())
        {
            var view = new ChestView(ui, stop, i, hasMany) { Place = new(left + bar.Width * PlaceOf(i), ChestSize / 2) };
            view.Pressed += () => Press(i);
            chestViews.Add(Add(view));
        }
        Show(0);
    }

    /// <summary>Turns the bar gold, because there is nothing left to do.</summary>
    public void Gild() => bar.Add(new ProgressBar(ui.Stage, bar.Width, ProgressFill.Gold) { Anchor = new(0.5f), Value = 1 });

    /// <param name="isClaimed">Returns whether the chest with a number is claimed. By default, none is.</param>
    /// <param name="seconds">The time that the bar takes to reach the new progress.</param>
    public void Show(int progress, Func<int, bool>? isClaimed = null, double seconds = 0)
    {
        fillMotion?.Stop();
        var from = shownProgress;
        var claimed = stops.Select((_, i) => isClaimed?.Invoke(i) ?? false).ToList();
        var isHeldBack = stops.Select((_, i) => IsHeldBack?.Invoke(i) ?? false).ToList();
        var reachedAt = stops.Select((stop, i) => CanClaimBelowGoal && !isHeldBack[i] ? Math.Min(stop.Goal, progress) : stop.Goal).ToList();
        if (seconds > 0 && progress > from) ui.Stage.Sound("event_collection_progressBarLoop");

        fillMotion = Begin().Change(seconds, t =>
        {
            shownProgress = double.Lerp(from, progress, t);
            bar.Value = Filling?.Invoke(shownProgress) ?? ShareOf(shownProgress);
            count?.Text = $"{(int)shownProgress}";
            if (stops is [var only])
                bar.Words = shownProgress >= only.Goal && FullText is { } full
                    ? full : $"{Math.Min((int)shownProgress, only.Goal)}/{only.Goal}";
            foreach (var (i, view) in chestViews.Index()) view.Show(isReached: shownProgress >= reachedAt[i] && !isHeldBack[i], claimed[i]);
        });
    }

    private float PlaceOf(int number) => stops[number].Place ?? (number + 1f) / stops.Count;

    // The icon hides the start of the bar, so any progress begins beyond it.
    private float ShareOf(double progress)
    {
        var hidden = Icon is null || progress <= 0 ? 0 : Math.Min(IconSize / 2 / bar.Width, PlaceOf(0));
        var share = 0.0;
        for (var i = 0; i < stops.Count; i++)
        {
            var previousGoal = i == 0 ? 0 : stops[i - 1].Goal;
            var start = i == 0 ? hidden : PlaceOf(i - 1);
            share += ShareBetween(previousGoal, stops[i].Goal, progress) * (PlaceOf(i) - start);
        }
        return hidden + (float)share;
    }

    private static double ShareBetween(int previousGoal, int goal, double progress)
    {
        if (progress >= goal) return 1;
        return progress <= previousGoal ? 0 : (progress - previousGoal) / (goal - previousGoal);
    }

    private void Press(int number)
    {
        var isReady = chestViews[number].IsReady;
        var asksToClaim = isReady || (shownProgress >= stops[number].Goal && IsHeldBack?.Invoke(number) == true);
        if (asksToClaim) ClaimPressed?.Invoke(number);
        if (!isReady) ui.Rewards.OnShowPopUpInformation(stops[number].Rewards, chestViews[number].Button, stops[number].Note);
    }

    /// <summary>A chest, with its goal, a button or a tick below it.</summary>
    private sealed class ChestView : Node
    {
        public event Action? Pressed;

        public SpriteButton Button { get; }

        public bool IsReady { get; private set; }

        private readonly Ui ui;
        private readonly ChestStop stop;
        private readonly Sprite glow;
        private readonly Row goal;
        private readonly TextButton claim;
        private readonly Sprite tick;
        private readonly bool hasRowBelow;
        private readonly BarJar? jar;
        private Motion? wiggle;

        public ChestView(Ui ui, ChestStop stop, int number, bool hasRowBelow)
        {
            this.ui = ui;
            this.stop = stop;
            this.hasRowBelow = hasRowBelow;
            glow = Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = new(ChestSize * 1.9f) });
            // The picture of a jar has empty space around it, so that the lid can fly.
            var size = stop.Jar is null ? ChestSize : ChestSize * 1.2f;
            Button = Add(new SpriteButton(Face(isOpen: false)) { Name = $"Chest {number + 1}", Size = new(size) });
            if (stop is { Chest: null, Rewards: [var reward, ..] })
                Button.Content.Add(ui.Heading(RewardCell.InMinutes(ui.Texts, reward), TypeSize.Small)).Y = ChestSize * 0.26f;
            if (stop.Jar is not null) jar = Add(new BarJar(ui, stop, Button));

            goal = Add(new Row(Gap.None, ui.Text($"{stop.Goal}", TypeSize.Tiny))
            {
                Y = 92,
                MinSize = new(88, 48),
                Padding = new(Gap.Small, 0),
                Fill = Colour.Of("#fffaf0"),
                Border = Ink.Caramel,
                Corner = 24,
            });
            claim = Add(new TextButton(ui.Stage, Tint.Green, ui.Texts[stop.Jar is null ? "Rewards/Claim" : "Open"], 160, 68) { Y = 92 });
            tick = Add(new Sprite(ui.Art["ui/Checkmark"]) { Y = hasRowBelow ? 90 : 44, Size = new(76) });

            Button.Pressed += () => Pressed?.Invoke();
            claim.Pressed += () => Pressed?.Invoke();
        }

        public void Show(bool isReached, bool isClaimed)
        {
            var wasReady = IsReady;
            IsReady = isReached && !isClaimed;
            glow.IsVisible = IsReady;
            goal.IsVisible = hasRowBelow && !isReached && !isClaimed;
            claim.IsVisible = hasRowBelow && IsReady;
            tick.IsVisible = isClaimed;
            Button.Face = Face(isOpen: isClaimed);
            jar?.Show(IsReady, isClaimed);
            if (IsReady == wasReady) return;
            if (jar is not null)
            {
                if (!isClaimed) return;
                tick.Scale = 0;
                tick.Begin().Wait(JarOpening - 0.3).Then().Grow(1, 0.25, AutoEase.BackOut);
                return;
            }

            if (isClaimed) tick.DoClickAnimation(ClickAnimation.Sizes.Size5);
            wiggle?.Stop();
            Button.Turn = 0;
            Button.DoClickAnimation(ClickAnimation.Sizes.Size5);
            if (IsReady)
                wiggle = Button.RotateTo(9, 0.1).Then().RotateTo(-9, 0.16).Then().RotateTo(0, 0.3, AutoEase.BackOut).Wait(1).Loop();
        }

        private Picture Face(bool isOpen)
        {
            if (stop.Jar is not null) return ui.Art[stop.Jar];
            if (stop is { Chest: null, Rewards: [var reward, ..] }) return ui.Art.GetRewardSprite(reward.SelectRewardType);
            return ui.Art.GetChestSpirte(stop.Chest.GetValueOrDefault(), isOpen);
        }
    }
}
