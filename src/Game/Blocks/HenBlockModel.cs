using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>
/// A hen in her nest. Two hits pull off her blankets, and after each she sulks in a different way. The third makes her leave.
/// </summary>
public sealed class HenBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : SquareGroupBlockModel(level, SquareGroupBlockType.HenBlock, squares)
{
    /// <summary>A blast that reaches several of her squares within this many seconds counts once.</summary>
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
        var blanketsGone = Kind.MaxLooks - Durability;
        // If she takes more hits than there are pictures, the first ones only make her stir.
        if (blanketsGone < 1)
        {
            Level.Show(this, State.Click);
            return;
        }
        PlaySpineAnimation($"Hit{blanketsGone}");
    }

    /// <summary>
    /// She is startled, looks around, settles, and sulks from then on. The board waits only for the first clip, and another hit ends the
    /// others.
    /// </summary>
    private void PlaySpineAnimation(string hit)
    {
        var durabilityAtHit = Durability;
        var steps = new Queue<string>([$"{hit}Idle", $"{hit}_Idle2_Start", $"{hit}_Idle2"]);
        Level.Play(this, hit).AtEnd(Next);

        void Next()
        {
            if (Durability == durabilityAtHit && steps.TryDequeue(out var step)) Level.Show(this, step).AtEnd(Next);
        }
    }
}
