namespace Dornapel.Platform.Online;

/// <summary>The person whom a proof identifies.</summary>
/// <param name="Subject">Never changes and never passes to somebody else, unlike an e-mail address.</param>
/// <param name="Label">Stands for the account among the player's bindings.</param>
public sealed record Identity(string Subject, string Label, string Email = "", string Name = "", string Picture = "");
