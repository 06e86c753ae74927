using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The best three of a leaderboard on their cakes. It covers the page's whole head, with room for a timer at 540, 215.</summary>
public sealed class Podium : Node
{
    /// <param name="Picture">Creates a face or a badge of the given size, which must not handle presses itself.</param>
    public sealed record Winner(Func<float, Node> Picture, string Name, Words Score, Action Press);

    public const int Places = 3;

    /// <summary>The lower edge of the picture with the cakes.</summary>
    private const float CakesBottom = 820;

    /// <summary>The position and size of each winner.</summary>
    private static readonly (Vector2 Foot, float Size)[] Stands = [(new(540, 540), 210), (new(236, 596), 186), (new(844, 620), 186)];

    private readonly Ui ui;
    private readonly Node winners;
    private List<string>? shownCaptions;

    public Podium(Ui ui)
    {
        this.ui = ui;
        Pivot = TopLeft;
        Clock = ui.Stage.Clocks.Real;
        Add(new Sprite(ui.Art["people/Podium"]) { Pivot = new(0.5f, 0), Place = new(Stage.Width / 2, 500) });
        winners = Add(new Node());
    }

    /// <summary>Shows the winners. When the podium has just appeared, they drop onto their cakes, beginning with the third place.</summary>
    public void Show(IReadOnlyList<Winner> best)
    {
        List<string> captions = [.. best.Take(Places).Select(winner => $"{winner.Name} {winner.Score}")];
        if (shownCaptions?.SequenceEqual(captions) == true) return;
        var isFirstTime = shownCaptions is null or [];
        shownCaptions = captions;
        foreach (var old in winners.Children.ToList()) old.Remove();
        foreach (var (place, winner) in best.Take(Places).Index())
        {
            double? delay = isFirstTime ? 0.15 + 0.2 * (captions.Count - 1 - place) : null;
            AddWinner(place, winner, delay);
        }
    }

    /// <param name="dropDelay">The delay in seconds before the winner drops onto the cake. Null if they stand there at once.</param>
    private void AddWinner(int place, Winner winner, double? dropDelay)
    {
        var (foot, size) = Stands[place];
        var figure = winners.Add(new BareButton(ui.Art) { Name = winner.Name, Size = new(size), Pivot = new(0.5f, 1), Place = foot });
        figure.Pressed += winner.Press;
        figure.Content.Add(winner.Picture(size));
        figure.Content.Add(ui.Picture($"ui/Medal{place + 1}", 100)).Place = new(size * 0.5f, size * 0.3f);

        var crown = place == 0 ? figure.Content.Add(ui.Picture("people/RoleLeader", 104)) : null;
        crown?.Y = -size / 2 - 32;

        var name = ui.Heading(winner.Name, TypeSize.Body);
        name.Wraps = false;
        name.MinFontScale = 0.65f;
        var score = ui.Heading(winner.Score, TypeSize.Small);
        score.Wraps = false;
        score.Colour = Ink.Gold;
        winners.Add(new Column(Gap.None, name, score) { Width = 270, Place = new(foot.X, (foot.Y + CakesBottom) / 2) });

        if (dropDelay is not { } delay) return;
        Drop(figure, delay, height: 260);
        if (crown is null) return;
        Drop(crown, delay + 0.35, height: 90);

        var sprinkles = winners.Add(new Particles(ui.Art, ui.Game.DiceFor("podium sprinkles")));
        var burst = RewardBursts.Sprinkles with { Count = 36, Life = new(0.9f, 1.5f), Speed = new(400, 1300), Gravity = 500 };
        var crownLandingDelay = delay + 0.6;
        Clock.After(crownLandingDelay, () => sprinkles.Play(burst, foot.X, foot.Y - size - 32), sprinkles.Life);
    }

    /// <summary>Lets a node fall to its place, where it is squashed for a moment.</summary>
    public static void Drop(Node node, double delay, float height)
    {
        var rest = node.Place;
        node.Y = rest.Y - height;
        node.Opacity = 0;
        node.Begin().Wait(delay).Then().MoveTo(rest.X, rest.Y, 0.25, AutoEase.QuadIn).FadeIn(0.1)
            .Then().ScaleTo(1.15f, 0.82f, 0.07).Then().ScaleTo(1, 1, 0.25, AutoEase.BackOut);
    }
}
