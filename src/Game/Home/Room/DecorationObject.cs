/*
 * Holds the pictures of one task's spot and takes it from one look to another.
 * InitializeObjectStates sets a state at rest; ApplyChoice and ChoiceShowTask go through Change,
 * which sets the final state first and then plays motions over it. BeginMotion collects these
 * motions in playing, so that the next reset can stop them. At the end of an animation,
 * OnAnimationComplete resets the looks once more and calls back. Changes need
 * room.SkippableMotions, and spots that play clips also need room.Animations.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A spot of a room, with its old look and up to three new ones. At most one of them is visible at rest.</summary>
public sealed class DecorationObject : Node
{
    private const double WipeTime = 0.9;
    private const double ParticleTime = 0.8;
    /// <summary>
    /// One puff or sparkle covers about this much of a spot's width or height, before the counts
    /// are clamped.
    /// </summary>
    private const float PuffDistance = 210;

    public TaskData Task { get; }
    public Spot Spot { get; }

    /// <summary>The new look that is visible or arriving, or -1.</summary>
    public int GetActiveChoiceIndex { get; private set; } = -1;

    public bool AreOldObjectsActive => oldObjects is { IsVisible: true };

    /// <summary>Whether the spot will change soon, so that all its pictures must stay loaded.</summary>
    public bool IsAboutToChange { get; set; }

    private readonly AreaDecorationObjectsManager room;
    private readonly SpotLook? oldObjects;
    private readonly SpotLook[] choiceObjects;
    /// <summary>
    /// Motions begun since the last reset. Ended ones stay in the list until then, so IsAnimating
    /// asks whether they still run.
    /// </summary>
    private readonly List<Motion> playing = [];

    private bool Wipes => Spot.Animation is "Wipe" or "WipeUp";

    /// <summary>
    /// Any name but "Drop" and "Grow" is taken as the name of a clip. Each read makes a new object,
    /// so removal and placing can't share state through it.
    /// </summary>
    private ITaskAnimation TaskAnimation => Spot.Animation switch
    {
        "Drop" => new SimpleTaskAnimation(),
        "Grow" => new AdvancedTaskAnimation(),
        var clip => new ClipTaskAnimation(room.Animations!, clip, Spot.Animator),
    };

    public bool IsAnimating => playing.Exists(motion => motion.IsRunning);

    private SpotLook? ShownLook
    {
        get
        {
            // A new look takes precedence. Null means that the spot is empty, as after a clean-up
            // without new pictures.
            if (GetActiveChoiceIndex >= 0) return choiceObjects[GetActiveChoiceIndex];
            return AreOldObjectsActive ? oldObjects : null;
        }
    }

    public DecorationObject(AreaDecorationObjectsManager room, Gallery art, TaskData task)
    {
        this.room = room;
        Task = task;
        Spot = room.Content.SpotOf(task);
        Place = room.PlaceOf(new(Spot.X, Spot.Y));
        Size = new Vector2(Spot.Width, Spot.Height) * room.Unit;
        Order = Spot.Order;
        oldObjects = Spot.OldPicture is { } name ? Make(name) : null;
        choiceObjects = [.. Spot.NewPictures(task).Select(Make)];

        SpotLook Make(string picture) => Add(new SpotLook(art[room.Content.PictureOf(picture)], Size, hangs: Spot.Animation == "Swing"));
    }

    /// <summary>Shows a look at once. An animation that is running stops without calling back.</summary>
    public void InitializeObjectStates(bool isTaskComplete, int choice)
    {
        foreach (var motion in playing) motion.Stop();
        playing.Clear();
        // A finished task without new looks also gets -1. The old look is hidden then too, which
        // leaves the spot empty.
        GetActiveChoiceIndex = isTaskComplete ? NearestChoice(choice) : -1;
        oldObjects?.PutToRest(!isTaskComplete);
        foreach (var (number, look) in choiceObjects.Index()) look.PutToRest(number == GetActiveChoiceIndex);
        room.MarkStillIfAtRest();
    }

    /// <summary>
    /// Removes the present look in a cloud of dust, and brings the new one. <paramref name="then"/> is called once, at the end.
    /// </summary>
    public void ApplyChoice(int choice, Action? then = null) => Change(choice, isPreview: false, then);

    /// <summary>Swaps the looks quickly, while the player tries them.</summary>
    public void ChoiceShowTask(int choice)
    {
        if (choice != GetActiveChoiceIndex) Change(choice, isPreview: true, then: null);
    }

    /// <summary>Returns the first look for a number that doesn't exist, and -1 if there are no new looks.</summary>
    private int NearestChoice(int choice)
    {
        // With three looks, 2 stays 2, while 3 and -1 both become 0.
        if (choiceObjects.Length == 0) return -1;
        return choice >= 0 && choice < choiceObjects.Length ? choice : 0;
    }

    private void Change(int choice, bool isPreview, Action? then)
    {
        // Has to be read before the reset below, which hides this look.
        var previousLook = ShownLook;
        InitializeObjectStates(isTaskComplete: true, choice);
        var newLook = ShownLook;
        // The order of the cases matters. Skipped changes and unscripted previews are complete
        // after the reset above. Wipes come before the other previews because they have a preview
        // of their own, at half the time. Only the old look gets a removal animation; going from
        // one new look to another starts with the arrival.
        if (room.SkippableMotions!.IsSkipping || (isPreview && !Task.ScriptedAnimation)) then?.Invoke();
        else if (!Task.ScriptedAnimation) Swap();
        else if (Wipes) Wipe(previousLook, newLook, isPreview ? WipeTime / 2 : WipeTime, OnAnimationComplete);
        else if (isPreview) PlaySelectAnimation();
        else if (previousLook is not null && previousLook == oldObjects)
            RemoveOldObjectsAnimated(previousLook, newLook, () => ApplyChoiceAnimated(newLook, OnAnimationComplete));
        else ApplyChoiceAnimated(newLook, OnAnimationComplete);

        // Nothing moves, but dust, sparkles and sounds still mark the change.
        void Swap()
        {
            if (previousLook is not null && previousLook == oldObjects) PlayRemoveParticles(isCleanUp: newLook is null);
            if (newLook is not null) PlayPlaceParticles();
            // The looks have already been swapped, so this wait only holds the callback back while
            // the particles fly.
            BeginMotion(this).Wait(ParticleTime).Then(OnAnimationComplete);
        }

        void PlaySelectAnimation()
        {
            if (previousLook == oldObjects) Scatter(RoomBursts.Dust);
            // The look starts 7% too wide and 12% too low, and springs back to its normal size.
            // This path needs a new look to exist.
            newLook!.Stretch = new(1.07f, 0.88f);
            BeginMotion(newLook).Grow(1, 0.5, AutoEase.ElasticOut).Then(OnAnimationComplete);
        }

        void OnAnimationComplete()
        {
            // Otherwise, the next line would stop the motion that is just ending.
            playing.Clear();
            // Has to come before the callback: if the callback begins another change, a later
            // reset would stop it.
            InitializeObjectStates(isTaskComplete: true, choice);
            then?.Invoke();
        }
    }

    private void RemoveOldObjectsAnimated(SpotLook oldLook, SpotLook? newLook, Action then)
    {
        // Change has already shown the final state, so the old look must return and the new one
        // hide until the removal is over.
        oldLook.IsVisible = true;
        newLook?.IsVisible = false;
        PlayRemoveParticles(isCleanUp: newLook is null);
        var motion = BeginMotion(oldLook);
        TaskAnimation.PlayRemoveAnimation(motion, oldLook);
        // After a clean-up nothing else arrives, so the empty spot rests a little longer before
        // the callback.
        motion.Then(() => oldLook.IsVisible = false).Wait(newLook is null ? 0.3 : 0.1).Then(then);
    }

    private void PlayRemoveParticles(bool isCleanUp)
    {
        room.Sound(Spot.RemoveSoundTags);
        Scatter(RoomBursts.Dust);
        // A clean-up never reaches PlayPlaceParticles, so its closing burst comes from here, with
        // sparkles if the spot names no known burst.
        if (isCleanUp) Scatter(RoomBursts.Named(Spot.Burst) ?? RoomBursts.Sparkles);
    }

    private void PlayPlaceParticles()
    {
        room.Sound(Spot.PlaceSoundTags);
        Scatter(RoomBursts.Sparkles);
        if (RoomBursts.Named(Spot.Burst) is { } ownBurst) Scatter(ownBurst);
    }

    private void ApplyChoiceAnimated(SpotLook? newLook, Action then)
    {
        // After a clean-up there is nothing to place, but the callback still has to run.
        if (newLook is null)
        {
            then();
            return;
        }

        newLook.IsVisible = true;
        var motion = BeginMotion(newLook);
        TaskAnimation.PlayPlaceAnimation(motion, newLook, TriggerFirstBounceEvent);
        motion.Then(then);

        void TriggerFirstBounceEvent()
        {
            PlayPlaceParticles();
            // A motion of its own, so the white flash fades while the look is still settling.
            BeginMotion(newLook).AnimateColor(newLook, Colour.White, from: 0.45f, to: 0, seconds: 0.3);
            if (Spot.Animation != "Drop") return;
            // Mirrors the direction of Thud, which is -8 to 22 degrees: 180 - 22 = 158 and 180 + 8
            // = 188. The two bursts fly outwards from near the lower corners.
            var leftwardAngles = new Spread(158, 188);
            room.PlayBurst(RoomBursts.Thud, Place + Size * new Vector2(0.35f, 0.44f));
            room.PlayBurst(RoomBursts.Thud with { Direction = leftwardAngles }, Place + Size * new Vector2(-0.35f, 0.44f));
            room.Bounce();
        }
    }

    // Walls and floors are too large to drop. Instead, a line of sparkles passes over them.
    private void Wipe(SpotLook? previousLook, SpotLook? newLook, double seconds, Action then)
    {
        const int steps = 14;
        var isUpward = Spot.Animation == "WipeUp";
        room.Sound(newLook is null ? Spot.RemoveSoundTags : Spot.PlaceSoundTags);
        previousLook?.IsVisible = true;
        // Before the first step, the old look is whole and the new one is cropped to nothing.
        // Without this, both would be seen in full for a moment.
        Show(edge: 0);
        var motion = BeginMotion(this);
        // Each step sparkles in the middle of its strip and then moves the edge across it. The
        // first of the 14 sparkles at 0.5 / 14, about 0.04, and moves the edge from 0 to 1 / 14.
        foreach (var step in Enumerable.Range(0, steps))
            motion.Then(() => Sparkle((step + 0.5f) / steps))
                .Change(seconds / steps, t => Show((step + (float)t) / steps), AutoEase.Linear);
        motion.Wait(0.15).Then(then);

        void Show(float edge)
        {
            // If the look stays the same, it must stay whole: cropping it twice would treat it as
            // both the old and the new side.
            if (previousLook == newLook) return;
            previousLook?.ShowOnly(edge, 1, isUpward);
            newLook?.ShowOnly(0, edge, isUpward);
        }

        void Sparkle(float edge)
        {
            // Counts the places along the moving edge. A wall 1000 high, wiped sideways, gets 4,
            // at 0.125, 0.375, 0.625 and 0.875 of its height.
            var count = Math.Clamp((int)((isUpward ? Width : Height) / PuffDistance), 1, 6);
            foreach (var along in Enumerable.Range(0, count).Select(i => (i + 0.5f) / count))
            {
                // Y grows downwards, so an upward wipe starts at 1, the lower edge.
                var share = isUpward ? new Vector2(along, 1 - edge) : new(edge, along);
                var place = Place + Size * (share - new Vector2(0.5f));
                room.PlayBurst(RoomBursts.Sparkles with { Count = 2 }, place);
                if (RoomBursts.Named(Spot.Burst) is { } ownBurst) room.PlayBurst(ownBurst with { Count = 2 }, place);
            }
        }
    }

    private void Scatter(Burst burst)
    {
        // A spot of 1000 by 500 gets 4 columns and 2 rows. The lower limits give even a tiny spot
        // two puffs.
        var columns = Math.Clamp((int)(Width / PuffDistance), 2, 9);
        var rows = Math.Clamp((int)(Height / PuffDistance), 1, 3);
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // The middle of a cell, measured from the middle of the spot: 4 columns give
                // -0.375, -0.125, 0.125 and 0.375. The factor 0.9 below draws the puffs in from
                // the edges.
                var share = new Vector2((column + 0.5f) / columns - 0.5f, (row + 0.5f) / rows - 0.5f);
                room.PlayBurst(burst, Place + Size * 0.9f * share);
            }
        }
    }

    private NodeMotion BeginMotion(Node node)
    {
        var motion = room.SkippableMotions!.Begin(node);
        playing.Add(motion);
        room.MarkMoving();
        return motion;
    }
}
