namespace Dornapel.Platform.Online;

/// <summary>The person whom a proof identifies.</summary>
/// <param name="Subject">The person's id. Unlike an e-mail address, it never changes and never passes to somebody else.</param>
/// <param name="Label">The text that stands for the account in the list of the player's accounts.</param>
public sealed record Identity(string Subject, string Label, string Email = "", string Name = "", string Picture = "");
