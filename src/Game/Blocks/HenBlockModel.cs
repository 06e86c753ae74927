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
        var (left, blankets) = (Durability, Kind.MostLooks - Durability);
        // Of more than can be seen, the first ones only make her stir.
        if (blankets < 1)
        {
            Level.Show(this, State.Click);
            return;
        }
        Level.Play(this, $"Hit{blankets}").AtEnd(() =>
        {
            if (Durability == left) Level.Show(this, $"Hit{blankets}Idle");
        });
    }
}
