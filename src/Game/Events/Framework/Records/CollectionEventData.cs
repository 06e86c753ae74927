namespace Dornapel.Game.Events.Framework;

/// <summary>What a collection event hands to the views of its progress.</summary>
/// <param name="amountAdded">By the last level.</param>
/// <param name="eventData">The event's figures.</param>
public sealed record CollectionEventData<TFigures>(int amountHave, int amountAdded, int currentStepCount, TFigures eventData);
