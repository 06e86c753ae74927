/*
 * Keeps a Puppet for the people in the room's layout and fades them as one group through the
 * node's own opacity. FadeIn, FadeOut, MakeWay and ToggleVisibility end in FadeTo, which stops the
 * running fade, notes its target in goal and begins a new motion. TakePlaces can run repeatedly:
 * it adds the puppets that are missing and moves the others. Fading needs room.SkippableMotions,
 * while SetAlphaImmediate works without it.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The people in a room. They fade out together while something is built where they stand.</summary>
public sealed partial class CharacterFadeController : Node
{
    public const double DefaultFadeDuration = 1;

    public IReadOnlyList<Puppet> SkeletonAnimations => [.. Children.OfType<Puppet>()];

    private readonly Gallery art;
    private readonly AreaDecorationObjectsManager room;
    private Motion? fade;
    /// <summary>
    /// Where the last fade or jump leads, from 0 to 1. ToggleVisibility reads this and not Opacity,
    /// so a toggle halfway through a fade-out leads back to 1.
    /// </summary>
    private float goal = 1;

    public CharacterFadeController(Gallery art, AreaDecorationObjectsManager room)
    {
        this.art = art;
        this.room = room;
        Pivot = TopLeft;
    }

    /// <param name="isDone">Whether a task is done. Until then, a person may have to stand elsewhere.</param>
    public void TakePlaces(Func<int, bool> isDone, bool walks)
    {
        var isOnlyPicture = room.SkippableMotions is null;
        foreach (var person in room.Content.Layout.People)
        {
            var puppet = SkeletonAnimations.FirstOrDefault(present => present.Name == person.Name)
                ?? Add(new Puppet(art, person.Name, room.Unit) { Order = -(int)person.Y, IsPosing = isOnlyPicture });
            // Only X differs while a person waits. Someone with WaitsFor 0 takes the normal place
            // at once.
            var hasToWait = person.WaitsFor > 0 && !isDone(person.WaitsFor);
            var place = room.PlaceOf(new(hasToWait ? person.WaitsAt : person.X, person.Y));
            if (walks && place != puppet.Place) Walk(puppet, place);
            else puppet.Place = place;
        }
    }

    public void Cheer()
    {
        foreach (var puppet in SkeletonAnimations) puppet.Cheer();
    }

    /// <summary>Fades the people out, before something is built where they stand.</summary>
    public void MakeWay(Action? then = null)
    {
        room.Sound("DogRemove");
        FadeOut(then);
    }

    public void FadeIn(Action? then = null) => FadeTo(1, then: then);

    public void FadeOut(Action? then = null) => FadeTo(0, then: then);

    public void ToggleVisibility(double seconds = DefaultFadeDuration, Action? then = null) => FadeTo(goal > 0 ? 0 : 1, seconds, then);

    /// <summary>Stops a fade without calling back.</summary>
    public void StopFade() => fade?.Stop();

    public void ResetToOriginal() => SetAlphaImmediate(1);

    public void SetAlphaImmediate(float alpha)
    {
        StopFade();
        goal = Math.Clamp(alpha, 0, 1);
        Opacity = goal;
    }

    private void Walk(Puppet puppet, Vector2 place)
    {
        const int steps = 4;
        const double seconds = 1;
        puppet.MoveTo(place.X, place.Y, seconds, AutoEase.SineInOut);
        if (puppet.Name != "Dog") return;
        for (var step = 1; step <= steps; step++)
        {
            var paw = $"DogStep_{step}";
            // The sounds come at 0.2, 0.4, 0.6 and 0.8 seconds, so none falls on the start or the
            // end of the walk.
            room.Clock.After(seconds * step / (steps + 1), () => room.Sound(paw), puppet.Life);
        }
    }

    public void FadeTo(float alpha, double seconds = DefaultFadeDuration, Action? then = null)
    {
        StopFade();
        goal = Math.Clamp(alpha, 0, 1);
        // Zero or less means the default time, not a jump.
        seconds = seconds > 0 ? seconds : DefaultFadeDuration;
        fade = room.SkippableMotions!.Begin(this);
        var from = Opacity;
        // If nothing has to change, the length is 0, so the callback doesn't wait out a fade that
        // nobody sees.
        fade.Change(from == goal ? 0 : seconds, t => Opacity = float.Lerp(from, goal, (float)t), AutoEase.SineInOut)
            .Then(() => then?.Invoke());
    }
}
