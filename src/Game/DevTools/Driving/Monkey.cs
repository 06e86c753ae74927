using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Does whatever the dice say, and likes best what it has not done yet.</summary>
/// <param name="pressed">How often it has pressed what, also before the game started anew.</param>
internal sealed class Monkey(GameApp app, Eyes eyes, Hand hand, Watch watch, Guest guest, Dice dice, Dictionary<string, int> pressed)
{
    private static readonly Key[] Keys =
    [
        Key.Escape, Key.Escape, Key.Escape, Key.Enter, Key.Enter, Key.Space, Key.Tab, Key.Tab,
        Key.Up, Key.Down, Key.Left, Key.Right, Key.End, Key.Backspace,
    ];

    private static readonly string[] Scribbles = ["Anna", "a", " ", "12", "Crème brûlée", "<b>{0}</b>", "'; --", new('W', 60)];

    /// <summary>Seconds between two deeds: mostly enough for a panel to open, now and then none at all.</summary>
    private static readonly double[] Pauses = [0, 0.05, 0.2, 0.4, 0.4, 0.6, 0.6, 1];

    public void GoOn(Romp romp)
    {
        romp.Seen.AddRange(app.Ui.Panels.Select(panel => panel.ScreenName));
        using var watching = new Life();
        app.Ui.PanelOpened.Listen(panel => romp.Seen.Add(panel.ScreenName), watching);
        while (!romp.IsOver)
        {
            romp.Done++;
            try
            {
                Act();
                watch.Pass(dice.Pick(Pauses));
            }
            catch (Exception fault) when (fault is not RestartException)
            {
                throw new DriveException($"At deed {romp.Done}, in {guest.Screen}: {(fault is DriveException ? fault.Message : fault)}");
            }
        }
    }

    private void Act()
    {
        var level = app.Ui.Panels.Count == 0 && guest.OpenLevel is { State.Step: PlayStep.Playing } play ? play : null;
        (int Weight, Action Do)[] deeds =
        [
            (55, Press),
            (6, () => hand.Tap(Anywhere())),
            (level is null ? 6 : 25, Drag),
            (2, () => app.Ui.Input.Take(new Wheel(Anywhere(), new(0, dice.Next(-5, 6))))),
            (12, () => hand.Strike(dice.Pick(Keys))),
            (app.Ui.Input.Focus is TextField ? 60 : 0, () => app.Ui.Input.Take(new TypedText(dice.Pick(Scribbles)))),
            (5, () => watch.Pass(dice.Next(10) == 0 ? 12 : 2)),
            (app.Game.HeartRefillTimer.CanPlay ? 0 : 3, () => watch.Skip(TimeSpan.FromHours(1))),
            (level is null ? 0 : 8, () => guest.Play(toWin: true)),
            (level is null ? 0 : 2, () => guest.Play(toWin: false)),
        ];
        deeds[dice.PickWeighted([.. deeds.Select(deed => deed.Weight)])].Do();
    }

    private void Press()
    {
        // It is a player, also where testers' tools lie about.
        var offers = eyes.Pressable().FindAll(offer => !offer.IsCalled(TestModuleForStaff.ButtonName));
        if (offers.Count == 0) return;
        // Prices and countdowns change, the button is the same.
        var names = offers.ConvertAll(offer => $"{guest.Screen}/{string.Concat(offer.Title.Where(char.IsLetter))}");
        var chosen = dice.PickWeighted([.. offers.Select((offer, i) => Curiosity(names[i], offer))]);
        pressed[names[chosen]] = pressed.GetValueOrDefault(names[chosen]) + 1;
        var control = offers[chosen].Control;
        if (!hand.Press(control) || dice.Next(12) > 0) return;
        // A double click, the end of many a careless button.
        watch.Pass(Watch.Tick);
        if (control.IsOnStage) hand.Tap(control.ToSurface(control.Size / 2));
    }

    // What leads on stays likelier than the rest, or the later levels would never be seen.
    private int Curiosity(string name, Offer offer) =>
        pressed.TryGetValue(name, out var times) ? (offer.Control is Button { IsMain: true } ? 30 : 10) + 200 / times : 2000;

    private void Drag()
    {
        var length = (float)(dice.Next(3) == 0 ? dice.Between(200, 900) : 120);
        hand.Drag(Anywhere(), dice.Pick([Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY]) * length);
    }

    // Likelier in the middle, where boards and lists are.
    private Vector2 Anywhere() => new Vector2((float)dice.Next(), (float)(dice.Next() + dice.Next()) / 2) * app.Ui.Stage.Size;
}
