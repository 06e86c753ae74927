using Dornapel.Game.Economy;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>One step: its number on the rail, between its free and its golden reward.</summary>
public sealed class Vexo_VerirEduzRewardCellUI : Node
{
    /// <summary>The length of rail above the first row.</summary>
    public const float Overhang = 56;

    private const float RowHeight = 243;
    private const float CurrentMarkerScale = 1.16f;
    private const double targetInAnimationTime = 1;

    public int Step { get; }

    public Vexo_VerirEduzUICellRewardInfo Free { get; }

    public Vexo_VerirEduzUICellRewardInfo Gold { get; }

    private readonly Ui ui;

    /// <summary>The row's highlight, shown only while the player is working on this step.</summary>
    private readonly Node progressParent;

    private readonly Node glowImage;
    private readonly Node[] separators;
    private readonly Node progressBarFillImage;
    private readonly Sprite marker;
    private readonly float railAbove;
    private Label? rewardCellIndexText;

    public Vexo_VerirEduzRewardCellUI(SeasonPassScreens screens, int step, Vexo_VerirEduzPanelUIData shown)
    {
        ui = screens.Ui;
        Step = step;
        Size = new(Stage.Width, RowHeight);
        Clock = screens.Ui.Stage.Clocks.Real;
        var lineColour = screens.GetPassSecondaryColor();
        Add(Plane(lineColour, 3)).At(0.5f, 1).Opacity = 0.2f;

        progressParent = Add(new Node { Size = Size, Pivot = TopLeft });
        glowImage = progressParent.Add(new Node { Size = Size, Pivot = TopLeft });
        glowImage.Add(Plane(lineColour, RowHeight)).At(0.5f, 0.5f).Opacity = 0.26f;
        glowImage.Add(ui.Picture("effects/GlowYellow", 250)).At(0.5f, 0.5f).Opacity = 0.6f;
        var topSeperator = progressParent.Add(Plane(lineColour, 4)).At(0.5f, 0, 0, 2);
        var bottomSeperator = progressParent.Add(Plane(lineColour, 4)).At(0.5f, 1, 0, -2);
        separators = [topSeperator, bottomSeperator];

        // The rails of neighbouring rows overlap by one unit, so that no gap shows.
        railAbove = step == 0 ? Overhang : 1;
        AddRail("season/RailEmpty");
        progressBarFillImage = AddRail("season/RailGold");
        marker = Add(ui.Picture("season/PassStepLocked", 120)).At(0.5f, 0.5f);
        Free = Add(new Vexo_VerirEduzUICellRewardInfo(screens, step, SeasonPassState.NORMAL)).At(0.5f, 0.5f, -285);
        Gold = Add(new Vexo_VerirEduzUICellRewardInfo(screens, step, SeasonPassState.PURCHASED)).At(0.5f, 0.5f, 285);
        RefreshUI(shown);
    }

    public void RefreshUI(Vexo_VerirEduzPanelUIData shown)
    {
        progressParent.IsVisible = Step == shown.nextSeasonPassRewardIndex;
        marker.Scale = progressParent.IsVisible ? CurrentMarkerScale : 1;
        ShowRail(shown.Rail);
        RefreshTargetCountBG(Step < shown.nextSeasonPassRewardIndex);
        Free.RefreshUI(shown);
        Gold.RefreshUI(shown);
    }

    /// <summary>
    /// Shows this row's part of the golden rail. A row reaches from half a step before its marker to half a step after it.
    /// </summary>
    /// <param name="steps">The length of the golden rail, in steps.</param>
    public void ShowRail(float steps)
    {
        var share = Math.Clamp(steps - Step + 0.5f, 0, 1);
        progressBarFillImage.IsVisible = share > 0;
        progressBarFillImage.Height = railAbove + share * RowHeight;
    }

    public void OnPlayTargetInAnimation()
    {
        progressParent.IsVisible = true;
        glowImage.Opacity = 0;
        foreach (var line in separators) line.Stretch = new(0, 1);
        FadeHighlight(glow: 1, lineWidth: 1);
        marker.Grow(CurrentMarkerScale, 0.4, AutoEase.BackOut);
    }

    public void OnPlayTargetOutAnimation() => FadeHighlight(glow: 0.28f, lineWidth: 0);

    /// <summary>The marker swells and turns pink.</summary>
    public void OnPlayProgressFillAnimation() => marker.Grow(1.45f, 1 / 3.0).Then(() =>
    {
        RefreshTargetCountBG(isReached: true);
        ui.ItemMover.PlayHitParticle(marker.ToSurface(marker.Size / 2));
        ui.Stage.Sound("BellReach");
    }).Shrink(1, 0.35, AutoEase.BackOut);

    private static Row Plane(Colour colour, float height) => new(spacing: 0) { Fill = colour, Size = new(Stage.Width, height) };

    private void RefreshTargetCountBG(bool isReached)
    {
        marker.Picture = ui.Art[isReached ? "season/PassStepReached" : "season/PassStepLocked"];
        rewardCellIndexText?.Remove();
        rewardCellIndexText = marker.Add(ui.Heading($"{Step}", TypeSize.Body + 2, isReached ? Theme.Pink : Theme.Purple)).At(0.5f, 0.49f);
    }

    private void FadeHighlight(float glow, float lineWidth)
    {
        glowImage.FadeTo(glow, targetInAnimationTime);
        foreach (var line in separators) line.Begin().ScaleTo(lineWidth, 1, targetInAnimationTime);
    }

    // The rail's round ends are cut off, so that it runs on into the next row.
    private Node AddRail(string picture)
    {
        var visiblePart = Add(new Node { Size = new(44, railAbove + RowHeight), Pivot = new(0.5f, 0), HidesOverflow = true })
            .At(0.5f, 0, 0, -railAbove);
        visiblePart.Add(new Panel(ui.Art[picture]) { Size = new(44, RowHeight + 200), Pivot = TopLeft, Y = -60 });
        return visiblePart;
    }
}
