using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The baker or the dog, made of parts that turn at their joints. It breathes, blinks, looks around, and can cheer.</summary>
public sealed class Puppet : Node
{
    private const double CheerTime = 1.5;
    private const double BlinkTime = 0.12;

    // A cheer is a crouch and two hops. These are the shares of its time after which the crouch and the hops end.
    private const double CrouchEnd = 0.12;
    private const double HopsEnd = 0.7;

    /// <summary>Whether it smiles and stands still, for a photo.</summary>
    public bool IsPosing { get; init; }

    /// <summary>Whether the baker waves, or the dog wags its tail quickly.</summary>
    public bool Greets { get; init; }

    /// <summary>The middle of the head, measured from the feet.</summary>
    public Vector2 Face
    {
        get
        {
            var at = Array.Find(rig.Parts, part => part.Name == "Head")!.At;
            var head = pictures["Head"];
            return new Vector2(at.X + head.Width / 2 - rig.Floor.X, at.Y + head.Height / 2 - rig.Floor.Y) * unit;
        }
    }

    private readonly Gallery art;
    private readonly Rig rig;
    private readonly Dictionary<string, Picture> pictures;
    private readonly float unit;
    private readonly bool isDog;
    private double cheersFrom = double.NegativeInfinity;

    /// <param name="unit">The scale at which the pictures of the parts are drawn.</param>
    public Puppet(Gallery art, string name, float unit)
    {
        this.art = art;
        Name = name;
        this.unit = unit;
        isDog = name == "Dog";
        rig = Rig.Read(art.ReadText(Rig.FileOf(name)));
        pictures = rig.Parts.ToDictionary(part => part.Name, part => art[$"characters/{name}/{part.Name}"]);
    }

    public void Cheer() => cheersFrom = Clock.Now + (isDog ? 0.1 : 0);

    /// <summary>Changes to a skin of <c>joints.json</c>, which has other pictures for some parts. "" is the normal look.</summary>
    public void ChangeSkin(string name, Log log)
    {
        var skin = name == "" ? [] : rig.Skins?.GetValueOrDefault(name);
        if (skin is null)
        {
            log.Warn($"UI Skin '{name}' not found.");
            return;
        }
        foreach (var part in rig.Parts)
        {
            var picture = skin.GetValueOrDefault(part.Name, part.Name);
            pictures[part.Name] = art[$"characters/{Name}/{picture}"];
        }
    }

    protected override void Paint(Painter painter)
    {
        // The dog's movements are ahead of the baker's, so that the two don't look around together.
        var now = IsPosing ? 0 : Clock.Now + (isDog ? 1.7 : 0);
        var cheerProgress = IsPosing ? -1 : (Clock.Now - cheersFrom) / CheerTime;
        // The share of a cheer in the angle of each part. It rises from 0 to 1 at the start, and falls back to 0 at the end.
        var joy = cheerProgress is > 0 and < 1 ? (float)Math.Min(1, Math.Min(cheerProgress / 0.12, (1 - cheerProgress) / 0.2)) : 0;
        var hop = cheerProgress is > CrouchEnd and < HopsEnd
            ? (float)Math.Abs(Math.Sin((cheerProgress - CrouchEnd) / (HopsEnd - CrouchEnd) * 2 * Math.PI)) * (isDog ? 70 : 44) : 0;
        var crouch = cheerProgress is > 0 and <= CrouchEnd ? (float)Math.Sin(cheerProgress / CrouchEnd * Math.PI) * 12 : 0;
        var breath = Wave(now, isDog ? 1.1 : 3.2) * (isDog ? 2.2f : 3.2f);
        var head = HeadAt(now, isHappy: joy > 0 || IsPosing);
        foreach (var part in rig.Parts)
        {
            var picture = pictures[part.Name];
            var size = new Vector2(picture.Width, picture.Height);
            var isHead = (part.InsteadOf ?? part.Name) == "Head";
            if (isHead && part.Name != head)
            {
                // The other heads are kept ready, because a blink can't wait for its picture.
                painter.Prepare(picture, size.X * unit, size.Y * unit);
                continue;
            }

            // The part turns counter-clockwise about its own joint, then about that of its parent, and so on.
            var middle = new Vector2(part.At.X, part.At.Y) + size / 2;
            var turn = 0f;
            for (var joint = part; joint is not null; joint = Array.Find(rig.Parts, other => other.Name == joint.Parent))
            {
                var name = joint.InsteadOf ?? joint.Name;
                var pivot = new Vector2(joint.Pivot.X, joint.Pivot.Y);
                var angle = float.Lerp(AtRest(name, now), Cheering(name, now), joy);
                middle = Vector2.Transform(middle, Matrix3x2.CreateRotation(-angle * MathF.PI / 180, pivot));
                if (name == "Body") middle.Y += breath + crouch;
                turn += angle;
            }

            var isShadow = part.Name == "Shadow";
            var place = (middle - new Vector2(rig.Floor.X, rig.Floor.Y + (isShadow ? 0 : hop))) * unit;
            var widthScale = isShadow ? 1 - hop / 260 : 1;
            painter.Draw(picture, place.X, place.Y, size.X * unit, size.Y * unit, widthScale, stretchY: 1, turn, isMoving: !IsPosing);
        }
    }

    private static string HeadAt(double now, bool isHappy)
    {
        if (isHappy) return "HeadHappy";
        // Two rhythms together look irregular.
        var isBlinking = (now + 2) % 3.9 < BlinkTime || (now + 5.6) % 11.7 < BlinkTime;
        return isBlinking ? "HeadBlink" : "Head";
    }

    private static float Wave(double now, double period) => (float)Math.Sin(now / period * 2 * Math.PI);

    // Mostly straight ahead. Now and then the head turns to one side, and stays there for a while.
    private static float Glance(double now) => Math.Clamp(MathF.Pow(Wave(now, 13), 5) * 2.2f, -1, 1);

    private float AtRest(string part, double now) => part switch
    {
        "Head" => Glance(now) * (isDog ? 10 : 6) + Wave(now, 4.1),
        "ArmLeft" when Greets => -132 - 14 * Wave(now, 0.56),
        "Tail" when Greets => Wave(now, 0.28) * 16,
        "ArmLeft" => -2.5f - 2.5f * Wave(now - 0.3, 3.2),
        "ArmRight" => 2.5f + 2.5f * Wave(now - 0.3, 3.2),
        "Tail" => Wave(now, 0.55) * (11 + 8 * Wave(now, 7)),
        "EarLeft" => -Glance(now - 0.25) * 8 + 2 * Wave(now, 1.1),
        "EarRight" => -Glance(now - 0.25) * 8 - 2 * Wave(now, 1.1),
        _ => 0,
    };

    private float Cheering(string part, double now) => part switch
    {
        "Head" => Wave(now, 0.6) * 5,
        "ArmLeft" => -116 - 12 * Wave(now, 0.3),
        "ArmRight" => 116 + 12 * Wave(now, 0.3),
        "LegLeft" => isDog ? -12 : -6,
        "LegRight" => isDog ? -8 : 6,
        "Tail" => Wave(now, 0.16) * 25,
        "EarLeft" => -14 * Wave(now, 0.43),
        "EarRight" => 14 * Wave(now, 0.43),
        _ => 0,
    };
}
