/*
 * Queues the whole reveal on one motion: reset, people out, changes, camera back, people in.
 * StartReveal only builds this chain, and its steps run as the motion plays. StopReveal breaks it
 * off, and CompleteAllImmediately replaces the rest with the final state. The room must have at
 * least one decoration object, since the last one is handled separately.
 */
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Resets a finished room, and rebuilds it piece by piece while the camera moves along.</summary>
public sealed partial class SimpleAreaReveal(AreaDecorationObjectsManager room, Camera2D camera, AreaSaveData? record, Log log)
{
    private const double DelayBetweenTaskStarts = 0.5;

    public event Action? OnAreaRevealStarted;

    /// <summary>Raised when a spot begins to change.</summary>
    public event Action<DecorationObject>? OnTaskStarted;

    /// <summary>Raised at the end, unless the reveal was stopped.</summary>
    public event Action? OnAreaRevealCompleted;

    private Motion? reveal;

    public void StartReveal()
    {
        StopReveal();

        // The order: clean-ups and very wide things, then the others from left to right, and the last task at the end.
        var decorationObjects = room.AreaDecorationObjects;
        var allButLast = decorationObjects.SkipLast(1).ToList();
        var ground = allButLast.FindAll(IsGround);
        var things = allButLast.Where(spot => !IsGround(spot)).OrderBy(spot => spot.Spot.X).ToList();
        // Set before the first step, because the reset shows old looks and the later steps show
        // new ones. EndChanges clears it.
        foreach (var spot in decorationObjects) spot.IsAboutToChange = true;

        // The flash is fully white from 0.2 to 0.3 seconds, and the reset below comes at 0.25, so
        // the sudden change is hidden.
        var flash = room.Add(new Dim { Colour = Colour.White, Size = room.Size, Opacity = 0, Order = int.MaxValue });
        flash.FadeIn(0.2).Wait(0.1).FadeOut(0.5).Then(flash.Remove);
        var motion = room.Begin().Wait(0.25).Then(ResetToUncompleteState).Wait(1)
            .Then(() => room.CharacterDecorationObject.FadeOut());
        reveal = motion;
        motion.Wait(CharacterFadeController.DefaultFadeDuration);
        foreach (var spot in ground) CompleteSingleTask(spot);
        if (things.Count > 0)
        {
            // The second move lasts as long as the starts of all the things: 6 things give 3
            // seconds. So the camera travels from the leftmost to the rightmost while they change.
            motion.Then(() => MoveCameraTo(things[0], 0.7)).Wait(0.7)
                .Then(() => MoveCameraTo(things[^1], things.Count * DelayBetweenTaskStarts));
            foreach (var spot in things) CompleteSingleTask(spot);
        }

        // The camera needs 0.8 seconds but the chain waits only 0.6, so the last task starts just
        // before the camera rests.
        motion.Wait(0.3).Then(() => camera.SetDefaultCameraPosition(0.8)).Wait(0.6);
        CompleteSingleTask(decorationObjects[^1]);
        motion.Wait(0.9).Then(BringPeople).Wait(CharacterFadeController.DefaultFadeDuration + 1.5).Then(Complete);
        log.Debug($"[SimpleAreaReveal] Starting reveal for {decorationObjects.Count} decoration objects");
        OnAreaRevealStarted?.Invoke();

        // In a room 20 wide, anything wider than 14 counts as ground.
        bool IsGround(DecorationObject spot) =>
            spot.Spot.ObjectType == DecorationObjectType.Remove || spot.Spot.Width > room.Content.Layout.Width * 0.7f;

        // The wait counts from the start of a change, not from its end, so neighbouring changes
        // can overlap.
        void CompleteSingleTask(DecorationObject spot) => motion.Then(() =>
        {
            spot.ApplyChoice(GetSelectedChoiceForObject(spot));
            log.Debug($"[SimpleAreaReveal] Task started: {spot.Spot.ObjectId}");
            OnTaskStarted?.Invoke(spot);
        }).Wait(DelayBetweenTaskStarts);

        void MoveCameraTo(DecorationObject spot, double seconds) =>
            camera.MoveTo(new(room.WorldXOf(spot.Spot.X), 0), Camera2D.ZoomSoftLimit, seconds);

        void BringPeople()
        {
            // With every task done, nobody stands at a waiting place. The people are still faded
            // out, so they are placed without walking.
            room.CharacterDecorationObject.TakePlaces(isDone: anyTask => true, walks: false);
            room.CharacterDecorationObject.FadeIn(room.CharacterDecorationObject.Cheer);
            room.Sound("levelcompleteCharacterClap");
        }

        void Complete()
        {
            EndChanges();
            log.Debug("[SimpleAreaReveal] Area reveal completed");
            OnAreaRevealCompleted?.Invoke();
        }
    }

    public void StopReveal() => reveal?.Stop();

    /// <summary>Skips to the end: the room is finished, and the camera returns to its position at rest.</summary>
    public void CompleteAllImmediately()
    {
        // Comes first, or later steps of the chain could change the finished room again.
        StopReveal();
        room.InitializeObjectStates(record, isFinished: true);
        room.CharacterDecorationObject.ResetToOriginal();
        camera.SetDefaultCameraPosition(0.2);
        EndChanges();
        log.Debug("[SimpleAreaReveal] Completed all objects immediately");
    }

    /// <summary>
    /// Without a record, the first new look is used.
    /// </summary>
    private int GetSelectedChoiceForObject(DecorationObject spot) => record?.GetTaskChoice(spot.Task.LocalNo) ?? 0;

    private void EndChanges()
    {
        foreach (var spot in room.AreaDecorationObjects) spot.IsAboutToChange = false;
    }

    private void ResetToUncompleteState() => room.InitializeObjectStates(record: null);
}
