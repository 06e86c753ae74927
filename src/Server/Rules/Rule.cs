namespace Dornapel.Server;

/// <summary>One row of the <see cref="RuleTable"/>.</summary>
/// <param name="Kilobytes">No write makes a document larger.</param>
/// <param name="Veil">Hides part or all of a document from some who may ask for it.</param>
/// <param name="Glimpse">What a player who may not read the collection finds in it all the same.</param>
public sealed record Rule(
    string Collection, int Kilobytes, Func<Case, bool> Read, Func<Case, bool> Write, Veil? Veil = null, Veil? Glimpse = null);
