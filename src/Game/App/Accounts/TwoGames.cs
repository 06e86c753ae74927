using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// Lets the player choose between two saves: the account's, and one on this device that belongs to no account or was set aside
/// earlier.
/// </summary>
public sealed class TwoGames : Popup
{
    public enum Choice { Device, Account }

    private const float CardWidth = 482;
    private const float PhotoHeight = 348;

    private readonly GameApp app;
    private readonly Column deviceCard;
    private readonly Column accountCard;
    private readonly Sprite bag;
    private Choice? choice;

    /// <param name="content">An empty column, which the panel fills.</param>
    private TwoGames(GameApp app, Fields device, Fields account, bool isAside, Column content)
        : base(app.Ui, new Fitted(content, Stage.Width, Stage.Height - 2 * Gap.Medium) { Place = new(Stage.Width / 2, Stage.Height / 2) })
    {
        this.app = app;
        deviceCard = isAside
            ? CardOf(Choice.Device, Theme.Blue, "rewards/Backpack", "TwoGames/Aside", device, isCurrent: false)
            : CardOf(Choice.Device, Theme.Blue, "ui/Home", "TwoGames/Device", device, isCurrent: true);
        accountCard = CardOf(Choice.Account, Theme.Pink, "people/AccountCard", isAside ? "TwoGames/Playing" : "TwoGames/Account",
            account, isCurrent: isAside);
        var chef = Ui.Picture("characters/ChefChoose", 470);
        bag = Ui.Picture("rewards/Backpack", 110);
        content.Refill(
            new Node { Size = new(chef.Width, chef.Height - 26) },
            new Ribbon(Ui, Texts["TwoGames/Title"], Theme.Pink) { MaxWidth = 820 },
            new Row(Gap.Medium, deviceCard, accountCard) { Padding = new(0, Gap.Medium, 0, Gap.Large) },
            new Row(Gap.Medium, bag, Ui.Text(Texts["TwoGames/Kept"])) { Ground = Ui.Art["ui/PanelSmall"], Padding = new(40, 16, 60, 26) });
        // The chef stands behind the title, in the room that the empty node leaves.
        chef.Floats = true;
        chef.Order = -1;
        chef.Anchor = new(0.5f, 0);
        chef.Pivot = new(0.5f, 0);
        content.Add(chef);
    }

    /// <summary>Returns null if the player goes back without choosing.</summary>
    /// <param name="isAside">
    /// Whether the device's save was set aside earlier. Then the account's save is the one that was played until now.
    /// </param>
    public static Task<Choice?> Ask(GameApp app, Fields device, Fields account, bool isAside = false)
    {
        var answer = new TaskCompletionSource<Choice?>();
        var panel = new TwoGames(app, device, account, isAside, content: new(Gap.None));
        panel.Life.AtEnd(() => answer.TrySetResult(panel.choice));
        panel.Closed += () => answer.TrySetResult(panel.choice);
        app.Ui.Open(panel);
        return answer.Task;
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        SlideIn(deviceCard, offset: -Stage.Width);
        SlideIn(accountCard, offset: Stage.Width);

        static void SlideIn(Column card, float offset)
        {
            var place = card.Place;
            card.X += offset;
            card.MoveTo(place.X, place.Y, 0.45, AutoEase.BackOut);
        }
    }

    private void Choose(Choice option)
    {
        if (choice is not null) return;
        choice = option;
        var chosen = option == Choice.Device ? deviceCard : accountCard;
        var other = option == Choice.Device ? accountCard : deviceCard;
        chosen.Grow(1.05f, 0.2, AutoEase.BackOut);
        other.Grow(0.2f, 0.35, AutoEase.QuadIn);
        other.FadeOut(0.35);
        bag.Begin().Wait(0.3).Then().Grow(1.25f, 0.12, AutoEase.QuadOut).Then().Grow(1, 0.15, AutoEase.BackOut).Then(Close);
    }

    /// <param name="isCurrent">Whether the save is the one that was played until now.</param>
    private Column CardOf(Choice option, Theme theme, string icon, string title, Fields save, bool isCurrent)
    {
        // A save has no date of its own. The day that it stores for the welcome chest shows roughly when it was last played.
        var storedDay = save.GetValueOrDefault(DBKeys.WelcomeRewardCollectDate) as string ?? "";
        var lastPlayed = isCurrent ? app.Game.Days.Now : Timers.Parse(storedDay);
        var photo = new Node { Size = new(CardWidth - 100, PhotoHeight), HidesOverflow = true, Corner = 18 };
        foreach (var makePicture in app.Sockets.SavePictures.All)
        {
            var layer = photo.Add(makePicture(save, photo.Size));
            layer.Pivot = TopLeft;
        }
        var button = new TextButton(Stage, Tint.Green, Texts["Button/PlayOn"], CardWidth - 92, 150) { Name = $"{Texts[title]}" };
        button.Pressed += () => Choose(option);

        return new Column(Gap.Small,
            new Row(Gap.Small, Ui.Picture(icon, 70), Ui.Heading(Texts[title], TypeSize.Small + 4, theme)),
            photo.Children.Count == 0 ? null : photo,
            Ui.Heading(Texts["Level/Number", SaveJoin.LevelOf(save)], TypeSize.Title),
            new Row(Gap.Medium, Amount("rewards/Star", DBKeys.BuildStorage), Amount("rewards/Coin", DBKeys.CoinsStorage)),
            lastPlayed is { } day ? new Row(Gap.Tiny, Ui.Picture("ui/Stopwatch", 52), Ui.Caption(Since(day), TypeSize.Small)) : null,
            button)
        {
            Ground = Ui.Art[$"ui/Panel{theme.Name}"],
            Width = CardWidth,
            Padding = new(40, 30, 40, 60),
        };

        Row Amount(string picture, string key) =>
            new(Gap.Tiny, Ui.Picture(picture, 62), Ui.OneLine(Texts.ToFormat(save.GetValueOrDefault(key) as int? ?? 0), TypeSize.Body));
    }

    private Words Since(DateTime moment) => (app.Game.Days.Now.Date - moment.Date).Days switch
    {
        < 1 => Texts["Time/Today"],
        < 14 and var days => Texts["Time/DaysAgo", days],
        var days => Texts["Time/WeeksAgo", days / 7],
    };
}
