using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A finished room falls back to how it was found, and is rebuilt piece by piece while the view passes over it.</summary>
public sealed class SimpleAreaReveal(AreaDecorationObjectsManager room, Camera2D camera, AreaSaveData? record)
{
    private const double DelayBetweenTaskStarts = 0.5;

    public bool IsRevealing => reveal is { IsRunning: true };

    private Motion? reveal;

    /// <param name="completed">Runs at its end, but not after <see cref="StopReveal"/>.</param>
    public void StartReveal(Action completed)
    {
        StopReveal();

        // First what is cleared away and what covers the whole room, then from left to right; the last task has the last word.
        var (spots, width) = (room.AreaDecorationObjects, room.Content.Layout.Width);
        var rest = spots.SkipLast(1)
            .ToLookup(spot => spot.Spot.ObjectType == DecorationObjectType.Remove || spot.Spot.Width > width * 0.7f);
        var (ground, things) = (rest[true].ToList(), rest[false].OrderBy(spot => spot.Spot.X).ToList());
        foreach (var spot in spots) spot.IsExpected = true;

        var flash = room.Add(new Dim { Colour = Colour.White, Size = room.Size, Opacity = 0, Order = int.MaxValue });
        flash.FadeIn(0.2).Wait(0.1).FadeOut(0.5).Then(flash.Remove);
        var motion = reveal = room.Begin().Wait(0.25).Then(() => room.InitializeObjectStates(null)).Wait(1)
            .Then(() => room.People.FadeOut());
        motion.Wait(CharacterFadeController.FadeDuration);
        foreach (var spot in ground) Reveal(spot);
        if (things.Count > 0)
        {
            motion.Then(() => Sweep(things[0], 0.7)).Wait(0.7).Then(() => Sweep(things[^1], things.Count * DelayBetweenTaskStarts));
            foreach (var spot in things) Reveal(spot);
        }

        motion.Wait(0.3).Then(() => camera.SetDefaultCameraPosition(0.8)).Wait(0.6);
        Reveal(spots[^1]);
        motion.Wait(0.9).Then(() =>
        {
            room.People.TakePlaces(_ => true, walks: false);
            room.People.FadeIn(room.People.Cheer);
            room.Sound("levelcompleteCharacterClap");
        }).Wait(1.9).Then(Rest).Then(completed);

        void Reveal(DecorationObject spot) =>
            motion.Then(() => spot.ApplyChoice(record?.GetTaskChoice(spot.Task.LocalNo) ?? 0)).Wait(DelayBetweenTaskStarts);

        void Sweep(DecorationObject to, double seconds) => camera.MoveTo(new(room.WorldXOf(to.Spot.X), 0), Camera2D.NormalZoom, seconds);
    }

    public void StopReveal() => reveal?.Stop();

    /// <summary>The skip: the room is finished and the view at rest, at once.</summary>
    public void CompleteAllImmediately()
    {
        StopReveal();
        room.InitializeObjectStates(record, isFinished: true);
        room.People.ResetToOriginal();
        camera.SetDefaultCameraPosition(0.2);
        Rest();
    }

    private void Rest()
    {
        foreach (var spot in room.AreaDecorationObjects) spot.IsExpected = false;
    }
}
