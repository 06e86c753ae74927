/*
 * Draws the crossed whisks and animates them apart and together. Both animations go through Pose,
 * which sets the whisks and the letters at once. Clash starts from the pose in which MoveApart
 * ends, so calling it on crossed whisks makes them jump apart first.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Two crossed whisks with the letters "VS" on top.</summary>
public sealed class CrossedWhisks : Node
{
    private const float CrossingAngle = 32;

    private readonly Sprite[] whisks;
    private readonly Sprite burst;
    private readonly Particles sparks;

    public CrossedWhisks(Ui ui)
    {
        Clock = ui.Stage.Clocks.Real;
        whisks = [AddWhisk("Blue"), AddWhisk("Red")];
        burst = Add(ui.Picture("races/BattleBurst"));
        burst.Y = 30;
        burst.Add(ui.Heading(ui.Texts["ChefBattle/Versus"], 124, Theme.Red)).Anchor = new(0.5f);
        sparks = Add(new Particles(ui.Art, ui.Game.DiceFor("sparks")) { Order = -1 });
        Pose(apart: 0, letters: 1);

        Sprite AddWhisk(string colour) => Add(new Sprite(ui.Art[$"races/BattleWhisk{colour}"]) { Pivot = new(0.5f, 254 / 480f) });
    }

    /// <param name="apart">0 for crossed whisks, 1 for separated ones.</param>
    /// <param name="letters">The scale of the letters.</param>
    public void Pose(float apart, float letters)
    {
        // Blue takes side -1. With apart at 0 it stands at x 0, turned by -32; with apart at 1, at
        // x -90, turned by 19.2.
        foreach (var (whisk, side) in whisks.Zip([-1, 1]))
        {
            whisk.X = side * 90 * apart;
            // Once they are apart, the whisks lean the other way.
            whisk.Turn = side * CrossingAngle * (1 - 1.6f * apart);
        }
        burst.Scale = letters;
    }

    public void Spark() => sparks.Play(RewardBursts.SplashParticale with { Count = 22, Speed = new(500, 1300), Size = new(40, 84) }, 0, 0);

    public void MoveApart() => Begin().Change(0.3, t => Pose(apart: (float)t, letters: 1 - (float)t), AutoEase.QuadOut);

    /// <summary>
    /// The sparks wait until the whisks meet, and only then do the letters grow back.
    /// </summary>
    public void Clash() => Begin().Change(0.14, t => Pose(apart: 1 - (float)t, letters: 0), AutoEase.QuadIn).Then(Spark)
        .Change(0.3, t => Pose(apart: 0, letters: (float)t), AutoEase.BackOut).Shake(12, 0.25);
}
