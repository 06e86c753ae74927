using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A chef's vehicle on the track, with animations for waiting and driving.</summary>
public sealed class CarBlock : Node
{
    public const double DriveSeconds = 1.5;
    private const double StartSwingSeconds = 0.58;
    private const float WheelSize = 56;

    private static readonly Burst Puffs = new()
    {
        Pictures = ["effects/Smoke"],
        Rate = 3,
        Life = new(0.5f, 0.8f),
        Direction = new(160, 185),
        Speed = new(60, 130),
        Size = new(40, 60),
        Growth = new(0.5f, 1.3f),
        Opacity = 0.9f,
    };

    /// <summary>The score on the vehicle's disc.</summary>
    public Label ScoreText { get; }

    private readonly Sprite body;
    private readonly Sprite[] wheels;
    private readonly Particles smoke;
    private Motion? driving;

    /// <param name="lane">The number of the lane. The player's lane is 0.</param>
    public CarBlock(Ui ui, int lane)
    {
        Size = new(260, 184);
        Clock = ui.Stage.Clocks.Real;
        smoke = Add(new Particles(ui.Art, ui.Game.DiceFor("exhaust")));
        body = Add(new Sprite(ui.Art[$"races/RaceVehicle{lane + 1}"]) { Pivot = new(60 / Width, 152 / Height), Place = new(60, 152) });
        ScoreText = body.Add(ui.OneLine(Words.Icon(ui.Art["rewards/Star"]), TypeSize.Small));
        ScoreText.Place = new(128, 118);
        // The body turns around the rear wheel, and lifts the front wheel with it.
        wheels = [Add(ui.Picture("races/RaceWheel", WheelSize)), body.Add(ui.Picture("races/RaceWheel", WheelSize))];
        wheels[0].Place = new(60, 152);
        wheels[1].Place = new(198, 152);
        body.Begin().MoveTo(60, 150, 0.09 + lane * 0.01).Then().MoveTo(60, 152, 0.1).Loop();
        smoke.Start(Puffs, 6, 146);
    }

    /// <param name="passing">Called during the drive with the share of the distance that the vehicle has covered, from 0 to 1.</param>
    public void DriveTo(float x, Action<double> passing)
    {
        var from = X;
        driving?.Stop();
        body.Begin().RotateTo(9, 0.18, AutoEase.QuadOut).Then().RotateTo(0, 0.4, AutoEase.BounceOut).Wait(DriveSeconds - StartSwingSeconds)
            .Then().RotateTo(-4, 0.1, AutoEase.QuadOut).Then().RotateTo(0, 0.3, AutoEase.BackOut);
        smoke.Play(Puffs with { Count = 6, Speed = new(120, 320) }, 6, 146);
        driving = Begin().Change(DriveSeconds, t =>
        {
            X = from + (x - from) * (float)t;
            // Clockwise angles are negative.
            foreach (var wheel in wheels) wheel.Turn = -X / (MathF.PI * WheelSize) * 360;
            passing(t);
        }, AutoEase.Linear);
    }
}
