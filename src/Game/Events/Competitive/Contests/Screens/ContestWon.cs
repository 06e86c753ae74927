using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// Celebrates a place among the first three when the player comes home: the baker lifts the cup, with the prize below. This show pays
/// nothing itself, so the caller claims the prize after it has closed.
/// </summary>
public sealed class ContestWon : RewardShow
{
    private static readonly Vector2 CupPlace = new(711, 542);

    public TextButton ClaimButton { get; }

    private readonly Sprite cup;
    private readonly Node panel;

    /// <summary>The animated parts except the cup, in the order in which they appear.</summary>
    private readonly IReadOnlyList<Node> parts;

    /// <param name="id">The contest's id, which is part of the names of its cup and its texts.</param>
    /// <param name="place">The player's place, counted from 1.</param>
    public ContestWon(Ui ui, string id, Theme theme, Words title, int place, RewardList prize) : base(ui, rewards: [], raysFrom: CupPlace)
    {
        Name = nameof(ContestWon);
        BlackBG.Colour = theme.Rim with { Alpha = 255 };
        Scenery.Add(new Sprite(ui.Art[$"effects/Glow{theme.Name}"]) { Place = CupPlace, Size = new(2400), Order = -1, Opacity = 0.8f });

        // The first line is above the ribbon, the second one on it.
        var won = Texts[$"Contest/Won/{id}"];
        var firstLine = place switch
        {
            1 => won.Line(0),
            2 => Texts["Contest/Second"],
            _ => Texts["Contest/Third"],
        };
        var secondLine = place == 1 ? won.Line(1) : title;
        var first = Scenery.Add(ui.Heading(firstLine, TypeSize.Title, theme));
        first.Place = new(540, 104);
        first.SingleLineWidth = 900;
        var ribbon = Scenery.Add(new Ribbon(ui, secondLine, theme, height: 150) { Place = new(540, 222), MaxWidth = 960 });

        var baker = Scenery.Add(new Sprite(ui.Art["characters/ChefLift"]) { Size = new(678, 806), Place = new(535, 793) });
        cup = Scenery.Add(new Sprite(ui.Art[$"races/Cup{id}"]) { Size = new(372, 413), Place = CupPlace });

        panel = Scenery.Add(new Panel(ui.Art["ui/PanelFrame"]) { Size = new(900, 440), Place = new(540, 1378) });
        panel.Add(ui.Caption(Texts["Contest/YourReward"])).Place = new(450, 88);
        var cardDistance = Math.Min(256, 800f / prize.Count);
        var cards = new List<Node>();
        foreach (var (i, reward) in prize.Index())
        {
            var x = 450 + cardDistance * (i - (prize.Count - 1) / 2f);
            var card = panel.Add(new Panel(ui.Art["shop/ItemCardGold"]) { Size = new(cardDistance - 26), Place = new(x, 250) });
            card.Add(new RewardCell(ui, reward, cardDistance - 56).Heaped()).Anchor = new(0.5f);
            cards.Add(card);
        }

        var medal = Scenery.Add(ui.Picture($"ui/Medal{place}", 176));
        medal.Place = new(160, 1180);
        medal.Turn = -10;

        ClaimButton = Scenery.Add(ui.MainButton(Texts["Claim"], HandlePress, 620));
        ClaimButton.Place = new(540, 1740);

        parts = [first, ribbon, baker, panel, .. cards, medal, ClaimButton];
        foreach (var part in parts.Append(cup))
        {
            part.Scale = 0;
            part.Opacity = 0;
        }
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        foreach (var (number, part) in parts.Index()) Appear(part, 0.1 * number);
        yield return Wait.Seconds(0.55);
        cup.Y = CupPlace.Y - 420;
        cup.Scale = 1;
        cup.Opacity = 1;
        cup.MoveTo(CupPlace.X, CupPlace.Y, 0.5, AutoEase.BounceOut);
        yield return Wait.Seconds(0.3);
        Stage.Sound("CrowdCheer");
        Celebrate();
        yield return Wait.Seconds(0.4);
    }

    protected override void FinishEntrance()
    {
        foreach (var part in parts.Append(cup)) Appear(part);
        cup.MoveTo(CupPlace.X, CupPlace.Y, 0.1);
    }

    protected override void Continue() => Close();
}
