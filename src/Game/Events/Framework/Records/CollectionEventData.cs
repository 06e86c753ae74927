namespace Dornapel.Game.Events.Framework;

/// <summary>The data that a collection event passes to the views of its progress.</summary>
/// <param name="amountHave">The progress in the current step, without <paramref name="amountAdded"/>.</param>
/// <param name="amountAdded">The amount that the last level has added.</param>
/// <param name="eventData">The event's figures.</param>
public sealed record CollectionEventData<TFigures>(int amountHave, int amountAdded, int currentStepCount, TFigures eventData);
