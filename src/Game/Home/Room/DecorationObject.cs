using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>One spot of a room: its old look and up to three new ones, of which at most one is seen at rest.</summary>
public sealed class DecorationObject : Node
{
    private const double WipeTime = 0.9;
    private const double ParticleTime = 0.8;
    private const float PuffsApart = 210;

    public TaskData Task { get; }
    public Spot Spot { get; }

    /// <summary>The new look that is seen, or on its way; -1 for none.</summary>
    public int GetActiveChoiceIndex { get; private set; } = -1;

    public bool AreOldObjectsActive => oldObjects is { IsVisible: true };

    /// <summary>All its looks are wanted soon, and are kept ready.</summary>
    public bool IsExpected { get; set; }

    private readonly AreaDecorationObjectsManager room;
    private readonly SpotLook? oldObjects;
    private readonly SpotLook[] choiceObjects;
    private readonly List<Motion> playing = [];

    private bool Wipes => Spot.Animation is "Wipe" or "WipeUp";

    private ITaskAnimation TaskAnimation => Spot.Animation switch
    {
        "Drop" => new SimpleTaskAnimation(),
        "Grow" => new AdvancedTaskAnimation(),
        var clip => new ClipTaskAnimation(room.Animations!, clip, Spot.Animator),
    };

    public bool IsAnimating => playing.Exists(motion => motion.IsRunning);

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

    /// <summary>Takes on a look at once. What was playing stops without calling back.</summary>
    public void InitializeObjectStates(bool isTaskComplete, int choice)
    {
        foreach (var motion in playing) motion.Stop();
        playing.Clear();
        GetActiveChoiceIndex = !isTaskComplete || choiceObjects.Length == 0 ? -1
            : choice >= 0 && choice < choiceObjects.Length ? choice : 0;
        oldObjects?.Rest(!isTaskComplete);
        foreach (var (number, look) in choiceObjects.Index()) look.Rest(number == GetActiveChoiceIndex);
        room.Settle();
    }

    /// <summary>What is there leaves in dust, and a look comes. <paramref name="then"/> runs once, when that has come to rest.</summary>
    public void ApplyChoice(int choice, Action? then = null) => Change(choice, isPreview: false, then);

    /// <summary>The quick swap with a bounce, while the player tries the looks.</summary>
    public void ChoiceShowTask(int choice)
    {
        if (choice != GetActiveChoiceIndex) Change(choice, isPreview: true, null);
    }

    private void Change(int choice, bool isPreview, Action? then)
    {
        var before = GetActiveChoiceIndex >= 0 ? choiceObjects[GetActiveChoiceIndex] : AreOldObjectsActive ? oldObjects : null;
        InitializeObjectStates(isTaskComplete: true, choice);
        var fresh = GetActiveChoiceIndex >= 0 ? choiceObjects[GetActiveChoiceIndex] : null;
        if (room.Shows!.IsSkipping || (isPreview && !Task.ScriptedAnimation)) then?.Invoke();
        else if (!Task.ScriptedAnimation) Swap();
        else if (Wipes) Wipe(before, fresh, isPreview ? WipeTime / 2 : WipeTime, OnAnimationComplete);
        else if (isPreview) PlaySelectAnimation();
        else if (before is not null && before == oldObjects)
            RemoveOldObjectsAnimated(before, fresh, () => ApplyChoiceAnimated(fresh, OnAnimationComplete));
        else ApplyChoiceAnimated(fresh, OnAnimationComplete);

        // Nothing moves, but it is seen and heard to happen.
        void Swap()
        {
            if (before is not null && before == oldObjects) PlayRemoveParticles(isCleanUp: fresh is null);
            if (fresh is not null) PlayPlaceParticles();
            Move(this).Wait(ParticleTime).Then(OnAnimationComplete);
        }

        void PlaySelectAnimation()
        {
            if (before == oldObjects) Scatter(RoomBursts.Dust);
            fresh!.Stretch = new(1.07f, 0.88f);
            Move(fresh).Grow(1, 0.5, AutoEase.ElasticOut).Then(OnAnimationComplete);
        }

        void OnAnimationComplete()
        {
            // The motion that has got here counts as running until it returns.
            playing.Clear();
            InitializeObjectStates(isTaskComplete: true, choice);
            then?.Invoke();
        }
    }

