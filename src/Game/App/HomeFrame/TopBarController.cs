/*
 * Builds the bar in one pass in the constructor and wires each part to a door of the app. The
 * local function Counter wraps the plates for lives, coins and stars in buttons, while avatars and
 * marks on the heart come from the app's sockets. After that, WatchLives follows the player's
 * lives and updates the heart. The close button shares the place of the settings button and starts
 * hidden.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The top bar: the player's picture, lives, coins, stars and the settings button.</summary>
public sealed partial class TopBarController : Control
{
    private const float MiddleY = 74;
    private const float AvatarSize = 128;

    public HeartTimerTopPanel Lives { get; }

    public RewardCounter TopUICoinText { get; }

    public RewardCounter TopUIBuildText { get; }

    private readonly Button settingBtn;
    private readonly Button closeBtn;
    /// <summary>
    /// While this is null, a press on the close button does nothing.
    /// </summary>
    private Action? closeClickAction;

    public TopBarController(GameApp app)
    {
        var ui = app.Ui;
        Pivot = TopLeft;
        var profile = Add(new Button(ui.Art["ui/CardBlue"])
        {
            Name = "Profile",
            Size = new(AvatarSize),
            Place = new(84, MiddleY + 10),
            Corner = 28,
        });
        var avatars = app.Sockets.Avatars.All.Select(avatar => app.Try("The avatar", () => avatar(AvatarSize)));
        // The last avatar in the socket wins. If there is none, or it yields null, the dog stands
        // in, and earlier avatars aren't tried.
        profile.Content.Add(avatars.LastOrDefault() ?? ui.Picture("characters/DogHappy", 108));
        profile.Pressed += () => app.Enter(Door.Profile);

        Lives = Counter(new HeartTimerTopPanel(ui, 250), 304, Door.Lives);
        foreach (var mark in app.Sockets.LivesMarks.All)
            if (app.Try("A mark on the lives", () => mark(Lives.Icon.Width)) is { } node) Lives.Icon.Add(node);
        // Needs Lives to be set, because it reads the icon from it.
        WatchLives(ui);
        TopUICoinText = Counter(new RewardCounter(ui, RewardTypes.Coin, 272), 586, Door.Shop);
        TopUICoinText.AddPlus("More coins", () => app.Enter(Door.Shop));
        TopUIBuildText = Counter(new RewardCounter(ui, RewardTypes.Star, 176), 848, Door.Tasks);

        settingBtn = Add(new Button(ui.Art["ui/ButtonRound"])
        { Name = "Settings", Size = new(108), Place = new(1006, MiddleY), RestSeconds = 1 });
        settingBtn.Content.Add(ui.Picture("ui/Settings", 76));
        settingBtn.Pressed += OnButtonClick_MainSettings;
        closeBtn = Add(ui.CloseButton(OnCloseBtnClick));
        closeBtn.Place = settingBtn.Place;
        closeBtn.IsVisible = false;

        T Counter<T>(T plate, float x, Door door) where T : CounterPlate
        {
            // The button is 16 units wider and 32 higher than its plate, so a press just beside
            // the plate still counts.
            var size = plate.Size + new System.Numerics.Vector2(16, 32);
            var button = Add(new BareButton(ui.Art) { Name = $"{door}", Size = size, Place = new(x, MiddleY) });
            button.Pressed += () => app.Enter(door);
            return button.Content.Add(plate);
        }

        void OnButtonClick_MainSettings() => app.Doors.Open(Door.Settings);
    }

    public void OnCloseBtnClick() => closeClickAction?.Invoke();

    /// <summary>Shows a plus on the heart when no life is left, and lets the heart beat when a life is gained.</summary>
    private void WatchLives(Ui ui)
    {
        var lives = ui.Game.HeartRefillTimer;
        var heart = Lives.Icon;
        var plusIcon =
            heart.Add(new Sprite(ui.Art["ui/ButtonRoundGreen"]) { Name = "More lives", Size = new(50), Anchor = new(0.88f, 0.8f) });
        plusIcon.Add(ui.Picture("ui/Plus", 30)).Anchor = new(0.5f);
        // Starts at the current number, so lives that the player already has don't count as a
        // gain.
        var livesBefore = lives.GetLife;
        ui.Follow(this, () =>
        {
            plusIcon.IsVisible = !lives.CanPlay;
            // Lives that fly to the heart already make it beat when they land.
            if (lives.GetLife > livesBefore && !AreLivesFlying() && ui.Panels.Count == 0 && !lives.IsUnlimited)
            {
                ui.Stage.Sound(nameof(AudioName.UiHeartCollect));
                ui.ItemMover.PlayHitParticle(heart.ToSurface(heart.Size / 2));
                heart.DoClickAnimation();
            }
            // Stored even when the beat was left out. If lives go from 2 to 3 under an open panel,
            // the heart doesn't beat for that gain after the panel closes.
            livesBefore = lives.GetLife;
        });

        // With 3 lives owned but only 2 landed, one is still on its way.
        bool AreLivesFlying() => ui.ItemMover.LandedAmount(RewardTypes.Life) != lives.GetLife;
    }
}
