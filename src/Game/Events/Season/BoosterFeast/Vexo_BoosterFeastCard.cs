using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>One step on the feast's page: its piece of the rail, its number, and a card with its reward.</summary>
public sealed class Vexo_BoosterFeastCard : Node
{
    public const float RowHeight = 214;

    private const float RailX = 140;

    public Tile Card { get; }

    private readonly Ui ui;

    public Vexo_BoosterFeastCard(Ui ui, Vexo_BoosterFeastEvent feast, int cardIndex)
    {
        this.ui = ui;
        Size = new(Stage.Width, RowHeight);
        Clock = ui.Stage.Clocks.Real;
        var stepData = feast.BoosterHarvestData.CollectionStep[cardIndex].ToStep();
        // The grand prize has the card after the last step, and is paid together with that step.
        var isGrandPrize = cardIndex == feast.Steps.Count;
        var isFeastComplete = feast.Current is null;
        var isColleted = cardIndex < feast.CurrentCompletedSteps || isFeastComplete;
        var isCurrent = cardIndex == feast.CurrentCompletedSteps && !isColleted;

        // Step 1 is the lowest row, so the upper half of a row's rail leads to the next step.
        if (!isGrandPrize) AddRail(top: 0, isColleted);
        if (cardIndex > 0) AddRail(top: RowHeight / 2, isColleted || isCurrent, runsUp: isCurrent);
        AddNumber(cardIndex, isColleted, isCurrent, isGrandPrize);

        var (ground, theme) = LookOf(isColleted, isCurrent, isGrandPrize);
        Node rewardImage = isGrandPrize ? ui.Picture("season/FeastGrandPrize", 210)
            : stepData.Chest is { } chest ? new Sprite(ui.Art.GetChestSpirte(chest)) { Size = new(150) }
            : new RewardCell(ui, stepData.Reward[0], 160) { Amount = { IsVisible = false }, Icon = { Anchor = new(0.5f) } };
        var rewardText =
            stepData.Chest is null ? ui.Heading(RewardCell.InMinutes(ui.Texts, stepData.Reward[0]), TypeSize.Large + 8, theme) : null;
        var inside = new Row(Gap.Small, rewardImage, rewardText) { Size = new(780, 190), Padding = new(0, 0, Gap.Large, Gap.Small) };
        Card = Add(new Tile(ui.Art[$"ui/Card{ground}"], inside) { Name = $"Step {cardIndex + 1}", Place = new(640, RowHeight / 2) });
        if (isCurrent || isGrandPrize)
        {
            var raysArea = inside.Add(
                new Node { Size = new(760, 160), Anchor = new(0.5f, 0.47f), Floats = true, HidesOverflow = true, Order = -1 });
            raysArea.Add(ui.Rays(700, 0.7f)).X = -80;
        }

        if (isCurrent) return;
        var sign = inside.Add(ui.Picture(isColleted ? "ui/Checkmark" : "ui/Lock", isColleted ? 110 : 96));
        sign.Floats = true;
        sign.Anchor = new(1, 0.47f);
        sign.X = -80;
        if (!isColleted) Card.Pressed += ClickedOnButton;

        void ClickedOnButton()
        {
            sign.RotateTo(16, 0.06).Then().RotateTo(-14, 0.1).Then().RotateTo(0, 0.3, AutoEase.BackOut);
            if (stepData.Chest is not null) ui.Rewards.OnShowPopUpInformation(stepData.Reward, rewardImage);
            else ui.Rewards.OnShowPopUpInformation(rewards: [], rewardImage, ui.Texts["Collect more targets To unlock this stage!"]);
        }
    }

    /// <summary>The name of the card's background, and the theme of its text.</summary>
    private static (string Ground, Theme Theme) LookOf(bool isColleted, bool isCurrent, bool isGrandPrize)
    {
        if (isColleted) return ("Done", Theme.Green);
        if (isCurrent) return ("Ready", Theme.Gold);
        return isGrandPrize ? ("Purple", Theme.Purple) : ("Ice", Theme.Blue);
    }

    private void AddNumber(int cardIndex, bool isColleted, bool isCurrent, bool isGrandPrize)
    {
        if (isCurrent) Add(ui.Picture("effects/GlowYellow", 280)).Place = new(RailX, RowHeight / 2);
        var circleImage = Add(ui.StepDisc(cardIndex + 1, isColleted, isCurrent ? 148 : 126));
        circleImage.Place = new(RailX, RowHeight / 2);
        if (!isGrandPrize) return;
        var starImage = circleImage.Add(ui.Picture("rewards/Star", 68));
        starImage.Anchor = new(0.88f, 0.1f);
    }

    /// <summary>Adds half of the row's rail, cut from a longer picture so that the rows join with no seam.</summary>
    /// <param name="runsUp">Whether the green rail grows from below.</param>
    private void AddRail(float top, bool isGreen, bool runsUp = false)
    {
        var SideChainImage = Add(new Node { Size = new(60, RowHeight / 2 + 1), Pivot = new(0.5f, 0), HidesOverflow = true });
        SideChainImage.Place = new(RailX, top);

        if (!isGreen || runsUp) AddPicture("season/RailIce");
        if (!isGreen) return;

        var green = AddPicture("season/RailGreen");
        if (runsUp) green.Begin().Wait(0.5).MoveFrom(0, RowHeight, 0.5, AutoEase.QuadOut);

        Panel AddPicture(string picture) =>
            SideChainImage.Add(new Panel(ui.Art[picture]) { Size = new(44, RowHeight * 1.5f), Anchor = new(0.5f) });
    }
}
