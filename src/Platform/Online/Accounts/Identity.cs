namespace Dornapel.Platform.Online;

/// <summary>The person whom a proof identifies.</summary>
/// <param name="Subject">Never changes and never passes to somebody else, unlike an e-mail address.</param>
/// <param name="Label">The text that stands for the account in the list of the player's accounts.</param>
public sealed record Identity(string Subject, string Label, string Email = "", string Name = "", string Picture = "");
