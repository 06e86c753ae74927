using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A hen in her nest. Two hits pull her blankets off, and she has a way of her own to sulk after each; then she leaves.</summary>
public sealed class HenBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares) : SquareGroupBlockModel(level, SquareGroupBlockType.HenBlock, squares)
{
    /// <summary>One blast that reaches several of her squares counts once.</summary>
    private const double TimeGap = 0.1;

    private double lastTime = double.NegativeInfinity;

    public override bool CheckTriggerSource(Hit hit)
    {
        if (hit.Source == TriggeredSourceType.PowerBoost)
        {
            if (Level.Clock.Now < lastTime + TimeGap) return false;
            lastTime = Level.Clock.Now;
        }
        return base.CheckTriggerSource(hit);
    }

    public override void AnimateDecrease(Hit hit)
    {
        var hits = PartsAtStart - Durability;
        if (!Level.Clips.Has(Name, $"Hit{hits}")) return;
        Level.Play(this, $"Hit{hits}").AtEnd(() =>
        {
            if (PartsAtStart - Durability == hits) Level.Show(this, $"Hit{hits}Idle");
        });
    }
}
