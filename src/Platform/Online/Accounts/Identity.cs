namespace Dornapel.Platform.Online;

/// <summary>Whom a proof has shown the caller to be.</summary>
/// <param name="Subject">Never changes and never passes to somebody else, as an e-mail address may.</param>
/// <param name="Label">What stands for the account among the player's bindings.</param>
public sealed record Identity(string Subject, string Label, string Email = "", string Name = "", string Picture = "");