    private void RemoveOldObjectsAnimated(SpotLook gone, SpotLook? fresh, Action then)
    {
        gone.IsVisible = true;
        fresh?.IsVisible = false;
        PlayRemoveParticles(isCleanUp: fresh is null);
        var motion = Move(gone);
        TaskAnimation.PlayRemoveAnimation(motion, gone);
        motion.Then(() => gone.IsVisible = false).Wait(fresh is null ? 0.3 : 0.1).Then(then);
    }

    private void PlayRemoveParticles(bool isCleanUp)
    {
        room.Sound(Spot.RemoveSoundTags);
        Scatter(RoomBursts.Dust);
        if (isCleanUp) Scatter(RoomBursts.Named(Spot.Burst) ?? RoomBursts.Sparkles);
    }

    private void PlayPlaceParticles()
    {
        room.Sound(Spot.PlaceSoundTags);
        Scatter(RoomBursts.Sparkles);
        if (RoomBursts.Named(Spot.Burst) is { } more) Scatter(more);
    }

    private void ApplyChoiceAnimated(SpotLook? fresh, Action then)
    {
        if (fresh is null)
        {
            then();
            return;
        }

        fresh.IsVisible = true;
        var motion = Move(fresh);
        TaskAnimation.PlayPlaceAnimation(motion, fresh, TriggerFirstBounceEvent);
        motion.Then(then);

        void TriggerFirstBounceEvent()
        {
            PlayPlaceParticles();
            Move(fresh).AnimateColor(fresh, Colour.White, 0.45f, 0, 0.3);
            if (Spot.Animation != "Drop") return;
            room.Spray(RoomBursts.Thud, Place + Size * new Vector2(0.35f, 0.44f));
            room.Spray(RoomBursts.Thud with { Direction = new(158, 188) }, Place + Size * new Vector2(-0.35f, 0.44f));
            room.Quake();
        }
    }

    // Walls and floors are too large to fall: an edge of sparkles passes over them.
    private void Wipe(SpotLook? before, SpotLook? fresh, double seconds, Action then)
    {
        const int steps = 14;
        var isUpward = Spot.Animation == "WipeUp";
        room.Sound(fresh is null ? Spot.RemoveSoundTags : Spot.PlaceSoundTags);
        before?.IsVisible = true;
        Show(0);
        var motion = Move(this);
        foreach (var step in Enumerable.Range(0, steps))
            motion.Then(() => Sparkle((step + 0.5f) / steps))
                .Change(seconds / steps, t => Show((step + (float)t) / steps), AutoEase.Linear);
        motion.Wait(0.15).Then(then);

        void Show(float edge)
        {
            if (before == fresh) return;
            before?.ShowOnly(edge, 1, isUpward);
            fresh?.ShowOnly(0, edge, isUpward);
        }

        void Sparkle(float edge)
        {
            var count = Math.Clamp((int)((isUpward ? Width : Height) / PuffsApart), 1, 6);
            foreach (var along in Enumerable.Range(0, count).Select(i => (i + 0.5f) / count))
            {
                var place = Place + Size * ((isUpward ? new Vector2(along, 1 - edge) : new(edge, along)) - new Vector2(0.5f));
                room.Spray(RoomBursts.Sparkles with { Count = 2 }, place);
                if (RoomBursts.Named(Spot.Burst) is { } more) room.Spray(more with { Count = 2 }, place);
            }
        }
    }

    private void Scatter(Burst burst)
    {
        var across = Math.Clamp((int)(Width / PuffsApart), 2, 9);
        var down = Math.Clamp((int)(Height / PuffsApart), 1, 3);
        for (var i = 0; i < across * down; i++)
            room.Spray(burst, Place + Size * 0.9f * new Vector2((i % across + 0.5f) / across - 0.5f, (i / across + 0.5f) / down - 0.5f));
    }

    private NodeMotion Move(Node node)
    {
        var motion = room.Shows!.Begin(node);
        playing.Add(motion);
        room.Stir();
        return motion;
    }
}
