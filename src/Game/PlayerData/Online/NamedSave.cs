using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>One of an account's saved games.</summary>
public sealed record NamedSave(string Name, Fields Save);
