using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The goals of the level, each with its picture and what is left of it.</summary>
public sealed class Match3TargetItemsView : HudPanel
{
    /// <summary>Where the pictures stand, and how large, for each number of goals.</summary>
    private static readonly (float Icon, Vector2[] Places)[] Layouts =
    [
        (0, []),
        (150, [new(155, 172)]),
        (112, [new(76, 168), new(204, 168)]),
        (88, [new(62, 120), new(155, 120), new(248, 120)]),
        (100, [new(76, 118), new(212, 118), new(76, 222), new(212, 222)]),
        (80, [new(62, 118), new(155, 118), new(248, 118), new(108, 218), new(202, 218)]),
        (80, [new(62, 118), new(155, 118), new(248, 118), new(62, 218), new(155, 218), new(248, 218)]),
    ];

    private static readonly Colour Line = Colour.Of("#f0dab6");

    private readonly List<Match3TargetObjectView> targetItemViews = [];
    private readonly MyCandyLevelMaster play;
    private readonly Func<CoinCounter, CoinItemBaseView> makeCoins;
    private CoinItemBaseView? coinItemView;

    /// <summary>Three stand side by side, each over its number.</summary>
    private bool IsNarrow => play.Goals.Targets.Count == 3;

    // Coins that are found on the way must not hide what is still to do.
    private bool IsAllAboutCoins =>
        !play.Goals.isTargetItemExist || play.State.Step is PlayStep.GoalsComplete or PlayStep.Bonus or PlayStep.Won;

    public Match3TargetItemsView(Stage stage, MyCandyLevelMaster play, BurstLibrary bursts) : base(stage, stage.Texts["Level/Goals"])
    {
        this.play = play;
        var goals = play.Goals;
        makeCoins = counter => new(stage, counter) { Place = new(155, 156), Scale = 0 };
        var (size, places) = Layouts[Math.Min(goals.Targets.Count, Layouts.Length - 1)];
        for (var i = 0; i < places.Length; i++)
            targetItemViews.Add(Add(new Match3TargetObjectView(stage, goals.Targets[i], size, play.Data, IsNarrow) { Place = places[i] }));
        var sparks = Add(new Particles(stage.Gallery, new Dice(1)) { Order = 1 });
        goals.Changed += Show;
        Life.AtEnd(() => goals.Changed -= Show);

        void Show(Match3TargetItemBaseModel target)
        {
            if (GetTargetItemViewFor(target.Type) is not { } icon) return;
            icon.AnimateDecrease();
            sparks.Play(bursts[target.IsMet ? "Stars" : "GoalHit"], icon.X, icon.Y);
            if (target.IsMet) sparks.Play(bursts["GoalShine"], icon.X, icon.Y);
            stage.Sound(target.IsMet ? "UiGoalComplete" : "CollectingTargets");
        }
    }

    /// <summary>Where something that counts for a goal flies to, on the surface. Coins go to the middle.</summary>
    public (Vector2 Place, float Size) LandingFor(Match3TargetItemEnum goal) =>
        GetTargetItemViewFor(goal) is { } icon ? (icon.ToSurface(icon.Size / 2), icon.Width) : (ToSurface(Size / 2), 96);

    protected override void Paint(Painter painter)
    {
        base.Paint(painter);
        if (IsNarrow && coinItemView is null)
            foreach (var x in (ReadOnlySpan<float>)[108.5f, 201.5f]) painter.DrawLine(Line, new(x, 96), new(x, 244), 3);
        if (coinItemView is null && IsAllAboutCoins && play.Goals.Coins is { } counter) SetCoinItemView(counter);
    }

    private Match3TargetObjectView? GetTargetItemViewFor(Match3TargetItemEnum goal) =>
        targetItemViews.Find(icon => icon.TargetItemBaseModel.Type == goal);

    /// <summary>Once all is collected, coins are counted where the goals were.</summary>
    private void SetCoinItemView(CoinCounter counter)
    {
        foreach (var icon in targetItemViews) icon.Shrink(0, 0.2);
        coinItemView = Add(makeCoins(counter));
        coinItemView.Begin().Wait(0.15).Grow(1, 0.3, AutoEase.BackOut);
    }
}
