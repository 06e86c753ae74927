/*
 * Builds the scenery once in the constructor, while Show fills in what can change: the texts, the
 * rewards and the button. Show reads the pending rewards at each call and runs again when the
 * animation of a claim is over. The same popup thus passes from a claim button to a plain closing
 * button once nothing is pending.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// Stands in for an event's screen while too few levels are left for it. Pending rewards can still be claimed here, but nothing new starts.
/// </summary>
public sealed class NoLevelLeft : Popup
{
    private const float OvenWidth = 840;
    private static readonly Vector2 OvenPlace = new(70, 232);
    /// <summary>
    /// The number of themes also sets how many numbers AddOven draws, so it has to match the
    /// biscuits in the picture.
    /// </summary>
    private static readonly Theme[] Biscuits = [Theme.Pink, Theme.Blue, Theme.Green];

    /// <summary>Null if there is nothing to claim.</summary>
    public TextButton? ClaimButton { get; private set; }

    private PlayerLevels Levels => rules.Events.App.Levels;

    private readonly Vexo_IBasicEvent rules;
    private readonly Column panel;
    private readonly Row buttonPlace;

    public NoLevelLeft(Ui ui, Vexo_MyEventsInitializer shown) : base(ui)
    {
        // Set before anything else, because Levels and Show both read it.
        rules = shown.Rules;
        FadeSeconds = 0.18;
        // The backdrop added next fills the popup's whole size, so a dark ground behind it would
        // serve nothing.
        BlackBG.IsVisible = false;
        Body.Add(new Sprite(ui.Art["quests/BackdropEvents"]) { Size = Size, Pivot = TopLeft, IsStill = true });
        Body.Add(new Node { Place = new(Stage.Width / 2, 520) }).Add(ui.Rays(2400, opacity: 0.4f, degreesASecond: -2));
        // With no level left, the player's next level is the first missing one.
        AddOven(firstMissingLevel: Levels.IsAnyLeft ? Levels.LastLevel + 1 : Levels.GetLevelNumberToLoad());
        var dog = Body.Add(new Sprite(ui.Art["characters/DogSleepy"]) { Size = new(340), Pivot = new(0.5f, 1), Place = new(862, 884) });
        // The pivot is at the bottom centre, so the dog stays on its spot while it seems to
        // breathe: slightly wider and flatter for 1.4 seconds, then back for as long.
        dog.Begin().ScaleTo(1.02f, 0.98f, 1.4, AutoEase.SineInOut).Then().ScaleTo(1, 1, 1.4, AutoEase.SineInOut).Loop();

        panel = new(Gap.Small) { Ground = ui.Art[Theme.Orange.Frame], Width = 960, Padding = new(55, Gap.Huge, 55, Gap.Huge) };
        buttonPlace = new(Gap.None);
        Body.Add(new Column(Gap.Huge, panel, buttonPlace) { Pivot = new(0.5f, 0), Place = new(Stage.Width / 2, 862) });
        Body.Add(new Ribbon(ui, shown.Title, Theme.Orange) { Place = new(Stage.Width / 2, 88) });
        Body.Add(ui.CloseButton(Close)).Place = new(Stage.Width - 78, 78);
        Show(shown);
    }

    private void Show(Vexo_MyEventsInitializer shown)
    {
        // Read anew at each call, because a claim changes what is pending.
        var due = rules.PendingRewards;
        Node footer = due.Count == 0 ? Ui.Text(Texts["LastLevel/Soon"], TypeSize.Large) : MakeRewardInset(due);
        panel.Refill(
            Ui.Heading(Texts[Levels.IsAnyLeft ? "LastLevel/Almost" : "LastLevel/Title"], 84, Theme.Pink),
            Ui.Text(Texts[Levels.IsAnyLeft ? "LastLevel/Needs" : "LastLevel/Waits", ("0", shown.Title), ("1", rules.WinsNeeded)]),
            shown.Face.LastResult?.Invoke() is { } result ? Ui.Caption(result) : null,
            footer);

        ClaimButton = due.Count == 0 ? null : Ui.MainButton(Texts["Claim"], Claim, 620);
        // Both buttons share one place. ClaimButton is null exactly when nothing is due, and the
        // popup then offers only to close.
        buttonPlace.Refill(ClaimButton ?? Ui.Button(Texts["Button/AllRight"], Close, width: 520));

        // The rewards are collected before the animation starts, because the call is evaluated as
        // its argument. Show runs only afterwards, so the panel keeps its old content until then.
        void Claim() => Ui.Rewards.PlayRewardChestAnimation(rules.CollectEventRewards(), () => Show(shown), isVisibleWatchAd: true);
    }

    private Column MakeRewardInset(RewardList rewards) =>
        new(Gap.Small, Ui.Caption(Texts["LastLevel/Yours"]), new RewardGrid(Ui, rewards, rewards.Count > 4 ? 120 : 170))
        {
            Ground = Ui.Art["ui/PanelInset"],
            FillsWidth = true,
            Padding = new(Gap.Medium, Gap.Medium),
        };

    /// <summary>Adds an oven whose biscuits bear the numbers of the first levels that the game doesn't have yet.</summary>
    private void AddOven(int firstMissingLevel)
    {
        var oven = Body.Add(Ui.Picture("quests/OvenLevels", OvenWidth));
        oven.Pivot = TopLeft;
        oven.Place = OvenPlace;
        for (var puff = 0; puff < 3; puff++)
        {
            // The puffs wait 0, 0.7 and 1.4 seconds, so they don't rise together. Opacity 0 hides
            // each one until its first rise, during which it fades from full to nothing. The quick
            // jump back to the start is therefore not seen.
            var steam = oven.Add(new Sprite(Ui.Art["effects/Smoke"]) { Size = new(110), Place = new(634, 0), Scale = 0.3f, Opacity = 0 });
            steam.Begin().Wait(0.7 * puff).Then().MoveTo(690, -90, 2, AutoEase.QuadOut).Grow(1, 2)
                .Change(2, t => steam.Opacity = (float)(1 - t))
                .Then().MoveTo(634, 0, 0.01).Grow(0.3f, 0.01).Wait(0.09).Loop();
        }

        foreach (var (place, theme) in Biscuits.Index())
        {
            // If the first missing level is 501, the biscuits bear 501, 502 and 503. At a width of
            // 840, their x positions 300, 450 and 600 in the file become 280, 420 and 560.
            var number = oven.Add(Ui.Heading($"{firstMissingLevel + place}", 48, theme));
            // The biscuits' places are those in the picture's file, which is 900 units wide.
            number.Place = new Vector2(300 + 150 * place, 412) * (OvenWidth / 900);
            // The closing wait shrinks by as much as the opening one grows: 0, 0.5 and 1 second
            // before, 1.5, 1 and 0.5 after. The three loops are thus equally long, and the numbers
            // keep pulsing one after another instead of drifting apart.
            number.Begin().Wait(0.5 * place).Then().Grow(1.12f, 0.4, AutoEase.SineInOut).Then().Grow(1, 0.4, AutoEase.SineInOut)
                .Wait(1.5 - 0.5 * place).Loop();
        }
    }
}
