namespace Dornapel.Game.Foundation;

/// <summary>Whether something was paid, and why not.</summary>
public readonly record struct MyExchangeResult(bool isValid, ExchangeDataBase ExchangeData, string resultReason = "");
