using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The goals of the level, each with its picture and the remaining amount.</summary>
public sealed class Match3TargetItemsView : HudPanel
{
    /// <summary>Up to this many goals stand side by side, above their numbers. More stand in two columns, beside their numbers.</summary>
    private const int MaxInRow = 3;

    private const float MaxIconSize = 104;
    private const float MaxIconSizeBesideNumber = 66;

    /// <summary>The area for the goals, below the card's title.</summary>
    private static readonly (Vector2 Start, Vector2 Size) Room = (new(25, 74), new(260, 200));

    private static readonly Colour Line = Colour.Of("#f0dab6");

    private readonly List<Match3TargetObjectView> targetItemViews = [];
    private readonly MyCandyLevelMaster play;
    private readonly Func<CoinCounter, CoinItemBaseView> makeCoins;
    private CoinItemBaseView? coinItemView;

    // Coins that are found during the play must not hide the goals.
    private bool ShowsOnlyCoins =>
        !play.Goals.isTargetItemExist || play.State.Step is PlayStep.GoalsComplete or PlayStep.Bonus or PlayStep.Won;

    public Match3TargetItemsView(Stage stage, MyCandyLevelMaster play, BurstLibrary bursts) : base(stage, stage.Texts["Level/Goals"])
    {
        this.play = play;
        var goals = play.Goals;
        makeCoins = counter => new(stage, counter) { Place = new(155, 156) };
        foreach (var (i, goal) in goals.Targets.Index()) targetItemViews.Add(Add(ViewOf(stage, goal, i)));
        if (ShowsOnlyCoins && goals.Coins is { } coins) coinItemView = Add(makeCoins(coins));
        var sparks = Add(new Particles(stage.Gallery, new Dice(seed: 1)) { Order = 1 });
        goals.Changed += Show;
        play.State.StepChanged += ShowCoinsAfterGoals;
        Life.AtEnd(() =>
        {
            goals.Changed -= Show;
            play.State.StepChanged -= ShowCoinsAfterGoals;
        });

        void Show(Match3TargetItemBaseModel target)
        {
            if (GetTargetItemViewFor(target.Type) is not { } icon) return;
            // If no piece has arrived, only the amount that the goal asks for has changed.
            if (!icon.HasNews)
            {
                icon.UpdateBoardView();
                return;
            }
            icon.AnimateDecrease();
            sparks.Play(bursts[target.IsMet ? "Stars" : "GoalHit"], icon.X, icon.Y);
            if (target.IsMet) sparks.Play(bursts["GoalShine"], icon.X, icon.Y);
            stage.Sound("CollectingTargets");
            if (target.IsMet) stage.Sound("UiGoalComplete");
        }
    }

    /// <summary>Returns the place on the surface that a goal's pieces fly to, and their size there. Coins fly to the middle.</summary>
    public (Vector2 Place, float Size) LandingFor(Match3TargetItemEnum goal) =>
        GetTargetItemViewFor(goal) is { } icon ? (icon.ToSurface(icon.Size / 2), icon.Width) : (ToSurface(Size / 2), 96);

    private Match3TargetObjectView ViewOf(Stage stage, Match3TargetItemBaseModel goal, int index)
    {
        var count = play.Goals.Targets.Count;
        var isBesideNumber = count > MaxInRow;
        var columns = isBesideNumber ? 2 : count;
        var rows = (count + columns - 1) / columns;
        var cell = Room.Size / new Vector2(columns, rows);
        // The last goal may have a row for itself.
        var isAloneInRow = isBesideNumber && index == count - 1 && index % 2 == 0;
        var column = isAloneInRow ? 0.5f : index % columns;
        var corner = Room.Start + cell * new Vector2(column, index / columns);

        var size = isBesideNumber ? Math.Min(MaxIconSizeBesideNumber, cell.Y - 4) : Math.Min(MaxIconSize, cell.X - 8);
        var iconMiddle = isBesideNumber ? new Vector2(size, cell.Y) / 2 : new Vector2(cell.X, MaxIconSize) / 2;
        var numberOffset = isBesideNumber ? new Vector2(cell.X / 2, 0) : new Vector2(0, size * 1.12f);
        var numberWidth = isBesideNumber ? cell.X - size - 6 : cell.X - 14;
        return new(stage, goal, size, play.Data, numberOffset, numberWidth) { Place = corner + iconMiddle };
    }

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        var count = play.Goals.Targets.Count;
        if (count <= MaxInRow && coinItemView is null)
        {
            for (var i = 1; i < count; i++)
            {
                var top = Room.Start + new Vector2(Room.Size.X * i / count, 22);
                painter.DrawLine(Line, top, top + new Vector2(0, 150), 3);
            }
        }
    }

    private Match3TargetObjectView? GetTargetItemViewFor(Match3TargetItemEnum goal) =>
        targetItemViews.Find(icon => icon.TargetItemBaseModel.Type == goal);

    private void ShowCoinsAfterGoals(PlayStep step)
    {
        if (coinItemView is null && ShowsOnlyCoins && play.Goals.Coins is { } counter) SetCoinItemView(counter);
    }

    /// <summary>Shows the coins in place of the goals.</summary>
    private void SetCoinItemView(CoinCounter counter)
    {
        foreach (var icon in targetItemViews) icon.Shrink(0, 0.2);
        coinItemView = Add(makeCoins(counter));
        coinItemView.Scale = 0;
        coinItemView.Begin().Wait(0.15).Grow(1, 0.3, AutoEase.BackOut);
    }
}
